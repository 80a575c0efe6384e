/*
 * Connects signals with the screens of the series, by objects that exist from program start. A
 * request for one series opens its popup at once, while a return from an episode queues the list
 * of series behind whatever the menu shows first.
 */
#include "app/screen_id.h"
#include "app/signals.h"
#include "features/series/multiple_series_popup.h"
#include "features/series/serie_popup.h"
#include "features/series/series_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const Opens<ShowMultipleStoriesPopup> all(ScreenId::MultipleSeriesPopup, MenuProcessPriority::MultipleSeriesPopup);
const MenuTurn unlocked(ScreenId::SerieModeUnlockedPopup, MenuProcessPriority::MultipleSeriesPopup);

const Answers<ShowSeriePopup> one([](const std::string& serieId) {
  OpenScreen(ScreenId::SeriePopup, std::make_shared<SeriePopupProperties>(serieId));
});

/// Who comes from an episode is back among them.
const Answers<Common::DisplayMenu> back([](const Game::ReturnToMenuData& data) {
  // Returns that lead elsewhere are not for this handler; the empty check guards the access to the
  // first entry.
  if (data.redirectPath.empty() || data.redirectPath[0] != "MultipleSeriesPopup") return;
  const auto properties = std::make_shared<MultipleSeriesPopupProperties>();
  // A path of "MultipleSeriesPopup" and an id brings the player back to that series; the first
  // entry alone leaves the id as it is by default.
  if (data.redirectPath.size() > 1) properties->serieId = data.redirectPath[1];
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::MultipleSeriesPopup, ScreenId::MultipleSeriesPopup,
                                 properties);
});

}  // namespace
}  // namespace UI
