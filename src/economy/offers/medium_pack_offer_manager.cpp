/*
 * Turns the pack chosen for the player into the product that is sold. It chooses when remote
 * values arrive and again with each store update, which levels, refetched values and a waiting
 * task can bring about. Nothing is chosen before the first remote values are in, since the choice
 * depends on them. Purchases are passed on to `MediumPackChoice`, which remembers them for the
 * next choice.
 */
#include "economy/offers/medium_pack_offer_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/offers/medium_pack_choice.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_save_data.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(MediumPackOfferRemoteConfig)
SAVED_CLASS(MediumPackOfferSaveData)
COMPONENT(MediumPackOfferManager)

using Engine::TimeSpan;
using Remote = MediumPackOfferRemoteConfig;
using Save = MediumPackOfferSaveData;

std::optional<MediumPackType> MediumPackOfferManager::PackOf(std::string_view productId) {
  // Any form of a pack counts, and its place in `Packs` is the type; a product that is no pack
  // gives an empty result.
  for (std::size_t i = 0; i < Packs.size(); ++i)
    if (std::find(Packs[i].begin(), Packs[i].end(), productId) != Packs[i].end())
      return static_cast<MediumPackType>(i);
  return {};
}

void MediumPackOfferManager::OnCreate() {
  IAPOfferManagerOf::OnCreate();
  // A level can bring the other form of the same pack.
  Listen<Common::ProgressEarned>([this](const ProgressSignalMeta& progress, const Game::DiffInfo&) {
    if (progress.progressItemType == ProgressItemType::StoryLevel) TryUpdateStoreInfo();
  });
  Listen<Common::IAPProductHandedOut>([](const std::string& product) {
    if (const auto pack = PackOf(product)) MediumPackChoice::OnBought(*pack);
  });
  Listen<Common::UserBackToThePast>([] { TimeManager::LimitFromNow(StoreSaveData::lastOfferTypeChangeDate); });
}

FeatureUnlock MediumPackOfferManager::Unlocking() const {
  return {Save::Unlocked, Remote::MediumPackOfferAvailable, Remote::MediumPackOfferUnlockConditionsJson};
}

std::optional<OfferOpenings> MediumPackOfferManager::Openings() const {
  return OfferOpenings::Of<Save>({Remote::MediumPackOfferAutoPopActive, Remote::MediumPackOfferFirstAutoPopLevel,
                                  Remote::MediumPackOfferAutoPopLevelCount, Remote::MediumPackSessionStartEnforce,
                                  Remote::MediumPackDailyMaxSessionStartEnforce});
}

void MediumPackOfferManager::OnRemoteConfigLoaded() {
  // Done before choosing, because the choice measures its waiting from this date.
  TimeManager::LimitFromNow(StoreSaveData::lastOfferTypeChangeDate);
  isRemoteLoaded = true;
  ChooseProduct();
}

void MediumPackOfferManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  if (isRemoteLoaded) TryUpdateStoreInfo();
}

void MediumPackOfferManager::UpdateStoreInfo() {
  // The product is settled first, so that the base class updates with the new one.
  if (isRemoteLoaded) ChooseProduct();
  IAPOfferManager::UpdateStoreInfo();
}

void MediumPackOfferManager::ChooseProduct() {
  const Forms& forms = Packs[static_cast<std::size_t>(MediumPackChoice::Now())];
  const auto sold = std::find_if(forms.begin(), forms.end(), IAPPurchaseHandlerController::IsPurchasable);
  // The first form on sale wins. If the pack has none, the first form of the cheapest pack stands
  // in, so the product is never left unset.
  currentProductId = sold == forms.end() ? Packs[0][0] : *sold;
  // One task is enough, even if the date moves meanwhile: it asks for the remaining time anew
  // after each wait.
  if (!laterChoice.IsRunning() && MediumPackChoice::UntilNext() > TimeSpan())
    laterChoice = StartTask(ChooseAgain());
}

/// By the clock, which goes on while the phone sleeps.
Engine::Task<> MediumPackOfferManager::ChooseAgain() {
  while (MediumPackChoice::UntilNext() > TimeSpan()) {
    const double left = MediumPackChoice::UntilNext().TotalSeconds();
    // At most a minute at a time: with 90 seconds left it waits 60, then 31. The extra second puts
    // the last waking past the change instead of just before it.
    co_await Engine::UnscaledSeconds(static_cast<float>(std::min(left + 1, 60.0)));
  }
  // Cleared before the update, which can lead back to `ChooseProduct`; that starts the next wait
  // only when no task is running.
  laterChoice = {};
  TryUpdateStoreInfo();
}

}  // namespace Game
