// Linked into what is built with sanitizers; see places_aside.cpp.

#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>

// Where that section begins and ends, as the linker tells; nothing when it was built without the plugin.
extern "C" {
[[gnu::weak]] extern char __start_sanitizer_places[];
[[gnu::weak]] extern char __stop_sanitizer_places[];
}

namespace {

/// The section is read-only, so that nobody looks for lost memory in it. But a report marks its place as told.
[[gnu::constructor]] void MakePlacesWritable() {
  const auto pageSize = static_cast<std::uintptr_t>(sysconf(_SC_PAGESIZE));
  const auto begin = reinterpret_cast<std::uintptr_t>(__start_sanitizer_places) / pageSize * pageSize;
  const auto end = reinterpret_cast<std::uintptr_t>(__stop_sanitizer_places);
  if (begin != end) mprotect(reinterpret_cast<void*>(begin), end - begin, PROT_READ | PROT_WRITE);
}

}  // namespace
