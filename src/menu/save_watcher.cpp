/*
 * Looks at the state of the saved game when the app enters the menu or a level, and tells the
 * player of trouble. SaveWatcher listens for the change of state and starts Look, which waits a
 * frame, flushes on the menu, and asks FindTrouble for a verdict. News of trouble goes to crash
 * monitoring and to SaveTroublePopup, whose texts are looked up by the trouble's name. What was
 * told last is held in a static, so the same trouble isn't told twice in a row.
 */
#include "menu/save_watcher.h"

#include <stdexcept>

#include "app/analytics/event_log.h"
#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "sdk/analytics/crash_monitoring_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(SaveTroublePopup)
COMPONENT(SaveWatcher)

namespace {

/// The log tells of a game before the very first start. Whoever is further has brought that from another device.
bool HasBegunAnew() {
  if (!SDK::MarketingSDK::IsFirstSession() || Game::GlobalSaveData::Level.Amount() > 1) return false;
  // Without a log there is nothing to compare, and the answer is no. The two seconds absorb the
  // rounding: a log from 12:00:00 and a first session at 12:00:01 belong to the same start, while
  // a first session at 12:00:03 means that the log is older.
  const auto logBegins = Game::EventLog::Begin();  // in whole seconds
  return logBegins && *logBegins + Engine::TimeSpan::Seconds(2) < SDK::MarketingSDKSave::FirstSessionDateTime;
}

// Only one trouble is told at a time, and the order decides which: a save that can't be kept hides
// the other two, and a save that is gone hides a partial loss.
SaveTrouble FindTrouble() {
  if (!SDK::SaveManager::IsKept()) return SaveTrouble::NotKept;
  if (HasBegunAnew()) return SaveTrouble::Gone;
  return SDK::SaveManager::HasLost() ? SaveTrouble::Lost : SaveTrouble::None;
}

}  // namespace

void SaveTroublePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &SaveTroublePopup::UI_Close);
}

void SaveTroublePopup::OnPropertiesSet() {
  const std::string name = "Saving/" + std::string(Engine::NameOf(Properties().trouble));
  title->SetText(Engine::Localise(name + "Title"));
  message->SetText(Engine::Localise(name));
}

void SaveWatcher::OnCreate() {
  Listen<Common::AppStateChanged>([this](Game::AppState, Game::AppState now) {
    if (now == Game::AppState::Menu || now == Game::AppState::Gameplay)
      StartTask(Look(now == Game::AppState::Menu));
  });
}

Engine::Task<> SaveWatcher::Look(bool isMenu) {
  co_await Engine::NextFrame();  // what was only marked is written at the end of this one
  if (isMenu) SDK::SaveManager::Flush();

  static SaveTrouble told = SaveTrouble::None;
  const SaveTrouble trouble = FindTrouble();
  // The exchange stores the verdict even when it is None. So a trouble that goes away and comes
  // back is told again, while one that just stays is told once.
  if (std::exchange(told, trouble) == trouble || trouble == SaveTrouble::None) co_return;
  if (auto* crashes = SDK::MarketingSDK::CrashMonitoring())
    crashes->LogCustomException(std::runtime_error("The saved game: " + std::string(Engine::NameOf(trouble))));
  if (trouble == SaveTrouble::Gone)
    Game::AppLog::Warning("The game was played here before, but its saved data is gone. It begins anew.", "Save");
  const auto properties = std::make_shared<SaveTroublePopupProperties>(trouble);
  if (isMenu)
    EnqueuePopupToMenuProcessQueue(MenuProcessPriority::ConnectionLostPopup, ScreenId::SaveTroublePopup,
                                   properties);
  else
    OpenScreen(ScreenId::SaveTroublePopup, properties);
}

}  // namespace UI
