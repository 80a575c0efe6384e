#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <vector>

#include "app/reward_data.h"
#include "engine/canvas/pointer.h"
#include "engine/core/component.h"

namespace UI {

/// An entry of a long list. Each feature derives what its rows show.
class OptimizedScrollViewItemData {
 public:
  virtual ~OptimizedScrollViewItemData() = default;

  /// Call it after changing the entry; the row that shows it, if any, draws it anew.
  Engine::Event<> OnUpdated;

  /// In standings, from 1 on.
  virtual int Rank() const { return rank; }
  void SetRank(int to) { rank = to; }

 private:
  int rank = 0;
};
using ScrollViewEntries = std::vector<std::shared_ptr<OptimizedScrollViewItemData>>;

/// What a row of a reward track shows.
struct OptimizedScrollViewRewardItemData : OptimizedScrollViewItemData {
  OptimizedScrollViewRewardItemData(std::vector<Game::RewardData> rewards, bool claimed, bool current, int stage,
                                    bool chestVisual, Game::ChestType chest)
      : RewardData(std::move(rewards)),
        IsClaimed(claimed),
        IsCurrent(current),
        StageNumber(stage),
        IsChestVisual(chestVisual),
        ChestType(chest) {}

  const std::vector<Game::RewardData> RewardData;
  const bool IsClaimed, IsCurrent;
  const int StageNumber;
  const bool IsChestVisual;
  const Game::ChestType ChestType;
};

/// A row of a long list. It is used again for one entry after another, so whatever it shows is set in
/// `OnItemChanged`. That may come before the create hook, when the list is filled while it can't be seen.
class OptimizedScrollViewItem : public Engine::Component, public Engine::IPointerClick {
 public:
  /// With the entry's index.
  Engine::Event<int> OnClick;

  void UpdateItemData(int index, std::shared_ptr<OptimizedScrollViewItemData> entry);
  /// Below 0 while it shows none.
  int ItemIndex() const { return itemIndex; }
  OptimizedScrollViewItemData* ScrollViewItemData() const { return data.get(); }
  /// Shows nothing, and isn't seen.
  void Release();

  /// The copy that stays in view; see `OptimizedScrollRect`.
  bool IsConstantItem() const { return isConstantItem; }
  void SetIsConstantItem(bool to) { isConstantItem = to; }

  void OnPointerClick(const Engine::PointerEvent&) override { OnClick(itemIndex); }

 protected:
  virtual void OnItemChanged(const OptimizedScrollViewItemData& entry) = 0;

 private:
  std::shared_ptr<OptimizedScrollViewItemData> data;
  /// Listens to the entry that is shown now, and to no other.
  Engine::Owner bond;
  int itemIndex = -1;
  bool isConstantItem = false;
  BOOST_DESCRIBE_CLASS(OptimizedScrollViewItem, (), (), (), ())
};

}  // namespace UI
