#include "level/core/gameplay_signals.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

const MenuTurn turns[] = {{ScreenId::BadgeRacePopup, MenuProcessPriority::BadgeRaceEvent},
                          {ScreenId::BadgeRaceJoinPopup, MenuProcessPriority::BadgeRaceEvent}};
const Opens<ShowBadgeRacePopup> shown(ScreenId::BadgeRacePopup, MenuProcessPriority::BadgeRaceEvent);
const Opens<Game::BadgeRaceStartedWithoutHealth> withoutHealth(ScreenId::BadgeRacePopup,
                                                               MenuProcessPriority::BadgeRaceEvent);

}  // namespace
}  // namespace UI
