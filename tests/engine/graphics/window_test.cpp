/*
 * Opens real SDL windows on drivers without a screen, feeds them SDL events and looks at what
 * reaches Input, the listeners and the pixels. Events wait in SDL's queue until World::RunFrame,
 * so each test sends first, runs frames and only then checks. The size, the driver variables and
 * the keyboard's modifiers outlive a test and have to be put back.
 */
#include "engine/graphics/window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/core/application.h"
#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/texture.h"
#include "engine/input/input.h"

namespace Engine {
namespace {

/// A window on a display that nobody sees.
struct WindowTest : testing::Test {
  World world;

  WindowTest() {
    // SDL reads these when it starts, so they are set before a test calls Window::Open.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
  }
  ~WindowTest() override {
    // Closes the window while the world still exists: members go only after this body.
    Window::Close();
    unsetenv("SDL_VIDEODRIVER");
    Window::SetSize(Window::DefaultWidth, Window::DefaultHeight);
  }
  static void Send(SDL_Event event) { SDL_PushEvent(&event); }
  static void SendMouse(Uint32 type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    // SDL_Event is a union, so only the fields that belong to the type may be filled. A move
    // carries the pressed left button, as in a drag.
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = x;
      event.motion.y = y;
      event.motion.state = SDL_BUTTON_LMASK;
    } else {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = x;
      event.button.y = y;
    }
    Send(event);
  }
};

TEST_F(WindowTest, FitsTheDisplay) {
  ASSERT_TRUE(Window::Open("Test", 540, 1170));  // on 1024 x 768
  EXPECT_LT(Window::Size().y, 768);
  // A height of 1170 doesn't fit into 768, so the window shrinks but keeps its shape, about 0.46.
  EXPECT_NEAR(Window::Size().x / Window::Size().y, 540.f / 1170, 0.01f);
}

TEST_F(WindowTest, BringsWhatThePlayerDoes) {
  ASSERT_TRUE(Window::Open("Test", 300, 500));
  EXPECT_EQ(Window::Size(), Vec2(300, 500));
  Object::Make("eye").Add<Camera>();
  Object::Make("coin").Add<SpriteRenderer>().sprite = FindSprite("icon_coin");
  world.RunFrame(0.01f);

  SendMouse(SDL_MOUSEBUTTONDOWN, 10, 20);
  SendMouse(SDL_MOUSEMOTION, 30, 40);
  world.RunFrame(0.01f);
  ASSERT_TRUE(Input::FindTouch(0));
  // SDL counts y from the top and Input from the bottom: 500 - 20 = 480. Press and move came in
  // one batch, yet the move shows only a frame later, so that the press isn't lost.
  EXPECT_EQ(Input::FindTouch(0)->position, Vec2(10, 480));
  world.RunFrame(0.01f);
  EXPECT_EQ(Input::FindTouch(0)->position, Vec2(30, 460));
  SendMouse(SDL_MOUSEBUTTONUP, 30, 40);

  // With Ctrl a second finger mirrors the first.
  SDL_SetModState(KMOD_LCTRL);
  SendMouse(SDL_MOUSEBUTTONDOWN, 100, 250);
  // The release from before is still in the queue, so two frames are given for it and the new
  // press.
  world.RunFrame(0.01f);
  world.RunFrame(0.01f);
  ASSERT_TRUE(Input::FindTouch(1));
  // Mirrored through the middle of the window: 300 - 100 = 200 and 500 - 250 = 250.
  EXPECT_EQ(Input::FindTouch(1)->position, Vec2(200, 250));
  SDL_SetModState(KMOD_NONE);
}

TEST_F(WindowTest, ChangesItsSizeAndCloses) {
  ASSERT_TRUE(Window::Open("Test", 300, 500));
  Object::Make("eye").Add<Camera>();
  struct Listener : Owner {
    int resized = 0;
  } listener;
  listener.Listen<ScreenResized>([&] { ++listener.resized; });
  Window::SetSize(400, 600);
  world.RunFrame(0.01f);
  world.RunFrame(0.01f);
  EXPECT_EQ(Window::Size(), Vec2(400, 600));
  // Two frames have passed, but one change of size is told just once.
  EXPECT_EQ(listener.resized, 1);
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  Send(quit);
  world.RunFrame(0.01f);
  EXPECT_TRUE(Window::IsQuitting() && Window::IsPaused() && !Window::HasFocus());
}

TEST_F(WindowTest, GoesOnWhenTheCardFails) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  ASSERT_TRUE(Window::Open("Test", 300, 500, true));
  // Kept from before the failure, because the same window has to show the picture afterwards.
  SDL_Window* const window = SDL_GL_GetCurrentWindow();
  if (!window) GTEST_SKIP() << "There is no OpenGL here";
  Object::Make("eye").Add<Camera>().background = {0, 0, 1, 1};
  auto& picture = Object::Make("picture").Add<SpriteRenderer>();
  picture.size = Vec2{2, 2};
  // One good frame first, so the card fails in the middle of the run and not at the start.
  world.RunFrame(0.01f);

  // No card takes one as wide as this.
  const auto wide = std::make_shared<Texture>(100'000, 1);
  std::fill_n(wide->ColorRow(0), wide->Width(), 0xFFFF0000u);
  picture.sprite = ShowAsSprite("test_wide", wide);
  world.RunFrame(0.01f);
  const SDL_Surface* const shown = SDL_GetWindowSurface(window);
  ASSERT_TRUE(shown);
  // The surface may have any pixel format, so a single pixel is converted to ARGB before it is
  // compared.
  const auto colorAt = [&](int x, int y) {
    std::uint32_t color = 0;
    SDL_ConvertPixels(1, 1, shown->format->format,
                      static_cast<const char*>(shown->pixels) + y * shown->pitch + x * shown->format->BytesPerPixel,
                      shown->pitch, SDL_PIXELFORMAT_ARGB8888, &color, sizeof color);
    return color;
  };
  // The background still shows at the edge and the wide picture in the middle, so the frame that
  // failed was drawn in full.
  EXPECT_EQ(colorAt(10, 10), 0xFF0000FFu);
  EXPECT_EQ(colorAt(150, 250), 0xFFFF0000u);
}

}  // namespace
}  // namespace Engine
