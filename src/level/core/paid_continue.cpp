/*
 * Keeps in the save which purchase for a lost level is under way and whether hearts are still owed
 * for it. Starting a purchase stores the product, failure clears it, and success clears it too,
 * leaving a debt only if the payment stems from an earlier run.
 */
#include "level/core/paid_continue.h"

#include <cmath>

#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "level/core/play_on_config.h"
#include "sdk/core/save_manager.h"

namespace Game {

SAVED_CLASS(PaidContinueSaveData)
COMPONENT(PaidContinue)

using Save = PaidContinueSaveData;

namespace {

void Keep(const std::string& started, bool isOwed) {
  // Writes to the save only when one of the two values differs.
  if (Save::startedProduct == started && Save::isOwed == isOwed) return;
  Save::startedProduct = started;
  Save::isOwed = isOwed;
  SDK::SaveManager::SaveClass<Save>();
}

}  // namespace

void PaidContinue::OnCreate() {
  Listen<Common::PurchaseIAPProduct>(
      [](const std::string& product, const std::string&, const std::string& placement) {
        const bool goesOn = placement == BannerPlacement || placement == PassPlacement;
        Save::isDear = IsDear(IAPPurchaseHandlerController::KeyOf(product));
        Keep(goesOn ? product : std::string(), Save::isOwed);
      });
  Listen<Common::PurchaseIAPProductFailed>([] { Keep({}, Save::isOwed); });
  Listen<Common::PurchaseIAPProductSucceededWithParams>(
      [](const Common::PurchaseIAPProductSucceededWithParams& purchase) {
        if (purchase.productId == Save::startedProduct) Keep({}, purchase.isFromEarlierRun);
      });
}

bool PaidContinue::IsDear(const std::string& productId) {
  // Rounded up first, so a price of 9.99 reaches a limit of 10.
  return std::ceil(IAPPurchaseHandlerController::GetUSDPrice(productId)) >=
         static_cast<float>(PlayOnRemoteConfig::AlternativePlayOnPremiumIAPPrice);
}

bool PaidContinue::Take() {
  // Read before it is cleared, so a second call returns false.
  const bool isOwed = Save::isOwed;
  Keep(Save::startedProduct, false);
  return isOwed;
}

}  // namespace Game
