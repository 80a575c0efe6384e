#pragma once

#include "level/lost/play_on_rewards.h"
#include "ui/widgets/custom_button.h"

namespace UI {

/// Goes on with the level for coins.
class PlayOnButton : public CustomButtonWithText {
 public:
  void Show(const Game::PlayOnOfferDisplayData& offer);
  void Hide();
  /// What the offer gives, beneath the price.
  void ShowRewards(bool to);

 private:
  Engine::Ref<PlayOnRewardArea> rewardArea;
  BOOST_DESCRIBE_CLASS(PlayOnButton, (CustomButtonWithText), (), (), (rewardArea))
};

}  // namespace UI
