/*
 * Finds objects on the screen by name, touches them through the input, and offers both to scenario
 * lines as words and values. A name becomes a Path, FindCalled gathers the active objects that
 * bear it, and TopSeen picks the last drawn one that is visible. TouchPoint then asks the hit test
 * whether a finger on its middle would reach it. The game sees a press, move or release only while
 * its world runs, so these steps are followed by some frames. A step that finds no target throws
 * ScenarioFailure.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <span>
#include <sstream>

#include "engine/canvas/canvas.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/selectable.h"
#include "engine/canvas/text.h"
#include "engine/canvas/touch_relay.h"
#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/graphics/world_renderer.h"
#include "engine/input/input.h"
#include "engine/net/browser.h"
#include "engine/net/network.h"
#include "engine/net/opened_link.h"
#include "engine/shell/scenario.h"

// What a scenario sees and touches: the same screen, through the same hit tests, as a player.

namespace Engine {
namespace {

/// As a modest phone shows the game; half the frames, half the work.
constexpr float Frame = 1 / 30.f;

/// The one that has it in its picture, else any that shows its layer.
const Camera* CameraOf(const Object& object) {
  // A camera with a target is passed over. Only the object's position is tested, not its bounds,
  // so one whose position lies just outside falls through to the layer's camera.
  for (const Camera* camera : Camera::Running())
    if (!camera->target && camera->ShowsLayer(object.Layer()) && camera->WorldRect().Contains(object.Position()))
      return camera;
  return Camera::Showing(object.Layer());
}

/// What something takes up on the screen, in pixels; nothing when no camera shows it.
std::optional<Rect> ScreenRect(const Object& object) {
  // With a rect on a canvas it is measured by that rect through the canvas's touch camera;
  // everything else needs a WorldRenderer and is measured by its bounds.
  const Canvas* canvas = object.HasRect() ? Canvas::Of(object) : nullptr;
  const WorldRenderer* renderer = object.Get<WorldRenderer>();
  const Camera* camera = canvas ? canvas->TouchCamera() : CameraOf(object);
  if (!camera || (!canvas && !renderer)) return {};
  const Rect local = canvas ? object.LocalRect() : renderer->LocalBounds();
  const Transform2D toWorld = object.ToWorld();
  // A rotated object has its extremes at any corner, so all four are mapped and the upright box
  // around them is kept. The start values are far beyond any pixel, so that the first corner
  // replaces them.
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const Vec2 corner : {local.Min(), local.Max(), Vec2{local.x, local.Max().y}, Vec2{local.Max().x, local.y}}) {
    const Vec2 seen = camera->WorldToScreen(toWorld.Apply(corner));
    low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
    high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
  }
  return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

/// The part of it that lies on the screen.
std::optional<Rect> SeenRect(const Object& object) {
  const auto whole = ScreenRect(object);
  if (!whole) return {};
  const Vec2 size = Window::Size();
  // Cuts to the window: a rect from x -20 to 80 becomes 0 to 80.
  const Vec2 low{std::max(whole->x, 0.f), std::max(whole->y, 0.f)};
  const Vec2 high{std::min(whole->Max().x, size.x), std::min(whole->Max().y, size.y)};
  // Also true when it lies wholly outside, as high is then smaller than low.
  if (high.x - low.x < 1 || high.y - low.y < 1) return {};
  return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

/// Faded out, or on a canvas that is off.
bool IsHidden(const Object& object) {
  // One faded group or one disabled canvas among the object and its ancestors is enough. The
  // alphas aren't multiplied: 0.05 inside 0.05 still counts as visible.
  for (const Object* o = &object; o; o = o->Parent()) {
    if (const auto* group = o->Get<CanvasGroup>(); group && group->alpha < 0.01f) return true;
    if (const auto* canvas = o->Get<Canvas>(); canvas && !canvas->IsEnabled()) return true;
  }
  return false;
}

// Visits a parent before its children and in their order; an inactive object ends its whole
// branch. The depth is 0 at the object passed in and grows by one per level.
template <class F>
void EachActive(const Object& object, const F& visit, int depth = 0) {
  if (!object.IsActiveInTree()) return;
  visit(object, depth);
  for (const auto& child : object.Children()) EachActive(*child, visit, depth + 1);
}

/// "Screen/Name" asks for the name somewhere below the screen.
struct Path {
  // Views into the text that was passed in, which must outlive the Path.
  std::string_view above, name;

  // Splits at the last slash: "MenuPopups/Shade" has 16 characters, the name takes 5, and the 10
  // before the slash become above. Without a slash, npos + 1 wraps to 0 and the whole text is the
  // name.
  Path(std::string_view path) : name(path.substr(path.rfind('/') + 1)) {
    if (name.size() < path.size()) above = path.substr(0, path.size() - name.size() - 1);
  }
  bool LeadsTo(const Object& object) const {
    if (object.Name() != name) return false;
    if (above.empty()) return true;
    const Object* o = object.Parent();
    while (o && o->Name() != above) o = o->Parent();
    return o;
  }
};

/// All active objects that are called so, in the order in which they are drawn.
std::vector<const Object*> FindCalled(std::span<const Path> paths) {
  std::vector<const Object*> called;
  for (const auto& root : World::Current().Roots())
    EachActive(*root, [&](const Object& object, int) {
      // Compares the bare names only, so that one walk serves several paths; TopSeen checks the
      // part above.
      const auto names = [&](const Path& path) { return path.name == object.Name(); };
      if (std::any_of(paths.begin(), paths.end(), names)) called.push_back(&object);
    });
  return called;
}

/// What is drawn last lies on top, and is what a player means.
Object* TopSeen(const std::vector<const Object*>& objects, const Path& path) {
  // Expects the objects in drawing order, as FindCalled gives them. The list may hold objects
  // called for other paths, which LeadsTo sorts out.
  const auto isMeant = [&](const Object* o) { return path.LeadsTo(*o) && SeenRect(*o) && !IsHidden(*o); };
  const auto top = std::find_if(objects.rbegin(), objects.rend(), isMeant);
  return top == objects.rend() ? nullptr : const_cast<Object*>(*top);
}

Object* FindSeen(const Path& path) { return TopSeen(FindCalled({&path, 1}), path); }

/// Which screen covers it, and with what: "MenuPopups/WelcomeBackPopup/Shade".
std::string NameCover(const Object& cover, const Object& covered) {
  std::string path = cover.Name();
  // Climbs until the next parent also holds the covered object, so the path names only what the
  // two don't share.
  for (const Object* o = cover.Parent(); o && !covered.IsInside(*o); o = o->Parent()) path = o->Name() + "/" + path;
  return path;
}

// A button's label may take the hit, or the name may mean a label whose button takes it, so
// kinship counts in both directions. A sibling doesn't count.
bool Belongs(const Object& hit, const Object& wanted) {
  return &hit == &wanted || hit.IsInside(wanted) || wanted.IsInside(hit);
}

}  // namespace

namespace Scenario {

// Whole frames, then a shorter one for the rest: 0.06 seconds are one frame of 0.033 and one of
// 0.027. What rounding leaves over stays below 1e-5 and must not become another frame. Zero or
// less runs nothing.
void Run(float seconds) {
  for (; seconds > 1e-5f; seconds -= Frame) World::Current().RunFrame(std::min(seconds, Frame));
}

// Asks before the first frame, so a condition that holds already costs no time. The limit counts
// the game's seconds, not real ones, and is the same on a slow machine.
void Until(const std::function<bool()>& condition, std::string_view what, float seconds) {
  for (float waited = 0; !condition(); waited += Frame) {
    if (waited > seconds) throw ScenarioFailure("waited in vain for " + std::string(what));
    World::Current().RunFrame(Frame);
  }
}

Object& FindVisible(std::string_view name) {
  if (Object* found = FindSeen(name)) return *found;
  throw ScenarioFailure("nobody sees " + std::string(name));
}

// Gives a point only after three checks: the object is on the screen, a touch there reaches it,
// and its control is on. Each failure throws with its own reason.
Vec2 TouchPoint(Object& object) {
  const auto seen = SeenRect(object);
  if (!seen) throw ScenarioFailure(object.Name() + " is not on the screen");
  // The middle of the visible part, so that something half scrolled out is still touched inside
  // the window.
  const Vec2 point = seen->Center();
  const Hit hit = Pointer::HitAt(point);
  const Canvas* canvas = object.HasRect() ? Canvas::Of(object) : nullptr;
  const bool isInWorld = !canvas || canvas->TouchCamera() != &ScreenCanvas::Get().ScreenCamera();
  // For an object in the world, or on a canvas with another camera than the screen's, no hit at
  // all or a hit on a relay is accepted as well. On the screen's own canvas the hit must belong to
  // the object.
  const bool isRelayed = isInWorld && (!hit || hit.object->Get<ITouchRelay>());
  if (!isRelayed && (!hit || !Belongs(*hit.object, object)))
    throw ScenarioFailure(object.Name() + " is covered by " +
                          (hit ? NameCover(*hit.object, object) : "nothing that can be touched"));
  // Looked for up the parents, so that a label inside a button that is off counts as off too.
  if (const auto* control = object.GetInParents<Selectable>(); control && !control->IsInteractable())
    throw ScenarioFailure(object.Name() + " is off");
  return point;
}

// Asks no hit test, unlike TouchPoint, so the end of a drag may be covered. FindVisible has
// already made sure that SeenRect has a value.
Vec2 PlaceOf(std::string_view name) { return SeenRect(FindVisible(name))->Center(); }

bool IsSeen(std::string_view name) { return FindSeen(name) != nullptr; }

bool CanTap(std::string_view name) { return !FirstToTap({&name, 1}).empty(); }

// Tries the names in the given order, with a single walk through the world for all of them. The
// result is one of the caller's own views, or an empty one when none can be tapped.
std::string_view FirstToTap(std::span<const std::string_view> names) {
  const std::vector<const Object*> called = FindCalled(std::vector<Path>(names.begin(), names.end()));
  const auto canTap = [&](std::string_view name) {
    try {
      Object* object = TopSeen(called, name);
      // TouchPoint is called for its checks alone; the comma drops the point and yields true.
      return object && (TouchPoint(*object), true);
    } catch (const ScenarioFailure&) {
      return false;
    }
  };
  const auto first = std::find_if(names.begin(), names.end(), canTap);
  return first == names.end() ? std::string_view() : *first;
}

void WaitFor(std::string_view name, float seconds) {
  Rect last;
  int still = 0;
  Until(
      [&] {
        Object* object = FindSeen(name);
        const auto rect = object ? ScreenRect(*object) : std::nullopt;
        // Still means that x and y together changed by less than a pixel, and width and height
        // likewise: 0.4 across and 0.3 down pass. Three such frames in a row are needed, as a
        // movement may pause for one at its turning point; losing sight of it starts the count
        // anew.
        const bool same = rect && std::abs(rect->x - last.x) + std::abs(rect->y - last.y) < 1 &&
                          std::abs(rect->width - last.width) + std::abs(rect->height - last.height) < 1;
        still = same ? still + 1 : 0;
        last = rect.value_or(Rect{});
        return still >= 3;
      },
      name, seconds);
}

// Two frames with the finger down and two after it is lifted, so that press and release never fall
// into the same frame.
void TapAt(Vec2 point) {
  Input::Press(0, point);
  Run(0.06f);
  Input::Release(0);
  Run(0.05f);
}

void Tap(std::string_view name) { TapAt(TouchPoint(FindVisible(name))); }

// Moves by the share of the way that a frame is of the time: for 0.2 seconds about a sixth per
// frame. The last Move makes up for what the steps leave, and the finger rests there before it
// lifts, so that the release comes without speed. The seconds must be above zero.
void Drag(Vec2 from, Vec2 to, float seconds) {
  Input::Press(0, from);
  Run(Frame);
  for (float t = 0; t < 1; t += Frame / seconds) {
    Input::Move(0, Lerp(from, to, t));
    Run(Frame);
  }
  Input::Move(0, to);
  Run(0.25f);
  Input::Release(0);
  Run(0.05f);
}

// One line for each visible object, two spaces deeper per level. The children of an object that
// isn't shown are still visited, so the indent can jump by more than one level.
std::string Tree() {
  std::string tree;
  for (const auto& root : World::Current().Roots())
    EachActive(*root, [&](const Object& object, int depth) {
      const auto seen = SeenRect(object);
      if (!seen || IsHidden(object)) return;
      tree += std::string(2 * depth, ' ') + object.Name();
      if (const auto* text = object.Get<Text>()) tree += " \"" + text->Shown() + "\"";
      if (const auto* control = object.Get<Selectable>()) tree += control->IsInteractable() ? " [touch]" : " [off]";
      tree += "\n";
    });
  return tree;
}

}  // namespace Scenario

namespace {

// The end pointer stops at the first character that doesn't fit, so "0.5s" fails instead of
// passing as 0.5. An empty text needs its own test, as the end is then its closing zero.
float Number(const std::string& text) {
  char* end = nullptr;
  const float number = std::strtof(text.c_str(), &end);
  if (text.empty() || *end) throw ScenarioFailure(text + " is no number");
  return number;
}

SCENARIO_WORD(wait, "NAME [SECONDS]",
              "Runs on until it is seen and stands still; fails after 30 seconds, or so many.") {
  Scenario::WaitFor(line[1], line.size() > 2 ? Number(line[2]) : 30);
}

SCENARIO_WORD(run, "SECONDS", "Runs the game for so long.") { Scenario::Run(Number(line[1])); }

SCENARIO_WORD(
    tap, "NAME [TIMES [SECONDS]]",
    "Touches the middle of it. Several times: at the same place, whatever is there by then, at once or every "
    "so many seconds.") {
  // Checked once, before the first tap; later ones go to the same point without a hit test.
  const Vec2 point = Scenario::TouchPoint(Scenario::FindVisible(line[1]));
  const float pause = line.size() > 3 ? Number(line[3]) : 0;
  // Counts down to zero, so a broken number rounds up: 2.5 gives three taps. With no pause only
  // TapAt's own frames lie between them.
  for (float times = line.size() > 2 ? Number(line[2]) : 1; times > 0; --times) {
    Scenario::TapAt(point);
    Scenario::Run(pause);
  }
}

SCENARIO_WORD(drag, "NAME NAME", "Draws a finger from one to the other.") {
  const Vec2 from = Scenario::TouchPoint(Scenario::FindVisible(line[1]));
  Scenario::Drag(from, Scenario::PlaceOf(line[2]));
}

SCENARIO_WORD(hold, "NAME [SECONDS]", "Keeps a finger on it for so long, or until a tap, which only lifts it.") {
  Input::Press(0, Scenario::TouchPoint(Scenario::FindVisible(line[1])));
  // Returns with finger 0 still down. A later tap uses the same finger, and its release lifts it.
  if (line.size() < 3) return Scenario::Run(0.1f);
  Scenario::Run(Number(line[2]));
  Input::Release(0);
  Scenario::Run(0.05f);
}

SCENARIO_WORD(swipe, "X Y SECONDS",
              "Draws a finger from the screen's middle, by so much of its width and height: `swipe 0 -0.4 0.3`.") {
  const Vec2 size = Window::Size(), middle = size / 2;
  // In a window of 540 by 1170, `swipe 0 -0.4 0.3` means a way of 468 pixels against y, starting
  // at 270, 585.
  const Vec2 way{Number(line[1]) * size.x, Number(line[2]) * size.y};
  Input::Press(0, middle);
  Scenario::Run(Frame);
  for (float t = 0; t < 1; t += Frame / Number(line[3])) {
    Input::Move(0, middle + way * std::min(t, 1.f));
    Scenario::Run(Frame);
  }
  // Lifts right after the last step, without the rest that Drag adds, so that the release follows
  // on movement.
  Input::Release(0);
  Scenario::Run(0.05f);
}

SCENARIO_WORD(type, "TEXT", "Types into the field that was touched.") {
  Input::Type(line[1]);
  Scenario::Run(0.05f);
}

SCENARIO_WORD(focus, "on|off", "The player turns to another app, or comes back.") {
  // Any word but "on" counts as off.
  Window::ChangeFocus(line[1] == "on");
}

SCENARIO_WORD(network, "on|off", "Whether the device is connected.") {
  Network::SetReachability(line[1] == "on" ? NetworkReachability::LocalNetwork : NetworkReachability::NotReachable);
}

/// "…?click_id={click_id}" brings back what the page that was opened last was given under that name.
SCENARIO_WORD(open_link, "ADDRESS", "Another app opens a link that leads into the game.") {
  std::string link = line[1];
  // The 2 stands for the braces around the name. Each parameter fills only the first place that
  // asks for it, and a place without a parameter stays as it is.
  for (const auto& [name, value] : OpenedLink::Parameters(LastOpenedInBrowser()))
    if (const std::size_t place = link.find("{" + name + "}"); place != std::string::npos)
      link.replace(place, name.size() + 2, value);
  OpenedLink::Leave(link);
}

SCENARIO_WORD(shot, "FILE [WIDTH]", "Saves a picture of the screen, as wide as the window or so wide.") {
  if (!Window::Screenshot(line[1], line.size() > 2 ? static_cast<int>(Number(line[2])) : 0))
    throw ScenarioFailure("can't write " + line[1]);
}

SCENARIO_WORD(tree, "", "Prints what is on the screen: names, texts, what can be touched.") {
  std::fputs(Scenario::Tree().c_str(), stdout);
  std::fflush(stdout);
}

SCENARIO_VALUE("text:NAME", "The text that it shows.") {
  // The name may mean a parent, such as the button around a label.
  const auto* text = Scenario::FindVisible(name).GetInChildren<Text>(false);
  if (!text) throw ScenarioFailure(std::string(name) + " shows no text");
  return text->Shown();
}

SCENARIO_VALUE("figures:NAME",
               "All numbers that it shows, one after the other: `expect figures:Podium \"100 50 25\"`.") {
  std::string figures;
  for (const auto* text : Scenario::FindVisible(name).AllInChildren<Text>(false)) {
    // Texts outside the window or faded out are left out, as a player couldn't read them.
    if (!SeenRect(text->Self()) || IsHidden(text->Self())) continue;
    std::istringstream words(text->Shown());
    // A word is taken whole as soon as it has a digit: "Level 3/10 done" gives "3/10".
    for (std::string word; words >> word;)
      if (word.find_first_of("0123456789") != std::string::npos) figures += (figures.empty() ? "" : " ") + word;
  }
  return figures;
}

SCENARIO_VALUE("opened:TEXT", "Whether the page or mail that was opened last has this in its address.") {
  return LastOpenedInBrowser().find(name) != std::string::npos ? "true" : "false";
}
SCENARIO_VALUE("seen:NAME", "Whether a player sees it.") { return FindSeen(name) ? "true" : "false"; }
SCENARIO_VALUE("height:NAME", "How many pixels high a player sees it.") {
  // Only the part inside the window counts: 100 pixels with 40 of them beyond the edge give 60.
  return std::to_string(std::lround(SeenRect(Scenario::FindVisible(name))->height));
}
SCENARIO_VALUE("x:NAME", "How many pixels from the left a player sees its middle.") {
  // Cut off, not rounded as the height is: 269.9 gives 269.
  return std::to_string(static_cast<int>(Scenario::PlaceOf(name).x));
}
SCENARIO_VALUE("touch:NAME", "Whether a tap reaches it.") { return Scenario::CanTap(name) ? "true" : "false"; }

}  // namespace
}  // namespace Engine
