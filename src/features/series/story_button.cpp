/*
 * Keeps the home panel's series button up to date and opens the list of series. Refresh reads
 * everything from the save and the configuration, so it can be called at any time and in any order
 * with the signals.
 */
#include "features/series/story_button.h"

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_manager.h"
#include "features/series/series_signals.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(StoryButton)

using Engine::Dispatch;
using Progress = Game::MultipleSeriesSaveHelper;
using Save = Game::MultipleSeriesSaveData;

void StoryButton::OnCreate() {
  Listen(storyButton->Clicked, &StoryButton::OnStoryClicked);
  // One handler serves all the signals, since none of their arguments matter to it.
  const auto refresh = [this] { Refresh(); };
  Listen<MultipleSeriesUnlocked>(refresh);
  Listen<SerieUnlockStatusChanged>(refresh);
  Listen<AnySerieUnlockNotified>(refresh);
  Listen<ShowSeriePopup>(refresh);
  Listen<ConsumableEarnedGiven>(refresh);
  Listen<RequestChangeNotifyStateForEnoughCurrencyToBuyStory>(refresh);
}

void StoryButton::Refresh() {
  using Config = Game::MultipleSeriesConfigHelper;
  // Without any configured series there is nothing to open, so the button itself goes away.
  storyButton->Self().SetActive(!Config::SeriesOrder().empty());
  const bool isUnlocked = Save::IsUnlocked;
  const bool isSelling = isUnlocked && Config::GetMultipleSeriesConfig().isActive;
  const bool canBuy = isSelling && Progress::IsThereAStoryThatNeedToNotifyUserCanBuy();
  lockedMark->SetActive(!isUnlocked);
  // The level is named only if reaching it is what unlocks the series; locked for another reason,
  // the button keeps its plain caption.
  if (isUnlocked || !Config::UnlocksAtLevel())
    caption->SetTerm("Series/Button");
  else
    caption->SetTerm("Series/ButtonLocked", {{"LEVEL", std::to_string(Config::UnlockLevel())}});
  // New series light the badge whether or not this marker is on. Without new ones a payable series
  // shows the marker alone, and the badge for series not yet told of waits until canBuy is false.
  storyNotificationMarker->SetActive(canBuy);
  // What is new is told first, then for what there are coins.
  newStoryNotificationBadge->SetActive(
      isSelling && (!Save::NewSeries.empty() || (!canBuy && !Progress::IsAllSeriesUnlockedNotified())));
}

void StoryButton::OnStoryClicked() {
  auto* series = Game::AppManager::GetManager<Game::MultipleSeriesManager>();
  // Without the manager the list isn't opened either.
  if (!series) return;
  if (Save::IsUnlocked) {
    // The click counts as having seen the news, so the marks are settled before the list opens,
    // and Refresh redraws them at once. While the series are locked this is skipped, but the list
    // still opens.
    if (!Save::IsAnyUnlockedNotified) series->UnlockNotified();
    series->NotifyEnoughCurrencyForStory();
    Refresh();
  }
  Dispatch<ClickAnalyticsSignal>(ScreenId::HomePanel, "story_button");
  OpenScreen(ScreenId::MultipleSeriesPopup);
}

}  // namespace UI
