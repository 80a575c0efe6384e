/*
 * Adds a debug action that clears all cached addressables, and does nothing while no manager
 * exists.
 */
#include "content/addressable_manager.h"
#include "engine/shell/debug_options.h"

namespace Game {
namespace {

const Engine::DebugAction clearCache(" Dev Tools - Addressables", "ClearLevelAddressablesCache", [] {
  if (auto* content = AddressableManager::Instance()) content->ClearAllCache();
});

}  // namespace
}  // namespace Game
