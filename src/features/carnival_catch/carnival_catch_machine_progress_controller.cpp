/*
 * Shows one piggy's points as a bar with three prizes along it. InitializeProgress sets it all at
 * once for a piggy; after that UpdateProgress fills the bar from prize to prize, and
 * FinishProgress jumps to the end for a player who won't wait. `reached` is both the number of
 * prizes shown as won and the index of the next one, so the thresholds have to rise. MovementTo
 * compares the total with it and has to be asked before the bar moves.
 */
#include "features/carnival_catch/carnival_catch_machine_progress_controller.h"

#include <algorithm>

#include "app/chest_type.h"
#include "app/item_sprites.h"
#include "app/localization_helper.h"
#include "economy/rewards/reward_show.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "engine/text/shaped_text.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "features/carnival_catch/carnival_catch_tooltip.h"
#include "ui/widgets/custom_button.h"

namespace Game {

COMPONENT(CarnivalCatchMachineProgressController)

using Engine::Ease;
using Engine::Task;
using Save = CarnivalCatchEventSaveData;

namespace {

constexpr int Chest = 2;

int ThresholdOf(int prize) { return Save::PointThresholds()[static_cast<std::size_t>(prize)]; }
// The chest's threshold is the whole bar: with thresholds of 100, 300 and 1000, 300 points give
// 0.3, and 1200 still give 1.
float ShareOf(int points) {
  return std::clamp(static_cast<float>(points) / static_cast<float>(ThresholdOf(Chest)), 0.f, 1.f);
}

}  // namespace

CarnivalCatchEventManager& CarnivalCatchMachineProgressController::Manager() const {
  return *Self().GetInParents<CarnivalCatchEventManager>();
}

void CarnivalCatchMachineProgressController::OnCreate() {
  // The chest has no amount text, so ShowMarker has to return before it touches one.
  markers = {Marker{firstReward, firstReward->Self().Get<Engine::Image>(), firstRewardText},
             Marker{secondReward, secondReward->Self().Get<Engine::Image>(), secondRewardText},
             Marker{chestReward, chestReward->Self().Get<Engine::Image>(), {}}};
  for (int prize = 0; prize <= Chest; ++prize)
    Listen(markers[static_cast<std::size_t>(prize)].button->Clicked, [this, prize] { Explain(prize); });
}

void CarnivalCatchMachineProgressController::InitializeProgress(int piggy, int total) {
  // A fill still running for the piggy before would go on moving the bar.
  StopRoutines();
  filling.Kill();
  piggyIndex = piggy;
  fillImage->fillAmount = ShareOf(total);
  reached = 0;
  for (int prize = 0; prize <= Chest; ++prize) {
    Engine::CompleteTweens(markers[static_cast<std::size_t>(prize)].button->Self());
    ShowMarker(prize, total >= ThresholdOf(prize));
    reached += total >= ThresholdOf(prize);
    // The chest keeps the place it was laid out at; the two smaller prizes are put where their
    // thresholds lie.
    if (prize == Chest) break;
    Engine::Object& marker = markers[static_cast<std::size_t>(prize)].button->Self();
    // Measured from the middle of the bar: a share of 0.3 on a width of 400 gives -80, and +80
    // where the language runs from right to left.
    const float width = LocalizationHelper::IsRTL() ? -Self().Size().x : Self().Size().x;
    marker.SetAnchoredPosition({(ShareOf(ThresholdOf(prize)) - 0.5f) * width, marker.AnchoredPosition().y});
  }
}

void CarnivalCatchMachineProgressController::ShowMarker(int prize, bool isReached) {
  const Marker& marker = markers[static_cast<std::size_t>(prize)];
  if (prize == Chest) return marker.picture->SetSprite(ChestSprite(ChestType::CC_Small, isReached));
  const RewardData reward = Manager().StageRewards(prize).front();
  UI::ShowReward(*marker.picture, isReached ? RewardData() : reward);
  // Comes after ShowReward, which works on the same picture.
  if (isReached) marker.picture->SetSprite(tickSprite);
  marker.amount->SetText(UI::AmountText(reward));
  marker.amount->Self().SetActive(!isReached && reward.amount > 1);
}

CarnivalCatchMachineProgressController::PiggyMovement CarnivalCatchMachineProgressController::MovementTo(
    int total) const {
  // Ends as the number of thresholds that the total meets. With one shown as reached and two met
  // it gives FullFill; with one and one, Medium.
  int next = 0;
  while (next <= Chest && total >= ThresholdOf(next)) ++next;
  if (next > Chest) return Crack;
  // An empty bar makes it LowFill, so the first points of a piggy move it differently from the
  // next ones.
  if (next == 0) return fillImage->fillAmount > 0 ? Low : LowFill;
  const bool isNew = next > reached;
  return next == 1 ? (isNew ? MediumFill : Medium) : (isNew ? FullFill : Full);
}

// Movement

Task<> CarnivalCatchMachineProgressController::FillTo(float share, float leastSeconds, float mostSeconds) {
  filling.Kill();
  // The time follows the distance, within the caller's limits, so a tiny step can still be seen
  // and a long one doesn't drag.
  const float way = std::abs(share - fillImage->fillAmount);
  filling = Engine::Animate(*fillImage, fillImage->fillAmount, share,
                            std::clamp(way / fillSpeed, leastSeconds, mostSeconds));
  filling.SetEase(Ease::InOutSine);
  co_await filling;
}

Task<> CarnivalCatchMachineProgressController::UpdateProgress(int total) {
  // With thresholds of 100, 300 and 1000, going from 50 to 350 points stops at 0.1 and at 0.3 to
  // hand out a prize, then ends at 0.35.
  while (reached <= Chest && total >= ThresholdOf(reached)) {
    const int prize = reached;
    co_await FillTo(ShareOf(ThresholdOf(prize)), 0.05f, 0.5f);
    // Counted before the pause, so a routine that is stopped there doesn't show the prize again,
    // and the next one goes on from the right place.
    ++reached;
    ReachPrize(prize);
    co_await Engine::Seconds(0.2f);
  }
  co_await FillTo(ShareOf(total), 0.1f, 1);
}

// UpdateProgress has to be stopped by the caller first, as both go on from `reached`. Prizes that
// were shown already are passed over.
void CarnivalCatchMachineProgressController::FinishProgress(int total) {
  filling.Kill();
  fillImage->fillAmount = ShareOf(total);
  while (reached <= Chest && total >= ThresholdOf(reached)) ReachPrize(reached++);
}

// It comes to its end also when the next egg already moves the bar on.
void CarnivalCatchMachineProgressController::ReachPrize(int prize) {
  Engine::Object& marker = markers[static_cast<std::size_t>(prize)].button->Self();
  Engine::Sequence sequence;
  // The picture changes while the marker has no size, so the swap itself isn't seen.
  sequence.Append(Engine::ScaleTo(marker, 0, 0.1f).SetEase(Ease::InBack))
      .Call([this, prize, &marker] {
        ShowMarker(prize, true);
        UI::ShowRewardsFrom(marker, *prizeLayer, Manager().StageRewards(prize));
      })
      .Append(Engine::ScaleTo(marker, 1, 0.1f).SetEase(Ease::OutBack));
  sequence.SetOwner(*this);
}

// A tap on a prize

void CarnivalCatchMachineProgressController::Explain(int prize) {
  const CarnivalCatchSingleStageData& piggy = Manager().Piggy(piggyIndex);
  // Counts from the saved points, not from the bar, which may still be filling.
  const int missing = ThresholdOf(prize) - piggy.TotalPoints();
  // A prize that is won has nothing left to explain.
  if (missing < 1) return;
  // The partner's name is escaped, so that signs in it aren't read as part of the text's markup.
  const std::string words = Engine::Localise(
      "CarnivalCatch/PrizeInfo",
      {{"0", "+" + Engine::WithThousands(missing)}, {"1", Engine::Escape(piggy.BotInfo.playerName)}});
  UI::ShowCarnivalCatchTooltip(*markers[static_cast<std::size_t>(prize)].button, words,
                               prize == Chest ? Manager().StageRewards(prize) : std::vector<RewardData>());
}

}  // namespace Game
