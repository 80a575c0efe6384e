#pragma once

#include <optional>
#include <string>

#include "engine/core/component.h"

namespace Game {
enum class DiffReason;
struct MenuData;
}  // namespace Game

namespace UI {

struct RewardPriorities;

/// Shows one kind of reward on its way to a counter or a button. It hears of a grant, files with `EnqueueReward`
/// what it will do about it, and when its turn has come and all is shown it calls `AnimationCompleted`.
class MenuRewardsControllerBase : public Engine::Component {
 public:
  /// Nothing can be touched meanwhile.
  virtual bool IsBlockingUI() const { return false; }
  /// When rewards from there are shown; nothing for those that aren't expected.
  virtual std::optional<int> Priority(const RewardPriorities& priorities, Game::DiffReason from) const = 0;
  /// The name under which it blocks; no other has it.
  virtual std::string Id() const;

  /// Where it can't be seen there is nothing to animate. What fails counts as shown.
  void Show(const Game::MenuData& data);

 protected:
  virtual void Animate(const Game::MenuData& data) = 0;
  virtual void InstantAnimate(const Game::MenuData& data) = 0;
  void AnimationCompleted();
};

}  // namespace UI
