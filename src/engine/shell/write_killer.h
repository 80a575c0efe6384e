#pragma once

#include <sys/types.h>

#include <atomic>
#include <functional>
#include <string>
#include <thread>

namespace Engine {

/// Kills a child process of this one just before one of its writes to a folder: what a sudden end may leave behind,
/// at each place where it can come.
class WriteKiller {
 public:
  /// From here on, `count` writes ahead. Renaming, deleting and flushing are writes too. Before each, `look` runs
  /// while the process waits.
  WriteKiller(pid_t process, std::string folder, int count, std::function<void()> look = {});
  ~WriteKiller() { watching.join(); }

  /// When the process has ended, however it did: what `waitpid` would have told.
  int Wait();
  bool HasKilled() const { return hasKilled; }

 private:
  void Watch();
  bool IsWrite() const;

  const pid_t process;
  const std::string folder;
  const int count;
  const std::function<void()> look;
  int status = 0;
  std::atomic<bool> hasBegun = false, hasEnded = false, hasKilled = false;
  std::thread watching;
};

}  // namespace Engine
