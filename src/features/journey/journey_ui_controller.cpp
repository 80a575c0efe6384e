/*
 * Connects the journey with the menu: it swaps the picture behind the panels, plays the arrival of
 * a new place and answers the journey button. An unlock signal becomes a process in the menu
 * queue, which runs PlayUnlock, then ShowArrival, then OnArrivalShown. The completion `done` is
 * handed along this chain, and the queue's process ends when the menu has slid back in. The saved
 * id of the unlocked item decides whether a queued process still has something to play.
 */
#include "features/journey/journey_ui_controller.h"

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "content/content_signals.h"
#include "engine/core/world.h"
#include "engine/data/register.h"
#include "features/journey/journey_manager.h"
#include "features/journey/journey_popups.h"
#include "features/journey/journey_signals.h"
#include "menu/menu_scenery.h"
#include "ui/frame/menu_component_slide_animatable.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(JourneyUIController)

using Engine::Dispatch;
using Game::JourneyManager;
using Save = Game::JourneySaveData;

namespace {

// Dereferences the manager unchecked, so it must exist before this component hears a signal or a
// click.
JourneyManager& Journey() { return *Game::AppManager::GetManager<JourneyManager>(); }

/// All parts of the menu come in together.
Engine::Sequence SlideMenuIn() {
  Engine::Sequence all;
  // Every slide is inserted at second 1, so the parts start together after a short rest, however
  // many there are.
  for (const auto& root : Engine::World::Current().Roots())
    for (auto* part : root->AllInChildren<IMenuComponentSlideAnimatable>(false)) all.Insert(1, part->Slide());
  all.Wait(1);
  return all;
}

}  // namespace

void JourneyUIController::OnCreate() {
  Listen<Game::JourneyPrimaryBgChanged>([this] { StartTask(ShowPrimary()); });
  Listen<Game::JourneyItemUnlockedAndCached>(&JourneyUIController::OnItemUnlockedAndCached);
}

Engine::Task<> JourneyUIController::ShowPrimary() {
  MenuScenery::Show(Journey().Content().PrimarySprite(), Journey().Content().PrimaryItemId());
  // The one before is in the frame that is drawn now.
  co_await Engine::NextFrame();
  co_await Engine::EndOfFrame();
  // Releasing has to come after the two waits; earlier, the old sprite would go while it is still
  // being drawn.
  Journey().Content().ReleaseDeferredPrimary();
}

// A new place

void JourneyUIController::OnItemUnlockedAndCached(const std::string& itemId) {
  // Taken now and not inside the process, which may run when loading is long over.
  const bool isAtStart = Game::AppManager::CurrentAppState() == Game::AppState::Loading;
  Dispatch<EnqueueMenuProcess>(
      std::make_shared<MenuProcessData>(
          "JourneyUnlockProcess", MenuProcessPriority::JourneyUnlockItem,
          [this, itemId, isAtStart](Done done) { PlayUnlock(itemId, isAtStart, std::move(done)); }),
      true);
}

void JourneyUIController::PlayUnlock(const std::string& itemId, bool isAtStart, Done done) {
  // What is dropped on the way out lets the menu go on.
  if (Save::_currentlyAnimatableUnlockedItemId != itemId) return;
  // These two cases skip the list of places and go straight to the arrival.
  if (isAtStart || itemId == Journey().LeagueItemId()) return ShowArrival(itemId, std::move(done));
  // Nothing is consumed on this path, and the guard is reset so that the unlock can be announced
  // again.
  if (!Journey().IsReadyForPopup()) return Journey().Content().ResetUnlockDispatchGuard();
  auto properties = std::make_shared<JourneyPopupProperties>();
  properties->unlockedItemId = itemId;
  // The callback keeps its own copy of `done`, so the process stays open while the list is shown
  // and goes on to the arrival when it closes.
  properties->onPopupClosed = [this, itemId, done] { ShowArrival(itemId, done); };
  OpenScreen(ScreenId::JourneyPopup, properties);
}

void JourneyUIController::ShowArrival(const std::string& itemId, Done done) {
  auto properties = std::make_shared<JourneyCardRewardPopupProperties>();
  properties->unlockedItemId = itemId;
  properties->onAnimationComplete = [this, done] { OnArrivalShown(done); };
  OpenScreen(ScreenId::JourneyEpisodeUnlockedPopup, properties);
}

void JourneyUIController::OnArrivalShown(Done done) {
  // Consumed only after the arrival was shown; an unlock whose process was dropped earlier is not
  // used up.
  Journey().ConsumeAnimatableUnlock();
  finish = SlideMenuIn().SetOwner(*this).OnEnd([done] { done(); });
}

// The button

Engine::Task<> JourneyUIController::HandleJourneyButtonClickAsync() {
  if (!Journey().Available()) co_return;
  if (!Journey().IsReadyForPopup()) co_return Dispatch<Game::RequestAddressableNoConnectionPopup>();
  // True means that the unlock was played in place of the list, and the click ends there.
  const bool isPlayed = co_await Journey().TryPlayUnlockInsteadOfPopupAsync();
  // That may have taken a while, and a level may have begun.
  if (!isPlayed && Game::AppManager::CurrentAppState() == Game::AppState::Menu)
    OpenScreen(ScreenId::JourneyPopup, std::make_shared<JourneyPopupProperties>());
}

}  // namespace UI
