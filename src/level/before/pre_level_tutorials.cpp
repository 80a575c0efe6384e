/*
 * Explains what is new in the popup, one tutorial at a time. TryForceTutorial settles whether the
 * panels are explained at all, and ShowNext takes the first that is due: extra life, then the
 * gift, then the boosters. While running is set nothing else starts; the close callback or
 * OnDisable clears it. A panel's tutorial leads on to its info screen, whose closing sends the
 * signal that calls ShowNext again.
 */
#include "level/before/pre_level_tutorials.h"

#include "app/app_manager.h"
#include "app/signals.h"
#include "economy/booster_config.h"
#include "engine/canvas/canvas.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "level/before/pre_booster_widget.h"
#include "level/before/pre_level_booster_ui_controller.h"
#include "level/before/pre_level_extra_life_ui_controller.h"
#include "level/before/pre_level_win_streak_gift_ui_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/level_signals.h"
#include "ui/frame/forced_popup_manager.h"
#include "ui/frame/tutorial_popup_properties.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(PreLevelTutorials)

using Engine::Dispatch;
using Game::BoosterType;
using Boosters = Game::BoosterSystemSaveData;
using enum PreLevelPopupTutorialType;

namespace {

/// From the middle of the screen.
Engine::Vec2 PlaceOnScreen(const Engine::Object& object) { return Engine::ScreenCanvas::Get().MiddleOf(object); }

// The list must not be empty, as its first entry is read. Two boosters share one text, and a
// single one gets its own.
std::string TermFor(const std::vector<BoosterType>& unlocked) {
  if (unlocked.size() > 1) return "PreLevel/HelpersTutorial";
  return unlocked[0] == BoosterType::BonusLife ? "PreLevel/BonusLifeTutorial" : "PreLevel/AutoSeatTutorial";
}

/// What runs along by itself is explained before a level to which the player came without a stop.
bool HasReadEnough() {
  // Without a manager the answer is false, and the panels are explained.
  const auto* popups = Game::AppManager::GetManager<ForcedPopupManager>();
  return popups && popups->WasPlayerStopped();
}

void NoteStop() {
  if (auto* popups = Game::AppManager::GetManager<ForcedPopupManager>()) popups->NoteStop();
}

}  // namespace

void PreLevelTutorials::OnCreate() {
  Listen<Game::TryRequestNextPreLevelPopupTutorial>([this] {
    if (Self().IsActiveInTree()) ShowNext();
  });
}

void PreLevelTutorials::TryForceTutorial() {
  // Asked once and kept for the whole chain. Closing a panel's tutorial notes a stop itself, so
  // asking again in ShowNext could leave out the gift.
  explainsPanels = !HasReadEnough();
  ShowNext();
}

void PreLevelTutorials::ShowNext() {
  if (running != None) return;
  if (explainsPanels) {
    if (extraLife->IsTutorialDue()) return ShowPanel(ExtraLife, *extraLife);
    if (isWinStreakEnabled && winStreakGift->IsTutorialDue()) return ShowPanel(WinStreakGift, *winStreakGift);
  }
  std::vector<BoosterType> unlocked;
  // Both boosters go into the same tutorial if both are unlocked and not yet notified.
  for (const BoosterType type : {BoosterType::BonusLife, BoosterType::AutoSeat})
    if (Boosters::IsBoosterUnlocked(type) && !Boosters::IsBoosterUnlockNotified(type)) unlocked.push_back(type);
  if (!unlocked.empty()) ShowBoosters(unlocked);
}

void PreLevelTutorials::ShowPanel(PreLevelPopupTutorialType type, PreLevelStreakPanel& panel) {
  constexpr float CancelableAfter = 3;
  running = type;
  panel.BeginTutorial();
  const auto closed = [self = Engine::Ref<PreLevelTutorials>(*this),
                       shown = Engine::Ref<PreLevelStreakPanel>(panel)] {
    // Cleared before EndTutorial, which may open the info screen. The signal sent when that closes
    // would find ShowNext blocked if running were still set.
    if (self) self->running = None;
    if (shown) shown->EndTutorial();
    NoteStop();
  };
  Dispatch<Game::RequestShowTutorial>(TutorialPopupProperties::Create()
                                          .WithTransformData(panel.Self())
                                          .WithCancelable(true, CancelableAfter)
                                          .WithOnClose(closed)
                                          .Build());
}

void PreLevelTutorials::ShowBoosters(const std::vector<BoosterType>& unlocked) {
  constexpr float CancelableAfter = 1, WordsBelow = 330, ArrowAbove = 170, ArrowWay = 40;
  running = PreBooster;
  const auto closed = [self = Engine::Ref<PreLevelTutorials>(*this), unlocked] {
    if (self) self->running = None;
    // Marked when the tutorial closes, even if this component is gone by then. A tutorial that
    // never reached its close callback is due again next time.
    for (const BoosterType type : unlocked) Boosters::SetBoosterUnlockNotifyStatus(type, true);
  };
  auto tutorial = TutorialPopupProperties::Create();
  Engine::Vec2 place;
  for (const BoosterType type : unlocked) {
    Engine::Object& tile = preBoosters->WidgetOf(type)->Tile();
    tutorial.WithTransformData(tile);
    // Each tile adds its share, so the sum is the middle of them all. Tiles at (-100, 50) and
    // (100, 50) give (0, 50): the words stand at 50 - 330 = -280, and the arrow moves between 220
    // and 260.
    place = place + PlaceOnScreen(tile) / static_cast<float>(unlocked.size());
  }
  tutorial.WithDescription(Engine::Localise(TermFor(unlocked)), place.y - WordsBelow)
      .WithArrow(0, place.x, place.x, place.y + ArrowAbove, place.y + ArrowAbove + ArrowWay)
      .WithCancelable(true, CancelableAfter)
      .WithOnClose(closed);
  Dispatch<Game::RequestShowTutorial>(tutorial.Build());
}

}  // namespace UI
