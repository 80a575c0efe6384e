#include "menu/chapter_reward_popup.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ChapterRewardPopup)

void ChapterRewardPopup::On_UIOpen() {
  titleText->SetTerm(Properties().title, {{"CHAPTER_COUNT", std::to_string(Properties().currentChapter)}});
  AnimateRewards({0, rewardStartOffsetY});
}

}  // namespace UI
