/*
 * Slides the standings and their platform sideways, and the continue button's area up and down.
 * Hide and show share Move, which differs only in its start, end and easing. The hide animation
 * leaves everything one width to the left, and the show animation then sets it one width to the
 * right before it comes in.
 */
#include "features/weekly_leaderboard/weekly_leaderboard_ui_animator.h"

#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "events/tournament/tournament_list.h"
#include "events/tournament/tournament_list_item.h"

namespace UI {

COMPONENT(WeeklyLeaderboardUIAnimator)

using Engine::AnchorTo;
using Engine::Ease;

// Positions are given in widths, and the platform's sign is reversed: with a width of 1000, rowsTo
// -1 and platformTo 1 both end at x = -1000. The platform's factor also scales its tilt, so 1
// means the full angle and 0 upright.
Engine::Task<> WeeklyLeaderboardUIAnimator::Move(float rowsFrom, float rowsTo, float platformFrom, float platformTo,
                                                 Ease rowEase, Ease platformEase) {
  const float width = Self().Size().x;
  Engine::Sequence steps;
  const float rest = platform->AnchoredPosition().y;
  platform->SetRotation(platformFrom * platformRotationAngle);
  platform->SetAnchoredPosition({-platformFrom * width, rest});
  steps.Append(AnchorTo(*platform, {-platformTo * width, rest}, animationDuration).SetEase(platformEase));
  steps.Join(
      Engine::TurnTo(*platform, platformTo * platformRotationAngle, animationDuration).SetEase(platformEase));
  // The rows start together shortly after the platform; by default they run from 0.05 to 0.55
  // seconds. Only rows visible now are moved, each at its own height.
  for (TournamentListItem* item : list->VisibleItems()) {
    Engine::Object& row = item->Container();
    const float height = row.AnchoredPosition().y;
    row.SetAnchoredPosition({rowsFrom * width, height});
    steps.Insert(delayBetweenItems, AnchorTo(row, {rowsTo * width, height}, animationDuration).SetEase(rowEase));
  }
  steps.SetOwner(*this);
  co_await steps;
}

Engine::Task<> WeeklyLeaderboardUIAnimator::PlayHideAnimation() {
  return Move(0, -1, 0, 1, Ease::InBack, Ease::InSine);
}

Engine::Task<> WeeklyLeaderboardUIAnimator::PlayShowAnimation() {
  return Move(1, 0, -1, 0, Ease::OutBack, Ease::OutSine);
}

Engine::Task<> WeeklyLeaderboardUIAnimator::HideContinueButtonArea() {
  const Engine::Vec2 below{0, -continueButtonArea->Size().y};
  // Awaited before the area is switched off, or it would vanish without moving.
  co_await AnchorTo(*continueButtonArea, below, animationDuration / 2).SetEase(Ease::InBack);
  continueButtonArea->SetActive(false);
}

void WeeklyLeaderboardUIAnimator::ShowContinueButtonArea() {
  continueButtonArea->SetActive(true);
  continueButtonArea->SetAnchoredPosition({0, 0});
}

}  // namespace UI
