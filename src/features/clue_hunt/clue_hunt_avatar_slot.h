#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class ParticleEmitter;
}  // namespace Engine

namespace UI {

class CustomButton;

/// Somebody's card on a cushion. It stands while they may be the one, sinks when they aren't, and turns golden when
/// they are the only one left. Each animation can be waited for, and ends the one before with a jump to its end.
class ClueHuntAvatarSlot : public Engine::Component {
 public:
  /// As it is saved; a new search begins with the card out of sight.
  void Initialize(int avatarId, Engine::SpriteRef avatarSprite, bool isRuledOut, bool isNextLevel);
  int Id() const { return id; }
  bool IsRuledOut() const { return isRuledOut; }
  void SetInteractable(bool to);

  /// Ruled out, after so many seconds.
  Engine::Tween DisableAvatarSlot(float delay);
  Engine::Tween PlaySuccessAnim();
  /// Between two searches: down, and up again.
  Engine::Tween PlayPreNextLevelAnim();
  Engine::Tween PlayNextLevelAnim(float delay, bool isHeard);
  /// Pale, while the explanation speaks of those who leave.
  Engine::Tween FadeCard();

 protected:
  void OnCreate() override;

 private:
  enum class Look { Normal, Success };
  void Bounce();
  void SetLook(Look look);
  void ShowAt(float cardY, float alpha);
  void Fade(const Engine::Sequence& sequence, float at, float alpha, float seconds);
  Engine::Tween MoveCard(float offset, float seconds, Engine::Ease ease = Engine::Ease::InOutSine) const;
  Engine::Tween Run(const Engine::Sequence& sequence);

  Engine::Ref<CustomButton> avatarButton;
  /// What moves.
  Engine::Ref<Engine::Object> characterCardParentTr;
  Engine::Ref<Engine::Image> bottomHub, characterCardImage, characterCardInsideImage, avatarImage;
  Engine::SpriteRef defaultBottomHubSprite = nullptr, defaultCharacterCardSprite = nullptr,
                    defaultCharacterCardInsideSprite = nullptr;
  Engine::SpriteRef successBottomHubSprite = nullptr, successCharacterCardSprite = nullptr,
                    successCharacterCardInsideSprite = nullptr;
  Engine::Ref<Engine::ParticleEmitter> successParticle;
  /// The mark where somebody stood.
  Engine::Ref<Engine::Image> goneImage;
  /// The height at which the card rests.
  float initialCardPos = -50;

  int id = 0;
  bool isRuledOut = false;
  Engine::Tween running;
  BOOST_DESCRIBE_CLASS(ClueHuntAvatarSlot, (), (), (),
                       (avatarButton, characterCardParentTr, bottomHub, characterCardImage,
                        characterCardInsideImage, avatarImage, defaultBottomHubSprite, defaultCharacterCardSprite,
                        defaultCharacterCardInsideSprite, successBottomHubSprite, successCharacterCardSprite,
                        successCharacterCardInsideSprite, successParticle, goneImage, initialCardPos))
};

}  // namespace UI
