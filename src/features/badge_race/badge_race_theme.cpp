/*
 * Puts the sprites that belong to the current race's type on three images, each time the component
 * is enabled.
 */
#include "features/badge_race/badge_race_theme.h"

#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace UI {

RECORD(BadgeRaceThemeAsset)
DATA_ASSET(BadgeRaceTypeThemeSO)
COMPONENT(BadgeRaceThemeApplier)

void BadgeRaceThemeApplier::OnEnable() {
  const auto* theme = badgeRaceTypeThemeSO->themeAssetsDictionary.Find(
      Game::BadgeRaceSaveData::CurrentBadgeRaceConfigurationItem.badgeRaceType);
  // A race type without an entry keeps the sprites that the images already have.
  if (!theme) return;
  panel->SetSprite(theme->panelSprite);
  infoField->SetSprite(theme->infoFieldSprite);
  multiplierArea->SetSprite(theme->multiplierAreaBgSprite);
}

}  // namespace UI
