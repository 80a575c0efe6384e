/*
 * Shows tickets turning into a reward, and keeps the exchange in saved fields until the popup is
 * closed. A conversion signal fills and saves those fields and queues the popup; a screen request
 * queues it again while saved tickets are above zero. Opening hides the parts and plays them in as
 * one sequence, and closing stays blocked until that has ended.
 */
#include "economy/rewards/conversion_reward_popup.h"

#include "app/audio_manager.h"
#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_item_widget.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

SAVED_CLASS(ConversionSaveData)
COMPONENT(ConversionRewardPopup)

namespace {

using Save = ConversionSaveData;

void EnqueueConversion() {
  EnqueuePopupToMenuProcessQueue(
      MenuProcessPriority::ChestPopup, ScreenId::ConversionRewardPopup,
      std::make_shared<ConversionPopupProperties>(Save::EventName, Save::Tickets, Save::Reward, Save::Why));
}

const Answers<TicketToBoosterConversionGiven> converted([](const TicketToBoosterConversionGiven& given) {
  Save::EventName = given.eventName;
  Save::Tickets = given.tickets;
  Save::Reward = given.reward.rewardData;
  Save::Why = given.why;
  SDK::SaveManager::SaveClass<Save>();
  EnqueueConversion();
});

[[maybe_unused]] const bool isToldAgain = [] {
  ScreenRequests::Add([](Engine::Owner&) {
    if (Save::Tickets > 0) EnqueueConversion();
  });
  return true;
}();

}  // namespace

using Engine::Ease;
using Engine::ScaleTo;

void ConversionRewardPopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  Prepare();
  PlayConversion();
}

void ConversionRewardPopup::Prepare() {
  // An event without an entry keeps the title, and likewise the picture, that the popup had
  // before.
  if (const auto* term = titleTerms.Find(Properties().EventName)) titleText->SetTerm(*term);
  if (const auto* sprite = ticketSprites.Find(Properties().EventName)) ticketImage->SetSprite(*sprite);
  ticketCountText->SetText(std::to_string(Properties().Amount));
  rewardItemWidget->SetData(Properties().ConsumableMeta.rewardData);
  rewardItemWidget->Self().SetActive(false);
  ticketParent->SetActive(true);
  for (Engine::Object* hidden : {ticketParent.Get(), &rewardItemWidget->Self(), &collectButton->Self()})
    hidden->SetLocalScale({0, 0, 1});
  AllowClosing(false);
}

void ConversionRewardPopup::AllowClosing(bool to) {
  collectButton->SetInteractable(to);
  SetClosingBackPanelInteractable(to);
}

void ConversionRewardPopup::PlayConversion() {
  conversion.Kill();
  const auto countDown = Engine::Animate(*ticketCountText, double(Properties().Amount), 0, 1, [this](double left) {
    // Adding a half before the cut rounds to the nearest number: 2.6 left shows 3, 0.4 shows 0.
    ticketCountText->SetText(std::to_string(static_cast<int>(left + 0.5)));
  });
  // Joined with the countdown, the delay runs beside it: the tickets shrink from 0.8 to 1.4
  // seconds, and the reward comes after that.
  const auto goAway = ScaleTo(*ticketParent, 0, 0.6f).SetEase(Ease::InBack).SetDelay(0.8f).OnComplete([this] {
    ticketParent->SetActive(false);
  });
  // Sound and activation wait for the tween's start, because the whole sequence is built at once
  // when the popup opens.
  const auto come = ScaleTo(rewardItemWidget->Self(), 1, 0.6f).SetEase(Ease::OutBack).OnStart([this] {
    Game::PlaySound(Game::AudioEnum::RewardInstantCollect);
    rewardItemWidget->Self().SetActive(true);
  });
  Engine::Sequence sequence;
  sequence.Append(ScaleTo(*ticketParent, 1, 0.6f).SetEase(Ease::OutBack))
      .Join(ScaleTo(*description, 1, 0.6f).From(0).SetEase(Ease::OutBack))
      .Wait(rewardItemAnimationDelay)
      .Append(countDown)
      .Join(goAway)
      .Append(come)
      .Append(ScaleTo(collectButton->Self(), 1, 0.5f).SetEase(Ease::OutCirc));
  sequence.SetOwner(*this).OnComplete([this] { AllowClosing(true); });
  conversion = sequence;
}

void ConversionRewardPopup::OnUpdate() {
  const auto& touches = Engine::Input::Touches();
  // The lifting of the first finger counts, not its coming down, and only while the sequence
  // plays.
  if (conversion.IsPlaying() && !touches.empty() && touches.front().phase == Engine::Touch::Phase::Ended)
    conversion.Complete(true);
}

void ConversionRewardPopup::OnCloseClicked() {
  // A count of zero is what keeps the popup from being queued again, so it is saved before
  // anything is announced.
  Save::Tickets = 0;
  SDK::SaveManager::SaveField(&Save::Tickets);
  // The counters file the reward on this signal, and the next one asks for the filed rewards to
  // run, so the order matters.
  Engine::Dispatch<Common::ConsumableEarnedGiven>(Properties().ConsumableMeta, Properties().DiffInfo);
  Engine::Dispatch<Common::EnqueueRunRewards>();
  PopupScreen::OnCloseClicked();
}

}  // namespace UI
