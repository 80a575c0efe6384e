/*
 * Lets scenario scripts play a level through touches, and gives the debug panel its actions and
 * values. The seating words share one path: WaitingAtHand finds somebody within reach, CarryTo
 * lifts them and holds them over a seat, and Drop lets go. After each press and move Scenario::Run
 * lets time pass, so that the game can react before the next one. Words that need a level get it
 * from TheLevel(), which throws if there is none and so fails the scenario. The debug actions use
 * no touches: they finish the level directly or send signals.
 */
#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "level/core/board_parts.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/multiple_level_manager.h"
#include "level/core/post_process_data.h"
#include "level/core/question_based_level.h"
#include "level/level_signals.h"
#include "ui/frame/ui_frame.h"

// Words that play a level as a finger does, from the waiting list to a seat, and what the debug panel does with
// levels.

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;
using Engine::Ref;
using Engine::ScenarioFailure;
using Engine::Vec2;
namespace Scenario = Engine::Scenario;

QuestionBasedLevel* FindLevel() {
  static Ref<MultipleLevelManager> levels;  // the whole tree is searched once a start, not for each touch
  if (!levels) levels = Engine::World::Current().FindComponent<MultipleLevelManager>();
  // Null without a level and also for a level that isn't question based; TheLevel() treats both as
  // no level.
  return levels ? dynamic_cast<QuestionBasedLevel*>(levels->CurrentLevel()) : nullptr;
}

QuestionBasedLevel& TheLevel() {
  QuestionBasedLevel* level = FindLevel();
  if (!level) throw ScenarioFailure("no level is played");
  return *level;
}

/// Lifts the character out of the list and holds it over that seat.
void CarryTo(int character, const LevelSeat& seat) {
  const Ref<QuestionBasedLevel> level = TheLevel();
  const Vec2 place = Vec2(seat.Position());
  const std::string item = "Character" + std::to_string(character);
  Scenario::WaitFor(item);
  const Vec2 from = Scenario::TouchPoint(Scenario::FindVisible(item));
  auto* drag = level->Self().GetInChildren<DragController>();
  Engine::Input::Press(0, from);
  Scenario::Run(1 / 60.f);
  Vec2 finger = from;
  // Draws the finger upwards until the controller reports a drag, for at most 60 steps of 6, which
  // is 360 in all.
  for (int i = 0; i < 60 && !drag->IsDragging(); ++i) {
    finger.y += 6;
    Engine::Input::Move(0, finger);
    Scenario::Run(1 / 60.f);
  }
  if (!drag->IsDragging()) {
    // Let go before failing, or the finger would stay pressed for whatever comes next.
    Engine::Input::Release(0);
    throw ScenarioFailure(item + " can't be lifted");
  }
  // The finger doesn't go to the seat itself: FingerFor turns the seat's place into the one where
  // the finger has to be, and the camera turns that into screen coordinates.
  const Vec2 target = level->LevelCamera()->WorldToScreen(drag->FingerFor(place));
  // `finger` stays fixed as the start of the way: step 3 is halfway and step 6 is exactly the
  // target.
  for (int i = 1; i <= 6; ++i) {
    Engine::Input::Move(0, finger + (target - finger) * (static_cast<float>(i) / 6));
    Scenario::Run(1 / 30.f);
  }
  // Returns with the finger still down; Drop has to follow.
  Scenario::Run(0.3f);
}

void Drop(float seconds = 1.2f) {
  Engine::Input::Release(0);
  Scenario::Run(seconds);
}

void DragTo(int character, const LevelSeat& seat) {
  CarryTo(character, seat);
  Drop();
}

void SeatRight(int character) {
  const LevelSeat* seat = TheLevel().GetSeatForCharacter(std::to_string(character));
  if (!seat) throw ScenarioFailure("no seat belongs to " + std::to_string(character));
  DragTo(character, *seat);
}

/// One first whom a finger reaches: the list may be longer than the screen.
std::vector<int> WaitingAtHand() {
  std::vector<int> waiting = TheLevel().GetWaitingCharacters();
  const auto isAtHand = [](int character) { return Scenario::CanTap("Character" + std::to_string(character)); };
  auto first = std::find_if(waiting.begin(), waiting.end(), isAtHand);
  // A board may begin with a show, or with an advertisement.
  for (int i = 0; i < 20 && first == waiting.end(); ++i) {
    // Twenty rounds of half a second make about ten seconds. If still nobody is within reach, the
    // list comes back in its own order, and an empty list waits out all the rounds too.
    if (Scenario::CanTap("CloseAd")) Scenario::Tap("CloseAd");
    Scenario::Run(0.5f);
    first = std::find_if(waiting.begin(), waiting.end(), isAtHand);
  }
  // Only the front is certain to be within reach. With 4, 7 and 9 waiting and just 9 within reach,
  // the result is 9, 7, 4.
  if (first != waiting.end()) std::iter_swap(waiting.begin(), first);
  return waiting;
}

