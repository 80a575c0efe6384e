/*
 * Declares the card of one player: Initialize fills it and stops what still moves, and
 * UpdatePlayerScore adds a gain with animation.
 */
#pragma once

#include <string_view>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class ProfileFrame;
class ProfileName;

/// Somebody who fills the piggy, and with how many points.
class CarnivalCatchUIPlayerCard : public Engine::Component {
 public:
  void Initialize(std::string_view name, bool isGolden, int avatar, int frame, int points);
  /// Counts up.
  void UpdatePlayerScore(int gain);

 protected:
  void OnCreate() override;

 private:
  void ShowPoints(double points);

  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<ProfileName> profileName;
  Engine::Ref<Engine::Text> playerScoreText, incrementText;
  Engine::Ref<Engine::ParticleEmitter> incrementParticleSystem;
  /// Points by the second.
  float incrementSpeed = 10000;

  // The true total, which already holds the latest gain while the text still counts.
  int currentPoint = 0;
  // Resting height of incrementText, read once in OnCreate; a rise begins here and ends 30 higher.
  float incrementPlace = 0;
  // Kept so that Initialize and UpdatePlayerScore can stop them before they write to the same
  // texts again.
  Engine::Tween incrementSequence, counting;
  BOOST_DESCRIBE_CLASS(CarnivalCatchUIPlayerCard, (), (), (),
                       (profileFrame, profileName, playerScoreText, incrementText, incrementParticleSystem,
                        incrementSpeed))
};

}  // namespace UI
