/*
 * A common base receives the season and its look and hands them to one of three appliers, which
 * show or hide an object, swap a sprite or recolour a sky. This happens at creation with the saved
 * season, and again with each change that is signalled; where there is no look, everything stays
 * as it is.
 */
#include "ui/widgets/seasonal_theme_applier.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/seasonal_event_manager.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(SeasonalDecoration)
COMPONENT(SeasonalPicture)
COMPONENT(SeasonalSky)

using Game::SeasonalEventAssetDataBase;
using Game::SeasonType;

void SeasonalThemeApplier::OnCreate() {
  // Subscribed at creation and not on enabling, since two of the appliers can deactivate their own
  // object and need a later signal to bring it back.
  Listen<Common::SeasonalEventChanged>([this](SeasonType season, const SeasonalEventAssetDataBase* look) {
    if (look) ApplySeasonTheme(season, *look);
  });
  // Until the calendar is there, as it was when the game was closed.
  const SeasonType season = Game::GlobalSaveData::CurrentSavedSeasonType();
  if (const auto* look = Game::SeasonalEventManager::LookOf(season)) ApplySeasonTheme(season, *look);
}

void SeasonalDecoration::ApplySeasonTheme(SeasonType season, const SeasonalEventAssetDataBase&) {
  // With an empty list the object is never shown.
  Self().SetActive(std::find(seasons.begin(), seasons.end(), season) != seasons.end());
}

void SeasonalPicture::ApplySeasonTheme(SeasonType season, const SeasonalEventAssetDataBase&) {
  const Engine::SpriteRef picture = pictures.Get(season);
  // A null picture hides the object and leaves its sprite alone; a later season that has one shows
  // it again.
  Self().SetActive(picture != nullptr);
  if (picture) Self().Get<Engine::Image>()->SetSprite(picture);
}

void SeasonalSky::ApplySeasonTheme(SeasonType, const SeasonalEventAssetDataBase& look) {
  // The first and last colours need at least one entry: a single one serves for both ends, and of
  // three the middle one is skipped. With none, the tiles stay unchanged, too.
  if (look.bgGradientColors.empty()) return;
  gradientBg->look.gradient = look.bgGradientType;
  gradientBg->look.firstColor = look.bgGradientColors.front();
  gradientBg->look.secondColor = look.bgGradientColors.back();
  scrollingTilledBg->SetSprite(look.tileSprite);
  scrollingTilledBg->color = look.scrollingTilledBgColor;
  scrollingTilledBg->tileScale = look.pixelPerUnitMultiplier;
}

}  // namespace UI
