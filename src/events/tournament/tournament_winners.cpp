/*
 * Fills the podium from the ranked attendants, one item for each place. An item remembers whom it
 * showed last, and when somebody else takes the place, the picture falls in, bounces and settles
 * before the arrow marks the player. Calling Show again with the same attendant only refreshes the
 * contents.
 */
#include "events/tournament/tournament_winners.h"

#include <algorithm>

#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "events/tournament/reward_box.h"
#include "events/tournament/tournament_list_item.h"
#include "events/tournament/tournament_manager.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

COMPONENT(TournamentWinnerItem)
COMPONENT(TournamentWinnersController)

using Engine::AnchorTo;
using Engine::Ease;
using Engine::ScaleTo;

namespace {
constexpr float FallHeight = 500, BounceHeight = 100, FallSeconds = 0.7f, BounceSeconds = 0.2f;
}

void TournamentWinnerItem::Show(const Game::TournamentAttendantBase& who, const Game::ChestData* reward) {
  const Game::TournamentAttendantVisualData look = who.VisualData();
  rewardBox->UpdateRewardBox(reward);
  profileFrame->UpdateAvatar(look.avatarId);
  profileFrame->UpdateFrame(look.frameId);
  profileName->UpdateName(look.name, IsGoldenName(look, who.IsPlayer()));
  // An item that has shown nobody yet has no id, so the first Show fills the podium without a
  // fall.
  const bool isNew = currentAttendantId && *currentAttendantId != look.id;
  currentAttendantId = look.id;
  if (isNew)
    Fall(who.IsPlayer());
  else
    arrow->SetActive(who.IsPlayer());
}

Engine::Object& TournamentWinnerItem::RewardBoxTransform() const { return rewardBox->Self(); }

void TournamentWinnerItem::Fall(bool isPlayer) {
  // Ends a running fall before the position is read below; otherwise a point in mid-air would
  // become the new rest. It also comes before the arrow is hidden, as its end may show the arrow.
  fall.Complete();
  arrow->SetActive(false);
  Engine::Object& picture = profileFrame->Self();
  const Engine::Vec2 rest = picture.AnchoredPosition();
  const auto height = [&](float above) { return rest + Engine::Vec2{0, above}; };
  picture.SetAnchoredPosition(height(FallHeight));
  // The steps take 0.7 + 3 × 0.2 = 1.3 seconds: fall, squash, stretch while rising by 100, and
  // return to rest at normal size. Join runs a step together with the one before it.
  Engine::Sequence steps;
  steps.Append(AnchorTo(picture, rest, FallSeconds).SetEase(Ease::InQuart));
  steps.Call([this] {
    if (poofParticle) poofParticle->Play();
  });
  steps.Append(ScaleTo(picture, {1.2f, 0.5f, 1}, BounceSeconds).SetEase(Ease::Linear));
  steps.Append(ScaleTo(picture, {0.9f, 1.2f, 1}, BounceSeconds).SetEase(Ease::Linear));
  steps.Join(AnchorTo(picture, height(BounceHeight), BounceSeconds).SetEase(Ease::Linear));
  steps.Append(AnchorTo(picture, rest, BounceSeconds).SetEase(Ease::Linear));
  steps.Join(ScaleTo(picture, 1, BounceSeconds).SetEase(Ease::Linear));
  steps.OnComplete([this, isPlayer] { arrow->SetActive(isPlayer); });
  steps.SetOwner(*this);
  fall = steps;
}

// An item hidden in mid-fall jumps to the end, so that it isn't found hanging or squashed later.
void TournamentWinnerItem::OnDisable() { fall.Complete(); }

void TournamentWinnersController::Show(const Game::TournamentManagerBase& tournament) {
  const auto& attendants = tournament.GetAttendants();
  // Places without an attendant are hidden. Index 0 is rank 1, hence the added one.
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i]->Self().SetActive(i < attendants.size());
    if (i < attendants.size()) items[i]->Show(*attendants[i], tournament.GetRewardByRank(static_cast<int>(i) + 1));
  }
}

TournamentWinnerItem* TournamentWinnersController::GetItem(int rank) const {
  return rank >= 1 && rank <= static_cast<int>(items.size()) ? items[rank - 1].Get() : nullptr;
}

}  // namespace UI
