/*
 * Holds players against the segment case they should get, and each case against its type. The
 * switches and the list of types are static settings, so the test sets them, asks, and puts them
 * back before it ends.
 */
#include "features/segmentation/segmentation_manager.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

using Config = SegmentationRemoteConfig;
using T = IgasType;

TEST(Segmentation, SortsPlayersByWhatTheyPaidAndHowFarTheyAre) {
  // Some rows stand on both sides of a limit: 50 as the last number gives case 7, 51 gives case 9.
  struct {
    SegmentationManager::Player player;
    int number;
    IgasType type;
  } const table[] = {
      {{SegmentType::Mid, true, 7, 1, 5}, 1, T::Igas_Payer},
      {{SegmentType::Mid, true, 10, 20, 5}, 4, T::Igas_Payer},
      {{SegmentType::Mid, true, 10, 2, 5}, 5, T::Igas_Rv_One},
      {{SegmentType::Mid, true, 10, 9, 5}, 6, T::Igas_Payer},
      {{SegmentType::Mid, true, 15, 5, 5}, 3, T::Igas_Rv_One},
      {{SegmentType::Mid, true, 15, 10, 5}, 2, T::Igas_Payer},
      {{SegmentType::Mid, false, 0, 0, 50}, 7, T::Igas_Undefined},
      {{SegmentType::Mid, false, 0, 0, 51}, 9, T::Igas_Rv_Inf},
      {{SegmentType::Mid, false, 0, 0, 121}, 13, T::Igas_Rv_Inf},
      {{SegmentType::Undefined, false, 0, 0, 120}, 11, T::Igas_Rv_One},
      {{SegmentType::High, false, 0, 0, 121}, -1, T::Igas_Undefined},  // not switched on
      {{SegmentType::PPE, true, 1, 50, 121}, -1, T::Igas_Undefined},
  };
  Config::IgasActiveForMid = true;
  for (const auto& [player, number, type] : table) {
    // Switched off, it gives -1 whatever the row says.
    Config::IgasActivated = false;
    EXPECT_EQ(SegmentationManager::DetermineIgasCase(player), -1);
    Config::IgasActivated = true;
    EXPECT_EQ(SegmentationManager::DetermineIgasCase(player), number);
    EXPECT_EQ(SegmentationManager::TypeOfCase(number), type) << number;
  }
  // Case 2 was Igas_Payer and becomes undefined although that name is still listed, so a name's
  // mere presence in the list is not enough.
  const std::string all = std::exchange(Config::IgasCasesByType, "Igas_Payer,nonsense");
  EXPECT_EQ(SegmentationManager::TypeOfCase(2), T::Igas_Undefined);
  EXPECT_EQ(SegmentationManager::TypeOfCase(3), T::Igas_Undefined);
  Config::IgasCasesByType = all;
  Config::IgasActiveForMid = Config::IgasActivated = false;
}

}  // namespace
}  // namespace Game
