#pragma once

#include <unistd.h>

#include <functional>
#include <limits>

#include "engine/shell/write_killer.h"
#include "engine/storage/files.h"

namespace Engine {

/// Runs something in a process of its own, and stops it before each of its writes to the data folder: what `look`
/// finds there is what a sudden end would leave.
inline void AtEachWrite(const std::function<void()>& run, std::function<void()> look) {
  int ends[2];
  if (::pipe(ends) != 0) return;
  const pid_t child = ::fork();
  if (child == 0) {
    char go;
    ::close(ends[1]);
    if (::read(ends[0], &go, 1) == 0) run();
    ::_exit(0);
  }
  ::close(ends[0]);
  WriteKiller watcher(child, Files::Folder(), std::numeric_limits<int>::max(), std::move(look));
  ::close(ends[1]);  // now it may begin
  watcher.Wait();
}

}  // namespace Engine
