#include "events/tournament/tournament_list_item.h"

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/tournament/tournament_manager.h"
#include "events/tournament/reward_box.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

COMPONENT(TournamentListItem)

namespace {
constexpr int GoldenFrameId = 301;
}

bool IsGoldenName(const Game::TournamentAttendantVisualData& who, bool) { return who.frameId == GoldenFrameId; }

void TournamentListItem::Show(const Game::TournamentAttendantBase& who, const Game::ChestData* reward) {
  const Game::TournamentAttendantVisualData look = who.VisualData();
  playerName->UpdateName(ProfileName::Shorten(look.name), IsGoldenName(look, who.IsPlayer()));
  profileFrame->UpdateAvatar(look.avatarId);
  profileFrame->UpdateFrame(look.frameId);
  scoreText->SetNumber(who.Score());
  bg->color = who.IsPlayer() ? userColor : Engine::Color{1, 1, 1, 1};

  const auto place = static_cast<std::size_t>(who.Rank - 1);
  const bool isSpecial = place < rankIcons.size();
  rankIcon->Self().SetActive(isSpecial);
  rankText->Self().SetActive(!isSpecial);
  if (isSpecial)
    rankIcon->SetSprite(rankIcons[place]);
  else
    rankText->SetNumber(who.Rank);
  rewardBox->UpdateRewardBox(reward);
}

}  // namespace UI
