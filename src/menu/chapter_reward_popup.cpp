/*
 * Turns the signal for granted chapter rewards into a popup request in the menu process queue; the
 * chapter number is read when the signal arrives and travels in the popup's properties until the
 * title needs it.
 */
#include "menu/chapter_reward_popup.h"

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/level_signals.h"
#include "level/modes/chapter_system_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(ChapterRewardPopup)

namespace {

const Answers<Game::ChapterRewardGiven> given([](const std::string& title, const Game::RewardSignalMetas& rewards,
                                                 const Game::DiffInfo& why) {
  // Without a chapter manager the title falls back to chapter 1.
  const auto* chapters = Game::AppManager::GetManager<Game::ChapterSystemManager>();
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::ChapterFinish, ScreenId::ChapterRewardPopup,
                                 std::make_shared<ChapterRewardPopupProperties>(
                                     title, rewards, why, chapters ? chapters->CurrentChapter() : 1));
});

}  // namespace

void ChapterRewardPopup::On_UIOpen() {
  // A popup that is seen again keeps its title and doesn't run its reward animation a second time.
  if (IsSeenAgain()) return;
  titleText->SetTerm(Properties().title, {{"CHAPTER_COUNT", std::to_string(Properties().currentChapter)}});
  AnimateRewards({0, rewardStartOffsetY});
}

}  // namespace UI
