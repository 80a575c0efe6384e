#include <sys/mman.h>

#include <cctype>
#include <cstdlib>
#include <utility>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "engine/graphics/window.h"
#include "engine/shell/scenario.h"
#include "engine/shell/scenario_words.h"
#include "level/core/gameplay_controller.h"
#include "ui/frame/ui_frame.h"

// From level to level, as somebody goes who presses whatever leads on.

namespace Game {
namespace {

using Engine::ScenarioFailure;
namespace Scenario = Engine::Scenario;

/// Seconds for a level, with all that is explained before it.
constexpr double MostPatience = 300;

constexpr std::string_view TakeCoins = "LevelSuccessStory/ContinueButton";
/// What lies on top comes first.
constexpr std::string_view WaysOn[]{
    "DeviceQuestion/AnswerYes",
    "BoosterUnlockedPopup/ClaimButton",
    "Continue",
    "GotIt",
    "Great",
    "JourneyEpisodeUnlockedPopup/Go",
    "ProfileCreatePopup/Save",
    "CloseAd",
    "Collect",
    "NoThanks",
    "PreLevelPopup/PlayButton",
    "HomePanel/PlayButton",
    "NavigationPanel/HomePanel",
    TakeCoins,
    // Invitations and offers, whatever they are called.
    "CloseButton",
};
/// What an explanation points at: a hand, a hole in the dark, or an arrow over a button.
constexpr std::string_view Pointed[]{"BonusLife/Tile", "AutoSeat/Tile", "HintBooster/Tile", "EraserBooster/Tile"};

std::int64_t Gold() { return GetConsumableItem(ConsumableItemType::Gold)->Amount(); }

std::int64_t ShownNumber(std::string_view name) {
  std::string digits;
  for (const char c : Scenario::FindVisible(name).GetInChildren<Engine::Text>(false)->Shown())
    if (std::isdigit(static_cast<unsigned char>(c))) digits += c;
  return std::atoll(digits.c_str());
}

/// People can be seated, and no popup lies over them.
bool IsPlaying() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  return AppManager::IsInGameplay() && gameplay->CurrentGameplayState() == GameplayState::UserControl &&
         Scenario::CanTap("GameplayWindow/SettingsButton");
}

/// The player gets what was shown to them, once.
void TakeCoinsOfWin() {
  Scenario::Run(1);
  const std::int64_t before = Gold(), promised = ShownNumber("LevelSuccessStory/Coins");
  Scenario::Tap(TakeCoins);
  Scenario::Run(0.5f);
  if (promised <= 0 || Gold() != before + promised)
    throw ScenarioFailure("a win of " + std::to_string(promised) + " made " + std::to_string(before) + " coins " +
                          std::to_string(Gold()));
}

bool IsExplaining() { return Scenario::IsSeen("NameTutorial/TapMark") || Scenario::IsSeen("TutorialPopup"); }

/// Does what an explanation asks for.
bool FollowHand() {
  for (const std::string_view hand : {"NameTutorial/TapMark", "TutorialPopup/Hole"})
    if (Scenario::IsSeen(hand)) {
      // Its finger points from below.
      const float above = hand.ends_with("TapMark") ? Engine::Window::Size().y / 100 : 0;
      Scenario::TapAt(Scenario::PlaceOf(hand) + Engine::Vec2{0, above});
      Scenario::Run(2);
      return true;
    }
  const std::string_view button = Scenario::FirstToTap(Pointed);
  if (button.empty()) return false;
  Scenario::Tap(button);
  return true;
}

/// The levels to which the player came back and found a window in their way; twice for two windows.
std::string stops;
/// The same with the windows' names: "12 SeatPassJoinPopup, …".
std::string stoppingWindows;

void NoteStop(std::string_view pressed) {
  const bool isOnTheWay = pressed.starts_with("HomePanel/") || pressed.starts_with("PreLevelPopup/") ||
                          pressed.starts_with("NavigationPanel/");
  if (AppManager::CurrentAppState() != AppState::Menu || isOnTheWay) return;
  const std::string level = std::to_string(GlobalSaveData::Level.Amount());
  const std::string stop = level + " " + std::string(Engine::NameOf(UI::UIFrame::Instance()->GetCurrentWindowId()));
  if (stoppingWindows.ends_with(stop)) return;
  stops += (stops.empty() ? "" : " ") + level;
  stoppingWindows += (stoppingWindows.empty() ? "" : ", ") + stop;
}

/// What stood between the player and the next level: advertisements that filled the screen, invitations and offers
/// that came by themselves, and how often "No, thanks" was the way on.
struct Interruptions {
  int advertisements, invitations, refusals;
};
/// Of the whole scenario: each start of the game is a process of its own, and all of them count here.
auto* const met = static_cast<Interruptions*>(
    mmap(nullptr, sizeof(Interruptions), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));

void Count(std::string_view pressed) {
  if (pressed == "CloseAd") ++met->advertisements;
  if (pressed == "CloseButton") ++met->invitations;
  if (pressed == "NoThanks") ++met->refusals;
}

/// False when nothing on the screen leads on.
bool Press() {
  if (IsExplaining()) return FollowHand();
  const std::string_view next = Scenario::FirstToTap(WaysOn);
  if (next.empty()) return false;
  NoteStop(next);
  Count(next);
  next == TakeCoins ? TakeCoinsOfWin() : Scenario::Tap(next);
  return true;
}

/// Until the menu offers that level. Each takes at least so long.
void PlayTo(int level, float secondsEach) {
  const auto isThere = [level] {
    constexpr std::string_view waysOn[]{"HomePanel/PlayButton", "HomePanel/ComingSoonButton"};
    return GlobalSaveData::Level.Amount() >= level && !Scenario::FirstToTap(waysOn).empty();
  };
  std::int64_t reached = 0;
  for (double since = 0; !isThere();) {
    const double now = Engine::Time::UnscaledNow();
    if (std::exchange(reached, GlobalSaveData::Level.Amount()) != GlobalSaveData::Level.Amount()) since = now;
    if (now - since > MostPatience) throw ScenarioFailure("nothing leads on at level " + std::to_string(reached));
    if (!Press() && IsPlaying()) {
      // Helpers that came along have their turn first, and whoever explains something.
      Scenario::Run(secondsEach);
      if (IsPlaying() && !IsExplaining()) Engine::PlayScenarioLine({"seat", "all"});
    }
    Scenario::Run(0.5f);
  }
}

SCENARIO_VALUE("stops", "The levels after which `season` found a window in its way: \"6 8 10\".") { return stops; }
SCENARIO_VALUE("stopping_windows", "The same with the windows' names.") { return stoppingWindows; }
SCENARIO_VALUE("advertisements", "How many filled the screen while `season` played.") {
  return std::to_string(met->advertisements);
}
SCENARIO_VALUE("invitations", "How many invitations and offers came by themselves then.") {
  return std::to_string(met->invitations);
}
SCENARIO_VALUE("refusals", "How often \"No, thanks\" was the way on.") { return std::to_string(met->refusals); }

SCENARIO_WORD(
    season, "LEVEL [SECONDS]",
    "Plays on, pressing whatever leads on, until the menu offers this level; each takes at least so long.") {
  PlayTo(std::atoi(line[1].c_str()), line.size() > 2 ? std::strtof(line[2].c_str(), nullptr) : 2);
}

}  // namespace
}  // namespace Game
