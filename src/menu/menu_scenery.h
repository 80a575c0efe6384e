#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"

namespace UI {

/// The place behind the menu's panels. It is drawn for a screen of 1080 x 1920, changes a little with others, and
/// goes on beside itself, mirrored, in wide windows. In a season the town is dressed; other places stay as they
/// are.
class MenuScenery : public Engine::Component {
 public:
  /// Shows another place behind all panels, those to come included.
  static void Show(Engine::SpriteRef place, const std::string& id);
  /// How large it stands in this window.
  static float Scale() { return scaleInWindow; }
  /// How far its middle stands above that of a screen so high.
  static float MiddleAbove(float screenHeight);

 protected:
  void OnCreate() override;
  void OnRectChanged() override;

 private:
  void ShowPlace();
  bool IsTownDressed() const;

  static inline float scaleInWindow = 1;
  Engine::Ref<Engine::Object> scene, sides;
  /// The town in this season.
  Engine::Ref<Engine::Object> season;
  std::string townId;
  BOOST_DESCRIBE_CLASS(MenuScenery, (), (), (), (scene, sides, season, townId))
};

}  // namespace UI
