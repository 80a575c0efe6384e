/*
 * Fills a popup with the tags, description, title and board picture of the series named in its
 * properties. The content is set when the properties arrive, the scroll position only on opening.
 */
#include "features/series/serie_info_popup.h"

#include "engine/canvas/image.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/series/serie_based_visual_data.h"

namespace UI {

COMPONENT(SerieInfoPopup)

void SerieInfoPopup::OnPropertiesSet() {
  const SerieUICardVisualData& look = MultipleSeriesCommonDataHelper::GetSerieCardData(Properties().serieId);
  // With three slots and two tags the third slot's frame is hidden; tags beyond the last slot are
  // not shown.
  for (std::size_t i = 0; i < tags.size(); ++i) {
    const bool isUsed = i < look.serieTags.size();
    tags[i]->Self().Parent()->SetActive(isUsed);
    if (isUsed) tags[i]->SetTerm(look.serieTags[i]);
  }
  description->SetTerm(look.serieInfoDescription);
  title->SetTerm(look.serieTitleLocStr);
  serieImage->SetSprite(look.serieBoardSprite);
}

void SerieInfoPopup::On_UIOpen() {
  // A popup that is seen again stays where the player had scrolled to.
  if (!IsSeenAgain()) scrollRect->SetNormalizedPosition(Engine::Axis::Y, 1);
}

}  // namespace UI
