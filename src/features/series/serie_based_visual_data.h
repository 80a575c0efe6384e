#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "features/series/multiple_series_save_data.h"

namespace UI {

/// What a series looks like. Its words are terms.
struct SerieUICardVisualData {
  Engine::SpriteRef serieBoardSprite = nullptr;
  std::string serieTitleLocStr, serieInfoDescription;
  std::vector<std::string> serieTags;
  BOOST_DESCRIBE_CLASS(SerieUICardVisualData, (),
                       (serieBoardSprite, serieTitleLocStr, serieInfoDescription, serieTags), (), ())
};

/// What all series of one status share.
struct CommonSerieData {
  Engine::SpriteRef cardSprite = nullptr;
  /// Below what the series costs and gives, and on the button that tells more about it.
  Engine::SpriteRef hubSprite = nullptr, infoSprite = nullptr;
  std::string titleStyle;
  BOOST_DESCRIBE_CLASS(CommonSerieData, (), (cardSprite, hubSprite, infoSprite, titleStyle), (), ())
};

struct SerieBasedVisualDataSo {
  Engine::OrderedMap<Game::UnlockableStatus, CommonSerieData> commonSerieData;
  Engine::OrderedMap<std::string, SerieUICardVisualData> serieBasedVisuals;
  BOOST_DESCRIBE_CLASS(SerieBasedVisualDataSo, (), (commonSerieData, serieBasedVisuals), (), ())
};

struct MultipleSeriesCommonDataHelper {
  /// An empty one, and a message, for a series without.
  static const SerieUICardVisualData& GetSerieCardData(const std::string& serieId);
  static const CommonSerieData& GetCommonData(Game::UnlockableStatus status);
  static std::string GetEpisodeTitle(const std::string& episodeId) { return "Level/" + episodeId; }
};

}  // namespace UI
