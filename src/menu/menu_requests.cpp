/*
 * Ties menu buttons to the popups they open and gives the daily reward popup its turn in the menu.
 * Constructing these objects is all that happens here, so nothing else in the code refers to them
 * by name.
 */
#include "app/screen_id.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

/// Screens that no feature has taken on yet.
const OpensByButton starChest(CustomButtonType::StarFloatingButton, ScreenId::StarChestPopup);
const OpensByButton levelChest(CustomButtonType::LevelFloatingButton, ScreenId::LevelChestPopup);
const OpensByButton dailyReward(CustomButtonType::DailyReward, ScreenId::DailyRewardPopup);
const OpensByButton challenge(CustomButtonType::ProgressiveEvent, ScreenId::ProgressiveEventChallengePopup);
const OpensByButton contact(CustomButtonType::ComingSoon, ScreenId::ContactUsPopup);
const MenuTurn dailyRewardTurn(ScreenId::DailyRewardPopup, MenuProcessPriority::DailyRewardPopup);

}  // namespace
}  // namespace UI
