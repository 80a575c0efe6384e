#pragma once

#include "features/carnival_catch/carnival_catch_piggy_animation_controller.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine
namespace UI {
class CustomButton;
class ProfileFrame;
class ProfileName;
}  // namespace UI

namespace Game {

class CarnivalCatchEventManager;

/// A place on the platform: free, or a partner's with the piggy that both fill.
class CarnivalCatchBotPiggyController : public Engine::Component {
 public:
  /// The first free place is marked.
  void InitializeWithAddButton(bool isFirst);
  void InitializeWithBot(int index, const CarnivalCatchBotColorVisuals& visuals);
  /// What the pair has reached; with its crown, unless that is still to come.
  void UpdateScore(bool withCrown);
  void SetInteractable(bool to);

  /// To that place, at its full size, while the card goes; and back.
  void MoveToMachine(Engine::Vec3 seat);
  void MoveBack();
  /// At once.
  void Rest();

  CarnivalCatchPiggyAnimationController& Piggy() const { return *piggy; }
  UI::CustomButton& AddButton() const { return *addButton; }
  UI::CustomButton& CardButton() const { return *botCardButton; }
  void PlayAppearParticles() const;

 protected:
  void OnCreate() override;

 private:
  CarnivalCatchEventManager& Manager() const;
  void ShowWay(int total, int pending);

  Engine::Ref<UI::CustomButton> addButton, botCardButton;
  Engine::Ref<Engine::Object> addNotifier, ghost, progress, openText, upgradeIcon, tickIcon, notifier;
  Engine::Ref<UI::ProfileName> profileName;
  Engine::Ref<UI::ProfileFrame> profileFrame;
  Engine::Ref<Engine::Image> botCard, fillImage, rewardIcon;
  Engine::Ref<CarnivalCatchPiggyAnimationController> piggy;
  Engine::Ref<Engine::ParticleEmitter> piggyAppearParticles;

  int index = -1;
  Engine::Vec3 piggyPlace, piggyScale, cardScale;
  BOOST_DESCRIBE_CLASS(CarnivalCatchBotPiggyController, (), (), (),
                       (addButton, botCardButton, addNotifier, ghost, progress, openText, upgradeIcon, tickIcon,
                        notifier, profileName, profileFrame, botCard, fillImage, rewardIcon, piggy,
                        piggyAppearParticles))
};

}  // namespace Game
