/*
 * Names a controller after its concrete type and runs its display, so that a failed one still
 * sends the completion signal.
 */
#include "economy/rewards/menu_rewards_controller_base.h"

#include <boost/core/demangle.hpp>

#include "engine/core/guard.h"
#include "engine/core/object.h"
#include "ui/frame/ui_signals.h"

namespace UI {

std::string MenuRewardsControllerBase::Id() const {
  const std::string name = boost::core::demangle(typeid(*this).name());
  // For `UI::Foo` the last colon is at 3 and `Foo` remains; without a colon npos + 1 wraps to 0
  // and keeps the whole name.
  return "UI.RewardControllers." + name.substr(name.rfind(':') + 1);
}

void MenuRewardsControllerBase::Show(const Game::MenuData& data) {
  const auto show = [&] { Self().IsActiveInTree() ? Animate(data) : InstantAnimate(data); };
  if (!Engine::Guarded("Show", show)) AnimationCompleted();
}

void MenuRewardsControllerBase::AnimationCompleted() {
  Engine::Dispatch<MenuRewardAnimationCompleted>(Ref<MenuRewardsControllerBase>(*this));
}

}  // namespace UI
