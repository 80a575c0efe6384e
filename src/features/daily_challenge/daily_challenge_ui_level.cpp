/*
 * Draws one day of the calendar and reports taps on it. Initialize has to come first: it reads the
 * day's state from the save data and keeps it, and both the look and the answer to a tap follow
 * that copy until the next Initialize. ShowState and ShowSelected then switch between the plain
 * and the chosen look.
 */
#include "features/daily_challenge/daily_challenge_ui_level.h"

#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "sdk/core/iap_manager.h"
#include "ui/widgets/custom_button.h"

namespace UI {

RECORD(DayVisualContent)
COMPONENT(DailyChallengeUILevel)

using Save = Game::DailyChallengeSaveData;
using enum Game::DailyChallengeLevelState;

void DailyChallengeUILevel::OnCreate() {
  Listen(button->Clicked, [this] {
    if (levelState == Locked)
      return Engine::Dispatch<Common::RequestInfoDialog>(Engine::Localise("Common/ComingSoon"));
    // A won day can't be chosen again, so its tap has no effect.
    if (levelState != Unlocked && levelState != Failed && levelState != Rewarded) return;
    const Engine::Ref<DailyChallengeUILevel> self = this;
    // The selection goes out before the click, because the panel answers the click by reading the
    // calendar's selected day.
    Engine::Dispatch<Game::DailyChallengeLevelSelected>(self);
    Engine::Dispatch<Game::OnDailyChallengeUILevelClicked>(self);
  });
}

void DailyChallengeUILevel::Initialize(Engine::DateTime date) {
  levelDate = date;
  levelState = Save::GetDailyChallengeLevelState(date);
  isCurrent = Save::IsToday(date);
  Self().SetName("Day" + std::to_string(date.Day()));
  dayText->SetText(std::to_string(date.Day()));
  ShowState(true);
}

void DailyChallengeUILevel::ShowState(bool isInitializing) {
  if (levelState == Failed || levelState == Completed || levelState == Locked) return Apply(levelState);
  // Today stands out only when first drawn. Later calls give it the Unlocked look, as they do for
  // missed days, whose state is Rewarded.
  isCurrent&& isInitializing ? Apply(currentDay) : Apply(Unlocked);
}

void DailyChallengeUILevel::ShowSelected() {
  if (levelState == Locked || levelState == Completed) return;
  if (isCurrent || SDK::IAPManager::HasSubscription())
    Apply(currentDay);
  else
    Apply(Rewarded);
  // A lost day keeps the chosen background and text style but shows its Failed icon in place of
  // the number.
  const DayVisualContent* lost = levelState == Failed ? levelVisualDictionary.Find(Failed) : nullptr;
  if (!lost) return;
  icon->SetSprite(lost->icon);
  icon->Self().SetActive(true);
  dayText->Self().SetActive(false);
}

void DailyChallengeUILevel::Apply(Game::DailyChallengeLevelState look) {
  // A state without an entry leaves the present look untouched.
  if (const auto* known = levelVisualDictionary.Find(look)) Apply(*known);
}

void DailyChallengeUILevel::Apply(const DayVisualContent& look) {
  bg->SetSprite(look.bg);
  icon->SetSprite(look.icon);
  icon->Self().SetActive(look.icon != nullptr);
  dayText->Self().SetActive(look.icon == nullptr);
  dayText->SetStyle(look.textStyle);
}

}  // namespace UI
