/*
 * Keeps a list of built-in modules for each kind, filled by the constructors of ServiceModule
 * objects.
 */
#include "sdk/core/service_module.h"

namespace SDK {
namespace {
// Made at the first call, because modules at namespace scope register during static
// initialization, in no fixed order between .cpp files.
auto& All() {
  static std::map<ModuleType, std::vector<ModuleInfo>> all;
  return all;
}
}  // namespace

void AddInstalledModule(ModuleInfo module) {
  auto& same = All()[module.type];
  same.insert(std::find_if(same.begin(), same.end(), [&](const auto& m) { return m.name > module.name; }),
              std::move(module));
}

std::map<ModuleType, std::vector<ModuleInfo>> InstalledModules() { return All(); }

}  // namespace SDK
