/*
 * Keeps the list of canvases that are on and answers which canvas, and which camera, an object
 * belongs to. The screen canvas adds to that its own camera and fits its size to the window, at
 * its creation and at each ScreenResized. The room kept free below is shared by all screen
 * canvases, and goes into the camera's game area whenever one is fitted.
 */
#include "engine/canvas/canvas.h"

#include <algorithm>

#include "engine/core/application.h"
#include "engine/core/world.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/window.h"

namespace Engine {

COMPONENT(Canvas)
COMPONENT(ScreenCanvas)

namespace {

// In the order in which they were enabled; OnEnable and OnDisable keep it.
std::vector<Canvas*> canvasesOn;

/// Every touch asks this all the way up the tree; a cast would take too long.
Canvas* CanvasOn(const Object& object) {
  // Canvas gives itself the role Holds, and that is what the static_cast relies on.
  for (const auto& component : object.Components())
    if (CanvasPart* part = component->AsCanvasPart(); part && part->Has(CanvasPart::Holds))
      return static_cast<Canvas*>(part);
  return nullptr;
}

}  // namespace

void Canvas::OnEnable() { canvasesOn.push_back(this); }
void Canvas::OnDisable() { std::erase(canvasesOn, this); }

// Begins with the object itself, and also finds canvases that are off.
Canvas* Canvas::Of(const Object& object) {
  for (const Object* o = &object; o; o = o->Parent())
    if (Canvas* canvas = CanvasOn(*o)) return canvas;
  return nullptr;
}

// A canvas below one that is off is no root either, because Of doesn't ask whether a canvas is on.
// So switching off the outer canvas takes the inner ones with it.
std::vector<Canvas*> Canvas::Roots() {
  std::vector<Canvas*> roots;
  roots.reserve(canvasesOn.size());
  for (Canvas* canvas : canvasesOn)
    if (const Object* parent = canvas->Self().Parent(); !parent || !Of(*parent)) roots.push_back(canvas);
  return roots;
}

Camera* Canvas::TouchCamera() const {
  // The nearest canvas that names a camera decides, so nested ones take over the camera of those
  // around them.
  for (const Object* o = &Self(); o; o = o->Parent())
    if (const Canvas* canvas = CanvasOn(*o); canvas && canvas->camera) return canvas->camera.Get();
  return Camera::Showing(Self().Layer());
}

bool Canvas::IsInReach(const Camera& of) const {
  // Cameras look towards greater z: from -100, a canvas at 0 has a depth of 100.
  const float depth = Self().Position().z - of.Self().Position().z;
  return depth >= of.near && depth <= of.far;
}

// ScreenCanvas

ScreenCanvas& ScreenCanvas::Get() {
  for (Canvas* canvas : canvasesOn)
    if (auto* screen = dynamic_cast<ScreenCanvas*>(canvas)) return *screen;
  // None is on, so the world is searched before a second one would be made.
  if (auto* screen = World::Current().FindComponent<ScreenCanvas>()) return *screen;
  return Object::Make("Screen").Add<ScreenCanvas>();
}

void ScreenCanvas::OnCreate() {
  if (!camera) {
    Object& eye = Object::Make("ScreenCamera");
    eye.SetPosition({Place.x, Place.y, -100});
    camera = eye.Add<Camera>();
    // Half the height, as `size` counts from the middle: 5 for a canvas 10 high.
    camera->size = WorldHeight / 2;
    camera->order = 100;
  }
  Listen<ScreenResized>(&ScreenCanvas::Fit);
  // The event tells only of later changes, so the first fit is made here.
  Fit();
}

void ScreenCanvas::OnDestroy() { Camera::gameArea = {0, 0, 1, 1}; }

float ScreenCanvas::PixelsOfUnit() { return Engine::PixelsOfUnit(Window::Size()); }

void ScreenCanvas::Fit() {
  const Vec2 window = Window::Size();
  // Without a size there is nothing to fit, and the height is divided by below.
  if (window.x <= 0 || window.y <= 0) return;
  // From units to a share of the window: 100 units at 1.5 pixels in a window 2000 high are 0.075,
  // which leaves 0.925 to the game.
  const float below = roomBelow * PixelsOfUnit() / window.y;
  Camera::gameArea = {0, below, 1, 1 - below};
  Fill(Self(), *camera);
}

// Starts from the fixed width and works out the height; if that falls short of ScreenUnits.y, the
// height is fixed and the width grows instead. The scale then makes the canvas as high as the
// camera's picture: at 1080 wide and an aspect of 0.5 it is 2160 units high, and a camera of size
// 5 gives 10 / 2160.
void ScreenCanvas::Fill(Object& canvas, const Camera& camera) {
  const float aspect = camera.Aspect();
  Vec2 size{ScreenUnits.x, ScreenUnits.x / aspect};
  if (size.y < ScreenUnits.y) size = {ScreenUnits.y * aspect, ScreenUnits.y};
  const float scale = 2 * camera.size / size.y;
  canvas.SetPivot({0.5f, 0.5f});
  canvas.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  canvas.SetSizeDelta(size);
  canvas.SetPosition({Vec2(camera.Self().Position()), 0});
  canvas.SetLocalScale({scale, scale, 1});
}

void ScreenCanvas::SetRoomBelow(float units) {
  // Only a real change is announced. Without a screen canvas the value waits until the next one
  // fits itself.
  if (std::exchange(roomBelow, units) != units) Dispatch<ScreenResized>();
}

Camera& ScreenCanvas::ScreenCamera() const { return *camera; }
Vec2 ScreenCanvas::ViewToWorld(Vec2 view) const { return camera->ViewToWorld(view); }
Vec2 ScreenCanvas::WorldToView(Vec2 world) const { return camera->WorldToView(world); }
// WorldToCanvas counts from the lower left, so half the size is taken off: on a canvas of 1080 by
// 2160 the point (540, 1080) becomes (0, 0).
Vec2 ScreenCanvas::MiddleOf(const Object& object) const {
  return WorldToCanvas(object.ToWorld().Apply(object.LocalRect().Center())) - Size() / 2;
}

}  // namespace Engine
