/*
 * Copies what a row shows out of an attendant into data of its own, then paints that data onto a
 * row. A row object can serve different entries in turn, so OnItemChanged sets each part anew and
 * also switches off what the last entry had used.
 */
#include "events/tournament/tournament_list_item.h"

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/tournament/reward_box.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

COMPONENT(TournamentListItem)

namespace {
constexpr int GoldenFrameId = 301;
}

bool IsGoldenName(const Game::TournamentAttendantVisualData& who, bool isPlayer) {
  return who.frameId == GoldenFrameId || (isPlayer && ProfileName::IsPlayersGolden);
}

TournamentListItemData::TournamentListItemData(const Game::TournamentAttendantBase& who,
                                               const Game::ChestData* reward)
    : look(who.VisualData()), score(who.Score()), isPlayer(who.IsPlayer()) {
  SetRank(who.Rank);
  // A copy, so the row doesn't depend on how long the tournament keeps its rewards.
  if (reward) chestData = *reward;
}

void TournamentListItem::OnItemChanged(const OptimizedScrollViewItemData& entry) {
  const auto& who = static_cast<const TournamentListItemData&>(entry);
  playerName->UpdateName(ProfileName::Shorten(who.look.name), IsGoldenName(who.look, who.isPlayer));
  profileFrame->UpdateAvatar(who.look.avatarId);
  profileFrame->UpdateFrame(who.look.frameId);
  scoreText->SetNumber(who.score);
  bg->color = who.isPlayer ? userColor : Engine::Color{1, 1, 1, 1};
  // It may have slid away with somebody else.
  container->SetAnchoredPosition({0, container->AnchoredPosition().y});

  // Ranks count from 1. With three icons, rank 3 gives place 2 and an icon, rank 4 gives place 3
  // and a number. Rank 0 would wrap to a huge place and show a number too.
  const auto place = static_cast<std::size_t>(who.Rank() - 1);
  const bool isSpecial = place < rankIcons.size();
  rankIcon->Self().SetActive(isSpecial);
  rankText->Self().SetActive(!isSpecial);
  if (isSpecial)
    rankIcon->SetSprite(rankIcons[place]);
  else
    rankText->SetNumber(who.Rank());
  rewardBox->UpdateRewardBox(who.chestData ? &*who.chestData : nullptr);
}

}  // namespace UI
