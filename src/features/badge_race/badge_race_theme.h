/*
 * Maps race types to sets of sprites, and holds the component that applies one. The map is an
 * asset with one set for a race type; the component looks up the current type when it is enabled
 * and passes the set on to its images.
 */
#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/image.h"
#include "engine/core/component.h"
#include "engine/data/ordered_map.h"
#include "features/badge_race/badge_race_data.h"

namespace UI {

/// How a race is dressed.
struct BadgeRaceThemeAsset {
  Engine::SpriteRef panelSprite = nullptr, infoFieldSprite = nullptr, multiplierAreaBgSprite = nullptr;
  BOOST_DESCRIBE_CLASS(BadgeRaceThemeAsset, (), (panelSprite, infoFieldSprite, multiplierAreaBgSprite), (), ())
};

struct BadgeRaceTypeThemeSO {
  Engine::OrderedMap<Game::BadgeRaceType, BadgeRaceThemeAsset> themeAssetsDictionary;
  BOOST_DESCRIBE_CLASS(BadgeRaceTypeThemeSO, (), (themeAssetsDictionary), (), ())
};

/// Dresses the screen that it stands on for the race that runs.
class BadgeRaceThemeApplier : public Engine::Component {
 protected:
  void OnEnable() override;

 private:
  // `OnEnable` reads through this pointer, so it has to be set before the component is enabled.
  const BadgeRaceTypeThemeSO* badgeRaceTypeThemeSO = nullptr;
  Engine::Ref<Engine::Image> panel, infoField, multiplierArea;
  BOOST_DESCRIBE_CLASS(BadgeRaceThemeApplier, (), (), (), (badgeRaceTypeThemeSO, panel, infoField, multiplierArea))
};

}  // namespace UI
