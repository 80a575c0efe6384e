/*
 * Renews the list before the values it names, so that when `names` refers to that same list, a
 * newly fetched one already decides what is taken over.
 */
#include "features/segmentation/remote_keys.h"

#include "engine/data/text_parts.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"

namespace Game {

bool TakeOverRemoteValues(std::string_view key, const std::string& names) {
  auto* remote = SDK::MarketingSDK::RemoteConfig();
  if (!remote) return false;
  remote->TrySetValueFromRemote(key);
  const std::string all = names;  // one of them may be this text
  for (const std::string_view name : Engine::Split(all, ',')) remote->TrySetValueFromRemote(name);
  return !all.empty();
}

}  // namespace Game
