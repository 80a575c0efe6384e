#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <memory>
#include <vector>

#include "app/game_types.h"
#include "app/item_types.h"
#include "economy/rewards/menu_rewards_controller_base.h"
#include "engine/core/geometry.h"

namespace Game {
struct DiffInfo;
struct MenuRewardData;
struct RewardSignalMeta;
}  // namespace Game

namespace UI {

class CollectibleHudBase;
struct CollectibleHudItemData;

/// Drives one counter of the bar on top: what the player gets flies there when its turn has come, what he spends
/// is counted down at once. Whatever happens meanwhile, the counter ends at the saved amount.
class CurrencyHudRewardControllerBase : public MenuRewardsControllerBase {
 public:
  bool IsBlockingUI() const override { return true; }

 protected:
  void OnCreate() override;
  void OnEnable() override { SetText(); }
  void Animate(const Game::MenuData& data) override;
  void InstantAnimate(const Game::MenuData& data) override;

  virtual Game::ConsumableItemType ItemType() const = 0;
  virtual void OnConsumableEarnedGiven(const Game::RewardSignalMeta& meta, const Game::DiffInfo& why);
  virtual void OnConsumableConsumedUI();

  /// Has it shown in the next run.
  void File(const Game::RewardSignalMeta& meta, const Game::DiffInfo& why);
  /// Icons bring it, at most so many, from a place in parts of the screen.
  void AddCurrencyWithAnimation(std::int64_t amount, Engine::Vec2 position, int mostItems = 8);
  CollectibleHudBase& Hud() const { return *currencyHudWidget; }

 private:
  struct Filed {
    std::int64_t amount = 0;
    bool shown = false;
  };
  /// The counter shows what is saved, without `coming` and what is still to be shown.
  void SetText(std::int64_t coming = 0);
  std::int64_t AmountToShow();

  Engine::Ref<CollectibleHudBase> currencyHudWidget;
  const CollectibleHudItemData* itemData = nullptr;
  /// Those that the reward manager drops are gone from here too.
  std::vector<std::weak_ptr<const Filed>> filed;
  BOOST_DESCRIBE_CLASS(CurrencyHudRewardControllerBase, (), (), (), (currencyHudWidget, itemData))
};

class GoldCurrencyHudRewardController : public CurrencyHudRewardControllerBase {
 public:
  std::optional<int> Priority(const RewardPriorities& priorities, Game::DiffReason from) const override;

 protected:
  Game::ConsumableItemType ItemType() const override { return Game::ConsumableItemType::Gold; }
  BOOST_DESCRIBE_CLASS(GoldCurrencyHudRewardController, (CurrencyHudRewardControllerBase), (), (), ())
};

class SkipItCurrencyHudRewardController : public CurrencyHudRewardControllerBase {
 public:
  std::optional<int> Priority(const RewardPriorities& priorities, Game::DiffReason from) const override;

 protected:
  Game::ConsumableItemType ItemType() const override { return Game::ConsumableItemType::SkipIt; }
  BOOST_DESCRIBE_CLASS(SkipItCurrencyHudRewardController, (CurrencyHudRewardControllerBase), (), (), ())
};

/// Only unlimited lives fly, as one heart; others are simply there.
class HealthCurrencyHudRewardController : public CurrencyHudRewardControllerBase {
 public:
  std::optional<int> Priority(const RewardPriorities& priorities, Game::DiffReason from) const override;

 protected:
  void Animate(const Game::MenuData& data) override;
  void InstantAnimate(const Game::MenuData& data) override;
  Game::ConsumableItemType ItemType() const override { return Game::ConsumableItemType::Health; }
  void OnConsumableEarnedGiven(const Game::RewardSignalMeta& meta, const Game::DiffInfo& why) override;
  void OnConsumableConsumedUI() override { UpdateHud(); }

 private:
  void UpdateHud();
  BOOST_DESCRIBE_CLASS(HealthCurrencyHudRewardController, (CurrencyHudRewardControllerBase), (), (), ())
};

}  // namespace UI
