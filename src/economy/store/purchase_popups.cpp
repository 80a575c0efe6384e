#include "economy/store/purchase_popups.h"

#include "app/signals.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(StoreWaitingForPurchasePopup)
COMPONENT(PurchaseMessagePopup)
COMPONENT(PurchaseCompletedPopup)

using Engine::Dispatch;

void StoreWaitingForPurchasePopup::On_UIOpen() {
  turning = RotateTo(*fx, -360, 1.2f).From(0).SetLoops(-1).SetEase(Engine::Ease::Linear);
}

void PurchaseMessagePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &PurchaseMessagePopup::UI_Close);
}

void PurchaseCompletedPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &PurchaseCompletedPopup::OnCloseClicked);
}

void PurchaseCompletedPopup::On_UIOpen() { Dispatch<Common::EnqueueRunRewards>(); }

void PurchaseCompletedPopup::OnCloseClicked() {
  Dispatch<Common::PurchaseCompletedPopupClosed>();
  const auto show = Properties().CloseAction;
  PopupBase::OnCloseClicked();
  show();
}

}  // namespace UI
