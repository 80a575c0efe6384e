#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class ParticleEmitter;
}
namespace Game {
class TournamentAttendantBase;
class TournamentManagerBase;
struct ChestData;
}  // namespace Game

namespace UI {

class ProfileFrame;
class ProfileName;
class RewardBox;

/// One place of the podium. Who is new on it drops in.
class TournamentWinnerItem : public Engine::Component {
 public:
  void Show(const Game::TournamentAttendantBase& who, const Game::ChestData* reward);
  Engine::Object& RewardBoxTransform() const;

 protected:
  void OnDisable() override;

 private:
  void Fall(bool isPlayer);

  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<ProfileName> profileName;
  Engine::Ref<Engine::ParticleEmitter> poofParticle;
  Engine::Ref<RewardBox> rewardBox;
  /// Marks the player.
  Engine::Ref<Engine::Object> arrow;

  std::optional<int> currentAttendantId;
  Engine::Tween fall;
  BOOST_DESCRIBE_CLASS(TournamentWinnerItem, (), (), (),
                       (profileFrame, profileName, poofParticle, rewardBox, arrow))
};

/// The first of a tournament.
class TournamentWinnersController : public Engine::Component {
 public:
  void Show(const Game::TournamentManagerBase& tournament);
  /// None for a rank that has no place here.
  TournamentWinnerItem* GetItem(int rank) const;

 private:
  std::vector<Engine::Ref<TournamentWinnerItem>> items;
  BOOST_DESCRIBE_CLASS(TournamentWinnersController, (), (), (), (items))
};

}  // namespace UI
