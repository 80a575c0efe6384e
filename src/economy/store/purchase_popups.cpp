#include "economy/store/purchase_popups.h"

#include "app/signals.h"
#include "economy/rewards/reward_item_widget.h"
#include "economy/store/iap_purchase_handler.h"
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

void PurchaseCompletedPopup::On_UIOpen() {
  ShowBought();
  Dispatch<Common::EnqueueRunRewards>();
}

void PurchaseCompletedPopup::ShowBought() {
  while (!bought->Children().empty()) bought->Children().back()->DestroyNow();
  for (const Game::RewardSignalMeta& meta : Game::IAPPurchaseHandler::LastBought())
    if (meta.rewardData.IsConsumable()) rewardItem.Build<RewardItemWidget>(bought.Get())->SetData(meta.rewardData);
  const std::size_t count = bought->Children().size();
  const float scale = count < 3 ? 1.6f : count == 3 ? 1.1f : 0.8f;
  bought->SetLocalScale({scale, scale, 1});
}

void PurchaseCompletedPopup::OnCloseClicked() {
  Dispatch<Common::PurchaseCompletedPopupClosed>();
  const auto show = Properties().CloseAction;
  PopupBase::OnCloseClicked();
  show();
}

}  // namespace UI
