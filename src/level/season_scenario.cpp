#include <algorithm>
#include <array>
#include <cctype>
#include <cstdlib>
#include <span>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/canvas/text.h"
#include "engine/shell/scenario.h"
#include "engine/shell/scenario_words.h"
#include "level/core/gameplay_controller.h"
#include "ui/frame/ui_frame.h"

// From level to level, as somebody goes who presses whatever leads on.

namespace Game {
namespace {

using Engine::ScenarioFailure;
namespace Scenario = Engine::Scenario;

/// Nobody looks at a screen for so many seconds on which nothing can be done.
constexpr float MostPatience = 10;

constexpr std::string_view TakeCoins = "LevelSuccessStory/ContinueButton";
/// What lies on top comes first.
constexpr std::array<std::string_view, 8> WaysOn{
    "BoosterUnlockedPopup/ClaimButton", "ExtraLifePopup/Continue", "MultiplierBoosterWinStreakGiftInfoPopup/Continue",
    "CloseAd", "Collect", "PreLevelPopup/PlayButton", "HomePanel/PlayButton", TakeCoins};
/// What an explanation may point at.
constexpr std::array<std::string_view, 4> Explained{"BonusLife/Tile", "AutoSeat/Tile", "ExtraLife/HeartInfo",
                                                    "WinStreakGift/GiftInfo"};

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
  Scenario::Run(3);
  const std::int64_t before = Gold(), promised = ShownNumber("LevelSuccessStory/Coins");
  Scenario::Tap(TakeCoins);
  Scenario::Run(0.5f);
  if (promised <= 0 || Gold() != before + promised)
    throw ScenarioFailure("a win of " + std::to_string(promised) + " made " + std::to_string(before) + " coins " +
                          std::to_string(Gold()));
}

/// False when nothing on the screen leads on.
bool Press() {
  const auto* frame = UI::UIFrame::Instance();
  const bool isExplained = frame && frame->IsScreenOpened(UI::ScreenId::TutorialPopup);
  const std::span<const std::string_view> shown(Explained), always(WaysOn), choice = isExplained ? shown : always;
  const auto next = std::find_if(choice.begin(), choice.end(), Scenario::CanTap);
  if (next == choice.end()) return false;
  *next == TakeCoins ? TakeCoinsOfWin() : Scenario::Tap(*next);
  return true;
}

/// Until the menu offers that level.
void PlayTo(int level) {
  const auto isThere = [level] { return GlobalSaveData::Level.Amount() >= level && Scenario::CanTap("HomePanel/PlayButton"); };
  for (float waited = 0; !isThere();) {
    if (IsPlaying()) {
      // Helpers that came along have their turn first.
      Scenario::Run(2);
      if (!IsPlaying()) continue;
      Engine::PlayScenarioLine({"seat", "all"});
      Scenario::Run(1);
      waited = 0;
    } else if (Press()) {
      waited = 0;
    } else {
      Scenario::Run(0.25f);
      waited += 0.25f;
    }
    if (waited > MostPatience) throw ScenarioFailure("nothing leads on at level " + std::to_string(GlobalSaveData::Level.Amount()));
  }
}

const Engine::ScenarioWord season("season", "season LEVEL",
                                  [](const Engine::ScenarioLine& line) { PlayTo(std::atoi(line[1].c_str())); });

}  // namespace
}  // namespace Game
