#include "engine/graphics/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <vector>

#include "engine/core/application.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/graphics/card.h"
#include "engine/graphics/driver_memory.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture.h"
#include "engine/input/input.h"

namespace Engine {
namespace {

int width = Window::DefaultWidth, height = Window::DefaultHeight;
bool focused = true, paused = false, quitting = false;

/// What is there only with a display. Either a graphics card draws, or our own painter makes the pixels, which are
/// handed over whole.
struct Display {
  SDL_Window* window = nullptr;
  std::unique_ptr<Card> card;
  std::unique_ptr<Texture> frame;
  Painter::Memory memory;
  /// The device's fingers, each at the place of its number.
  std::vector<std::optional<SDL_FingerID>> fingers;
  bool pinching = false;

  ~Display() {
    card.reset();
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
};
auto& display = *new std::unique_ptr<Display>;  // never destroyed: at exit the real one may be gone

/// Without one, drivers that imitate it take longer to show a finished picture than we to draw it.
bool HasGraphicsCard() {
  if (std::string_view(SDL_GetPlatform()) != "Linux") return true;
  std::error_code ignored;
  for (const char* device : {"/dev/dri/renderD128", "/dev/dri/renderD129", "/dev/nvidiactl", "/dev/dxg"})
    if (std::filesystem::exists(device, ignored)) return true;
  return false;
}

/// After the window changed, or the display forgot everything.
void Renew() {
  int wide = 0, high = 0;
  if (display->card) {
    SDL_GL_GetDrawableSize(display->window, &wide, &high);
  } else if (const SDL_Surface* shown = SDL_GetWindowSurface(display->window)) {
    wide = shown->w;
    high = shown->h;
  }
  if (wide < 1 || high < 1) return;
  width = wide;
  height = high;
  display->frame = std::make_unique<Texture>(width, height);
  display->memory.tiles.clear();
}

/// A window that the display has no room for becomes smaller, in the same proportions.
void FitDisplay(int& wide, int& high) {
  constexpr int TitleBar = 40;
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) != 0 || (wide <= room.w && high <= room.h)) return;
  const float scale = std::min(static_cast<float>(room.w) / static_cast<float>(wide),
                               static_cast<float>(room.h - TitleBar) / static_cast<float>(high));
  wide = static_cast<int>(static_cast<float>(wide) * scale);
  high = static_cast<int>(static_cast<float>(high) * scale);
}

void MakeWindow(const std::string& title, int wide, int high, Uint32 kind) {
  constexpr int Anywhere = SDL_WINDOWPOS_CENTERED;
  FitDisplay(wide, high);
  display->window = SDL_CreateWindow(title.c_str(), Anywhere, Anywhere, wide, high,
                                     SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | kind);
  if (display->window) SDL_SetWindowMinimumSize(display->window, 270, 400);
}

void TakeCard(const std::string& title, int wide, int high, bool evenImitated) {
  [[maybe_unused]] const DriverMemory kept;
  MakeWindow(title, wide, high, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
  if (display->window) display->card = Card::Of(display->window);
  if (display->card && (evenImitated || !display->card->IsImitated())) {
    display->memory.card = display->card.get();
    return SDL_ShowWindow(display->window);
  }
  display->card.reset();
  if (display->window) SDL_DestroyWindow(std::exchange(display->window, nullptr));
}

/// The painter has drawn this frame already, and goes on.
void LeaveCard() {
  Log::Warning("The graphics card fails. The game goes on without it");
  display->memory.card = nullptr;
  display->card.reset();
}

/// Hands over what our own painter has drawn anew.
void ShowChanged() {
  const std::vector<PixelBox>& changed = display->memory.changed;
  if (changed.empty()) return;  // it is on the display already
  SDL_Surface* shown = SDL_GetWindowSurface(display->window);
  const Texture& frame = *display->frame;
  if (!shown || shown->w != frame.Width() || shown->h != frame.Height()) return;  // the window is just changing
  std::vector<SDL_Rect> parts;
  for (const PixelBox& box : changed) {
    parts.push_back({box.left, box.top, box.Width(), box.Height()});
    SDL_ConvertPixels(box.Width(), box.Height(), SDL_PIXELFORMAT_RGB888, frame.ColorRow(box.top) + box.left,
                      frame.Width() * static_cast<int>(sizeof(std::uint32_t)), shown->format->format,
                      static_cast<std::uint8_t*>(shown->pixels) + box.top * shown->pitch +
                          box.left * shown->format->BytesPerPixel,
                      shown->pitch);
  }
  SDL_UpdateWindowSurfaceRects(display->window, parts.data(), static_cast<int>(parts.size()));
}

void DrawFrame() {
  if (!display || SDL_GetWindowFlags(display->window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN))
    return Pictures::EndFrame();  // what nobody needs any more goes all the same
  DrawScreen(*display->frame, &display->memory);
  if (display->card) {
    if (!display->card->IsLost()) return;
    LeaveCard();
  }
  ShowChanged();
}

const World::Module drawing([](World& world) {
  focused = true;
  paused = quitting = false;
  world.AddStep(FrameStep::Draw, &DrawFrame);
});

// Events

/// Pixels from the lower left. SDL counts from the upper left, in points, of which a fine display has fewer.
Vec2 PixelAt(float x, float y) {
  int w = 1, h = 1;
  SDL_GetWindowSize(display->window, &w, &h);
  return {x * width / std::max(w, 1), height - y * height / std::max(h, 1)};
}

int FingerOf(SDL_FingerID id, bool ends) {
  auto& fingers = display->fingers;
  auto at = std::find(fingers.begin(), fingers.end(), id);
  if (at == fingers.end()) at = std::find(fingers.begin(), fingers.end(), std::nullopt);
  if (at == fingers.end()) at = fingers.insert(at, std::nullopt);
  *at = ends ? std::nullopt : std::optional(id);
  return static_cast<int>(at - fingers.begin());
}

/// With Ctrl a second finger mirrors the mouse at the middle of the window, for pinching.
Vec2 Mirrored(Vec2 at) { return Window::Size() - at; }

void ReadMouse(const SDL_Event& event) {
  if (event.type == SDL_MOUSEMOTION) {
    const Vec2 at = PixelAt(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
    Input::MoveMouse(at);
    if (event.motion.state & SDL_BUTTON_LMASK) Input::Move(0, at);
    if (display->pinching) Input::Move(1, Mirrored(at));
    return;
  }
  if (event.button.button != SDL_BUTTON_LEFT) return;
  const Vec2 at = PixelAt(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
  if (event.type == SDL_MOUSEBUTTONDOWN) {
    Input::Press(0, at, true);
    display->pinching = SDL_GetModState() & KMOD_CTRL;
    if (display->pinching) Input::Press(1, Mirrored(at));
  } else {
    Input::Release(0);
    if (std::exchange(display->pinching, false)) Input::Release(1);
  }
}

void ReadKey(SDL_Keycode code) {
  constexpr std::pair<SDL_Keycode, Key> Keys[] = {
      {SDLK_LEFT, Key::Left},     {SDLK_RIGHT, Key::Right},         {SDLK_UP, Key::Up},
      {SDLK_DOWN, Key::Down},     {SDLK_HOME, Key::Home},           {SDLK_END, Key::End},
      {SDLK_DELETE, Key::Delete}, {SDLK_BACKSPACE, Key::Backspace}, {SDLK_RETURN, Key::Enter},
      {SDLK_TAB, Key::Tab},       {SDLK_KP_ENTER, Key::Enter},      {SDLK_ESCAPE, Key::Escape},
      {SDLK_F12, Key::F12},       {SDLK_AC_BACK, Key::Escape},
  };
  for (const auto& [known, key] : Keys)
    if (known == code) Input::PressKey(key);
}

void ReadWindowEvent(Uint8 event) {
  switch (event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      Renew();
      Dispatch<ScreenResized>();
      break;
    case SDL_WINDOWEVENT_EXPOSED:
      display->memory.tiles.clear();  // what was shown may be gone
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      Window::ChangePause(false);
      Window::ChangeFocus(true);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      Window::ChangeFocus(false);
      break;
    case SDL_WINDOWEVENT_MINIMIZED:
      Window::ChangeFocus(false);
      Window::ChangePause(true);
      break;
    case SDL_WINDOWEVENT_RESTORED:
      Window::ChangePause(false);
      break;
    default:
      break;
  }
}

void Read(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return Window::Quit();
    case SDL_WINDOWEVENT:
      return ReadWindowEvent(event.window.event);
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
      return Renew();
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return ReadMouse(event);
    case SDL_MOUSEWHEEL:
      return Input::Scroll({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const int finger = FingerOf(event.tfinger.fingerId, event.type == SDL_FINGERUP);
      const Vec2 at{event.tfinger.x * width, (1 - event.tfinger.y) * height};
      if (event.type == SDL_FINGERDOWN) return Input::Press(finger, at);
      Input::Move(finger, at);
      if (event.type == SDL_FINGERUP) Input::Release(finger);
      return;
    }
    case SDL_TEXTINPUT:
      return Input::Type(event.text.text);
    case SDL_KEYDOWN:
      return ReadKey(event.key.keysym.sym);
    default:
      return;
  }
}

}  // namespace

bool Window::Open(std::string_view title, int wide, int high, std::optional<bool> onCard) {
  if (display) return true;
  // A finger is a finger and no mouse; and a small window leaves the desktop as it is.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  const auto fail = [] {
    Log::Error(
        Format("The game finds no display to open its window on ({0}). On a machine without one, play a "
               "scenario: --scenario FILE",
               SDL_GetError()));
    display.reset();
    return false;
  };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return fail();
  // Where there is no display, SDL may take one that nobody sees; only who asks for that by name gets it.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  if (!std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetError("no screen is connected");
    return fail();
  }
  display = std::make_unique<Display>();
  const std::string name(title);
  if (onCard.value_or(HasGraphicsCard())) TakeCard(name, wide, high, onCard.has_value());
  if (!display->card) {
    MakeWindow(name, wide, high, 0);
    if (!HasGraphicsCard()) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    if (!display->window || !SDL_GetWindowSurface(display->window)) return fail();
  }
  SDL_StopTextInput();
  Renew();
  return true;
}

void Window::Close() { display.reset(); }
bool Window::IsOpen() { return display != nullptr; }
Vec2 Window::Size() { return {static_cast<float>(width), static_cast<float>(height)}; }

void Window::SetSize(int wide, int high) {
  if (wide < 1 || high < 1 || (wide == width && high == height)) return;
  if (display) return SDL_SetWindowSize(display->window, wide, high);
  width = wide;
  height = high;
  Dispatch<ScreenResized>();
}

void Window::ReadEvents() {
  for (SDL_Event event; display && SDL_PollEvent(&event);) Read(event);
}

double Window::ShortestFrame() { return display && display->card ? 1 / 120.0 : 1 / 60.0; }

bool Window::IsCalm() {
  // Long enough that something that moves by whole pixels, every few frames, isn't taken for calm.
  constexpr int Enough = 5;
  return display && display->memory.calmFrames >= Enough;
}

bool Window::HasEvents() {
  SDL_PumpEvents();
  return SDL_HasEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
}

bool Window::IsQuitting() { return quitting; }

void Window::Quit() {
  if (quitting) return;
  ChangeFocus(false);
  ChangePause(true);
  quitting = true;
  Dispatch<ApplicationQuit>();
}

void Window::ChangeFocus(bool to) {
  if (std::exchange(focused, to) == to) return;
  Dispatch<ApplicationPreFocus>(to);
  Dispatch<ApplicationFocus>(to);
}

void Window::ChangePause(bool to) {
  if (std::exchange(paused, to) != to) Dispatch<ApplicationPause>(to);
}

bool Window::HasFocus() { return focused; }
bool Window::IsPaused() { return paused; }

bool Window::Screenshot(const std::string& file, int wide) {
  const int w = wide > 0 ? wide : width;
  Texture picture(w, std::max(static_cast<int>(static_cast<long>(height) * w / width), 1));
  DrawScreen(picture);
  return SavePicture(picture, file);
}

void Window::SetClipboard(std::string_view text) {
  if (display) SDL_SetClipboardText(std::string(text).c_str());
}

}  // namespace Engine
