/*
 * Adds debug panel entries that open offer popups, show and change the season, and edit the record
 * of bought season packs. Each is a constant at namespace scope whose functions run when the panel
 * uses it. They look up the managers at each use, since these may not exist then.
 */
#include "app/app_manager.h"
#include "app/seasonal_event_manager.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/store/store_save_data.h"
#include "engine/shell/debug_options.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/ui_signals.h"

// Lines of the debug panel for offers and seasons.

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;

// Takes the same signal as the game does, with "debug" as the caller and an empty completion, so
// nobody is told when it closes.
void Open(IAPOfferType offer) {
  Engine::Dispatch<UI::RequestOpenOfferPopup>(offer, "debug", Engine::Completion<bool>());
}

const DebugValue mediumPack("Offers", "MediumPack", [] { return StoreSaveData::lastMediumPackOfferType; });
const DebugAction openMediumPack("Offers", "OpenMediumPack", [] { Open(IAPOfferType::MediumPack); });
const DebugAction openNoAds("Offers", "OpenNoAds", [] { Open(IAPOfferType::NoAds); });

// Without a manager it shows the default season, and setting it does nothing.
const DebugValue season(
    "Seasons", "Season",
    [] {
      const auto* seasons = AppManager::GetManager<SeasonalEventManager>();
      return seasons ? seasons->CurrentSeason() : SeasonType::Default;
    },
    [](SeasonType to) {
      if (auto* seasons = AppManager::GetManager<SeasonalEventManager>()) seasons->SetSeason(to);
    });
// The popup follows the kind that the manager reports, so one entry serves all seasons.
const DebugAction openSeasonPack("Seasons", "OpenSeasonPack", [] {
  if (const auto* offer = SeasonalPackOfferManager::Instance()) Open(offer->IAPOfferType());
});
// The year that `AddPackPurchasedAtYear` writes; the season comes from the manager at that moment.
int packYear = 2025;
const DebugValue year("Seasons", "Year", packYear, {.min = 2024, .max = 2040});
const DebugAction addPack("Seasons", "AddPackPurchasedAtYear", [] {
  const auto* seasons = AppManager::GetManager<SeasonalEventManager>();
  if (seasons) SeasonalPackOfferSaveData::AddPackPurchasedAtYear(seasons->CurrentSeason(), packYear);
});
const DebugValue packs("Seasons", "PurchaseCounts", [] {
  const auto* seasons = AppManager::GetManager<SeasonalEventManager>();
  return seasons ? SeasonalPackOfferSaveData::GetTotalPurchaseCount(seasons->CurrentSeason()) : 0;
});
// The list is emptied and saved first, so the purchases don't return at the next start; only then
// is the manager told to update its store info.
const DebugAction forgetSeasonPacks("Seasons", "ForgetSeasonPacks", [] {
  SeasonalPackOfferSaveData::PurchasedPacks = {};
  SDK::SaveManager::SaveField(&SeasonalPackOfferSaveData::PurchasedPacks);
  if (auto* offer = SeasonalPackOfferManager::Instance()) offer->TryUpdateStoreInfo();
});

}  // namespace
}  // namespace Game