// `drag` decides how it ends: DragTo drops the character at once, CarryTo goes on holding it. A
// seat that belongs to nobody counts as wrong too.
void SeatWrong(void (*drag)(int, const LevelSeat&)) {
  const QuestionBasedLevel& level = TheLevel();
  for (const int character : WaitingAtHand())
    for (const auto& seat : level.Seats().Seats())
      if (seat->CanCharacterSnap() && seat->RelatedCharacterId() != std::to_string(character))
        return drag(character, *seat);
  throw ScenarioFailure("there is no wrong seat");
}

/// Board after board, until the level is over.
void SeatAll(int leave = 0) {
  // Each round seats one person and looks the level up anew, as the board may have changed. The
  // limit of 60 ends the loop even when seating leads nowhere.
  for (int i = 0; i < 60; ++i) {
    const QuestionBasedLevel* level = FindLevel();
    if (!level || level->IsFinished()) return;
    const std::vector<int> waiting = WaitingAtHand();
    // With `leave` at 2 and three people waiting, one more is seated and the next round stops.
    if (static_cast<int>(waiting.size()) <= leave) return;
    SeatRight(waiting.front());
  }
}

/// Who came far at once hears of helpers first.
void HearNews() {
  // One popup may follow another, so this asks again after each claim.
  while (const auto* frame = UI::UIFrame::Instance()) {
    if (!frame->IsScreenOpened(UI::ScreenId::BoosterUnlockedPopup)) return;
    Scenario::Tap("BoosterUnlockedPopup/ClaimButton");
    Scenario::Run(1);
  }
}

SCENARIO_WORD(seat, "all|wrong|NAME|NUMBER",
              "Drags everybody to their seats, or that one, or so many; `wrong`: somebody to a wrong seat.") {
  HearNews();
  const std::string& what = line[1];
  if (what == "all") return SeatAll();
  if (what == "wrong") return SeatWrong(DragTo);
  // Names come before numbers: somebody called "3" is seated alone, rather than three people.
  const QuestionBasedLevel& level = TheLevel();
  for (const int character : level.GetWaitingCharacters())
    if (level.CharacterName(character) == what) return SeatRight(character);
  // So many of those who wait.
  const int count = std::atoi(what.c_str());
  // atoi gives 0 for text that is no number, so a name that nobody waiting bears ends here.
  if (count <= 0) throw ScenarioFailure("nobody called " + what + " waits");
  // The list is read anew for each person, and at(0) throws once it is empty, so asking for more
  // people than wait is an error.
  for (int i = 0; i < count; ++i) SeatRight(WaitingAtHand().at(0));
}

SCENARIO_WORD(win, "", "Seats everybody; fails unless that wins the level.") {
  SeatAll();
  // SeatAll also returns quietly without a win, for instance when its rounds run out, so the
  // result is checked here.
  if (!TheLevel().IsFinishedSuccessfully()) throw ScenarioFailure("the level isn't won");
}

SCENARIO_WORD(
    whom, "",
    "Prints who can be seated next: the places of the face and of the seat, in pixels from the upper left.") {
  const int character = WaitingAtHand().at(0);
  const Engine::Object& picture = Scenario::FindVisible("Character" + std::to_string(character) + "/Picture");
  const Engine::Rect rect = picture.LocalRect();
  // The face is taken to be at three quarters of the picture's height: 150 in a rect that starts
  // at 0 and is 200 high.
  const Vec2 inPicture{rect.Center().x, rect.y + 0.75f * rect.height};
  // The picture is on a canvas and the seat on the board, so each goes through a camera of its
  // own.
  const Vec2 face = Engine::Canvas::Of(picture)->TouchCamera()->WorldToScreen(picture.ToWorld().Apply(inPicture));
  const LevelSeat& wanted = *TheLevel().GetSeatForCharacter(std::to_string(character));
  const Vec2 seat = TheLevel().LevelCamera()->WorldToScreen(Vec2(wanted.Position()));
  // Screen heights count from below and the output from above: in a window 1000 high, 700 is
  // printed as 300.
  const float top = Engine::Window::Size().y;
  std::printf("%.0f %.0f %.0f %.0f\n", face.x, top - face.y, seat.x, top - seat.y);
  // Flushed so that a program reading along gets the line at once.
  std::fflush(stdout);
}

SCENARIO_WORD(carry, "[right]", "Holds somebody over a wrong seat, or over their own; `drop` lets go.") {
  // Whatever argument is given, not just `right`, means the character's own seat.
  if (line.size() < 2) return SeatWrong(CarryTo);
  const int character = WaitingAtHand().at(0);
  CarryTo(character, *TheLevel().GetSeatForCharacter(std::to_string(character)));
}

