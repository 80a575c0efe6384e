/*
 * Sends fingers through Input to a screen of pictures and checks which object is hit and what its
 * components are told. Screen supplies the world, the canvas and the hand; each press, move or
 * release runs a frame, in which the events reach the objects. Hearing and Dragging write into one
 * shared string, so the order between different objects can be compared, and Heard takes that
 * string and empties it for the next step. Other tests ask Pointer::HitAt directly, without a
 * press.
 */
#include "engine/canvas/pointer.h"

#include <gtest/gtest.h>

#include "engine/canvas/button.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/mask.h"
#include "engine/canvas/slider.h"
#include "engine/canvas/toggle.h"
#include "engine/core/application.h"
#include "engine/core/random.h"
#include "engine/graphics/texture.h"
#include "screen.h"

namespace Engine {
namespace {

struct PointerTest : testing::Test, Screen {};

/// Writes down what it hears.
struct Hearing : Component, IPointerDown, IPointerUp, IPointerClick, IPointerMove, IPointerEnter, IPointerExit {
  // Shared by every Hearing and Dragging, so it outlives their objects and has to be emptied
  // between steps.
  static inline std::string heard;
  void Hear(std::string_view what) {
    heard += (heard.empty() ? "" : " ") + Self().Name() + "." + std::string(what);
  }
  void OnPointerDown(const PointerEvent&) override { Hear("down"); }
  void OnPointerUp(const PointerEvent& event) override { Hear(event.cancelled ? "lost" : "up"); }
  void OnPointerClick(const PointerEvent&) override { Hear("click"); }
  void OnPointerMove(const PointerEvent&) override { Hear("move"); }
  void OnPointerEnter(const PointerEvent&) override { Hear("enter"); }
  void OnPointerExit(const PointerEvent&) override { Hear("exit"); }
};
struct Dragging : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag {
  Vec2 moved;
  // Puts a space in front even when nothing was heard before, which is why a lone entry reads \"
  // area.lost\".
  void Hear(std::string_view what) { Hearing::heard += " " + Self().Name() + "." + std::string(what); }
  void OnPotentialDrag(const PointerEvent&) override { Hear("ready"); }
  void OnBeginDrag(const PointerEvent&) override { Hear("begin"); }
  // Adds up the movement in the object's own units, so that it can be compared with the offsets
  // given to PixelsOf.
  void OnDrag(const PointerEvent& event) override { moved += event.DeltaIn(Self()), Hear("drag"); }
  void OnEndDrag(const PointerEvent& event) override { Hear(event.cancelled ? "lost" : "end"); }
};
std::string Heard() { return std::exchange(Hearing::heard, {}); }

TEST_F(PointerTest, HitsWhatIsDrawnLast) {
  Object& panel = Box("panel", canvas, {0, 0}, {800, 800});
  Object& low = Box("low", panel, {0, 0}, {200, 200});
  Object& label = Box("label", low, {0, 0}, {100, 50});
  Object& veil = Box("veil", canvas, {0, 0}, {1080, 2340});
  Object& top = Box("top", veil, {0, 0}, {50, 50});
  EXPECT_EQ(HitOn(low), "top");
  top.Get<Image>()->blocksTouches = false;
  EXPECT_EQ(HitOn(low), "veil");

  // Lifted above the veil, with all that it holds, whatever the groups and masks above say.
  auto& lifted = low.Add<Canvas>();
  // The order counts for nothing until ownOrder is set, so the veil is still hit first.
  lifted.order = 5;
  EXPECT_EQ(HitOn(low), "veil");
  lifted.ownOrder = true;
  EXPECT_EQ(HitOn(low), "label");
  panel.Add<CanvasGroup>().blocksTouches = false;
  // Cuts away the left 700 of the panel's 800 units. The middle of low lies at 400, inside the cut
  // part, yet the lifted canvas is not affected.
  panel.Add<Mask>().left = 700;
  EXPECT_EQ(HitOn(low), "label");
  label.SetActive(false);
  EXPECT_EQ(HitOn(low), "low");
  // Switching off the Canvas component only puts low back in its old place under the veil; the
  // object itself stays active.
  lifted.SetEnabled(false);
  EXPECT_EQ(HitOn(low), "veil");
  EXPECT_TRUE(low.IsActiveInTree());

  lifted.SetEnabled(true);
  // An untouchable root canvas takes the lifted one inside it out of reach as well.
  canvas.Get<Canvas>()->touchable = false;
  EXPECT_EQ(HitOn(low), "");
  canvas.Get<Canvas>()->touchable = true;
  lifted.ownOrder = false;
  veil.SetSiblingIndex(0);
  EXPECT_EQ(HitOn(low), "veil");  // the panel's group lets touches through
  panel.Get<CanvasGroup>()->blocksTouches = true;
  EXPECT_EQ(HitOn(low), "veil");  // and its mask cuts
  panel.Get<Mask>()->SetEnabled(false);
  // A group at alpha 0 still takes touches; only blocksTouches lets them through.
  panel.Get<CanvasGroup>()->alpha = 0;
  EXPECT_EQ(HitOn(low), "low");

  std::string all;
  // The hits come topmost first. The label is inactive and top no longer blocks touches, so
  // neither is in the list.
  for (const Hit& hit : Pointer::HitsAt(PixelsOf(low))) all += hit.object->Name() + " ";
  EXPECT_EQ(all, "low panel veil ");
}

TEST_F(PointerTest, TouchGoesThroughWhatIsTransparent) {
  auto& pill = *Box("pill", canvas, {}, {800, 100}).Get<Image>();
  pill.SetSprite(FindSprite("panel_pill"));
  // With ends of radius 50 the round part begins at 350. The point 340, 40 lies before it, while
  // 396, 46 is about 65 from the centre of the end and so outside.
  pill.touchAlpha = 0.5f;
  // Its ends are round however wide it is.
  for (const auto& [offset, hit] : {std::pair(Vec2{0, 0}, "pill"),
                                    {{-340, -40}, "pill"},
                                    {{340, 40}, "pill"},
                                    {{-396, -46}, ""},
                                    {{396, 46}, ""}})
    EXPECT_EQ(HitOn(pill.Self(), offset), hit) << offset.x;
}

TEST_F(PointerTest, ButtonsCanBeTouchedCloseBesideThem) {
  Object& window = Box("window", canvas, {}, {1080, 2340});
  Object& card = Box("card", window, {}, {600, 400});
  Object& small = Box("small", card, {-100, 0}, {60, 90});
  Object& next = Box("next", card, {-10, 0}, {60, 90});
  Object& person = Box("person", card, {-100, 100}, {100, 100});
  window.Add<Button>();
  card.Add<Button>();
  small.Add<Button>();
  next.Add<Button>();
  // The button is 60 x 90 but can be touched up to 66 from its middle in both directions, so -60,
  // 60 still counts and -70 falls to the card.
  EXPECT_EQ(HitOn(small, {-60, 60}), "small");  // 132 x 132
  EXPECT_EQ(HitOn(small, {-70, 0}), "card");
  // The point is 10 from the edge of small and 20 from that of next. The point tried after it lies
  // the other way round.
  EXPECT_EQ(HitOn(small, {40, 0}), "small");  // between the two the nearer one
  EXPECT_EQ(HitOn(next, {-40, 0}), "next");
  EXPECT_EQ(HitOn(next, {-31, 60}), "next");
  EXPECT_EQ(HitOn(card, {310, 0}), "card");  // also a large one has a margin
  // The point tried is 8 beyond the right edge of both the card and this button, and the button,
  // drawn later, gets it.
  Box("corner", card, {270, 170}, {60, 60}).Add<Button>();
  EXPECT_EQ(HitOn(card, {308, 170}), "corner");

  // The person covers heights from 50 to 150, so a point at 60 lies on it and in the margin of
  // small. A mere picture gives way only when it is drawn below the button.
  EXPECT_EQ(HitOn(small, {0, 60}), "person");  // nothing but a picture, and drawn above
  person.SetSiblingIndex(0);
  EXPECT_EQ(HitOn(small, {0, 60}), "small");
  person.Add<Dragging>();
  EXPECT_EQ(HitOn(small, {0, 60}), "person");  // who listens too keeps the own touches

  // A button that can't be used has no margin, so the point between the two goes to small, whose
  // middle is 50 away.
  next.Get<Button>()->SetInteractable(false);
  EXPECT_EQ(HitOn(next, {-40, 0}), "small");
  // The margin doesn't reach through a picture that covers the button, even a half transparent
  // one.
  Box("veil", canvas, {0, 1}, {1080, 2340}).Get<Image>()->color.a = 0.5f;
  EXPECT_EQ(HitOn(small, {-60, 60}), "veil");
}

TEST_F(PointerTest, TouchesWhatAPlayerSees) {
  // Forty boxes in every colour, turned, nested, masked, lifted, and a veil with holes: wherever a picture shows
  // one of them, a finger must reach that one.
  Random random(7);
  // The canvas takes index 0, so box i stands at boxes[i] and its name, index and colour agree.
  std::vector<Object*> boxes{&canvas};
  const auto number = [&](float from, float to) { return random.Range(from, to); };
  for (int i = 1; i <= 40; ++i) {
    // Any earlier box or the canvas can be the parent. The last box hangs directly on the canvas,
    // so its veil is not cut by the masks of others.
    Object& parent = i == 40 ? canvas : *boxes[random.Range(0, static_cast<int>(boxes.size()))];
    const Vec2 size{number(100, 700), number(100, 700)};
    Object& box = Box(std::to_string(i), parent, {number(-400, 400), number(-800, 800)}, size);
    // Red carries the box's number. Box 7 gets 7 / 50, which is 36 of 255, and 36 / 255 * 50
    // rounds back to 7. Neighbouring numbers are about five steps of red apart, so rounding can't
    // mix them up.
    box.Get<Image>()->color = {i / 50.f, (i * 7 % 50) / 50.f, 1, 1};
    box.SetRotation(i % 3 ? 0 : number(-90, 90));
    if (i % 5 == 0) box.Add<Mask>().left = 20;
    if (i % 8 == 0) box.Add<ShapeMask>().radius = 0;
    if (i % 7 == 0) {
      auto& lifted = box.Add<Canvas>();
      lifted.ownOrder = true;
      // Gives orders from -1 to 2, so some lifted boxes fall below the ordinary ones and some rise
      // above: box 28 gets -1, box 7 gets 2.
      lifted.order = i % 4 - 1;
    }
    if (i == 40) {
      box.SetSize({900, 1500});
      box.Add<HoledLayer>();
      Object& hole = Object::Make("hole", &box);
      hole.SetSize({700, 900});
      hole.SetRotation(15);
      hole.Add<Hole>().radius = 0;
    }
    boxes.push_back(&box);
  }
  Frame();
  const auto picture = ScreenCanvas::Get().ScreenCamera().Capture(540, 1170);
  int compared = 0;
  // Starts 5 pixels inside the picture, so that looking 2 pixels to every side stays within it.
  for (int y = 5; y < 1165; y += 9)
    for (int x = 5; x < 535; x += 9) {
      const std::uint32_t seen = picture->ColorRow(y)[x];
      bool isEdge = false;
      for (int i = -2; i <= 2; ++i)
        isEdge |= picture->ColorRow(y + i)[x] != seen || picture->ColorRow(y)[x + i] != seen;
      // Near an edge the colour may be blended from two boxes and name a third, so only points in
      // an even patch are compared.
      if (isEdge) continue;
      // Picture rows count from the top, pointer positions from the bottom, and the half aims at
      // the middle of the pixel: row 5 becomes 1164.5.
      const Hit hit = Pointer::HitAt({x + 0.5f, 1170 - y - 0.5f});
      const int red = static_cast<int>(std::round((seen >> 16 & 255) / 255.f * 50));
      // Where no box is hit, the picture must show a background without red, which reads as 0.
      ASSERT_EQ(hit ? hit.object->Name() : "0", std::to_string(red)) << x << ", " << y;
      ++compared;
    }
  // There are 129 x 59 = 7611 points. This makes sure that enough of them were really compared and
  // not skipped as edges.
  EXPECT_GT(compared, 4000);
}

TEST_F(PointerTest, ReachesThroughHoles) {
  Object &a = Box("a", canvas, {0, 300}, {100, 100}), &b = Box("b", canvas, {0, 0}, {100, 100});
  b.SetRotation(30);
  b.SetLocalScale({2, 2, 1});
  Object& veil = Box("veil", canvas, {0, 0}, {1080, 2340});
  veil.Add<HoledLayer>();
  Hole& hole = Object::Make("hole", &veil).Add<Hole>();
  // Takes over the place, size, turn and scale of b, as the two points near its edge show.
  hole.FitTo(b);
  EXPECT_EQ(HitOn(a), "veil");
  EXPECT_EQ(HitOn(b), "b");
  // Offsets are in b's own units before its turn and scale. Half its width is 50, so 45 is inside
  // and 60 beyond the side.
  const Vec2 corner = PixelsOf(b, {45, 45}), beside = PixelsOf(b, {60, 45});
  EXPECT_EQ(Pointer::HitAt(corner).object->Name(), "b");
  EXPECT_EQ(Pointer::HitAt(beside).object->Name(), "veil");
  hole.Self().SetActive(false);
  EXPECT_EQ(HitOn(b), "veil");
}

TEST_F(PointerTest, TouchesCanvasesInTheWorldThroughTheirCamera) {
  Object& eye = Object::Make("eye");
  eye.SetPosition({0, 0, -10});
  auto& camera = eye.Add<Camera>();
  Object& board = Object::Make("board");
  // Makes 1000 canvas units 10 units of the world, so that the board fits before an eye 10 away.
  board.SetLocalScale({0.01f, 0.01f, 1});
  board.SetSize({1000, 1000});
  board.Add<Canvas>().camera = camera;
  Object& seat = Box("seat", board, {100, 0}, {100, 100});
  EXPECT_EQ(HitOn(seat), "seat");
  // A disabled camera still serves to find the touched place.
  camera.SetEnabled(false);
  EXPECT_EQ(HitOn(seat), "seat");
  Box("bar", canvas, {0, 0}, {1080, 400});
  EXPECT_EQ(HitOn(seat), "bar");
  // The canvas whose camera has the higher order is asked first, so the seat now wins over the bar
  // on the screen.
  camera.order = 200;
  EXPECT_EQ(HitOn(seat), "seat");
  board.SetPosition({0, 0, 1000});
  EXPECT_EQ(HitOn(seat), "bar");
}

TEST_F(PointerTest, FillsTheWindow) {
  const auto& screen = ScreenCanvas::Get();
  EXPECT_EQ(screen.Size(), Vec2(1080, 2340));
  const Vec2 corner = canvas.ToWorld().Apply({540, 1170});
  // Half the screen's height, 1170 units, is 10 units of the world.
  EXPECT_NEAR(corner.y, 10, 1e-4);
  EXPECT_NEAR(screen.WorldToCanvas(corner).x, 1080, 0.01);
  Window::SetSize(1080, 1920);
  EXPECT_EQ(screen.Size(), Vec2(1080, 1920));
  // Keeping the width at 1080 units would leave a height of only about 607. Here the height gets
  // 1440 and the width follows with 1440 * 1920 / 1080 = 2560.
  Window::SetSize(1920, 1080);  // all that stands in the middle can still be reached
  EXPECT_EQ(screen.Size(), Vec2(2560, 1440));
}

TEST_F(PointerTest, TellsPressesAndDragsInOrder) {
  Object& area = Box("area", canvas, {0, 0}, {600, 600});
  Object& key = Box("key", area, {0, 0}, {200, 200});
  Object& icon = Box("icon", key, {0, 0}, {50, 50});
  key.Add<Hearing>();
  Tap(icon);
  // The exit comes only in the frame after the release, so Tap alone would not show it. The icon
  // has no listener, and its parent key hears everything instead.
  Frame();
  EXPECT_EQ(Heard(), "key.enter key.down key.up key.click key.exit");

  // A press that wanders off and is let go elsewhere is none.
  Press(PixelsOf(key));
  EXPECT_TRUE(Pointer::IsOverCanvas());
  // 250 is beyond the key's half width of 100. The key is left but still holds the press, so it
  // hears the move and the release, only no click.
  Move(PixelsOf(area, {250, 0}));
  Release();
  EXPECT_EQ(Heard(), "key.enter key.down key.exit key.move key.up");

  auto& drag = area.Add<Dragging>();
  Press(PixelsOf(key));
  // Too short a way to count as a drag: the area is merely ready, and the key keeps its press.
  Move(PixelsOf(key, {4, 4}));
  EXPECT_EQ(Heard(), "key.enter key.down area.ready key.move");
  // The drag begins here and takes the press from the key, which hears up at once and gets no
  // click later.
  Move(PixelsOf(key, {60, 0}));
  EXPECT_EQ(Heard(), "key.move key.up area.begin area.drag");
  Move(PixelsOf(key, {70, 20}));
  Release();
  EXPECT_EQ(Heard(), "key.move area.drag area.end");
  // The sum is the whole way from the press, so the part covered before the drag began is not
  // lost.
  EXPECT_NEAR(drag.moved.x, 70, 0.1);
  EXPECT_NEAR(drag.moved.y, 20, 0.1);
  Frame();
  EXPECT_FALSE(Pointer::IsOverCanvas());
}

/// Whether each tap came where another thing had just been tapped.
struct Echoes : Component, IPointerClick {
  static inline std::string heard;
  void OnPointerClick(const PointerEvent& event) override { heard += event.echo > 0 ? 'e' : '.'; }
};

TEST_F(PointerTest, KnowsATapThatMayStillMeanWhatWasThereBefore) {
  Object &gift = Box("gift", canvas, {}, {300, 100}), &price = Box("price", canvas, {}, {300, 100});
  Object& other = Box("other", canvas, {0, 400}, {300, 100});
  for (Object* box : {&gift, &price, &other}) box->Add<Echoes>();
  const auto tap = [&](Object& box, float after) {
    world.Run(after);
    Tap(box);
  };
  price.SetActive(false);
  tap(gift, 2);
  tap(gift, 0.5f);
  gift.SetActive(false);
  // PixelsOf also works for an inactive object, so these taps fall on the place where the gift
  // was.
  for (int i = 0; i < 3; ++i) tap(gift, 0.5f);  // nothing is there for a moment
  price.SetActive(true);
  for (int i = 0; i < 4; ++i) tap(price, 0.5f);
  tap(other, 0.1f);
  tap(price, 1.1f);
  tap(price, 0.1f);
  // The two on the gift are fresh. The four on the price are echoes, as the quick taps never
  // paused, though the gift was last hit seconds ago. A tap elsewhere ends the row, so the last
  // three are fresh again.
  EXPECT_EQ(std::exchange(Echoes::heard, {}), "..eeee...");

  price.SetActive(false);
  Object& last = Box("last", canvas, {}, {300, 100});
  last.Add<Echoes>();
  tap(last, 2);
  // The echo must also be known when the object tapped before no longer exists.
  last.DestroyNow();
  for (int i = 0; i < 3; ++i) tap(price, 0.5f);
  price.SetActive(true);
  tap(price, 0.5f);
  EXPECT_EQ(std::exchange(Echoes::heard, {}), ".e");
}

TEST_F(PointerTest, EndsWhatLosesItsObject) {
  Object& area = Box("area", canvas, {0, 0}, {600, 600});
  area.Add<Dragging>();
  Object& key = Box("key", area, {0, 0}, {200, 200});
  key.Add<Hearing>();
  const auto begin = [&](bool drag) {
    Press(PixelsOf(key));
    if (drag) Move(PixelsOf(key, {80, 0}));
    // Throws away what the start brought, so that the checks see only how the press or drag ends.
    Heard();
  };
  begin(false);
  key.SetActive(false);
  Frame();
  EXPECT_EQ(Heard(), "key.lost");
  // Coming back before the release doesn't revive the press, so there is no click.
  key.SetActive(true);
  Release();
  EXPECT_EQ(Heard().find("click"), std::string::npos);

  begin(true);
  area.Get<Dragging>()->SetEnabled(false);
  Frame();
  // The key is not mentioned, because its press already ended when the drag began.
  EXPECT_EQ(Heard(), " area.lost");
  area.Get<Dragging>()->SetEnabled(true);
  Move(PixelsOf(key, {99, 0}));
  Release();
  EXPECT_EQ(Heard().find("area"), std::string::npos);

  begin(true);
  // Losing the focus ends the drag at once, without waiting for a frame.
  Dispatch<ApplicationFocus>(false);
  EXPECT_NE(Heard().find("area.lost"), std::string::npos);
  Release();

  begin(true);
  area.Destroy();
  Frame(2);
  Move(PixelsOf(canvas));
  Release();
  EXPECT_EQ(Heard(), "");
}

TEST_F(PointerTest, CanKeepToOneFinger) {
  Object &a = Box("a", canvas, {-300, 0}, {200, 200}), &b = Box("b", canvas, {300, 0}, {200, 200});
  a.Add<Hearing>();
  b.Add<Hearing>();
  for (const bool many : {true, false}) {
    Pointer::SetMultiTouch(many);
    Press(PixelsOf(a), 0);
    Press(PixelsOf(b), 1);
    // The second finger goes up while the first is still down. With one finger allowed b hears no
    // click, and a gets its click either way.
    Release(1);
    EXPECT_EQ(Heard().find("b.click") != std::string::npos, many);
    Release(0);
    EXPECT_NE(Heard().find("a.click"), std::string::npos);
    Frame();
    Heard();
  }
}

TEST_F(PointerTest, PressesButtonsThatMayBeUsed) {
  Object& panel = Box("panel", canvas, {0, 0}, {600, 600});
  Object& behind = Box("behind", panel, {0, 0}, {300, 300});
  Object& box = Box("button", panel, {0, 0}, {200, 200});
  auto &button = box.Add<Button>(), &other = behind.Add<Button>();
  int clicks = 0, wrong = 0;
  button.Listen(button.Clicked, [&] { ++clicks; });
  other.Listen(other.Clicked, [&] { ++wrong; });
  // Says how many clicks one tap brought, so each check stands apart from those before.
  const auto tries = [&] {
    const int before = clicks;
    Tap(box);
    return clicks - before;
  };
  EXPECT_EQ(tries(), 1);

  Press(PixelsOf(box));
  Frame(8);
  EXPECT_FLOAT_EQ(box.LocalScale().x, 0.96f);
  Release();
  Frame(15);
  EXPECT_EQ(box.LocalScale(), Vec3(1, 1, 1));

  button.SetInteractable(false);
  EXPECT_EQ(tries(), 0);
  button.SetInteractable(true);
  auto& outer = panel.Add<CanvasGroup>();
  outer.SetInteractable(false);
  EXPECT_EQ(button.CurrentState(), Button::State::Disabled);
  EXPECT_EQ(tries(), 0);
  // A group of the button's own that ignores its parents frees it from the disabled one above.
  auto& inner = box.Add<CanvasGroup>();
  inner.SetIgnoresParents(true);
  EXPECT_EQ(tries(), 1);
  inner.SetIgnoresParents(false);
  EXPECT_EQ(tries(), 0);
  // Moving out of the disabled group and back must count at once, without anything else being set
  // anew.
  box.SetParent(&canvas, true);
  EXPECT_EQ(tries(), 1);
  box.SetParent(&panel, true);
  EXPECT_EQ(tries(), 0);
  outer.SetEnabled(false);
  EXPECT_EQ(tries(), 1);
  // The button behind lies under the same point, so this shows that a disabled button keeps its
  // touch and doesn't pass it down.
  EXPECT_EQ(wrong, 0);
}

TEST_F(PointerTest, TurnsTogglesAndPullsSliders) {
  Object &box = Box("toggle", canvas, {0, 0}, {100, 100}), &bar = Box("slider", canvas, {0, 400}, {400, 60});
  auto& toggle = box.Add<Toggle>();
  std::string told;
  toggle.Listen(toggle.Changed, [&](bool on) { told += on ? "on " : "off "; });
  Tap(box);
  toggle.SetOn(true);
  toggle.SetOnSilently(false);
  Tap(box);
  Tap(box);
  // Setting the value it already has and setting it silently tell nothing, so only the three taps
  // are heard.
  EXPECT_EQ(told, "on on off ");

  auto& slider = bar.Add<Slider>();
  int changes = 0;
  slider.Listen(slider.Changed, [&] { ++changes; });
  Press(PixelsOf(bar, {-100, 0}));
  // The bar is 400 wide, so 100 left of the middle is (200 - 100) / 400 = 0.25.
  EXPECT_NEAR(slider.Value(), 0.25, 0.01);
  Move(PixelsOf(bar, {900, 30}));
  Release();
  EXPECT_EQ(slider.Value(), 1);
  slider.SetValue(1);
  slider.SetValue(0.5f);
  // The press, the move to the end and the last SetValue count. Setting 1 again changes nothing.
  EXPECT_EQ(changes, 3);
}

}  // namespace
}  // namespace Engine
