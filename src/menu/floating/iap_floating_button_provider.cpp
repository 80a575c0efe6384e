/*
 * Connects a menu button to the manager of a store offer. The manager may be absent at first, so
 * each method asks Offer() anew and copes with null, and Subscribe waits for its creation if need
 * be. Changes to the lock, the store or purchases lead to OnDataChanged, and a tap asks for the
 * offer's popup.
 */
#include "menu/floating/iap_floating_button_provider.h"

#include "ui/frame/ui_signals.h"

namespace UI {

using Game::IAPOfferType;

std::string ToOfferKey(IAPOfferType offer) {
  switch (offer) {
    case IAPOfferType::NoAds:
      return "menu_no_ads";
    case IAPOfferType::MediumPack:
      return "menu_medium_pack";
    case IAPOfferType::ChristmasPack:
      return "menu_christmas_pack";
    case IAPOfferType::ValentinesPack:
      return "menu_valentines_pack";
    case IAPOfferType::EasterPack:
      return "menu_easter_pack";
    case IAPOfferType::SummerPack:
      return "menu_summer_pack";
    case IAPOfferType::AutumnPack:
      return "menu_autumn_pack";
    case IAPOfferType::HalloweenPack:
      return "menu_halloween_pack";
    case IAPOfferType::BlackFridayPack:
      return "menu_black_friday_pack";
    // An offer without a menu key of its own goes by its enum name.
    default:
      return std::string(NameOf(offer));
  }
}

bool IAPFloatingButtonProviderBase::CheckCanShow() const {
  const auto* offer = Offer();
  return offer && !offer->Locked() && offer->Available() && offer->CheckPrerequisites();
}

FloatingButtonData IAPFloatingButtonProviderBase::EvaluateFloatingData() const {
  FloatingButtonData data;
  data.IsAvailable = CheckCanShow();
  return data;
}

// Works for a locked offer too, unlike CheckCanShow, so its level can be announced. Without an
// available offer it is 0.
int IAPFloatingButtonProviderBase::GetUnlockLevel() const {
  if (!Offer() || !Offer()->Available()) return 0;
  return Offer()->UnlockConditions().AmountOf(Game::UnlockConditionType::StoryLevel);
}

void IAPFloatingButtonProviderBase::Subscribe() {
  Listen<Common::LockChanged>([this](Game::IUnlockable* const& changed) {
    // The signal comes for other features as well. The null check keeps an empty signal from
    // matching an offer that doesn't exist yet.
    if (changed && changed == Offer()) OnDataChanged();
  });
  NotifyOn<Common::IAPPurchaseHandlersCreatedOrUpdated>();
  NotifyOn<Common::PurchaseIAPProductSucceeded>();
  if (Offer()) return FollowStoreInfo();
  Listen<Common::IAPOfferManagerCreated>([this](const Engine::Ref<Game::IAPOfferManager>& created) {
    if (!Offer() || created.Get() != Offer()) return;
    FollowStoreInfo();
    // The button may have been evaluated while there was no offer, so it has to be evaluated
    // again.
    OnDataChanged();
  });
}

// Needs an existing offer; both callers have checked for it.
void IAPFloatingButtonProviderBase::FollowStoreInfo() {
  Listen(Offer()->OnStoreInfoUpdated, [this] { OnDataChanged(); });
}

void IAPFloatingButtonProviderBase::OnButtonClicked(const std::function<void()>& click) {
  // The prerequisites may have changed since the button was shown. If they fail, the tap does
  // nothing, and click isn't called either.
  if (!Offer() || !Offer()->CheckPrerequisites()) return;
  click();
  Engine::Dispatch<RequestOpenOfferPopup>(Offer()->IAPOfferType(), ToOfferKey(Offer()->IAPOfferType()),
                                          Engine::Completion<bool>());
}

}  // namespace UI
