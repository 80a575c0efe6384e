/*
 * Opens and closes the windows that follow a purchase and runs the popup that thanks for it.
 * Signals choose the window: the start of a purchase, its end, its success, its failure, or a lack
 * of gold or stock. A success carries a completion, which runs when the player closes the
 * completed popup. When that popup is already open the completion joins its queue, and each close
 * takes one from the queue and asks for the popup again.
 */
#include "economy/store/purchase_popups.h"

#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_item_widget.h"
#include "economy/store/iap_purchase_handler.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(StoreWaitingForPurchasePopup)
COMPONENT(PurchaseMessagePopup)
COMPONENT(PurchaseCompletedPopup)

namespace {

const Opens<Common::PurchaseIAPStarted> started(ScreenId::WaitingForPurchasePopup);
const Answers<RequestCloseStoreWaitingForPurchase> ended([] {
  UIFrame::Instance()->CloseWindow(ScreenId::WaitingForPurchasePopup);
});
const Answers<OpenPurchaseCompletedPopup> completed([](const Engine::Completion<>& closed) {
  UIFrame* frame = UIFrame::Instance();
  if (frame->IsScreenOpened(ScreenId::PurchaseCompletedPopup))
    frame->GetScreen<PurchaseCompletedPopup>(ScreenId::PurchaseCompletedPopup)->ThankLater(closed);
  else
    OpenScreen(ScreenId::PurchaseCompletedPopup, std::make_shared<PurchaseCompletePopupProps>(closed));
});
const Answers<OpenPurchaseCancelledPopup> cancelled([](Game::IAPFailureReason reason) {
  using Reason = Game::IAPFailureReason;
  // Only these three reasons open a window; with any other the handler does nothing.
  if (reason == Reason::PurchaseCancelled || reason == Reason::DuplicateTransaction)
    OpenScreen(ScreenId::PurchaseCancelledPopup);
  if (reason == Reason::LostConnection) OpenScreen(ScreenId::IAPConnectionLostPopup);
});
const Opens<Common::StoreNeedGold> needGold(ScreenId::StoreNeedGoldPopup);
const Opens<Common::StoreOutOfStock> outOfStock(ScreenId::StoreOutOfStockPopup);

}  // namespace

using Engine::Dispatch;

void StoreWaitingForPurchasePopup::On_UIOpen() {
  // On_UIClose kills this tween, so each opening starts a new turn from 0.
  turning = RotateTo(*fx, -360, 1.2f).From(0).SetLoops(-1).SetEase(Engine::Ease::Linear);
}

void PurchaseMessagePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &PurchaseMessagePopup::UI_Close);
}

void PurchaseCompletedPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &PurchaseCompletedPopup::OnCloseClicked);
  // One waiting completion is taken for each close and removed before the popup is asked for
  // again, so none is served twice. The request goes out through a delayed call, not from inside
  // the transition's own callback.
  Listen(OutTransitionFinished, [this] {
    if (waiting.empty()) return;
    const Engine::Completion<> next = waiting.front();
    waiting.erase(waiting.begin());
    Engine::CallLater(0, [next] { Dispatch<OpenPurchaseCompletedPopup>(next); });
  });
}

void PurchaseCompletedPopup::On_UIOpen() {
  ShowBought();
  Dispatch<Common::EnqueueRunRewards>();
}

// Rebuilds the list from nothing, since the same popup can open again with the last views still in
// it.
void PurchaseCompletedPopup::ShowBought() {
  while (!bought->Children().empty()) bought->Children().back()->DestroyNow();
  for (const Game::RewardSignalMeta& meta : Game::IAPPurchaseHandler::LastBought()) {
    if (meta.rewardData.rewardType == Game::RewardType::Chest) continue;
    const Engine::Template& look = meta.rewardData.IsConsumable() ? rewardItem : wornItem;
    look.Build<RewardItemWidget>(bought.Get())->SetData(meta.rewardData);
  }
  // Size follows the views that were built, so skipped chests don't count. Seven things give scale
  // 0.8 and (7 + 2) / 3 = 3 rows; that is one row beyond two, so with the default fields the body
  // is 980 + 200 = 1180 high.
  const std::size_t count = bought->Children().size();
  const float scale = count < 3 ? 1.6f : count == 3 ? 1.1f : 0.8f;
  bought->SetLocalScale({scale, scale, 1});
  const std::size_t rows = (count + 2) / 3;
  const float more = rows > 2 ? static_cast<float>(rows - 2) * rowHeight : 0;
  body->SetSize({body->Size().x, count > 0 ? height + more : heightWithoutThings});
}

void PurchaseCompletedPopup::OnCloseClicked() {
  Dispatch<Common::PurchaseCompletedPopupClosed>();
  // Copied before the base closes the window, so that the call at the end doesn't lean on the
  // popup's properties.
  const auto show = Properties().CloseAction;
  PopupBase::OnCloseClicked();
  show();
}

}  // namespace UI
