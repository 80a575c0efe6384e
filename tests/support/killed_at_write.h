#pragma once

#include <signal.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Engine {

/// Runs something in a process of its own, which is killed just before its n-th write to the disk. False when it
/// came to its end before.
template <class F>
bool KilledAtWrite(int n, F run) {
  const pid_t child = ::fork();
  if (child == 0) {
    ::ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
    ::raise(SIGSTOP);
    run();
    ::_exit(0);
  }
  const auto writes = [child] {
    __ptrace_syscall_info call{};
    ::ptrace(PTRACE_GET_SYSCALL_INFO, child, reinterpret_cast<void*>(sizeof call), &call);
    if (call.op != PTRACE_SYSCALL_INFO_ENTRY) return false;
    for (const long kind : {SYS_write, SYS_pwrite64, SYS_ftruncate, SYS_renameat, SYS_unlinkat,
#ifdef SYS_rename
                            SYS_rename, SYS_unlink,
#endif
                            SYS_fsync, SYS_fdatasync})
      if (call.entry.nr == static_cast<unsigned long>(kind)) return true;
    return false;
  };
  int status = 0;
  ::waitpid(child, &status, 0);
  ::ptrace(PTRACE_SETOPTIONS, child, nullptr, reinterpret_cast<void*>(PTRACE_O_TRACESYSGOOD | PTRACE_O_EXITKILL));
  for (int count = 0; WIFSTOPPED(status); ::waitpid(child, &status, 0)) {
    if (WSTOPSIG(status) == (SIGTRAP | 0x80) && writes() && ++count == n) ::kill(child, SIGKILL);
    ::ptrace(PTRACE_SYSCALL, child, nullptr, nullptr);
  }
  return WIFSIGNALED(status);
}

}  // namespace Engine
