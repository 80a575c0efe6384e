// Linked into what is built with sanitizers.

#include <link.h>
#include <pthread.h>
#include <sanitizer/lsan_interface.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <string_view>

// A scenario starts the game again and again as a copy of its own process. Each copy would pay once more for what the
// sanitizers keep beside the game, page by page: for tables of megabytes in which every entry lies somewhere else,
// and at its end for taking down all that it shares with the process that it came from.

namespace {

constexpr std::uintptr_t LargePage = 2 << 20;
constexpr int Collapse = 25;  // MADV_COLLAPSE, which older headers lack

/// The sanitizers' tables, as far as they fill large pages.
struct Table {
  char* begin;
  std::size_t size;
} tables[4];

int FindTables(dl_phdr_info* library, std::size_t, void* next) {
  if (std::string_view(library->dlpi_name).find("san.so") == std::string_view::npos) return 0;
  for (int i = 0; i < library->dlpi_phnum; ++i) {
    const auto& part = library->dlpi_phdr[i];
    if (part.p_type != PT_LOAD || !(part.p_flags & PF_W)) continue;
    const std::uintptr_t start = library->dlpi_addr + part.p_vaddr;
    const std::uintptr_t begin = (start + part.p_filesz + LargePage - 1) / LargePage * LargePage;
    const std::uintptr_t end = (start + part.p_memsz) / LargePage * LargePage;
    auto& table = *static_cast<Table**>(next);
    if (begin < end && table < std::end(tables)) *table++ = {reinterpret_cast<char*>(begin), end - begin};
  }
  return 0;
}

/// Its own objects are gone by now. Lost memory is looked for; what it was born with goes with the process.
void EndCopy(int status, void*) {
  __lsan_do_leak_check();  // ends the process with a report when it finds some
  std::fflush(nullptr);
  _exit(status);
}

void BeginCopy() {
  for (const auto& [begin, size] : tables) {
    // Written to, a shared large page falls apart, and only then can it be put together as an own one.
    for (char* page = begin; page < begin + size; page += LargePage) __atomic_fetch_or(page, 0, __ATOMIC_RELAXED);
    if (size > 0) madvise(begin, size, Collapse);
  }
  on_exit(EndCopy, nullptr);
}

[[gnu::constructor]] void Prepare() {
  Table* next = tables;
  dl_iterate_phdr(FindTables, &next);
  for (const auto& [begin, size] : tables)
    if (size > 0) madvise(begin, size, MADV_HUGEPAGE);
  pthread_atfork(nullptr, nullptr, BeginCopy);
}

}  // namespace
