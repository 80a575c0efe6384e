#pragma once

#include "features/carnival_catch/carnival_catch_bot_piggy_controller.h"
#include "features/carnival_catch/carnival_catch_reward_platform_controller.h"

namespace Game {

/// Where the four partners are, and the great chest below them. While one's machine is open, the others and the
/// chest stand beside the screen.
class CarnivalCatchMatchingPlatformController : public Engine::Component {
 public:
  /// Everybody in their places, as saved.
  void Initialize();
  void SetInteractable(bool to);
  /// That partner's piggy goes to its seat on the machine.
  void MoveOutAnimation(int partner, Engine::Vec3 seat);
  /// The window is wider than before.
  void StayOut(int partner) { Place(false, 0, partner); }
  /// With `isFull` the piggy has just burst: its key comes along, and flies to its place.
  Engine::Task<> MoveInAnimation(int partner, bool isFull);
  /// The key lies where the piggy was.
  void PrepareKeyVisual(int partner);

  CarnivalCatchBotPiggyController& Partner(int index) const {
    return *botPiggyControllers[static_cast<std::size_t>(index)];
  }
  const CarnivalCatchBotColorVisuals& VisualsOf(int partner) const;

 protected:
  void OnCreate() override;

 private:
  CarnivalCatchEventManager& Manager() const;
  /// Four different ones, once in a cycle.
  void RandomizeBotColors() const;
  void ShowKeys();
  void Place(bool isIn, float seconds, int besides);
  Engine::Task<> KeySequence(int partner);

  const CarnivalCatchVisualDatabase* visualDatabase = nullptr;
  std::vector<Engine::Ref<CarnivalCatchBotPiggyController>> botPiggyControllers;
  Engine::Ref<CarnivalCatchRewardPlatformController> rewardPlatformController;
  std::vector<Engine::Ref<Engine::Object>> cloudTransforms;
  Engine::Ref<Engine::SpriteRenderer> flyingKey;
  Engine::Ref<Engine::ParticleEmitter> flyingKeyTrail;

  /// Each part's place while the platform is seen.
  std::vector<std::pair<Engine::Ref<Engine::Object>, Engine::Vec3>> home;
  Engine::Vec3 keyPlace, keyScale;
  BOOST_DESCRIBE_CLASS(CarnivalCatchMatchingPlatformController, (), (), (),
                       (visualDatabase, botPiggyControllers, rewardPlatformController, cloudTransforms, flyingKey,
                        flyingKeyTrail))
};

}  // namespace Game
