#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace Engine {

/// Graphics drivers keep some memory until the program ends. While one of these lives, the sanitizer doesn't mind.
struct DriverMemory {
#ifdef __SANITIZE_ADDRESS__
  __lsan::ScopedDisabler disabler;
#endif
};

}  // namespace Engine
