#pragma once

#include "events/tournament/tournament_manager.h"
#include "features/race/race_data.h"

namespace UI {

class ProfileFrame;
class ProfileName;

/// How somebody who races is shown: the player as they are now.
Game::TournamentAttendantVisualData LookOf(const Game::RaceAttendantInfo& who);
void ShowRaceAttendant(const Game::RaceAttendantInfo& who, ProfileFrame& picture, ProfileName& name);

}  // namespace UI
