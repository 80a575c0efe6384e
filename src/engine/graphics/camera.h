#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace Engine {

class Painter;
class Texture;

/// Shows a part of the world: as much as `size` says in height, as wide as the window is.
///
/// Cameras draw from the lowest order up, each first its sprites, then its canvases. Points of the screen are
/// pixels, points of the view fractions, both from the lower left. The conversions hold for cameras that are off.
class Camera : public Component {
 public:
  /// Half the height that it shows, in world units.
  float size = 5;
  int order = 0;
  /// A bit for each layer of objects that it shows.
  std::uint32_t layers = ~0u;
  /// What is shown lies so far in front of it; it looks towards greater z.
  float near = 0, far = 1000;
  /// The part of the game's area that it fills.
  Rect viewport{0, 0, 1, 1};
  /// Also shows what lies below the game's area.
  bool wholeWindow = false;
  /// Laid under its picture.
  Color background{0, 0, 0, 0};
  /// Draws into this instead of the screen, in every frame, before the others draw.
  std::shared_ptr<Texture> target;

  /// The part of the window that the game fills, in fractions. Below it is room for something that may cover
  /// nothing of the game, such as a banner. Changes are told with `ScreenResized`.
  static inline Rect gameArea{0, 0, 1, 1};
  static Vec2 GameSize();

  /// All of them that are on, in the order in which they draw.
  static std::vector<Camera*> Running();
  /// The first that shows this layer on the screen.
  static Camera* Showing(int layer);

  float Aspect() const;
  /// The part of the window that it fills, in fractions.
  Rect WindowPart() const;
  /// What it shows, in the world.
  Rect WorldRect() const;
  bool Shows(const Object& object) const;
  bool ShowsLayer(int layer) const { return layers >> layer & 1; }

  Vec3 ScreenToWorld(Vec2 pixels) const;
  Vec2 WorldToScreen(Vec2 world) const;
  Vec3 ViewToWorld(Vec2 view) const;
  Vec2 WorldToView(Vec2 world) const;
  Vec2 ScreenToView(Vec2 pixels) const;

  /// Draws once into a texture of that size, also without a window and while the camera is off. `above` adds what
  /// it sees.
  std::shared_ptr<Texture> Capture(int width, int height, const Camera* above = nullptr) const;

  /// Something besides sprites that cameras show, like canvases. Added once, it is asked by every camera.
  using Drawing = void (*)(Painter&, const Camera&);
  static void AddDrawing(Drawing drawing);

  /// What it sees, on pixels of an area of that size; y down.
  Transform2D WorldToArea(Vec2 area) const;
  /// Everything that it sees.
  void Draw(Painter& painter) const;
  /// The same, as others shall see it: on a part of the painter's target, in pixels, y down.
  void DrawOn(Painter& painter, const Rect& part) const;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  /// Its part of the screen, in pixels.
  Rect PixelRect() const;

  mutable Vec2 capturing;  // the size of the picture that is being made
  BOOST_DESCRIBE_CLASS(Camera, (), (size, order, layers, near, far, viewport, wholeWindow, background), (), ())
};

}  // namespace Engine
