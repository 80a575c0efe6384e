/*
 * Registers the pass's records and saved fields with the data layer, checks whether a ladder can
 * be played, and switches the golden side, whose state is static and so shared by all who read it.
 */
#include "features/seat_pass/seat_pass_event_data.h"

#include <algorithm>

#include "app/item_types.h"
#include "app/signals.h"
#include "economy/life_signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/profile/profile_name.h"

namespace Game {

RECORD(SeatPassItemData)
RECORD(SeatPassConfigData)
RECORD(SeatPassEventAnimationData)
DATA_ASSET(SeatPassDefaults)
REMOTE_CLASS(SeatPassRemoteConfig)
SAVED_CLASS(SeatPassSaveData)
SAVED_CLASS(SeatPassLadderSaveData, Local)

bool SeatPassConfigData::IsGood() const {
  // The first step may cost nothing, as it is reached at once. A later step of 0 keys would be
  // passed without earning any.
  return keySteps.size() >= 2 && freeItems.size() >= keySteps.size() && premiumItems.size() >= keySteps.size() &&
         std::all_of(keySteps.begin() + 1, keySteps.end(), [](int keys) { return keys > 0; });
}

void SeatPassSaveData::Save() { SDK::SaveManager::SaveClass<SeatPassSaveData>(); }

void SeatPassSaveData::SetPremium(bool to) {
  const bool isNew = std::exchange(IsPremium, to) != to;
  UI::ProfileName::IsPlayersGolden = to;
  // Goes out on a real change only, while the signal below repeats the state each time.
  if (isNew) Engine::Dispatch<SeatPassPremiumStatusChanged>(to);
  Engine::Dispatch<PremiumStatusChanged>(to);
  // Whoever wears another frame keeps it.
  if (!to && isNew)
    Engine::Dispatch<Common::NonConsumableRemoved>(NonConsumableRewardData(NonConsumableItemType::Frame, "301"));
}

}  // namespace Game
