/*
 * Turns a racer into what the race screens show, and a place into its prize. LookOf decides by id
 * whether the saved bots or the player's profile supply the face, frame and name;
 * ShowRaceAttendant puts these into the widgets.
 */
#include "features/race/race_look.h"

#include "app/profile_save_data.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "events/tournament/tournament_list_item.h"
#include "features/race/race_manager.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

Game::TournamentAttendantVisualData LookOf(const Game::RaceAttendantInfo& who) {
  using Player = Game::ProfileSaveData;
  // An id that no saved bot has gets the player's look, not just PlayerId.
  if (const Game::RaceBotInfo* bot = Game::RaceSaveData::FindBot(who.id))
    return {bot->id, bot->profileFrame, bot->profileAvatar, bot->playerName};
  return {who.id, Player::playerFrameId, Player::playerSpriteId, Player::ShownName()};
}

void ShowRaceAttendant(const Game::RaceAttendantInfo& who, ProfileFrame& picture, ProfileName& name) {
  const Game::TournamentAttendantVisualData look = LookOf(who);
  picture.UpdateAvatar(look.avatarId);
  picture.UpdateFrame(look.frameId);
  name.UpdateName(ProfileName::Shorten(look.name), IsGoldenName(look, who.isPlayer));
}

void ShowRacePrize(int rank, Engine::Image& picture, Engine::Text& amount) {
  const auto reward = Game::RaceManager::GetRewardByRank(rank);
  // Set both ways, so that a pill hidden for one place comes back for another. The picture must
  // have a parent.
  picture.Self().Parent()->SetActive(reward.has_value());
  if (!reward) return;
  ShowReward(picture, *reward);
  amount.SetText(AmountText(*reward));
}

}  // namespace UI
