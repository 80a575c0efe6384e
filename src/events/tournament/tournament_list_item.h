#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <vector>

#include "economy/chests.h"
#include "engine/graphics/sprite.h"
#include "events/tournament/tournament_manager.h"
#include "ui/lists/optimized_scroll_view_item.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace UI {

class ProfileFrame;
class ProfileName;
class RewardBox;

/// Some names shine: the player's with the season pass, and those in its frame.
bool IsGoldenName(const Game::TournamentAttendantVisualData& who, bool isPlayer);

/// Somebody in the standings as they were when they were last looked at; the tournament itself may be over since.
struct TournamentListItemData : OptimizedScrollViewItemData {
  TournamentListItemData(const Game::TournamentAttendantBase& who, const Game::ChestData* reward);

  Game::TournamentAttendantVisualData look;
  int score = 0;
  bool isPlayer = false;
  std::optional<Game::ChestData> chestData;
};

/// One row of the standings.
class TournamentListItem : public OptimizedScrollViewItem {
 public:
  /// What slides when a week ends.
  Engine::Object& Container() const { return *container; }

 protected:
  void OnItemChanged(const OptimizedScrollViewItemData& entry) override;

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
  BOOST_DESCRIBE_CLASS(TournamentListItem, (OptimizedScrollViewItem), (), (),
                       (container, bg, rankIcon, rankText, scoreText, profileFrame, playerName, rewardBox,
                        rankIcons, userColor))
};

}  // namespace UI
