/*
 * Puts an episode's number in its series into the level title of the gameplay window.
 */
#include "features/series/series_based_gameplay_window.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/series/episode_based_level_properties.h"

namespace UI {

COMPONENT(SeriesBasedGameplayWindow)

void SeriesBasedGameplayWindow::SetLevelText() {
  const auto* episode =
      Level() ? dynamic_cast<const Game::EpisodeBasedLevelProperties*>(&Level()->Properties()) : nullptr;
  // No level, or one with other properties, leaves the title untouched.
  if (!episode) return;
  levelTitle->SetActive(true);
  // The index counts from 0: the third episode has index 2 and shows 3.
  levelText->SetTerm(levelTextLocalizedString, {{"LVL_COUNT", std::to_string(episode->episodeIndex + 1)}});
}

}  // namespace UI
