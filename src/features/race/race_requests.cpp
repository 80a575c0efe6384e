#include "app/signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const MenuTurn join(ScreenId::RaceJoinablePopup, MenuProcessPriority::Race);
const Opens<Game::ShowRacePopup> inTurn(ScreenId::RacePopup, MenuProcessPriority::Race);
const Opens<Game::ShowRacePopupImmediately> now(ScreenId::RacePopup);
const Opens<Game::ShowRaceJoinPopupImmediately> joinNow(ScreenId::RaceJoinablePopup);
const Answers<Common::ShowUpRaceFinish> finished([](int rank) {
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::EventFinish, rank == 1 ? ScreenId::RaceEndFirstPlacePopup
                                                                   : rank < 4
                                                                       ? ScreenId::RaceEndSecondThirdPlacePopup
                                                                       : ScreenId::RaceEndNoRewardPopup);
});

}  // namespace
}  // namespace UI
