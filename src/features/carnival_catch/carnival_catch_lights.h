#pragma once

#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"
#include "features/carnival_catch/carnival_catch_stage_data.h"

namespace Engine {
class ParticleEmitter;
}

namespace Game {

NAMED_ENUM(CarnivalCatchLightState, Idle = 0, Pull = 1, Completed = 2)

/// How the row of bulbs begins to shine: by its pairs, one after another, or every other first.
NAMED_ENUM(ExteriorLightSequencePattern, Simultaneous = 0, LeftToRight = 1, TopToBottom = 2, Checkerboard = 3,
           Sequential = 4, RandomPattern = 5)

/// Some flashes of a light, or one after another until somebody stops it.
struct CarnivalCatchLightAnimationData {
  bool loop = false;
  Engine::Vec2 burstCount{1, 2};
  int burstCycles = 1;
  /// Seconds.
  float burstInterval = 0.5f, lightDuration = 0.5f;
  Engine::Color lightColor{0.5f, 0.5f, 0.5f, 1};
  BOOST_DESCRIBE_CLASS(CarnivalCatchLightAnimationData, (),
                       (loop, burstCount, burstCycles, burstInterval, lightDuration, lightColor), (), ())
};

/// What isn't said stays dark.
struct CarnivalCatchLightStateConfig {
  std::optional<CarnivalCatchLightAnimationData> interiorLightData, exteriorLightData, buttonLightData;
  BOOST_DESCRIBE_CLASS(CarnivalCatchLightStateConfig, (), (interiorLightData, exteriorLightData, buttonLightData),
                       (), ())
};

/// How the machine shines for an egg.
struct CarnivalCatchLightToyTypeConfig {
  ToyTypes toyType = ToyTypes::Medium1;
  Engine::OrderedMap<CarnivalCatchLightState, CarnivalCatchLightStateConfig> stateConfigs;
  /// The bulbs begin later, in a pattern with so many seconds from one step to the next.
  bool useSequentialLighting = false;
  float sequentialDelay = 0.2f;
  ExteriorLightSequencePattern exteriorSequencePattern = ExteriorLightSequencePattern::LeftToRight;
  float exteriorLightDelay = 0.1f;
  BOOST_DESCRIBE_CLASS(CarnivalCatchLightToyTypeConfig, (),
                       (toyType, stateConfigs, useSequentialLighting, sequentialDelay, exteriorSequencePattern,
                        exteriorLightDelay),
                       (), ())
};

class CarnivalCatchLightController : public Engine::Component {
 public:
  /// In place of whatever shines. An egg without lights of its own has those of `Medium1`.
  void PlayAllLights(ToyTypes toy, CarnivalCatchLightState state);
  void StopAllLights();

  /// How many steps after the first a bulb begins, by its place in the row.
  static int StepOf(ExteriorLightSequencePattern pattern, int bulb);

 private:
  const CarnivalCatchLightToyTypeConfig* ConfigOf(ToyTypes toy) const;
  Engine::Task<> PlayBulbs(CarnivalCatchLightAnimationData how, ExteriorLightSequencePattern pattern, float delay,
                           float stepDelay);
  static void Play(Engine::ParticleEmitter& light, const CarnivalCatchLightAnimationData& how);

  Engine::Ref<Engine::ParticleEmitter> interiorLight, buttonLight;
  std::vector<Engine::Ref<Engine::ParticleEmitter>> exteriorLights;
  std::vector<const CarnivalCatchLightToyTypeConfig*> toyTypeConfigs;
  BOOST_DESCRIBE_CLASS(CarnivalCatchLightController, (), (), (),
                       (interiorLight, buttonLight, exteriorLights, toyTypeConfigs))
};

}  // namespace Game
