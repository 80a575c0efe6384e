#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"

namespace Engine {
class Image;
}

namespace Game {
struct SeasonalEventAssetDataBase;
}

namespace UI {

/// Dresses something for the season, from the beginning and whenever it changes.
class SeasonalThemeApplier : public Engine::Component {
 protected:
  void OnCreate() override;
  virtual void ApplySeasonTheme(Game::SeasonType season, const Game::SeasonalEventAssetDataBase& look) = 0;
  BOOST_DESCRIBE_CLASS(SeasonalThemeApplier, (), (), (), ())
};

/// Seen only in these seasons, like snow.
class SeasonalDecoration : public SeasonalThemeApplier {
 protected:
  void ApplySeasonTheme(Game::SeasonType season, const Game::SeasonalEventAssetDataBase& look) override;

 private:
  std::vector<Game::SeasonType> seasons;
  BOOST_DESCRIBE_CLASS(SeasonalDecoration, (SeasonalThemeApplier), (), (), (seasons))
};

/// The image beside it has another picture in each season. Where there is none it isn't seen.
class SeasonalPicture : public SeasonalThemeApplier {
 protected:
  void ApplySeasonTheme(Game::SeasonType season, const Game::SeasonalEventAssetDataBase& look) override;

 private:
  Engine::OrderedMap<Game::SeasonType, Engine::SpriteRef> pictures;
  BOOST_DESCRIBE_CLASS(SeasonalPicture, (SeasonalThemeApplier), (), (), (pictures))
};

/// A sky in the season's colours, strewn with snowflakes, hearts or leaves.
class SeasonalSky : public SeasonalThemeApplier {
 protected:
  void ApplySeasonTheme(Game::SeasonType season, const Game::SeasonalEventAssetDataBase& look) override;

 private:
  Engine::Ref<Engine::Image> gradientBg, scrollingTilledBg;
  BOOST_DESCRIBE_CLASS(SeasonalSky, (SeasonalThemeApplier), (), (), (gradientBg, scrollingTilledBg))
};

}  // namespace UI
