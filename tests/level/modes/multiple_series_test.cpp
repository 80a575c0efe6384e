/*
 * Checks buying series, unlocking their episodes and reading their prices from remote config text.
 * Prices are static strings that take effect when SetPurchaseCostAndRewards parses them, and the
 * manager applies a changed episode order in OnRemoteConfigLoaded. Purchases take gold from the
 * global save data, and the tests read episode states back through the save helper.
 */
#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/running_game.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_manager.h"

namespace Game {
namespace {

using Config = MultipleSeriesConfigHelper;
using Prices = SerieRemoteConfig;
using Save = MultipleSeriesSaveData;
using Progress = MultipleSeriesSaveHelper;

struct MultipleSeriesTest : testing::Test {
  // The body runs after `game` has been constructed, so the manager can be reached. Each series in
  // the configured order is made purchasable, whatever its state was.
  MultipleSeriesTest() {
    Series().OnRemoteConfigLoaded();
    for (const std::string& id : Config::SeriesOrder())
      MultipleSeriesManager::ChangeSerieStatus(id, UnlockableStatus::Purchasable);
  }
  MultipleSeriesManager& Series() const { return *AppManager::GetManager<MultipleSeriesManager>(); }
  // Gives the amount of the first gold reward, or 0 if the series has none.
  static int GoldOf(const char* serie) {
    for (const RewardData& reward : MultipleSeriesManager::GetRewardOfSerie(serie))
      if (reward.Is(ConsumableItemType::Gold)) return reward.amount;
    return 0;
  }
  RunningGame game;
};

TEST_F(MultipleSeriesTest, AreBoughtOnceForWhatTheyCostThen) {
  // The text is static and outlives the test, so it is kept here and put back at the end.
  const std::string sequence = Prices::SerieCoinCostSequence;
  Prices::SerieCoinCostSequence = "350|1,700|-1";
  Config::SetPurchaseCostAndRewards();
  GlobalSaveData::Gold.SetAmount(349);
  EXPECT_FALSE(Series().TryPurchaseSerie("sea"));
  // Enough for "sea" with 699 left over: 1049 - 350. That is one coin short of the 700 for
  // "stage", and the refused second purchase of "sea" must cost nothing.
  GlobalSaveData::Gold.SetAmount(1049);
  EXPECT_TRUE(Series().TryPurchaseSerie("sea"));
  EXPECT_FALSE(Series().TryPurchaseSerie("sea"));
  EXPECT_FALSE(Series().TryPurchaseSerie("stage"));  // dearer now
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 699);
  EXPECT_EQ(GoldOf("sea"), 50);
  EXPECT_EQ(GoldOf("stage"), 100);
  EXPECT_TRUE(Progress::GetEpisodeUnlockStatus("sea", "sea-1") == UnlockableStatus::Purchased);
  EXPECT_TRUE(Progress::GetEpisodeUnlockStatus("sea", "sea-2") == UnlockableStatus::Locked);
  Prices::SerieCoinCostSequence = sequence;
}

TEST_F(MultipleSeriesTest, CanBeFinishedInAnyOrderOfTheirEpisodes) {
  // The order matters: the episode is marked as complete first, since unlocking the others depends
  // on what has been completed.
  const auto win = [](const char* episode) {
    Progress::SetEpisodeCompleteStatus("sea", episode);
    Progress::SetOtherEpisodeUnLockedStatus("sea");
  };
  GlobalSaveData::Gold.SetAmount(1000);
  ASSERT_TRUE(Series().TryPurchaseSerie("sea"));
  win("sea-1");
  EXPECT_TRUE(Progress::GetEpisodeUnlockStatus("sea", "sea-2") == UnlockableStatus::Purchased);
  EXPECT_EQ(Progress::GetBlockingEpisode("sea", "sea-3"), "sea-2");

  // The makers let the last one wait for nothing that isn't won.
  Prices::EpisodeBlockingEpisodeIdsOverrideJson = R"([{"id":"sea-3","value":["sea-1","gone"]}])";
  // Loading the config again has to open episodes of a series that was bought before. "sea-1" is
  // won and "gone" is no known episode, so nothing holds "sea-3" back.
  Series().OnRemoteConfigLoaded();
  Prices::EpisodeBlockingEpisodeIdsOverrideJson.clear();
  EXPECT_TRUE(Progress::GetEpisodeUnlockStatus("sea", "sea-3") == UnlockableStatus::Purchased);
}

TEST_F(MultipleSeriesTest, PricesNeverFail) {
  const std::string sequence = Prices::SerieCoinCostSequence;
  // The price of "sea", the first series. An entry that can't be used is passed over, so
  // "5|0,80|2" gives 80. Where no usable entry is left, as with "500" that lacks its second part,
  // the price is 350.
  const std::pair<const char*, int> cases[] = {
      {"400|3", 400}, {"", 350}, {"x|1", 350}, {"5|0,80|2", 80}, {"500", 350}};
  for (const auto& [text, price] : cases) {
    Prices::SerieCoinCostSequence = text;
    Config::SetPurchaseCostAndRewards();
    EXPECT_EQ(Config::FindSerie("sea")->purchaseAmount, price) << text;
  }
  Prices::SerieCoinCostSequence = sequence;
}

TEST_F(MultipleSeriesTest, NewOnesAreToldAndGoneOnesForgotten) {
  Save::AllSeries = {"old", "sea"};
  Save::NewSeries = {"old"};
  // "old" is no longer configured and leaves both lists. "sea" was known already, so only the
  // other five count as new.
  Progress::SetAllSerieList();
  EXPECT_EQ(Save::AllSeries, (std::vector<std::string>{"sea", "stage", "club", "menu", "night", "heart"}));
  EXPECT_EQ(Save::NewSeries, (std::vector<std::string>{"stage", "club", "menu", "night", "heart"}));
}

}  // namespace
}  // namespace Game
