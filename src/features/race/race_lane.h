#pragma once

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/component.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/race/race_data.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

/// A lane with its armchair on wheels, which climbs towards the finish with the points of who sits in it.
class RaceUILineItem : public Engine::Component {
 public:
  void Show(const Game::RaceAttendantInfo& who);
  /// Behind the start.
  void Reset();
  /// To where the points say.
  void Climb();
  void Stop() { climb.Kill(); }

 protected:
  void OnDisable() override { Stop(); }

 private:
  /// From the start to the finish.
  Engine::Ref<Engine::Object> way, car;
  Engine::Ref<Engine::Image> carImage, nameBg;
  Engine::Ref<ProfileName> nameText;
  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<Engine::Text> pointText;
  Engine::Ref<Engine::ParticleEmitter> carParticle;
  Engine::SpriteRef playerCarSprite = nullptr, enemyCarSprite = nullptr, playerNameBg = nullptr,
                    defaultNameBg = nullptr;

  int points = 0;
  Engine::Tween climb;
  BOOST_DESCRIBE_CLASS(RaceUILineItem, (), (), (),
                       (way, car, carImage, nameBg, nameText, profileFrame, pointText, carParticle, playerCarSprite,
                        enemyCarSprite, playerNameBg, defaultNameBg))
};

}  // namespace UI
