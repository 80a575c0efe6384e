#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"

namespace Engine {
class Canvas;
class Image;
class ParticleEmitter;
}  // namespace Engine
namespace Game {
struct AvatarConfig;
struct FrameConfig;
}  // namespace Game

namespace UI {

/// The picture of a player: a portrait in a frame.
class ProfileFrame : public Engine::Component {
 public:
  void UpdateAvatar(int id);
  void UpdateAvatarWithConfig(const Game::AvatarConfig& config);
  void UpdateFrame(int id);
  void UpdateFrameWithConfig(const Game::FrameConfig& config);
  /// Joy, or anger, over the picture.
  void PlayParticle(bool isSuccess);
  /// Lifts the picture out of its place in the tree.
  void ChangeSortingOrder(bool ownOrder, int order);

 protected:
  static void Show(Engine::Image* image, Engine::SpriteRef sprite);
  void ShowFrame(const Game::FrameConfig& config, bool small);

  /// For pictures that are small on the screen; only the player's own has them.
  bool useSmallSprites = false;

 private:
  Engine::Ref<Engine::Canvas> canvas;
  Engine::Ref<Engine::Image> avatarImage, frameImage, frameBgImage;
  Engine::Ref<Engine::ParticleEmitter> happyParticle, lovelyParticle, angryParticle;
  BOOST_DESCRIBE_CLASS(ProfileFrame, (), (), (useSmallSprites),
                       (canvas, avatarImage, frameImage, frameBgImage, happyParticle, lovelyParticle,
                        angryParticle))
};

/// The player's own picture, as it was saved last.
class PlayerProfileFrame : public ProfileFrame {
 public:
  void UpdateProfile();

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(PlayerProfileFrame, (ProfileFrame), (), (), ())
};

}  // namespace UI
