// Linked into what is built with sanitizers.

#include <dlfcn.h>
#include <sys/mman.h>

#include <cstdint>

/// The check that an object is of the type that a call takes it for. The compiler asks a small table of its own first,
/// then this, by a number made of the object's real type and the wanted one.
///
/// The sanitizer remembers what it found to be right, but only in its own process, and a new pair costs it several
/// calls of the system. A scenario starts the game again and again, so what one start has found the next ones know.
extern "C" std::uintptr_t __ubsan_vptr_type_cache[128];

namespace {

constexpr std::size_t Size = 262147;  // a prime, since the numbers are much alike at their end
std::uintptr_t* known = nullptr;  // in memory that all copies of this process share

[[gnu::constructor]] void Prepare() {
  void* const memory =
      mmap(nullptr, Size * sizeof *known, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
  if (memory != MAP_FAILED) known = static_cast<std::uintptr_t*>(memory);
}

}  // namespace

extern "C" void __ubsan_handle_dynamic_type_cache_miss_abort(void* place, std::uintptr_t object, std::uintptr_t pair) {
  if (known && known[pair % Size] == pair) {
    __ubsan_vptr_type_cache[pair % 128] = pair;
    return;
  }
  static const auto check = reinterpret_cast<decltype(&__ubsan_handle_dynamic_type_cache_miss_abort)>(
      dlsym(RTLD_NEXT, "__ubsan_handle_dynamic_type_cache_miss_abort"));
  check(place, object, pair);  // doesn't come back from a wrong type
  if (known) known[pair % Size] = pair;
}
