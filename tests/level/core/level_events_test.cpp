/*
 * Plays a level from its start signal to its end and compares the events sent with those in a JSON
 * file. Values that change from play to play are replaced first, and both sides are compared as
 * text, so names, values and order all have to match. A missing file reads as empty text and fails
 * too.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "app/analytics/tallybird_event_helper.h"
#include "app/global_save_data.h"
#include "app/played_game.h"
#include "engine/core/clock.h"
#include "level/core/board_parts.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/question_based_level.h"
#include "level/level_signals.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"
#include "support/sent_events.h"

namespace Game {
namespace {

using Engine::Json;

/// Without what differs from play to play.
void Unify(Json& json, std::string_view name = {}) {
  // Members pass their key on and list items have none, so a plain value in a list is replaced
  // only if it looks like an id.
  if (json.is_object())
    for (auto& member : json.get_object()) Unify(member.value(), member.key());
  if (json.is_array())
    for (Json& item : json.get_array()) Unify(item);
  // Told by length alone: any string of 36 characters counts.
  const bool isId = json.is_string() && json.get_string().size() == 36;
  if (isId || name == "device_language" || name == "event_ts" || name.ends_with("time")) json = "...";
}

TEST(LevelEvents, OfAPlayedLevelAreTheAgreedOnes) {
  const Engine::OwnFolder folder;
  TallybirdEventHelper::Dispose();  // of the test before
  SDK::SaveManager::Load();
  GlobalSaveData::Level.SetAmount(2);
  SDK::SaveManager::SaveAllClasses();
  {
    // The game ends with this block, so events sent while it closes can be in the list too.
    PlayedGame game;
    Engine::Dispatch<Game::StartGameplay>(
        MakeStartConfig<StoryGameplayStartConfig>(GameplayStartConfig::Options{.startedFrom = "menu"}));
    game.world.Run(0.5f);
    auto& level = dynamic_cast<QuestionBasedLevel&>(
        *AppManager::GetManager<GameplayController>()->GetMultipleLevelManager()->CurrentLevel());
    const auto drop = [&](const std::string& who, LevelSeat* seat) {
      Engine::Dispatch<DragFinished>(
          {.character = level.GetCharacterFromId(who), .seat = seat, .listScale = {1, 1, 1}});
    };
    // A copy, since the level's own list shrinks as people sit down.
    const auto waiting = level.GetWaitingCharacters();
    // One mistake on purpose: the first is dropped on the second's seat.
    drop(std::to_string(waiting.at(0)), level.GetSeatForCharacter(std::to_string(waiting.at(1))));
    for (const int who : waiting) {
      drop(std::to_string(who), level.GetSeatForCharacter(std::to_string(who)));
      game.world.Run(0.1f);
    }
    game.world.Run(3);
  }

  boost::json::array played;
  for (Json& event : SDK::SentEvents()) {
    Unify(event);
    // Everything before the first level event is left out, and all after it is kept.
    if (event.at("event_name") == "level" || !played.empty()) played.push_back(std::move(event));
  }
  std::ifstream file("tests/level/core/level_events.json");
  const std::string golden(std::istreambuf_iterator<char>(file), {});
  EXPECT_EQ(Engine::WriteJson(played, 2) + "\n", golden);
}

}  // namespace
}  // namespace Game
