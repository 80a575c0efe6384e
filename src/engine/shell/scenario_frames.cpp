#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <thread>

#include "engine/graphics/card.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/shell/scenario.h"
#include "engine/shell/session.h"

namespace Engine {
namespace {

/// Draws every frame as a window of that width would, and tells how long one takes: half of them less, one in
/// twenty more than what stands in brackets. The processor's time is that of all threads, and the same on a busy
/// machine. The first frame draws everything and doesn't count.
SCENARIO_WORD(frames, "SECONDS [WIDTH]",
              "Draws every frame as a window of that width would, and prints what one costs.") {
  const int width = line.size() > 2 ? std::atoi(line[2].c_str()) : 1080;
  const Vec2 window = Window::Size();
  Texture picture(std::max(width, 1),
                  std::max(static_cast<int>(window.y / window.x * static_cast<float>(width)), 1));
  Painter::Memory memory;
  std::vector<double> run, draw;
  const auto time = [](std::vector<double>& into, const auto& what) {
    const auto start = std::chrono::steady_clock::now();
    what();
    into.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  };
  Scenario::Run(1 / 60.f);
  DrawScreen(picture, &memory);
  const auto before = std::clock();
  for (int i = 0; i < std::atof(line[1].c_str()) * 60; ++i) {
    // In a window, what is drawn beside the frames has more time.
    if (Pictures::AreLacking()) std::this_thread::sleep_for(std::chrono::milliseconds(15));
    time(run, [] { Scenario::Run(1 / 60.f); });
    time(draw, [&] { DrawScreen(picture, &memory); });
  }
  if (run.empty()) return;
  const double busy =
      1e3 * static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC / static_cast<double>(run.size());
  double longest = 0;
  for (std::size_t i = 0; i < run.size(); ++i) longest = std::max(longest, run[i] + draw[i]);
  std::sort(run.begin(), run.end());
  std::sort(draw.begin(), draw.end());
  const std::size_t half = run.size() / 2, most = run.size() * 95 / 100;
  std::printf(
      "a frame runs %.2f ms (slow ones %.2f), is drawn in %.2f ms (%.2f); the longest took %.0f ms, each %.2f ms "
      "of the processor\n",
      run[half], run[most], draw[half], draw[most], longest, busy);
  std::fflush(stdout);
}

/// Plays on in a real window and in real time, and tells what that costs. Without a display,
/// `SDL_VIDEODRIVER=dummy` has one that nobody sees.
SCENARIO_WORD(live, "SECONDS", "Plays on in a real window and in real time, and prints what that costs.") {
  using Clock = std::chrono::steady_clock;
  const Vec2 size = Window::Size();
  if (!Window::Open("", static_cast<int>(size.x), static_cast<int>(size.y), false))
    throw ScenarioFailure("there is no display");
  RealTime time;
  const auto since = [](Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
  };
  double longest = 0;
  const auto playFor = [&](double seconds) {
    int frames = 0;
    for (const auto start = Clock::now(); since(start) < seconds; ++frames) {
      const auto begin = Clock::now();
      time.RunFrame();
      longest = std::max(longest, since(begin));
    }
    return frames;
  };
  playFor(1);  // the first frames draw everything
  const double seconds = std::atof(line[1].c_str());
  const auto before = std::clock();
  const int frames = playFor(seconds);
  const double busy = static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
  Window::Close();
  std::printf("%.1f %% of a core, %.0f frames a second; the longest took %.0f ms\n", 100 * busy / seconds,
              frames / seconds, 1e3 * longest);
  std::fflush(stdout);
}

SCENARIO_WORD(card, "[PICTURE]", "Fails when the graphics card draws another picture than our own painter.") {
  // One for the whole run, as in a window. To start an imitated one takes longer than to draw with it.
  static const auto card = Card::Unseen();
  if (!card) return static_cast<void>(std::puts("no OpenGL here"));
  const int width = static_cast<int>(Window::Size().x), height = static_cast<int>(Window::Size().y);
  Texture ours(width, height), theirs(width, height);
  Painter::Memory memory;
  memory.card = card.get();
  card->readsInto = &theirs;
  constexpr int Seen = 16;
  int most = 0;
  for (int i = 0; i < 4; ++i) {
    Scenario::Run(1 / 60.f);
    DrawScreen(ours, &memory);
    most = std::max(most, CountDifferent(ours, theirs, Seen));
  }
  if (line.size() > 1) SavePicture(theirs, line[1]);
  const double share = 100.0 * most / (width * height);
  std::printf("%d of %d pixels differ (%.3f%%)\n", most, width * height, share);
  std::fflush(stdout);
  if (card->IsLost() || share > 0.1) throw ScenarioFailure("the graphics card shows another picture");
}

}  // namespace
}  // namespace Engine
