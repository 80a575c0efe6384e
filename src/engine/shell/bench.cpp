#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/core/owner.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "engine/graphics/window.h"
#include "engine/motion/tween.h"
#include "engine/shell/shell.h"

namespace Engine {
namespace {

constexpr int Samples = 31;
constexpr float Frame = 1 / 60.f;
constexpr const char* Popup = "bench/popup";

double Microseconds(const std::function<void()>& run, int times) {
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < times; ++i) run();
  const std::chrono::duration<double, std::micro> taken = std::chrono::steady_clock::now() - start;
  return taken.count() / times;
}

/// Prints the median, and the lowest to standard error. `each` is how many things one run does.
void Measure(const char* name, const char* unit, const std::function<void()>& run, int times = 1, double each = 1) {
  std::vector<double> samples;
  run();
  for (int i = 0; i < Samples; ++i) samples.push_back(Microseconds(run, times) / each);
  std::sort(samples.begin(), samples.end());
  const double factor = std::string_view(unit) == "ms" ? 1e-3 : std::string_view(unit) == "ns" ? 1e3 : 1;
  std::printf("%s %.3f %s\n", name, samples[samples.size() / 2] * factor, unit);
  std::fprintf(stderr, "%s lowest %.3f %s\n", name, samples.front() * factor, unit);
}

struct Idle : Component {};
struct Updating : Component {
  void OnUpdate() override {}
};
struct Poked : Signal<int, float> {};
struct Listener : Owner {
  int sum = 0;
  void Hear(int a, float) { sum += a; }
};

void MeasureFrameEmpty() {
  World world;
  Measure(
      "frame_empty", "us", [&] { world.RunFrame(Frame); }, 1000);
}

void MeasureIdle() {
  World world;
  Object& root = Object::Make("root");
  for (int i = 0; i < 2000; ++i) {
    Object& object = Object::Make("object", &root);
    if (i % 40)
      object.Add<Idle>();
    else
      object.Add<Updating>();
  }
  world.Run(0.1f);
  Measure(
      "idle", "us", [&] { world.RunFrame(Frame); }, 1000);
}

void MeasureLayoutChange() {
  World world;
  Object& area = Object::Make("area", &ScreenCanvas::Get().Self(), false);
  area.SetSizeDelta({800, 1200});
  Object& list = Object::Make("list", &area);
  list.SetSizeDelta({800, 100});
  list.Add<VerticalLayout>();
  list.Add<ContentFitter>(ContentFitter::Fit::None, ContentFitter::Fit::Preferred);
  area.Add<ScrollRect>().SetContent(&list);
  std::vector<Object*> rows;
  for (int i = 0; i < 500; ++i) {
    rows.push_back(&Object::Make("row", &list));
    rows.back()->SetSizeDelta({800, 90});
    rows.back()->Add<Image>();
  }
  area.SetActive(true);
  world.Run(0.1f);
  float height = 90;
  Measure("layout_change", "us", [&] {
    rows[100]->SetSizeDelta({800, height += 1});
    world.RunFrame(Frame);
  });
}

void MeasurePopup() {
  World world;
  Object& screen = ScreenCanvas::Get().Self();
  world.Run(0.1f);
  Measure("popup_build", "ms", [&] {
    Template::Load(Popup).Build(&screen).DestroyNow();
    world.RunFrame(0);
  });
  Measure("popup_parse", "ms", [&] {
    ForgetTemplates();
    Template::Load(Popup);
  });
  Measure("popup_show", "ms", [&] {
    Object& popup = Template::Load(Popup).Build(&screen);
    world.RunFrame(Frame);
    popup.DestroyNow();
    world.RunFrame(0);
  });
}

void MeasureSignal() {
  World world;
  std::vector<Listener> listeners(10);
  for (Listener& listener : listeners) listener.Listen<Poked>(&Listener::Hear);
  Measure(
      "signal", "ns", [&] { Dispatch<Poked>(1, 2.f); }, 10000, 10);
}

void MeasureTweens() {
  World world;
  Object& root = Object::Make("root");
  for (int i = 0; i < 10000; ++i) LocalMoveTo(Object::Make("object", &root), {100, 100}, 1000);
  world.Run(0.1f);
  Measure("tween_frame", "ms", [&] { world.RunFrame(Frame); });
}

}  // namespace

int RunBench() {
  Window::SetSize(Window::DefaultWidth, Window::DefaultHeight);
  MeasureFrameEmpty();
  MeasureIdle();
  MeasureLayoutChange();
  MeasurePopup();
  MeasureSignal();
  MeasureTweens();
  return 0;
}

}  // namespace Engine
