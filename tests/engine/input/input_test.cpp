/*
 * Feeds touches, keys and focus changes in directly and checks what each frame gets to see. Input
 * is queued between frames and handed out by World::RunFrame, which spreads a finger's steps over
 * several frames where one would hide another. The last test follows the order of the
 * application's events.
 */
#include "engine/input/input.h"

#include <gtest/gtest.h>

#include "engine/core/application.h"
#include "engine/core/world.h"
#include "engine/graphics/window.h"

namespace Engine {
namespace {

using Phase = Touch::Phase;

// Runs the frames and writes down every touch as finger, phase letter and whole x, with a bar
// after each frame. Finger 0 beginning at x 5 reads "0B5 | ". The letters follow the order of the
// Phase values and must change with it.
std::string Story(World& world, int frames) {
  std::string story;
  for (int i = 0; i < frames; ++i) {
    world.RunFrame(0.01f);
    for (const Touch& t : Input::Touches())
      story += std::to_string(t.finger) + "BMREC"[static_cast<int>(t.phase)] +
               std::to_string(static_cast<int>(t.position.x)) + " ";
    story += "| ";
  }
  return story;
}

TEST(Input, NothingGetsLostBetweenTwoFrames) {
  World world;
  Input::Press(0, {5, 5});
  Input::Move(0, {6, 5});
  Input::Move(0, {9, 5});
  Input::Release(0);
  Input::Press(0, {20, 5});
  Input::Release(0);
  Input::Release(0);
  // The two moves merge into the last, 9, while the end and the second press get frames of their
  // own. The extra release finds no finger down and leaves no trace.
  EXPECT_EQ(Story(world, 6), "0B5 | 0M9 | 0E9 | 0B20 | 0E20 | | ");
}

TEST(Input, FingersAreTheirOwn) {
  World world;
  Input::Press(0, {10, 0});
  Input::Press(1, {50, 0});
  Story(world, 1);
  Input::Move(1, {60, 0});
  // A finger that doesn't move is still listed, as resting, and a move by one leaves the other
  // alone.
  EXPECT_EQ(Story(world, 2), "0R10 1M60 | 0R10 1R60 | ");
  // The start stays where the finger went down, though it is at 60 by now.
  EXPECT_EQ(Input::FindTouch(1)->start, Vec2(50, 0));
  Input::Cancel(0);
  // A cancelled finger is told once with C and is gone in the next frame.
  EXPECT_EQ(Story(world, 2), "0C10 1R60 | 1R60 | ");
  EXPECT_EQ(Input::FindTouch(0), nullptr);
}

TEST(Input, KeysAndLettersLastOneFrame) {
  World world;
  Input::Type("h");
  Input::Type("é");
  Input::PressKey(Key::Left);
  Input::Scroll({0, 1});
  world.RunFrame(0.01f);
  // Text typed between two frames is joined in order.
  EXPECT_EQ(Input::Text(), "hé");
  EXPECT_EQ(Input::Keys(), std::vector{Key::Left});
  EXPECT_EQ(Input::Wheel(), Vec2(0, 1));
  world.RunFrame(0.01f);
  EXPECT_TRUE(Input::Text().empty() && Input::Keys().empty() && Input::Wheel() == Vec2());
}

TEST(Application, ClosingLosesTheFocusAndPausesFirst) {
  World world;
  struct Listener : Owner {
    std::string heard;
  } listener;
  listener.Listen<ApplicationPreFocus>([&](bool on) { listener.heard += on ? "+pre " : "-pre "; });
  listener.Listen<ApplicationFocus>([&](bool on) { listener.heard += on ? "+focus " : "-focus "; });
  listener.Listen<ApplicationPause>([&](bool on) { listener.heard += on ? "+pause " : "-pause "; });
  listener.Listen<ApplicationQuit>([&] { listener.heard += "quit "; });
  Window::ChangeFocus(false);
  Window::ChangeFocus(false);
  Window::ChangeFocus(true);
  Window::Quit();
  Window::Quit();
  // Repeated calls tell nothing new. Quitting takes the focus back first, then pauses, and only
  // then says quit.
  EXPECT_EQ(listener.heard, "-pre -focus +pre +focus -pre -focus +pause quit ");
  EXPECT_TRUE(Window::IsQuitting());
}

}  // namespace
}  // namespace Engine
