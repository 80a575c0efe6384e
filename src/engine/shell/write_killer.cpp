/*
 * Follows a child process with ptrace from a thread of its own and kills it on entry to the chosen
 * write. The constructor returns once the process has been let go on under watch, or has ended;
 * Wait returns once the thread is done watching.
 */
#include "engine/shell/write_killer.h"

#include <signal.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/wait.h>

#include <filesystem>

namespace Engine {
namespace {

void* Number(long number) { return reinterpret_cast<void*>(number); }

bool IsOneOf(std::uint64_t call, std::initializer_list<long> calls) {
  for (const long one : calls)
    if (call == static_cast<std::uint64_t>(one)) return true;
  return false;
}

}  // namespace

WriteKiller::WriteKiller(pid_t process, std::string folder, int count, std::function<void()> look)
    : process(process),
      folder(std::move(folder)),
      count(count),
      look(std::move(look)),
      watching(&WriteKiller::Watch, this) {
  hasBegun.wait(false);
}

int WriteKiller::Wait() {
  hasEnded.wait(false);
  return status;
}

/// Whoever traces a process has to do all of it from one thread.
void WriteKiller::Watch() {
  ::ptrace(PTRACE_SEIZE, process, nullptr, Number(PTRACE_O_TRACESYSGOOD | PTRACE_O_EXITKILL));
  ::ptrace(PTRACE_INTERRUPT, process, nullptr, nullptr);
  for (int writes = 0; ::waitpid(process, &status, 0) == process && WIFSTOPPED(status);) {
    // A call stops the process on entry and on exit; IsWrite is true only for the entry, so each
    // counts once. A stop that is neither call nor event is a signal, handed on below.
    const bool isCall = WSTOPSIG(status) == (SIGTRAP | 0x80), isEvent = status >> 16 != 0;
    if (isCall && IsWrite()) {
      if (look) look();
      // With a `count` of 3 two writes pass and the third never happens; with 0 none is stopped.
      if (++writes == count) {
        hasKilled = true;
        ::kill(process, SIGKILL);
      }
    }
    ::ptrace(PTRACE_SYSCALL, process, nullptr, Number(isCall || isEvent ? 0 : WSTOPSIG(status)));
    if (!hasBegun.exchange(true)) hasBegun.notify_all();
  }
  // `hasBegun` too, or the constructor would wait for ever where the process ended before its
  // first stop.
  for (auto* done : {&hasBegun, &hasEnded}) {
    *done = true;
    done->notify_all();
  }
}

bool WriteKiller::IsWrite() const {
  __ptrace_syscall_info call{};
  ::ptrace(PTRACE_GET_SYSCALL_INFO, process, Number(sizeof call), &call);
  if (call.op != PTRACE_SYSCALL_INFO_ENTRY) return false;
#ifdef SYS_rename
  if (IsOneOf(call.entry.nr, {SYS_rename, SYS_unlink})) return true;
#endif
  // These count wherever they happen; the folder is checked only for calls whose first argument is
  // an open file.
  if (IsOneOf(call.entry.nr, {SYS_renameat, SYS_renameat2, SYS_unlinkat})) return true;
  if (!IsOneOf(call.entry.nr, {SYS_write, SYS_pwrite64, SYS_ftruncate, SYS_fsync, SYS_fdatasync})) return false;
  std::error_code error;
  const auto file = std::filesystem::read_symlink(
      "/proc/" + std::to_string(process) + "/fd/" + std::to_string(call.entry.args[0]), error);
  return !error && file.string().starts_with(folder);
}

}  // namespace Engine