SCENARIO_WORD(drop, "[SECONDS]", "Lets go of what `carry` holds, and waits a moment, or so long.") {
  // Text that is no number reads as 0, which lets go without a wait.
  Drop(line.size() > 1 ? static_cast<float>(std::atof(line[1].c_str())) : 1.2f);
}

SCENARIO_WORD(tapseat, "empty|NAME",
              "Touches a free seat, as with a hint in hand: the one of that person, or one that stays empty.") {
  const QuestionBasedLevel& level = TheLevel();
  for (const auto& seat : level.Seats().Seats()) {
    const std::string& id = seat->RelatedCharacterId();
    // A seat without an id belongs to nobody and answers to `empty`.
    const std::string who = id.empty() ? "empty" : level.CharacterName(std::atoi(id.c_str()));
    // Seats already taken are passed over, so naming somebody who sits in their own seat fails.
    if (who == line[1] && !seat->IsFilled())
      return Scenario::TapAt(level.LevelCamera()->WorldToScreen(Vec2(seat->Position())));
  }
  throw ScenarioFailure("no free seat is " + line[1]);
}

SCENARIO_WORD(play, "", "Begins the next level without the popups before it.") {
  // LevelFlow listens for this signal; as `useHealth` is set, a player without lives may be asked
  // about them instead of getting a level.
  Engine::Dispatch<StartGameplay>(MakeStartConfig<StoryGameplayStartConfig>(
      GameplayStartConfig::Options{.startedFrom = "scenario", .useHealth = true}));
  Scenario::Run(3);
}

/// Ends the level in play, if there is one that hasn't ended.
bool EndLevel(bool won) {
  QuestionBasedLevel* level = AppManager::IsInGameplay() ? FindLevel() : nullptr;
  // A level is never finished twice from here. `lose` turns the false into a failure, while the
  // debug actions ignore it.
  if (!level || level->IsFinished()) return false;
  level->FinishLevel(won, won ? LevelEndingCondition::SeatedCharacter : LevelEndingCondition::Life, false);
  return true;
}

SCENARIO_WORD(lose, "", "Ends the level as if the last heart were gone.") {
  if (!EndLevel(false)) throw ScenarioFailure("no level is played");
  Scenario::Run(2);
}

// These two come before the objects that use them, because globals in one source file are
// initialised in order. The actions read them when they run, so they send the value that stands
// there then.
int levelToGoTo = 1;
std::string idToPlay;
const DebugValue currentLevel("2-Gameplay - Level", "CurrentLevel", levelToGoTo, {.min = 1});
const DebugAction setLevel("2-Gameplay - Level", "SetCurrentLevel",
                           [] { Engine::Dispatch<MagicLevelUp>(levelToGoTo); });

const DebugValue levelId("3-Gameplay", "LevelId", idToPlay);
const DebugAction changeLevel("3-Gameplay", "ChangeLevelWithId", [] {
  if (idToPlay.empty()) return;
  // A level still in play is ended first, and as a win; with none in play this does nothing.
  EndLevel(true);
  Engine::Dispatch<OpenChosenLevelByID>(idToPlay);
});
const DebugAction passLevel("3-Gameplay", "PassLevel", [] { EndLevel(true); });
const DebugAction loseLevel("3-Gameplay", "LoseLevel", [] { EndLevel(false); });
void AddBoosters(BoosterType type) { Engine::Dispatch<BuyBooster>(type, 10, DiffInfo()); }
const DebugAction addHint("4-Consumable", "AddHint", [] { AddBoosters(BoosterType::Hint); });
const DebugAction addEraser("4-Consumable", "AddEraser", [] { AddBoosters(BoosterType::Eraser); });

const DebugAction seatAlmostAll("3-Gameplay", "SeatAllCharacters",
                                [] { Engine::Dispatch<SeatAlmostAllCharactersInLevel>(); });

SCENARIO_VALUE("waiting", "How many people wait for their seats.") {
  return std::to_string(TheLevel().GetWaitingCharacters().size());
}
SCENARIO_VALUE("hearts", "How many the player has left in this level.") {
  return std::to_string(TheLevel().GetRemainingHealth());
}
SCENARIO_VALUE("view_x", "Where the camera stands over the board.") {
  return std::to_string(TheLevel().LevelCamera()->Self().LocalPosition().x);
}
SCENARIO_VALUE("light", "What lies over the board's colours, or plain.") {
  const auto* light = TheLevel().Self().GetInChildren<Engine::PostProcessing>();
  // Effects that are there but switched off count as plain too.
  return light && light->IsEnabled() ? TheLevel().Data().postProcessDataSO->GetEnabledParams() : "plain";
}
SCENARIO_VALUE("level_id", "Which level is played, or none.") {
  // Asks FindLevel rather than TheLevel, so unlike the values above it has an answer outside a
  // level.
  return FindLevel() ? FindLevel()->LevelId() : "none";
}

}  // namespace
}  // namespace Game
