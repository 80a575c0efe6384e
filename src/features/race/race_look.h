#pragma once

#include "events/tournament/tournament_manager.h"
#include "features/race/race_data.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class ProfileFrame;
class ProfileName;

/// How somebody who races is shown: the player as they are now.
Game::TournamentAttendantVisualData LookOf(const Game::RaceAttendantInfo& who);
void ShowRaceAttendant(const Game::RaceAttendantInfo& who, ProfileFrame& picture, ProfileName& name);
/// What a place wins, in its pill. Where it wins nothing, there is no pill.
void ShowRacePrize(int rank, Engine::Image& picture, Engine::Text& amount);

}  // namespace UI
