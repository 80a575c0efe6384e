#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "features/seat_pass/seat_pass_event_data.h"

namespace UI {

class ProfileFrame;
class ProfileName;

/// The look of a season: its name, and its colours and pictures by the names that templates know.
struct SeatPassThemeData {
  std::string themeLocName = "SeatPass/Default";
  Engine::OrderedMap<std::string, Engine::SpriteRef> sprites;
  Engine::OrderedMap<std::string, Engine::Color> colors;
  BOOST_DESCRIBE_CLASS(SeatPassThemeData, (), (themeLocName, sprites, colors), (), ())
};

struct SeatPassVisualSettings {
  Engine::OrderedMap<Game::SeatPassSeason, SeatPassThemeData> seatPassThemeData;
  BOOST_DESCRIBE_CLASS(SeatPassVisualSettings, (), (seatPassThemeData), (), ())
};

/// Of the season that is joined, or would be.
const SeatPassThemeData& SeatPassTheme();
/// "Summer Pass"
std::string SeatPassName();
/// The player as they look with the golden pass.
void ShowPlayerInGold(ProfileFrame& frame, ProfileName& name);

/// A picture or text that wears the season: `"SeatPassThemePart": { "sprite": "Artwork", "color": "BonusBankBG" }`.
class SeatPassThemePart : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override { Wear(); }

 private:
  void Wear();

  std::string sprite, color;
  BOOST_DESCRIBE_CLASS(SeatPassThemePart, (), (), (), (sprite, color))
};

}  // namespace UI
