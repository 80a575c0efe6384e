#include "app/session.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/time_manager.h"
#include "engine/core/application.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {

using Save = GlobalSaveData;

COMPONENT(Session)

void Session::OnCreate() {
  CountSession();
  Listen<Engine::ApplicationFocus>([](bool focused) {
    if (!focused) NoteLeaving();
  });
  Listen<Engine::ApplicationPause>([](bool paused) {
    if (paused) NoteLeaving();
    // A level that is left this way was not broken off by a crash.
    Save::Set(Save::IsGamePausedIntentionally, paused && AppManager::CurrentAppState() == AppState::Gameplay);
  });
  Listen<Engine::ApplicationQuit>([] { Save::Set(Save::PreviousPlayedDate, TimeManager::GetSystemTime().Date()); });
}

void Session::CountSession() {
  // The SDK lives as long as the application; the game's scene may be made anew. Another device's progress hasn't
  // counted this run yet.
  static Engine::Ref<SDK::MarketingSDK> counted;
  static Engine::DateTime countedAt;
  if (counted && counted == SDK::MarketingSDK::Instance() && countedAt == Save::LastSessionDate) return;
  counted = SDK::MarketingSDK::Instance();
  const auto now = countedAt = TimeManager::GetSystemTime();
  const bool sameDay = TimeManagerHelper::IsInSameDay(Save::LastSessionDate, now);
  Save::Set(Save::NthSessionOfTheDay, sameDay ? Save::NthSessionOfTheDay + 1 : 0);
  Save::Set(Save::LastSessionDate, now);
  Save::Set(Save::AppSessionCount, Save::AppSessionCount + 1);
}

void Session::NoteLeaving() { Save::Set(Save::GamePausedTime, TimeManager::GetUtcTime()); }

void Session::OnUpdate() {
  for (untold += Engine::Time::Delta(); untold >= 1; --untold) ++Save::TotalPlayTime;
}

}  // namespace Game
