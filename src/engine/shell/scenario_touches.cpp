#include <algorithm>
#include <cmath>

#include "engine/canvas/canvas_walk.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/selectable.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/shell/scenario.h"

// Whether a finger reaches what a player sees.

namespace Engine {
namespace {

/// All that is seen of something that can be touched, in pixels.
struct Seen {
  Object* listener;
  Rect rect;
  /// Part of it is hidden by a list's edge or the window's.
  bool isCut = false;
  bool isButton = false;
};

Object* ListenerAt(Vec2 point) {
  const Hit hit = Pointer::HitAt(point);
  return hit ? Pointer::ListenerAt(*hit.object) : nullptr;
}

bool Answers(const Object& listener, Vec2 point) {
  const Object* found = ListenerAt(point);
  return found && (found == &listener || found->IsInside(listener));
}

Rect Unite(const Rect& a, const Rect& b) {
  const Vec2 low{std::min(a.x, b.x), std::min(a.y, b.y)};
  const Vec2 high{std::max(a.Max().x, b.Max().x), std::max(a.Max().y, b.Max().y)};
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool IsButton(const Object& object) {
  const auto reaches = [](const auto& c) {
    return c->AsCanvasPart() && c->AsCanvasPart()->Has(CanvasPart::Reaches);
  };
  return std::any_of(object.Components().begin(), object.Components().end(), reaches);
}

/// Rows of a list hear of clicks, whether they mean something or not.
bool HearsOnlyClicks(const Object& object) {
  const auto ignore = [](auto&) {};
  return !IsButton(object) && !TellHandlers<IPointerDown>(object, ignore) && !TellHandlers<IDrag>(object, ignore);
}

/// Every picture counts for the nearest object above it that listens to touches.
std::vector<Seen> FindSeen() {
  const Camera& camera = ScreenCanvas::Get().ScreenCamera();
  CanvasWalk walk(camera.WorldRect(), camera.layers);
  for (Canvas* root : Canvas::Roots())
    if (root->TouchCamera() == &camera) walk.Add(*root);
  std::vector<Seen> all;
  for (const CanvasWalk::Item& item : walk.Sorted()) {
    Object* listener = Pointer::ListenerAt(*item.object);
    if (!listener || HearsOnlyClicks(*listener) || item.alpha * item.graphic->color.a < 0.05f) continue;
    if (const auto* control = listener->Get<Selectable>(); control && !control->IsInteractable()) continue;
    const Rect whole = Around(item.toWorld, item.rect);
    const Rect shown = Overlap(Overlap(whole, item.clip), camera.WorldRect());
    if (shown.width <= 0 || shown.height <= 0) continue;
    const Vec2 from = camera.WorldToScreen(shown.Min()), to = camera.WorldToScreen(shown.Max());
    const Rect rect{from.x, from.y, to.x - from.x, to.y - from.y};
    const bool isCut = shown.width < whole.width * 0.99f || shown.height < whole.height * 0.99f;
    const auto known = std::find_if(all.begin(), all.end(), [&](const Seen& s) { return s.listener == listener; });
    if (known == all.end())
      all.push_back({listener, rect, isCut, IsButton(*listener)});
    else
      *known = {listener, Unite(known->rect, rect), known->isCut || isCut, known->isButton};
  }
  return all;
}

/// How far it can be touched from there in a direction, in units of the screen; no farther than a finger needs.
float Reach(const Seen& seen, Vec2 from, Vec2 way) {
  constexpr float Step = 3;
  const float unit = ScreenCanvas::PixelsOfUnit();
  float reach = 0;
  while (reach < LeastTouchArea && Answers(*seen.listener, from + way * ((reach + Step) * unit))) reach += Step;
  // Equals in a row have as much room as there is.
  const Object* next = ListenerAt(from + way * ((reach + Step) * unit));
  return next && next != seen.listener && next->Name() == seen.listener->Name() ? LeastTouchArea : reach;
}

/// What a player would complain about; empty when it is as it should be.
std::string Fault(const Seen& seen) {
  const Vec2 middle = seen.rect.Center();
  if (!Answers(*seen.listener, middle)) {
    // What lies under a popup can't be touched at all, and what another button covers is that one's.
    const Object* other = ListenerAt(middle);
    if (other && !seen.listener->IsInside(*other)) return {};
    for (const float x : {0.1f, 0.3f, 0.7f, 0.9f})
      for (const float y : {0.1f, 0.3f, 0.7f, 0.9f})
        if (Answers(*seen.listener, seen.rect.Min() + seen.rect.Size() * Vec2{x, y}))
          return "is dead in its middle";
    return {};
  }
  if (seen.isCut || !seen.isButton) return {};
  for (const Vec2 side : {Vec2{0.5f, 0.05f}, Vec2{0.5f, 0.95f}, Vec2{0.05f, 0.5f}, Vec2{0.95f, 0.5f}})
    if (!Answers(*seen.listener, seen.rect.Min() + seen.rect.Size() * side))
      return {};  // half behind another thing
  const float width = Reach(seen, middle, {-1, 0}) + Reach(seen, middle, {1, 0});
  const float height = Reach(seen, middle, {0, -1}) + Reach(seen, middle, {0, 1});
  // Neighbours share the room between them.
  if (std::min(width, height) > LeastTouchArea - 15) return {};
  return "has " + std::to_string(std::lround(width / 3)) + " x " + std::to_string(std::lround(height / 3)) +
         " points";
}

std::string PathOf(const Object& object) {
  std::string path = object.Name();
  int names = 4;
  for (const Object* o = object.Parent(); o && --names; o = o->Parent()) path = o->Name() + "/" + path;
  return path;
}

/// The screen, with another colour over all that answers as one.
void DrawMap(const std::string& file) {
  constexpr int Step = 4;
  constexpr std::uint32_t Colors[] = {0xFFE02020, 0xFF20B020, 0xFF2060FF, 0xFFE020E0, 0xFF20C0D0, 0xFFFF9020};
  const Vec2 size = Window::Size();
  Texture picture(static_cast<int>(size.x), static_cast<int>(size.y));
  DrawScreen(picture);
  std::vector<const Object*> known;
  for (int y = 0; y < picture.Height(); ++y)
    for (int x = 0; x < picture.Width(); x += Step) {
      const Vec2 middle{x + Step / 2.f, size.y - (y / Step + 0.5f) * Step};
      const Object* listener = ListenerAt(middle);
      if (!listener) continue;
      const auto at = std::find(known.begin(), known.end(), listener) - known.begin();
      if (at == static_cast<std::ptrdiff_t>(known.size())) known.push_back(listener);
      std::uint32_t* pixel = picture.ColorRow(y) + x;
      for (int i = 0; i < Step && x + i < picture.Width(); ++i)
        pixel[i] = 0xFF000000 | ((pixel[i] & 0xFEFEFE) / 2 + (Colors[at % std::size(Colors)] & 0xFEFEFE) / 2);
    }
  if (!SavePicture(picture, file)) throw ScenarioFailure("can't write " + file);
}

SCENARIO_WORD(touches, "[FILE]",
              "Fails for whatever is too small or too close for a finger; the picture shows what answers where.") {
  if (line.size() > 1) DrawMap(line[1]);
  std::string faults;
  for (const Seen& seen : FindSeen())
    if (const std::string fault = Fault(seen); !fault.empty())
      faults += "\n  " + PathOf(*seen.listener) + " " + fault;
  if (!faults.empty()) throw ScenarioFailure("not for a finger:" + faults);
}

}  // namespace
}  // namespace Engine
