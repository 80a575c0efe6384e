/*
 * Adds a chapter number to the common reward properties, so that the popup can name the chapter in
 * its title when it opens.
 */
#pragma once

#include "economy/rewards/reward_popup.h"

namespace UI {

struct ChapterRewardPopupProperties : RewardPopupProperties {
  int currentChapter = 0;

  ChapterRewardPopupProperties() = default;
  // The title, rewards and reason are taken by value and moved on to the base.
  ChapterRewardPopupProperties(std::string title, Game::RewardSignalMetas rewards, Game::DiffInfo why,
                               int currentChapter)
      : RewardPopupProperties(std::move(title), std::move(rewards), std::move(why)),
        currentChapter(currentChapter) {}
};

/// A chapter is finished: what the player got for it.
class ChapterRewardPopup : public ARewardPopup<ChapterRewardPopupProperties> {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> titleText;
  // The vertical part of the offset from which the rewards are animated; the horizontal part is 0.
  float rewardStartOffsetY = -240;
  BOOST_DESCRIBE_CLASS(ChapterRewardPopup, (RewardPopupScreen), (), (), (titleText, rewardStartOffsetY))
};

}  // namespace UI
