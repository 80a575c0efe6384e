/*
 * Shows one place on the platform, either free with its add button or taken with a partner's card
 * and piggy. InitializeWithBot keeps the partner's index, by which UpdateScore asks the event
 * manager for the pair's points and shows the way to the next prize or the finished state. The
 * moves to the machine and back are tweens between the seat and the places remembered in OnCreate,
 * and Rest ends them at once.
 */
#include "features/carnival_catch/carnival_catch_bot_piggy_controller.h"

#include <algorithm>

#include "app/chest_type.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"
#include "ui/widgets/custom_button.h"

namespace Game {

COMPONENT(CarnivalCatchBotPiggyController)

using Engine::Ease;

CarnivalCatchEventManager& CarnivalCatchBotPiggyController::Manager() const {
  return *Self().GetInParents<CarnivalCatchEventManager>();
}

// Remembers the layout before anything has moved; MoveBack and Rest return to these values.
void CarnivalCatchBotPiggyController::OnCreate() {
  piggyPlace = piggy->Self().LocalPosition();
  piggyScale = piggy->Self().LocalScale();
  cardScale = botCardButton->Self().LocalScale();
}

void CarnivalCatchBotPiggyController::InitializeWithAddButton(bool isFirst) {
  // No partner: UpdateScore looks the pair up by this index, so it needs InitializeWithBot first.
  index = -1;
  for (Engine::Object* free : {&addButton->Self(), ghost.Get()}) free->SetActive(true);
  for (Engine::Object* taken : {&botCardButton->Self(), &piggy->Self()}) taken->SetActive(false);
  addNotifier->SetActive(isFirst);
}

void CarnivalCatchBotPiggyController::InitializeWithBot(int partner, const CarnivalCatchBotColorVisuals& visuals) {
  index = partner;
  for (Engine::Object* free : {&addButton->Self(), ghost.Get()}) free->SetActive(false);
  for (Engine::Object* taken : {&botCardButton->Self(), &piggy->Self()}) taken->SetActive(true);
  // A move from an earlier use may still be running and would carry the new partner's piggy away.
  Rest();
  const CarnivalCatchCoopBotInfo& who = Manager().Piggy(index).BotInfo;
  botCard->SetSprite(visuals.characterCard);
  profileName->UpdateName(who.playerName, who.IsGolden());
  profileFrame->UpdateAvatar(who.profileAvatar);
  profileFrame->UpdateFrame(who.profileFrame);
  piggy->Initialize(visuals);
  UpdateScore(true);
}

// The way to the next prize

void CarnivalCatchBotPiggyController::UpdateScore(bool withCrown) {
  const CarnivalCatchSingleStageData& pair = Manager().Piggy(index);
  const bool isComplete = Manager().IsComplete(pair);
  tickIcon->SetActive(isComplete);
  // All are hidden first, and ShowWay turns on those that apply. For a complete pair they stay
  // hidden beside the tick.
  for (const auto& part : {progress, openText, upgradeIcon, notifier}) part->SetActive(false);
  if (!isComplete)
    ShowWay(pair.TotalPoints(), pair.botPointsToAdd);
  else if (withCrown)
    piggy->ShowCrown();
}

// The total must lie below the last threshold, because the next one is read from the list.
void CarnivalCatchBotPiggyController::ShowWay(int total, int pending) {
  const std::vector<int> thresholds = CarnivalCatchEventSaveData::PointThresholds();
  const auto reachedWith = [&](int points) {
    return std::count_if(thresholds.begin(), thresholds.end(),
                         [points](int threshold) { return points >= threshold; });
  };
  const auto reached = static_cast<std::size_t>(reachedWith(total));
  // Pending points count only for this question. With thresholds 100, 300 and 600, a total of 150
  // and 200 pending, one threshold is reached now and two with 350, so the place offers an upgrade
  // instead of the bar.
  const bool isUpgrade = reachedWith(total + pending) > reachedWith(total);
  openText->SetActive(isUpgrade);
  upgradeIcon->SetActive(isUpgrade);
  progress->SetActive(!isUpgrade);
  notifier->SetActive(pending > 0 && !isUpgrade);
  // The first point already fills one level: 0 points give 0, 50 give 1, and 150 with a first
  // threshold of 100 give 2.
  piggy->UpdateFillAmount(static_cast<int>(reached) + (total > 0 ? 1 : 0));

  // The prize lies over the end of the bar.
  constexpr float SeenShare = 0.755f;
  // The bar starts anew at each threshold. A total of 150 between 100 and 300 is a quarter of the
  // way, so the fill is 0.755 times 0.25, about 0.19.
  const int before = reached == 0 ? 0 : thresholds[reached - 1];
  fillImage->fillAmount =
      SeenShare * static_cast<float>(total - before) / static_cast<float>(thresholds[reached] - before);
  // With two thresholds reached, the third prize is shown as a small chest instead of the first of
  // the stage's rewards.
  UI::ShowReward(*rewardIcon, reached == 2 ? ChestRewardData(ChestType::CC_Small, 1)
                                           : Manager().StageRewards(static_cast<int>(reached)).front());
}

void CarnivalCatchBotPiggyController::SetInteractable(bool to) {
  for (const auto& button : {addButton, botCardButton}) {
    auto* group = button->Self().Get<Engine::CanvasGroup>();
    group->SetInteractable(to);
    group->blocksTouches = to;
  }
}

// To the machine and back

void CarnivalCatchBotPiggyController::MoveToMachine(Engine::Vec3 seat) {
  // Goes to a place in the scene, while MoveBack uses the local place, as that is what OnCreate
  // remembered.
  Engine::MoveTo(piggy->Self(), {seat.x, seat.y, Engine::Same}, 0.5f).SetEase(Ease::InOutSine);
  Engine::ScaleTo(piggy->Self(), 1, 0.5f).SetEase(Ease::InOutSine);
  Engine::ScaleTo(botCardButton->Self(), 0, 0.3f).SetEase(Ease::InQuad);
}

void CarnivalCatchBotPiggyController::MoveBack() {
  Engine::LocalMoveTo(piggy->Self(), piggyPlace, 0.5f).SetEase(Ease::InOutSine);
  Engine::ScaleTo(piggy->Self(), piggyScale, 0.5f).SetEase(Ease::InOutSine);
  Engine::ScaleTo(botCardButton->Self(), cardScale, 0.5f).SetEase(Ease::OutQuad);
}

void CarnivalCatchBotPiggyController::Rest() {
  // Tweens end first; one still running would overwrite the values set below.
  for (Engine::Object* moved : {&piggy->Self(), &botCardButton->Self()}) Engine::KillTweens(*moved);
  piggy->Self().SetLocalPosition(piggyPlace);
  piggy->Self().SetLocalScale(piggyScale);
  botCardButton->Self().SetLocalScale(cardScale);
}

void CarnivalCatchBotPiggyController::PlayAppearParticles() const { piggyAppearParticles->Play(); }

}  // namespace Game
