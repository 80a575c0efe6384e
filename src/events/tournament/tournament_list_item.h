#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace Game {
class TournamentAttendantBase;
struct ChestData;
struct TournamentAttendantVisualData;
}  // namespace Game

namespace UI {

class ProfileFrame;
class ProfileName;
class RewardBox;

/// Some names shine: the player's with the season pass, and those in its frame.
bool IsGoldenName(const Game::TournamentAttendantVisualData& who, bool isPlayer);

/// One row of the standings.
class TournamentListItem : public Engine::Component {
 public:
  void Show(const Game::TournamentAttendantBase& who, const Game::ChestData* reward);
  /// What slides when a week ends.
  Engine::Object& Container() const { return *container; }

 private:
  Engine::Ref<Engine::Object> container;
  Engine::Ref<Engine::Image> bg, rankIcon;
  Engine::Ref<Engine::Text> rankText, scoreText;
  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<ProfileName> playerName;
  Engine::Ref<RewardBox> rewardBox;
  /// For the first places.
  std::vector<Engine::SpriteRef> rankIcons;
  Engine::Color userColor{1, 1, 1, 1};
  BOOST_DESCRIBE_CLASS(TournamentListItem, (), (), (),
                       (container, bg, rankIcon, rankText, scoreText, profileFrame, playerName, rewardBox, rankIcons,
                        userColor))
};

}  // namespace UI
