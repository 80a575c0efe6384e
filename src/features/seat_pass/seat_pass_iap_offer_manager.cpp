/*
 * Sells the two golden products and turns a paid or promoted one into the frame and the golden
 * side. Purchase only starts the deal and decides what the screen does afterwards; the goods come
 * through the handed-out signal, which leads to Grant. A promotion skips the store and calls Grant
 * itself. Both ways end in LeadOn, which takes the player to the rewards.
 */
#include "features/seat_pass/seat_pass_iap_offer_manager.h"

#include "app/app_manager.h"
#include "app/avatar_manager.h"
#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/profile_creation_manager.h"
#include "app/profile_save_data.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/offers/offer_terms.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "level/core/gameplay_signals.h"
#include "menu/menu_signals.h"
#include "menu/ui_manager.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(SeatPassIAPOfferManager)

using Engine::Dispatch;
using Save = SeatPassSaveData;
using Store = IAPPurchaseHandlerController;

namespace {

DiffInfo Why(std::string id = {}) {
  return {DiffReason::seat_pass, DiffReasonAction::seat_pass_premium, std::move(id), {}};
}

const OfferTerms terms({SeatPassIAPOfferManager::OfferGoldProductId},
                       [](const std::string&) { return SeatPassIAPOfferManager::Purchasable(); });

bool IsPass(const std::string& product) {
  return product == SeatPassIAPOfferManager::OfferGoldProductId ||
         product == SeatPassIAPOfferManager::OfferUltimateGoldProductId;
}

void WearGoldenFrame() {
  auto* profile = AppManager::GetManager<ProfileCreationManager>();
  // Without the manager or with an unknown frame number the look stays as it is. Otherwise only
  // the frame changes, and portrait and name are saved again as they were.
  if (!profile || !AvatarManager::IsValidFrameId(SeatPassManager::SeatPassFrameId)) return;
  profile->SaveProfile(ProfileSaveData::playerSpriteId, SeatPassManager::SeatPassFrameId,
                       ProfileSaveData::playerName);
  Dispatch<Common::ProfileFrameSavedFromOutside>();
}

}  // namespace

void SeatPassIAPOfferManager::OnCreate() {
  // Also for what was paid in an earlier run, when nobody waits for the answer any more.
  Listen<Common::IAPProductHandedOut>([](const std::string& product) {
    // The signal comes for other products too, so they are sorted out here.
    if (IsPass(product)) Grant(product, {});
  });
}

void SeatPassIAPOfferManager::OnRemoteConfigLoaded() {
  // The signal sent on doesn't say which of the two has changed.
  for (const char* product : {OfferGoldProductId, OfferUltimateGoldProductId})
    Store::AddListenerToProductUpdated(product, *this,
                                       [](const IAPProductMeta&) { Dispatch<Common::SeatPassIAPUpdated>(); });
}

bool SeatPassIAPOfferManager::Purchasable() {
  const auto* pass = AppManager::GetManager<SeatPassManager>();
  // Both products must pass the store's check: if one fails, neither is offered.
  return pass && pass->Available() && !Save::IsPremium && Save::IsTutorialShown && pass->IsEventOnGoing() &&
         Store::CheckPrerequisites(OfferGoldProductId) && Store::CheckPrerequisites(OfferUltimateGoldProductId);
}

void SeatPassIAPOfferManager::Purchase(const std::string& productId, const std::string& placement,
                                       bool fromBanner) {
  // The season can end or the golden side open while an offer is still on the screen.
  if (!Purchasable()) return;
  const auto bought = [self = Engine::Ref<SeatPassIAPOfferManager>(*this), productId, fromBanner](
                          const RewardSignalMetas& rewards, bool isRestored) {
    // This answer only steers the screens and gives nothing. A banner passes the rewards on and
    // leads on at once; otherwise that waits until the popup has called back.
    if (fromBanner) {
      Dispatch<Common::SeatPassIAPPurchased>(productId, rewards, isRestored);
      if (self) self->LeadOn();
      return;
    }
    Dispatch<UI::OpenPurchaseCompletedPopup>([self] {
      if (self) self->LeadOn();
    });
  };
  Store::Purchase(productId, std::string(Engine::NameOf(UI::ScreenId::SeatPassIAPOfferPopup)), placement, Why(),
                  bought, [] {});
}

void SeatPassIAPOfferManager::Grant(const std::string& productId, std::string reasonId) {
  // Frame and golden side go into one write, so a saved game can't hold one without the other.
  SDK::SaveManager::SaveTogether([&] {
    WearGoldenFrame();
    if (auto* pass = AppManager::GetManager<SeatPassManager>())
      pass->OnPremiumPurchased(productId == OfferUltimateGoldProductId, Why(std::move(reasonId)));
  });
}

void SeatPassIAPOfferManager::OnSeatPassPromoReceived(const std::string& productId) {
  if (!IsPass(productId)) return;
  constexpr const char* Promo = "seat_pass_promo";
  SDK::SaveManager::SaveTogether([&] {
    // In a season that is over it would be gone with the next.
    if (auto* pass = AppManager::GetManager<SeatPassManager>()) pass->EndEvent();
    // Opening the golden side marks its first stage as claimed without giving it, so the frame has
    // to be given here.
    GiveReward(RewardSignalMeta(NonConsumableRewardData(NonConsumableItemType::Frame,
                                                        std::to_string(SeatPassManager::SeatPassFrameId)),
                                true),
               Why(Promo));
    Grant(productId, Promo);
  });
  // After the write, as it reads the status that EndEvent may just have changed.
  LeadOn();
}

bool SeatPassIAPOfferManager::TakePromotion(std::string_view key, const std::string& value) {
  if (key != "seat_pass" || !IsPass(value)) return false;
  OnSeatPassPromoReceived(value);
  return true;
}

void SeatPassIAPOfferManager::LeadOn() {
  // The statuses are compared by number: below OnGoing no season was joined, and there are no
  // rewards to show.
  if (Save::CurrentStatus < SeatPassEventStatus::OnGoing) return;
  // During a level the menu isn't there to be moved, so only the popup is asked for.
  if (AppManager::CurrentAppState() != AppState::Gameplay) {
    Dispatch<UI::NavigationMenuItemClickedSignal>(UI::UIManager::HomePanelIndex);
    Dispatch<SeatPassPurchaseSuccessOnMenu>();
  }
  Dispatch<RequestSeatPassRewardPopup>();
}

}  // namespace Game
