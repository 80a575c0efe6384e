/*
 * Writes the story notifications for the coming days. Generate goes through the days and takes the
 * text from one of two sources, depending on whether the series are unlocked. Both work with what
 * is saved now, so later days don't foresee any progress, and an empty text means that the day is
 * left out.
 */
#include "app/global_save_data.h"
#include "app/localization_helper.h"
#include "app/notifications/notification_provider.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/serie_based_visual_data.h"

namespace Game {
namespace {

/// Tells how the player's series goes on, or that there are series at all.
class MultipleSerieNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::story; }
  int Priority() const override { return 10; }
  std::string_view Data() const override { return "StoryNotification"; }

  void Generate() override {
    using Config = NotificationRemoteConfigs;
    if (!Config::IsStoryNotificationActive) return;
    const auto first = NotificationUtils::GetNextAvailableNotificationDate(Config::StoryNotificationTime);
    // A day count of 3 with a first date on Monday gives Monday, Tuesday and Wednesday; a count of
    // 0 sends nothing.
    for (int i = 0; i < Config::StoryNotificationDayCount; ++i) {
      const Engine::DateTime day = first.AddDays(i);
      const std::string text = MultipleSeriesSaveData::IsUnlocked ? AboutSeries(day) : BeforeUnlock(day);
      if (!text.empty()) SendSplit(text, day);
    }
  }

 private:
  /// Empty when there is nothing to say.
  static std::string BeforeUnlock(Engine::DateTime day) {
    if (!MultipleSeriesConfigHelper::GetMultipleSeriesConfig().isActive) return {};
    // Unlock level 20 at level 17 leaves 3. Below 1 the level is already reached, and above the
    // configured limit the goal is still too far away to mention.
    const auto levels = MultipleSeriesConfigHelper::UnlockLevel() - GlobalSaveData::Level.Amount();
    if (levels < 1 || levels > NotificationRemoteConfigs::StoryNotificationUnlockRemainingLevel) return {};
    return VoiceOfDay(day, "StoryBeforeUnlockNotif", {{"COUNT", std::to_string(levels)}});
  }

  static std::string AboutSeries(Engine::DateTime day) {
    const auto& order = MultipleSeriesConfigHelper::SeriesOrder();
    // Starts at -1 so that a purchased series with no completed episode still beats having none.
    int completed = 0, mostEpisodes = -1;
    std::string favourite;
    for (const std::string& serie : order) {
      const UnlockableStatus status = MultipleSeriesSaveHelper::GetSerieUnlockStatus(serie);
      if (status == UnlockableStatus::Completed) ++completed;
      if (status != UnlockableStatus::Purchased) continue;
      const int episodes = MultipleSeriesSaveHelper::GetCompletedEpisodeCount(serie);
      // On a tie the series that comes earlier in the order stays: with 2, 4 and 4 completed
      // episodes the second one is taken.
      if (episodes <= mostEpisodes) continue;
      mostEpisodes = episodes;
      favourite = serie;
    }
    // Also ends here when the order is empty, since 0 equals 0; there is nothing to discover then.
    if (completed == static_cast<int>(order.size())) return {};
    // No purchased series, but at least one that isn't completed.
    if (favourite.empty()) return VoiceOfDay(day, "StoryDiscoveryNotif");
    const auto& look = UI::MultipleSeriesCommonDataHelper::GetSerieCardData(favourite);
    return VoiceOfDay(day, TermFor(mostEpisodes, MultipleSeriesConfigHelper::EpisodeCount(favourite)),
                      {{"SERIE_NAME", LocalizationHelper::GetTranslation(look.serieTitleLocStr)}});
  }

  static std::string_view TermFor(int done, int all) {
    // Must be asked first: a series of two episodes with none done also has done == all - 2, yet
    // it counts as just purchased. With 10 episodes, 8 done is close to the end, 9 leaves the last
    // one, and 1 to 7 get the general text.
    if (done == 0) return "StoryJustPurchasedNotif";
    if (done == all - 2) return "StoryCloseEndNotif";
    if (done == all - 1) return "StoryLastLevelNotif";
    return "StoryPlayedLessNotif";
  }
};
const ProvidesNotifications<MultipleSerieNotificationProvider> stories(NotificationTurn::MultipleSerie);

}  // namespace
}  // namespace Game
