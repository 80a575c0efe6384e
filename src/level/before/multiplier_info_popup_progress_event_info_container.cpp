/*
 * Shows, whenever it is enabled, the icons of the events that are multiplied now, or a placeholder
 * when there are none.
 */
#include "level/before/multiplier_info_popup_progress_event_info_container.h"

#include <algorithm>

#include "app/app_manager.h"
#include "economy/multiplied_event.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(MultiplierInfoPopupProgressEventInfoContainer)

void MultiplierInfoPopupProgressEventInfoContainer::OnEnable() {
  constexpr int Room = 4;
  const auto events = Game::AppManager::GetManagers<Game::IMultipliedEvent>();
  int shown = 0;
  for (const auto& [type, icon] : eventIconPairs) {
    const bool isMultiplied = std::any_of(events.begin(), events.end(), [type = type](const auto* event) {
      return event->MultipliedEvent() == type && event->IsMultiplied();
    });
    // Counting goes on past the room: of six multiplied events the first four show. The others are
    // switched off explicitly, as they may be on from before.
    icon->SetActive(isMultiplied && shown < Room);
    if (isMultiplied) ++shown;
  }
  emptyPlaceHolderVisual->SetActive(shown == 0);
  progressiveVisualParent->SetActive(shown > 0);
}

}  // namespace UI
