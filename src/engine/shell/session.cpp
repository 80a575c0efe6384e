#include "engine/shell/session.h"

#include <algorithm>
#include <thread>

#include "engine/core/clock.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/graphics/window.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

SessionOptions current;

/// After a long sleep the game goes on where it was, it doesn't race.
constexpr double LongestFrame = 0.1, CalmFrame = 1 / 30.0;

}  // namespace

bool RealTime::RunFrame() {
  using Seconds = std::chrono::duration<double>;
  // Where the display doesn't set the pace, nothing is gained by racing it.
  const auto elapsed = [&] { return Seconds(std::chrono::steady_clock::now() - lastFrame).count(); };
  const auto waitUntil = [&](double due) {
    if (const double early = due - elapsed(); early > 0) std::this_thread::sleep_for(Seconds(early));
  };
  waitUntil(Window::ShortestFrame());
  // A touch doesn't wait.
  while (Window::IsCalm() && elapsed() < CalmFrame && !Window::HasEvents())
    waitUntil(std::min(elapsed() + 1 / 120.0, CalmFrame));
  const double seconds = std::min(elapsed(), LongestFrame);
  lastFrame = std::chrono::steady_clock::now();
  World::Current().RunFrame(static_cast<float>(seconds));
  return !Window::IsQuitting();
}

Session::Session(const SessionOptions& options, std::string_view title) {
  current = options;
  if (!options.dataFolder.empty()) Files::SetFolder(options.dataFolder);
  if (!options.zone.empty()) Clock::SetZone(options.zone);
  if (options.utc.IsSet()) Clock::Set(options.utc);
  if (options.headless)
    Window::SetSize(options.width, options.height);
  else
    ready = Window::Open(title, options.width, options.height, options.onCard);
  world = std::make_unique<World>();
  // A set clock runs with the game.
  world->AddStep(FrameStep::Input, [] {
    if (Clock::IsSet()) Clock::Advance(Time::UnscaledDelta());
  });
}

Session::~Session() {
  world.reset();
  Window::Close();
}

void Session::Close() {
  if (!Window::IsQuitting()) Window::Quit();
}

const SessionOptions& Session::Options() { return current; }

}  // namespace Engine
