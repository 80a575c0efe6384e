/*
 * Checks sounds and music in the running game by the names the audio code writes to the log, so no
 * sound has to be heard.
 */
#include "app/audio_manager.h"

#include <gtest/gtest.h>

#include "app/analytics/event_log.h"
#include "app/app_manager.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/audio/audio.h"
#include "engine/core/log.h"

namespace Game {
namespace {

using Engine::Audio;

// Gathers the log's "audio" lines. Heard() hands them over and empties the store, so each check
// sees just what came since the last one. The reader holds this object's address and must be taken
// away with it.
struct Ears {
  std::string heard;
  Ears() {
    Engine::Log::SetReader([this](const Engine::Log::Line& line) {
      if (line.area == "audio") heard += line.text + " ";
    });
  }
  ~Ears() { Engine::Log::SetReader(nullptr); }
  std::string Heard() { return std::exchange(heard, {}); }
};

TEST(AudioManager, RightSeatsClimbAndSoundsDontPileUp) {
  RunningGame game;
  Ears ears;
  for (int i = 0; i < 5; ++i, game.world.Run(0.1f)) PlaySound(AudioEnum::CorrectPlacement);
  EXPECT_EQ(ears.Heard(), "seat_right_1 seat_right_2 seat_right_3 seat_right_4 seat_right_4 ");
  // A wrong seat sends the climb back to its first step.
  PlaySound(AudioEnum::WrongPlacement);
  PlaySound(AudioEnum::CorrectPlacement);
  EXPECT_EQ(ears.Heard(), "seat_wrong seat_right_1 ");
  // The same sound in the same moment is refused; passing true plays it nevertheless.
  EXPECT_EQ(PlaySound(AudioEnum::WrongPlacement), Audio::None);
  EXPECT_NE(PlaySound(AudioEnum::WrongPlacement, true), Audio::None);
  ears.Heard();

  Engine::Dispatch<ChangeSoundState>(false, true);
  game.world.Run(0.1f);
  EXPECT_EQ(PlaySound(AudioEnum::Click), Audio::None);
  EXPECT_EQ(ears.Heard(), "");
  EXPECT_EQ(EventLog::Count("sound_settings/enabled=false"), 1);
  Engine::Dispatch<ChangeSoundState>(true, false);
}

TEST(AudioManager, MusicFollowsTheApplication) {
  const RunningGame game;
  AppManager::Instance()->ChangeToMenuState({});
  EXPECT_EQ(Audio::Music(), "menu");
  // In the menu the choice is only kept; it is heard once the state is Gameplay. Without a choice,
  // "level" plays.
  MusicController::SetCurrentInGameAudioData(FindAudioData("DailyMusic"));
  EXPECT_EQ(Audio::Music(), "menu");
  AppManager::Instance()->ChangeCurrentAppState(AppState::Gameplay);
  EXPECT_EQ(Audio::Music(), "daily");
  MusicController::SetCurrentInGameAudioData(nullptr);
  EXPECT_EQ(Audio::Music(), "level");
}

}  // namespace
}  // namespace Game
