#pragma once

#include <unistd.h>

#include "engine/shell/write_killer.h"
#include "engine/storage/files.h"

namespace Engine {

/// Runs something in a process of its own, which is killed just before its n-th write to the data folder. False
/// when it came to its end before.
template <class F>
bool KilledAtWrite(int n, F run) {
  int ends[2];
  if (::pipe(ends) != 0) return false;
  const pid_t child = ::fork();
  if (child == 0) {
    char go;
    ::close(ends[1]);
    if (::read(ends[0], &go, 1) == 0) run();
    ::_exit(0);
  }
  ::close(ends[0]);
  WriteKiller killer(child, Files::Folder(), n);
  ::close(ends[1]);  // now it may begin
  killer.Wait();
  return killer.HasKilled();
}

}  // namespace Engine
