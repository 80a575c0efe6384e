/*
 * Lights a machine's lamps for an egg and a state. PlayAllLights first stops what shines, then
 * looks up the settings, starts the interior and button lights at once and leaves the bulbs to a
 * routine that follows a pattern. Each light is a particle emitter, whose settings are rewritten
 * before it plays.
 */
#include "features/carnival_catch/carnival_catch_lights.h"

#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace Game {

RECORD(CarnivalCatchLightAnimationData)
RECORD(CarnivalCatchLightStateConfig)
DATA_ASSET(CarnivalCatchLightToyTypeConfig)
COMPONENT(CarnivalCatchLightController)

using Pattern = ExteriorLightSequencePattern;
using State = CarnivalCatchLightState;

// An exact match wins wherever it stands in the list. Without one and without a `Medium1` the
// result is null, and the machine stays dark.
const CarnivalCatchLightToyTypeConfig* CarnivalCatchLightController::ConfigOf(ToyTypes toy) const {
  const CarnivalCatchLightToyTypeConfig* usual = nullptr;
  for (const auto* config : toyTypeConfigs) {
    if (config->toyType == toy) return config;
    if (config->toyType == ToyTypes::Medium1) usual = config;
  }
  return usual;
}

// For bulbs 0 to 5, LeftToRight gives 0 1 0 1 0 1, TopToBottom 0 0 1 1 2 2 and Checkerboard 0 0 1
// 1 0 0. In the other patterns all begin together.
int CarnivalCatchLightController::StepOf(Pattern pattern, int bulb) {
  switch (pattern) {
    case Pattern::LeftToRight:
      return bulb % 2;
    case Pattern::TopToBottom:
      return bulb / 2;
    case Pattern::Checkerboard:
      return bulb / 2 % 2;
    default:
      return 0;
  }
}

void CarnivalCatchLightController::PlayAllLights(ToyTypes toy, State state) {
  StopAllLights();
  const auto* config = ConfigOf(toy);
  const auto* lights = config ? config->stateConfigs.Find(state) : nullptr;
  if (!lights) return;
  if (lights->interiorLightData) Play(*interiorLight, *lights->interiorLightData);
  if (lights->buttonLightData) Play(*buttonLight, *lights->buttonLightData);
  if (!lights->exteriorLightData) return;
  Pattern pattern = config->useSequentialLighting ? config->exteriorSequencePattern : Pattern::Simultaneous;
  if (pattern == Pattern::RandomPattern) {
    // The end of a catch runs down the machine, or jumps about on it.
    const int first = state == State::Completed ? 2 : 1;
    // The cast relies on the order of the enum. For Completed the draw begins at 2, which leaves
    // out LeftToRight.
    pattern = static_cast<Pattern>(Engine::Random::Shared().Range(first, 4));
  }
  // sequentialDelay passes before the first step, exteriorLightDelay between the steps. With 0.2
  // and 0.1, six bulbs in TopToBottom begin in pairs after 0.2, 0.3 and 0.4 seconds.
  StartRoutine(PlayBulbs(*lights->exteriorLightData, pattern,
                         config->useSequentialLighting ? config->sequentialDelay : 0, config->exteriorLightDelay));
}

// Takes the settings by value, because the routine goes on after its caller has returned.
Engine::Task<> CarnivalCatchLightController::PlayBulbs(CarnivalCatchLightAnimationData how, Pattern pattern,
                                                       float delay, float stepDelay) {
  const int count = static_cast<int>(exteriorLights.size());
  int left = count;
  // Ends when each bulb has had its step, so StepOf must never give a negative one. Without bulbs
  // it ends at once.
  for (int step = 0; left > 0; ++step) {
    co_await Engine::Seconds(step == 0 ? delay : stepDelay);
    for (int bulb = 0; bulb < count; ++bulb)
      if (StepOf(pattern, bulb) == step) Play(*exteriorLights[static_cast<std::size_t>(bulb)], how), --left;
  }
}

void CarnivalCatchLightController::StopAllLights() {
  // A waiting PlayBulbs would otherwise light further bulbs after the stop.
  StopRoutines();
  interiorLight->Stop(true);
  buttonLight->Stop(true);
  for (const auto& light : exteriorLights) light->Stop(true);
}

void CarnivalCatchLightController::Play(Engine::ParticleEmitter& light,
                                        const CarnivalCatchLightAnimationData& how) {
  // A pass is the flash and the dark time after it; in a loop the flashes follow without a gap.
  // Three cycles with 0.5 seconds each for light and interval make passes of 1 second and a
  // duration of 3.
  const float pass = how.lightDuration + (how.loop ? 0 : how.burstInterval);
  const int passes = how.loop ? 1 : how.burstCycles;
  Engine::ParticleData& settings = light.Settings();
  settings.colors = {how.lightColor};
  settings.loop = how.loop;
  settings.lifetime = {how.lightDuration, how.lightDuration};
  settings.duration = pass * static_cast<float>(passes);
  settings.bursts = {{.count = how.burstCount, .cycles = passes, .interval = pass}};
  settings.most = passes;
  light.Play();
}

}  // namespace Game
