#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// A postcard that lands, and later grows until its picture is the menu's background.
class JourneyCardExpandAnimation : public Engine::Component {
 public:
  void Initialize(Engine::SpriteRef picture, const std::string& nameTerm);
  Engine::Tween PlayLanding();
  Engine::Tween PlayExpand();

 protected:
  void OnCreate() override;
  void OnDisable() override { sequence.Kill(); }
  void OnRectChanged() override {
    if (!isGrowing) PutInPlace();
  }

 private:
  /// Of the card, and what it returns to.
  struct Place {
    Engine::Ref<Engine::Object> object;
    Engine::Vec2 position, size;
  };
  /// What stands above and below the card comes closer by half of what a low screen lacks, and the card is so much
  /// lower.
  void PutInPlace();
  Engine::Tween Fill(Engine::Object& object, Engine::Vec2 beyond) const;

  Engine::Ref<Engine::Object> bgRect, frameMaskRect, frameRect, imageRect, episodeTitleRect, buttonRect;
  Engine::Ref<Engine::Image> image;
  Engine::Ref<Engine::Text> nameText;

  std::vector<Place> places;
  Engine::Vec3 imageScale;
  Engine::Tween sequence;
  bool isGrowing = false;
  BOOST_DESCRIBE_CLASS(JourneyCardExpandAnimation, (), (), (),
                       (bgRect, frameMaskRect, frameRect, imageRect, episodeTitleRect, buttonRect, image, nameText))
};

}  // namespace UI
