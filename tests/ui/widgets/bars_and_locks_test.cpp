#include <gtest/gtest.h>

#include "app/haptic_helper.h"
#include "app/optimized_haptic_helper.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "engine/motion/particles.h"
#include "ui/widgets/block_pass_trail_particle.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/dashed_progress_bar.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/generic_progress_bar.h"
#include "ui/widgets/lock_item.h"
#include "ui/widgets/no_thanks_button.h"
#include "ui/widgets/tutorial_hand.h"

namespace UI {
namespace {

using namespace Engine;

class BarsAndLocks : public testing::Test {
 protected:
  template <class T>
  T& Build(const char* name) {
    return *Template::Load(name).Build<T>(nullptr);
  }
  void Run(float seconds) { world.Run(seconds); }

  World world;
};

TEST_F(BarsAndLocks, StepsSpringUpOneAfterAnother) {
  auto& panel = Build<EventTutorialPanel>("widgets/tutorial_panel");
  EventTutorialSteps steps;
  for (const float delay : {0.5f, 0.5f, 1.f}) steps.push_back({Object::Make("Step", &panel.Self()), 0.3f, delay});
  panel.SetEventTutorialAnimInfos(steps);
  int closed = 0;
  for (int i = 0; i < 2; ++i) {  // the second time from the beginning again
    panel.Show([&] { ++closed; });
    std::string seen;
    for (int k = 0; k < 5; ++k) {
      int count = 0;
      for (const auto& step : steps) count += step.panelToOpen->IsActive();
      seen += std::to_string(count);
      Run(0.52f);
    }
    EXPECT_EQ(seen, "01223");
    panel.Self().GetInChildren<CustomButton>()->Clicked();
    EXPECT_EQ(closed, i + 1);
    EXPECT_FALSE(panel.Self().IsActive());
  }
}

TEST_F(BarsAndLocks, LockOpensWhileTheGameRests) {
  auto& lock = Build<LockItem>("kit/lock");
  const Vec2 place = lock.RectTransform().AnchoredPosition();
  lock.PlayButtonShakeAnimation();
  Run(0.1f);
  int opened = 0;
  Time::SetScale(0);
  lock.PlayUnlockAnimation(0.5f, [&] { ++opened; });
  EXPECT_EQ(lock.RectTransform().AnchoredPosition(), place);
  const Object& closed = *lock.Self().Find("Closed");
  Run(0.4f);
  EXPECT_TRUE(closed.IsActive());
  Run(0.2f);
  EXPECT_FALSE(closed.IsActive());
  EXPECT_EQ(opened, 0);
  Run(0.7f);
  Time::SetScale(1);
  EXPECT_EQ(opened, 1);
  EXPECT_FALSE(lock.RectTransform().IsActive());
  lock.Reset();
  EXPECT_TRUE(closed.IsActiveInTree());
}

TEST_F(BarsAndLocks, NoThanksComesLate) {
  auto& button = Build<NoThanksButton>("widgets/no_thanks_button");
  const auto& group = *button.Self().Get<CanvasGroup>();
  Run(0.9f);
  EXPECT_EQ(group.alpha, 0);
  Run(0.6f);
  EXPECT_NEAR(group.alpha, 0.5f, 0.05f);
  EXPECT_FALSE(group.IsInteractable());
  Run(0.6f);
  EXPECT_EQ(group.alpha, 1);
  EXPECT_TRUE(group.IsInteractable());
}

TEST_F(BarsAndLocks, BarTakesItsTimeAndTellsOnce) {
  auto& bar = Build<GenericProgressBar>("kit/progress_bar");
  const Text& label = *bar.Self().GetInChildren<Text>();
  Owner listener;
  int finished = 0;
  listener.Listen(bar.OnTimedFillFinished, [&] { ++finished; });
  bar.SetFill(0.2f, true);
  EXPECT_EQ(label.Shown(), "20%");
  bar.SetFill(0.8f);
  Run(0.5f);
  EXPECT_EQ(finished, 0);
  Run(0.2f);
  EXPECT_FLOAT_EQ(bar.FillAmount(), 0.8f);
  EXPECT_EQ(finished, 1);
  bar.SetFill(1.3f, true, "Done");
  EXPECT_EQ(bar.FillAmount(), 1);
  EXPECT_EQ(label.Shown(), "Done");
}

TEST_F(BarsAndLocks, DashesFitTheirBar) {
  auto& bar = Build<DashedProgressBar>("kit/dashed_bar");
  bar.SetDashBar(5, 2);
  const auto& fill = *bar.Self().Find("Fill")->Get<Image>();
  const auto& dashes = *bar.Self().Find("Dashes")->Get<Image>();
  EXPECT_FLOAT_EQ(fill.fillAmount, 0.4f);
  const float tile = dashes.GetSprite()->Size().x * dashes.tileScale.x;
  EXPECT_GT(tile * 5, fill.Self().Size().x);  // the last dash lies outside
  EXPECT_NEAR(tile * 4, fill.Self().Size().x * 0.8f, 10);
  bar.SetDashBarWithAnimation(5, 4);
  Run(0.4f);
  EXPECT_FLOAT_EQ(fill.fillAmount, 0.8f);
  bar.SetDashBar(0, 0);
  EXPECT_EQ(fill.fillAmount, 0);
}

TEST_F(BarsAndLocks, LastBurstOfPulsesCounts) {
  Object::Make("Haptics").Add<Game::OptimizedHapticHelper>();
  static int pulses;
  pulses = 0;
  const auto before = std::exchange(Game::HapticHelper::Pulse, [] { ++pulses; });
  Game::OptimizedHapticHelper::Play(1, 1, 9, 0);
  Game::OptimizedHapticHelper::Play(1, 1, 2, 2);
  std::string felt;
  for (int i = 0; i < 6; ++i) {
    world.RunFrame(0.015f);
    felt += std::to_string(pulses);
  }
  Game::HapticHelper::Pulse = before;
  EXPECT_EQ(felt, "111222");
}

TEST_F(BarsAndLocks, TrailArrivesOnce) {
  auto& trail = Build<BlockPassTrailParticle>("kit/trail");
  const Object& light = trail.Self();
  int arrived = 0;
  trail.PlayBlockPassTrailParticle({0, 0}, {300, 400}, [&] { ++arrived; });
  trail.PlayBlockPassTrailParticle({0, 0}, {0, 0}, [&] { arrived += 100; });  // refused
  Run(0.017f);
  EXPECT_LT(light.Position().y, 0);  // it dips first
  EXPECT_GT(light.Get<ParticleEmitter>()->Count(), 0u);
  Run(0.35f);
  EXPECT_NEAR(light.Position().x, 300, 0.1f);
  EXPECT_NEAR(light.Position().y, 400, 0.1f);
  EXPECT_EQ(arrived, 0);
  Run(1);
  EXPECT_EQ(arrived, 1);
}

TEST_F(BarsAndLocks, EveryHandGoesOnForEver) {
  const auto hands = Template::Load("kit/page_hands").Build(nullptr).AllInChildren<TutorialHand>();
  EXPECT_EQ(hands.size(), 6u);
  Run(20);
  for (const TutorialHand* hand : hands) {
    const Object& finger = *hand->Self().Find("Finger");
    const Vec3 place = finger.LocalPosition(), size = finger.LocalScale();
    bool moves = false;
    for (int i = 0; i < 30 && !moves; ++i) {
      Run(0.1f);
      moves = finger.LocalPosition() != place || finger.LocalScale() != size;
    }
    EXPECT_TRUE(moves) << typeid(*hand).name();
  }
}

}  // namespace
}  // namespace UI
