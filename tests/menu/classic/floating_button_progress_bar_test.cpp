/*
 * Checks when a classic button's bar shows new progress. Progress applied after a level is held
 * back until Fill plays it, or until the menu's process queue reports that it has finished.
 * Without a level in between it shows at once.
 */
#include "menu/classic/floating_button_progress_bar.h"

#include <gtest/gtest.h>

#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/core/object.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

/// The bar of a classic button. A stage takes three keys more than its number.
struct ProgressBar : testing::Test {
  // The order of these members matters: the button is built in the world, and the bar is looked up
  // inside the button.
  Engine::World world;
  Engine::Object& button = Engine::Template::Load("classic/button").Build(nullptr);
  FloatingButtonProgressBar& bar = *button.GetInChildren<FloatingButtonProgressBar>();

  ProgressBar() { button.SetActive(true); }
  void Apply(int stage, int keys) {
    FloatingButtonData data{true};
    // The function gives the size of other stages, which the bar needs when it fills through
    // several: stage 2 takes 5 keys, stage 3 takes 6.
    data.Progress = ProgressData{keys, stage + 3, stage, [](int other) { return other + 3; }};
    bar.Apply(data);
  }
  std::string Shown() const {
    const auto text = [this](const char* name) { return button.Find(name)->Get<Engine::Text>()->Shown(); };
    return text("StageText") + ": " + text("ProgressText");
  }
  void PlayLevel() {
    Engine::Dispatch<Common::AppStateChanged>(Game::AppState::Menu, Game::AppState::Gameplay);
    button.SetActive(false);  // with the whole menu
    button.SetActive(true);
  }
};

TEST_F(ProgressBar, ShowsWhatWasEarnedWhenItHasFlownIn) {
  Apply(2, 3);
  EXPECT_EQ(Shown(), "2: 3/5");
  PlayLevel();
  Apply(4, 1);
  EXPECT_EQ(Shown(), "2: 3/5");
  bar.Fill();
  // The old stage fills up first, then stage 3 starts empty, and the bar ends at the one key of
  // stage 4.
  world.Run(0.45f);
  EXPECT_EQ(Shown(), "2: 5/5");
  world.Run(0.07f);
  EXPECT_EQ(Shown(), "3: 0/6");
  world.Run(2);
  EXPECT_EQ(Shown(), "4: 1/7");
  Apply(4, 2);  // without a level in between
  EXPECT_EQ(Shown(), "4: 2/7");
}

TEST_F(ProgressBar, ShowsItAllTheSameWhenNothingFlies) {
  Apply(1, 3);
  PlayLevel();
  Apply(1, 0);
  EXPECT_EQ(Shown(), "1: 3/4");
  // Nobody calls Fill here, so the end of the queue has to bring the new values.
  Engine::Dispatch<MenuProcessStateChanged>(MenuProcessQueueState::Running, MenuProcessQueueState::Finished);
  EXPECT_EQ(Shown(), "1: 0/4");
}

}  // namespace
}  // namespace UI
