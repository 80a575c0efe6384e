#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const MenuTurn turn(ScreenId::ChainRewardsPopup, MenuProcessPriority::ChainRewards);
const OpensByButton button(CustomButtonType::ChainRewardsButton, ScreenId::ChainRewardsPopup);

}  // namespace
}  // namespace UI
