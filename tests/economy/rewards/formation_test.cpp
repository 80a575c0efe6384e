/*
 * Checks where reward items are placed and that a formation exists for each count from 1 to 12.
 */
#include "economy/rewards/formation.h"

#include <gtest/gtest.h>

#include "engine/data/data_asset.h"

namespace UI {
namespace {

TEST(Formation, LaysItemsOutOnArcs) {
  FormationData data;
  // Three items on the first arc and two on the second, so the indices 0 to 4 have a place.
  data.columns = {3, 2};
  const struct {
    int index;
    float x, y;
  } places[] = {{0, 51.8f, 193.2f}, {1, 0, 200}, {2, -51.8f, 193.2f}, {4, -26.1f, 348.3f}, {5, 0, 0}};
  for (const auto& [index, x, y] : places) {
    EXPECT_NEAR(data.GetPosition(index).x, x, 0.1f) << index;
    EXPECT_NEAR(data.GetPosition(index).y, y, 0.1f) << index;
  }
}

TEST(Formation, IsThereForEveryPopup) {
  const auto* provider = Engine::FindAsset<FormationProvider>("reward_formations");
  ASSERT_TRUE(provider);
  for (int count = 1; count <= 12; ++count) {
    // Formations are found by the count less one, so 12 is already past the end.
    const FormationData* formation = provider->GetFormationDataByRewardCount(count - 1);
    ASSERT_TRUE(formation);
    int room = 0;
    for (const int column : formation->columns) room += column;
    EXPECT_GE(room, count);
  }
  EXPECT_FALSE(provider->GetFormationDataByRewardCount(-1));
  EXPECT_FALSE(provider->GetFormationDataByRewardCount(12));
}

}  // namespace
}  // namespace UI
