/*
 * Gives a reward at most once for a flag: the mark is set first, then the grant runs, both inside
 * one joint save, and a false result tells the caller that nothing was given.
 */
#include "events/framework/event_claims.h"

#include <algorithm>

#include "sdk/core/save_manager.h"

namespace Game {

using SDK::SaveManager;

bool EventClaims::Claim(bool& claimed, const std::function<void()>& grant) {
  if (claimed) return false;
  SaveManager::SaveTogether([&] {
    claimed = true;
    SaveManager::SaveField(&claimed);
    grant();
  });
  return true;
}

bool EventClaims::Claim(std::vector<bool>& claimed, int index, int count, const std::function<void()>& grant) {
  // An index outside the list is refused like a claimed one, so a stale index neither grows the
  // flags nor grants.
  if (index < 0 || index >= count || IsClaimed(claimed, index)) return false;
  SaveManager::SaveTogether([&] {
    // A list that was longer once may be so again.
    claimed.resize(std::max(claimed.size(), static_cast<std::size_t>(count)));
    claimed[static_cast<std::size_t>(index)] = true;
    SaveManager::SaveField(&claimed);
    grant();
  });
  return true;
}

bool EventClaims::IsClaimed(const std::vector<bool>& claimed, int index) {
  return index >= 0 && static_cast<std::size_t>(index) < claimed.size() && claimed[static_cast<std::size_t>(index)];
}

}  // namespace Game
