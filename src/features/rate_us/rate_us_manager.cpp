/*
 * Decides when to ask for a rating and remembers the asking. The question comes up after a story
 * level is won or through the enforcer outside gameplay, and both ask CanShowRateUs() first.
 * NoteShown() stores time and level, against which later askings are checked, and ShowNative()
 * ends the asking once the request could be passed on.
 */
#include "features/rate_us/rate_us_manager.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "engine/net/browser.h"
#include "level/core/gameplay_controller.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/native_controller.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/screen_requests.h"

namespace Game {

REMOTE_CLASS(RateUsRemoteConfigs)
SAVED_CLASS(RateUsSaveData)
COMPONENT(RateUsManager)

using Remote = RateUsRemoteConfigs;
using Saved = RateUsSaveData;

void RateUsManager::OnCreate() {
  // A desktop has no dialog for it: the game's page is the place to say it.
  Listen(SDK::MarketingSDK::Native().OnRateUsRequested,
         [] { Engine::OpenInBrowser(RemoteConfig::DownloadAddress); });
  Listen<UI::CurrentWindowChanged>([this](UI::ScreenId now) {
    if (now == UI::ScreenId::LevelSuccessStory && CanShowRateUs()) StartRoutine(AskAfterWin());
  });
}

Engine::Task<> RateUsManager::AskAfterWin() {
  // Lets the window change that triggered this finish its frame before another screen opens.
  co_await Engine::EndOfFrame();
  UI::OpenScreen(UI::ScreenId::PreRatingPopup);
}

// Though it only answers a question, it may also write the stored time to the save.
bool RateUsManager::CanShowRateUs() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  if (!Remote::RateUsAvailable || Saved::isShown || Remote::RateUsPopUpLevels.empty() ||
      (Saved::waitsForStore && RemoteConfig::DownloadAddress.empty()) ||
      (gameplay && gameplay->CurrentGameBaseType() == GameBaseType::DailyChallenge))
    return false;
  const int level = GlobalSaveData::Level.Amount();
  const auto& levels = Remote::RateUsPopUpLevels;
  // The level list rules first, then the calendar. With levels 10 and 20, it asks at levels 11 and
  // 21, not twice running at the same one; from 22 on the cycle of days decides. The maximum
  // exists because an empty list has already returned above.
  if (level <= *std::max_element(levels.begin(), levels.end()) + 1)
    return level != Saved::LastLevelPreratingShown &&
           std::find(levels.begin(), levels.end(), level - 1) != levels.end();
  // A stored time ahead of the clock would put off the next asking by as much.
  if (TimeManager::LimitFromNow(Saved::LastTimePreratingShown))
    SDK::SaveManager::SaveField(&Saved::LastTimePreratingShown);
  const Engine::DateTime next = Saved::LastTimePreratingShown.AddDays(Remote::RateUsPopupCycleDays);
  // Whole dates are compared: shown late on the 1st with a cycle of 7 days, it is due from the
  // start of the 8th.
  return next.Date() <= TimeManager::GetSystemTime().Date();
}

void RateUsManager::NoteShown() {
  Saved::LastTimePreratingShown = TimeManager::GetSystemTime();
  Saved::LastLevelPreratingShown = GlobalSaveData::Level.Amount();
  SDK::SaveManager::SaveClass<Saved>();
}

void RateUsManager::ShowNative() {
  if (Saved::isShown) return;
  // Who can say it nowhere is asked again once there is a place for it.
  Saved::waitsForStore = RemoteConfig::DownloadAddress.empty();
  // Without an address isShown stays false, and CanShowRateUs() keeps quiet until there is one.
  if (!Saved::waitsForStore) {
    AppLog::Info("Show rate popup", "RateUsManager");
    SDK::MarketingSDK::Native().ShowRateUsPopup();
    Saved::isShown = true;
  }
  // Saves in both cases, since waitsForStore has to last as well.
  SDK::SaveManager::SaveClass<Saved>();
}

void RateUsManager::DontRate() {
  Saved::isShown = false;
  SDK::SaveManager::SaveClass<Saved>();
}

}  // namespace Game

namespace UI {

COMPONENT(PreratingPopupEnforcer)

void PreratingPopupEnforcer::OnRemoteConfigLoaded() {
  if (Game::RateUsRemoteConfigs::RateUsAvailable) RegisterForcePopup();
}

namespace {

const MenuTurn turn(ScreenId::PreRatingPopup, MenuProcessPriority::Popups);

}  // namespace

bool PreratingPopupEnforcer::CanEnforcePopup() const {
  return !Game::AppManager::IsInGameplay() && Game::RateUsManager::CanShowRateUs();
}

}  // namespace UI
