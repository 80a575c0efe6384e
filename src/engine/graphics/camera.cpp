/*
 * Works out which part of the world a camera shows and where on the screen, then draws it. Enabled
 * cameras stand in one shared list, from which `Running` and `Showing` pick by order. The
 * conversions rest on `PixelRect`: it gives the aspect, the aspect gives `WorldRect`, and points
 * go between screen and world by way of fractions of both. `DrawOn` sets the painter's view and
 * calls `Draw`, unless post-processing takes over; `Capture` uses it on a picture of its own.
 */
#include "engine/graphics/camera.h"

#include <algorithm>

#include "engine/core/guard.h"
#include "engine/core/object.h"
#include "engine/data/register.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/post_processing.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/graphics/world_renderer.h"

namespace Engine {

COMPONENT(Camera)

namespace {

std::vector<Camera*> camerasOn;

// Made at first use, so `AddDrawing` also works from initialisers of globals that run before this
// file's own.
std::vector<Camera::Drawing>& Drawings() {
  static std::vector<Camera::Drawing> drawings;
  return drawings;
}

}  // namespace

void Camera::OnEnable() { camerasOn.push_back(this); }
void Camera::OnDisable() { std::erase(camerasOn, this); }

std::vector<Camera*> Camera::Running() {
  std::vector<Camera*> running = camerasOn;
  // Stable, so cameras of equal order draw in the order in which they were enabled. `Showing`
  // agrees with that, as it replaces its find only for a lower order.
  std::stable_sort(running.begin(), running.end(), [](Camera* a, Camera* b) { return a->order < b->order; });
  return running;
}

Camera* Camera::Showing(int layer) {
  Camera* first = nullptr;  // asked for with every touch: without a sorted list of all
  for (Camera* camera : camerasOn)
    if (!camera->target && camera->ShowsLayer(layer) && (!first || camera->order < first->order)) first = camera;
  return first;
}

void Camera::AddDrawing(Drawing drawing) { Drawings().push_back(drawing); }

// Places

Rect Camera::PixelRect() const {
  // A capture comes first, so that aspect and world part follow the picture's size even for a
  // camera with a target or without a window.
  if (capturing != Vec2()) return {0, 0, capturing.x, capturing.y};
  if (target) return {0, 0, static_cast<float>(target->Width()), static_cast<float>(target->Height())};
  const Vec2 window = Window::Size();
  const Rect part = WindowPart();
  return {part.x * window.x, part.y * window.y, part.width * window.x, part.height * window.y};
}

Rect Camera::WindowPart() const {
  if (wholeWindow) return viewport;
  return {gameArea.x + viewport.x * gameArea.width, gameArea.y + viewport.y * gameArea.height,
          viewport.width * gameArea.width, viewport.height * gameArea.height};
}

Vec2 Camera::GameSize() { return Window::Size() * gameArea.Size(); }

float Camera::Aspect() const {
  const Rect pixels = PixelRect();
  return pixels.height > 0 ? pixels.width / pixels.height : 1;
}

Rect Camera::WorldRect() const {
  const Vec2 middle = Self().Position(), half{size * Aspect(), size};
  return {middle.x - half.x, middle.y - half.y, 2 * half.x, 2 * half.y};
}

bool Camera::Shows(const Object& object) const {
  const float depth = object.Position().z - Self().Position().z;
  return ShowsLayer(object.Layer()) && depth >= near && depth <= far;
}

Vec2 Camera::ScreenToView(Vec2 pixels) const {
  const Rect area = PixelRect();
  return area.width > 0 && area.height > 0
             ? Vec2{(pixels.x - area.x) / area.width, (pixels.y - area.y) / area.height}
             : Vec2{0.5f, 0.5f};
}

Vec3 Camera::ViewToWorld(Vec2 view) const { return WorldRect().Min() + WorldRect().Size() * view; }

Vec2 Camera::WorldToView(Vec2 world) const {
  const Rect seen = WorldRect();
  return seen.width > 0 && seen.height > 0 ? Vec2{(world.x - seen.x) / seen.width, (world.y - seen.y) / seen.height}
                                           : Vec2{0.5f, 0.5f};
}

Vec3 Camera::ScreenToWorld(Vec2 pixels) const { return ViewToWorld(ScreenToView(pixels)); }
Vec2 Camera::WorldToScreen(Vec2 world) const { return PixelRect().Min() + PixelRect().Size() * WorldToView(world); }

// Drawing

Transform2D Camera::WorldToArea(Vec2 area) const {
  const Rect seen = WorldRect();
  if (!(seen.width > 0 && seen.height > 0)) return {0, 0, 0, 0, 0, 0};
  const float x = area.x / seen.width, y = area.y / seen.height;
  // World y runs up and pixel y down, hence the minus. Seeing {-10, -5, 20, 10} on 200 x 100
  // pixels gives 10 pixels a unit, so (0, 0) lands on (100, 50) and y = 5 on row 0.
  return {x, 0, 0, -y, -seen.x * x, (seen.y + seen.height) * y};
}

void Camera::Draw(Painter& painter) const {
  if (background.a > 0) painter.FillRect(WorldRect(), background);
  WorldRenderer::DrawAll(painter, *this);
  for (const Drawing drawing : Drawings()) {
    const Painter::Kept kept(painter);
    Guarded("drawing", [&] { drawing(painter, *this); });
  }
}

void Camera::DrawOn(Painter& painter, const Rect& part) const {
  if (auto* effects = Self().Get<PostProcessing>(); effects && effects->IsEnabled())
    return effects->Draw(painter, *this, part);
  // Maps the world onto an area of the part's size first, then moves it to the part's corner.
  painter.SetView(Transform2D{1, 0, 0, 1, part.x, part.y} * WorldToArea(part.Size()), part);
  Draw(painter);
}

std::shared_ptr<Texture> Camera::Capture(int width, int height, const Camera* above) const {
  const auto picture = std::make_shared<Texture>(width, height);
  const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
  Painter painter(*picture);
  for (const Camera* camera : {this, above}) {
    if (!camera) continue;
    // `PixelRect` reads this while the camera draws; the old value is put back, so later
    // conversions go by the window or target again.
    const Vec2 before = std::exchange(camera->capturing, size);
    camera->DrawOn(painter, {0, 0, size.x, size.y});
    camera->capturing = before;
  }
  painter.Finish();
  return picture;
}

}  // namespace Engine
