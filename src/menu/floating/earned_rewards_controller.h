#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "app/game_types.h"
#include "economy/rewards/menu_rewards_controller_base.h"
#include "economy/rewards/reward_priorities.h"
#include "engine/graphics/sprite.h"
#include "menu/floating/floating_button_data.h"

namespace Game {
struct ProgressSignalMeta;
struct RewardSignalMeta;
struct DiffInfo;
}  // namespace Game

namespace UI {

class EarnableFloatingButtonBase;
class FloatingButtonRegistry;

/// What flies into which button when it was earned, while the button's provider says `IsEarning`.
struct EarnedRewards {
  /// The name under which it keeps the player from touching anything. Tickets don't.
  const char* controller;
  FloatingButtonType button;
  int RewardPriorities::*priority;
  /// The progress or the ticket that is shown.
  std::variant<Game::ProgressItemType, Game::ConsumableItemType> item;
  /// Levels that are won with the booster earn more of it.
  bool hasMultiplier = true;
  /// The progress that counts for it, where that isn't the item itself.
  std::vector<Game::ProgressItemType> counts = {};

  bool IsTicket() const { return std::holds_alternative<Game::ConsumableItemType>(item); }
};

/// Makes that known, at namespace scope beside the item's description:
///   const FliesIntoButton keys({"SeatPassMenuRewardsController", FloatingButtonType::SeatPass,
///                               &RewardPriorities::LevelEndSeatPassKey, ConsumableItemType::SeatPassKey});
struct FliesIntoButton {
  explicit FliesIntoButton(const EarnedRewards& earned);
};

/// Shows one kind of them.
class EarnedRewardsController : public MenuRewardsControllerBase {
 public:
  /// One for every kind that belongs to one of these buttons.
  static void Serve(FloatingButtonRegistry& registry, Engine::Object& on);

  EarnedRewardsController(const EarnedRewards& line, FloatingButtonRegistry& registry)
      : line(line), registry(registry) {}

  bool IsBlockingUI() const override { return !line.IsTicket(); }
  std::optional<int> Priority(const RewardPriorities& priorities, Game::DiffReason) const override {
    return priorities.*line.priority;
  }
  std::string Id() const override;

 protected:
  void OnCreate() override;
  void Animate(const Game::MenuData& data) override;
  void InstantAnimate(const Game::MenuData&) override { AnimationCompleted(); }

 private:
  bool Takes(Game::ProgressItemType progress) const;
  void File(int amount, const Game::DiffInfo& why);
  Engine::SpriteRef Picture() const;

  const EarnedRewards& line;
  FloatingButtonRegistry& registry;
};

}  // namespace UI
