#include "app/screen_id.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const MenuTurn turns[] = {{ScreenId::BrightDataOfferPopup, MenuProcessPriority::BrightDataOfferPopup},
                          {ScreenId::AlmediaOfferPopup, MenuProcessPriority::AlmediaOfferPopup},
                          {ScreenId::AlmediaRewardPopup, MenuProcessPriority::AlmediaRewardPopup}};

}  // namespace
}  // namespace UI
