#pragma once

#include <signal.h>
#include <sys/resource.h>

namespace Engine {

/// As long as it lives, no file grows beyond some bytes.
struct FullDisk {
  explicit FullDisk(rlim_t most = 1) {
    ::getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit full{most, usual.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() {
    ::setrlimit(RLIMIT_FSIZE, &usual);
    ::signal(SIGXFSZ, handler);
  }
  const sighandler_t handler = ::signal(SIGXFSZ, SIG_IGN);
  rlimit usual;
};

}  // namespace Engine
