#include "features/race/race_look.h"

#include "app/profile_save_data.h"
#include "events/tournament/tournament_list_item.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

Game::TournamentAttendantVisualData LookOf(const Game::RaceAttendantInfo& who) {
  using Player = Game::ProfileSaveData;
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

}  // namespace UI
