#pragma once

#include <vector>

#include "engine/canvas/canvas_group.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/data_asset.h"
#include "features/carnival_catch/carnival_catch_event_data.h"
#include "features/carnival_catch/carnival_catch_trail.h"

namespace Engine {
class ParticleEmitter;
class SpriteRenderer;
}  // namespace Engine
namespace UI {
class CustomButton;
}

namespace Game {

/// A partner's key, or its empty place.
class CarnivalCatchKeyPlace : public Engine::Component {
 public:
  void Show(const CarnivalCatchBotColorVisuals& visuals, bool isEarned);
  /// The key has just arrived.
  void TakeKey(Engine::SpriteRef sprite);
  void HideBackground();
  void Glow();
  CarnivalCatchTrail& Trail() const { return *trail; }

 private:
  Engine::SpriteRef emptyKeySprite = nullptr;
  Engine::Color emptyKeyColor{0.8745f, 0.7098f, 0.4941f, 1};
  Engine::Ref<Engine::SpriteRenderer> key, background;
  Engine::Ref<Engine::ParticleEmitter> impactParticle, idleParticle, glowParticle;
  Engine::Ref<CarnivalCatchTrail> trail;
  BOOST_DESCRIBE_CLASS(CarnivalCatchKeyPlace, (), (), (),
                       (emptyKeySprite, emptyKeyColor, key, background, impactParticle, idleParticle, glowParticle,
                        trail))
};

/// The great chest under its glass, and the four keys that open it.
class CarnivalCatchRewardPlatformController : public Engine::Component {
 public:
  /// By the places' order. With four keys the chest is free already.
  void Initialize(const std::vector<const CarnivalCatchBotColorVisuals*>& colors,
                  const std::vector<bool>& isCompleted);
  /// Whether the chest takes touches.
  void SetInteractable(bool to) { chestTouches->blocksTouches = to; }
  CarnivalCatchKeyPlace& Place(int index) const { return *places[static_cast<std::size_t>(index)]; }
  /// All four keys are there: their light runs into the glass, and it is gone.
  Engine::Task<> PlayAllKeysCompleteFx();

 protected:
  void OnCreate() override;

 private:
  void ShowGlass(bool isOpen);

  std::vector<Engine::Ref<CarnivalCatchKeyPlace>> places;
  Engine::Ref<Engine::SpriteRenderer> glass, glassBgRenderer;
  Engine::Ref<Engine::ParticleEmitter> glassCompleteParticle, glassCompleteChestParticle;
  Engine::Ref<UI::CustomButton> chestButton;
  Engine::Ref<Engine::CanvasGroup> chestTouches;
  Engine::Vec3 raysPlace;
  BOOST_DESCRIBE_CLASS(CarnivalCatchRewardPlatformController, (), (), (),
                       (places, glass, glassBgRenderer, glassCompleteParticle, glassCompleteChestParticle,
                        chestButton, chestTouches))
};

}  // namespace Game
