/*
 * Keeps the home panel in step with the player's progress: which button stands there, its look and
 * text, and the saga map. Opening the panel, an update request and a change of league status all
 * lead to UpdateHomeWindow, which picks the level number, asks for the difficulties of the next
 * levels and hands the map one arrival record. The number shown last is remembered between
 * updates, so the map learns both where the player was and where he is now.
 */
#include "menu/home_panel.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "economy/hud/currency_panel_info.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/level_popup_properties.h"
#include "level/modes/story_based_level_manager.h"
#include "menu/chapter_system_visual_controller.h"
#include "menu/saga_map.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

RECORD(PlayButtonVisualSettings)
COMPONENT(HomePanel)

using Engine::Dispatch;
using Game::LeagueStatus;
using Game::SeatLeagueSaveData;

namespace {

LeagueStatus League() {
  // The remote switch wins over the save: while it is off, a league saved as Started still counts
  // as None, and the panel shows the story.
  return Game::SeatLeagueRemoteConfig::SeatLeagueAvailable ? SeatLeagueSaveData::Status : LeagueStatus::None;
}

}  // namespace

void HomePanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  Listen(playButton->Clicked, &HomePanel::OnPlayClicked);
  Listen(comingSoonButton->Clicked,
         [this] { Dispatch<ClickAnalyticsSignal>(GetScreenId(), "coming_soon_button"); });
  Listen<Game::ExtraLifeFloatingButtonClicked>([this] {
    Dispatch<ClickAnalyticsSignal>(GetScreenId(), "extra_life_floating");
    Dispatch<Game::ExtraLifePopupRequested>(false, Engine::Completion<>());
  });
  Listen<RequestHomeWindowUpdate>([this] { UpdateHomeWindow(false); });
  Listen<Game::SeatLeagueStatusChanged>([this] { UpdateHomeWindow(true); });
}

void HomePanel::OnPropertiesSet() {
  Dispatch<UpdateCurrencyPanelVisibility>(UpdateCurrencyPanelInfo{GetScreenId(), CurrencyPanelItem::All, {}, {}});
}

void HomePanel::On_UIOpen() {
  // The others in the league have played on meanwhile.
  if (const auto* league = AppManager::GetManager<Game::SeatLeagueManager>())
    league->Tournament().UpdateBotScores();
  UpdateHomeWindow(false);
  chapterSystemVisualController->SetUpChapterUI();
}

ReturnToMenuState HomePanel::ReturnState() const {
  // Properties of another type, or none of the home kind, make the cast null, and the state is
  // then Loading.
  const auto* home = dynamic_cast<const HomePanelProperties*>(&Properties());
  return home ? home->state : ReturnToMenuState::Loading;
}

void HomePanel::UpdateHomeWindow(bool isLeagueStatusChanged) {
  const LeagueStatus league = League();
  // During a league the number is the round about to be played, so 4 completed levels give round
  // 5. Otherwise it is the story level.
  const int currentLevel = league == LeagueStatus::Started ? SeatLeagueSaveData::CompletedLevelCount + 1
                                                           : static_cast<int>(GlobalSaveData::Level.Amount());
  // Story levels and league rounds are counted separately. Going from story level 120 to round 1
  // is no movement on the map, so both ends of the arrival are made equal. This is done before the
  // next check so that it also holds for a hidden panel.
  if (isLeagueStatusChanged) previousCompletedLevelCount = currentLevel;
  // A hidden panel leaves here without storing currentLevel. Progress made meanwhile is kept as a
  // difference and reaches the map at the next visible update.
  if (!Self().IsActiveInTree()) return;
  ChangePlayButton();
  SagaMap::Arrival arrival{{}, currentLevel, previousCompletedLevelCount, isLeagueStatusChanged, ReturnState()};
  // The callback writes into the local arrival by reference and the next lines read it, so the
  // answer has to come while Dispatch runs. At least one difficulty is requested even if the map
  // has no items, because the play button needs the first.
  Dispatch<RequestNextLevelDifficulties>(
      std::max(1, sagaMap->GetSagaMapItemCount()),
      [&](std::vector<LevelDifficulty> next) { arrival.nextLevels = std::move(next); });
  if (!arrival.nextLevels.empty()) SetPlayButtonVisual(*playButton, arrival.nextLevels[0]);
  if (league == LeagueStatus::Available)
    playButton->SetTerm("League/Open");
  else if (league == LeagueStatus::Started)
    playButton->SetTerm("PreLevel/Round", {{"RND", std::to_string(currentLevel)}});
  else
    playButton->SetTerm("Menu/PlayLevel", {{"LVL", std::to_string(currentLevel)}});
  sagaMap->AdjustSagaMap(arrival);
  previousCompletedLevelCount = currentLevel;
}

void HomePanel::ChangePlayButton() {
  const auto* story = AppManager::GetManager<StoryBasedLevelManager>();
  const LeagueStatus league = League();
  const bool canPlay =
      (story && story->Active()) || league == LeagueStatus::Available || league == LeagueStatus::Started;
  playButton->Self().SetActive(canPlay);
  comingSoonButton->Self().SetActive(!canPlay);
}

void HomePanel::SetPlayButtonVisual(CustomButtonWithText& button, LevelDifficulty difficulty) {
  const auto* look = normalLevelDifficultyPlayButtons.Find(difficulty);
  // A difficulty without its own entry borrows the Normal look. If that is absent too, the button
  // keeps the sprite and style it has.
  if (!look) look = normalLevelDifficultyPlayButtons.Find(LevelDifficulty::Normal);
  if (!look) return;
  button.Self().Get<Engine::Image>()->SetSprite(look->buttonSprite);
  button.Label()->SetStyle(look->textStyle);
}

void HomePanel::OnPlayClicked() {
  Dispatch<StartStoryGameplayFromUI>(
      {.screen = GetScreenId(), .startedFrom = "home_play_button", .startedFromAfterAd = "home_play_after_inter"});
}

}  // namespace UI
