/*
 * Builds a page of sample widgets from a template and puts each of them into a state worth looking
 * at. The scenario word picks the page, lays it out, and then ShowPieces goes through the widget
 * types one by one. A type that the page doesn't contain is simply passed over, so one function
 * serves all pages.
 */
#include "engine/canvas/canvas.h"
#include "engine/canvas/layout.h"
#include "engine/core/object.h"
#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/particles.h"
#include "engine/shell/scenario.h"
#include "ui/lists/enhanced_swipe_scroll_view.h"
#include "ui/lists/optimized_scroll_rect.h"
#include "ui/lists/recycling_scroll_view.h"
#include "ui/lists/test_scroll_view_item.h"
#include "ui/widgets/block_pass_trail_particle.h"
#include "ui/widgets/custom_animation.h"
#include "ui/widgets/dashed_progress_bar.h"
#include "ui/widgets/discount_offer_display.h"
#include "ui/widgets/emoji_feedback_widget.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/generic_progress_bar.h"
#include "ui/widgets/imaged_progress_bar.h"
#include "ui/widgets/lock_item.h"
#include "ui/widgets/reward_progress_bar.h"

namespace UI {
namespace {

template <class T>
void Each(const Engine::Object& page, const std::function<void(T&)>& show) {
  // The type must be named at the call, as it can't be deduced from a lambda.
  for (T* piece : page.AllInChildren<T>()) show(*piece);
}

/// One effect, small and large.
void PlayTwice(Engine::Object& stars) {
  // The emitter's parent must hold objects named "Left" and "Right", which are used without a
  // check.
  const Engine::Object& around = *stars.Parent();
  auto& effect = *stars.Get<Engine::ParticleEmitter>();
  effect.PlayAt(*around.Find("Left"));
  // Only what the second PlayAt returns is given the factor 2.
  effect.ChangeSize(effect.PlayAt(*around.Find("Right")), 2);
}

/// Gives the pieces something to tell; what stands in a template shows itself.
void ShowPieces(Engine::Object& page) {
  Each<GenericProgressBar>(page, [](auto& bar) { bar.SetFill(0.4f); });
  // Two of five steps fill 0.4 of the bar, the same share as the bars above.
  Each<DashedProgressBar>(page, [](auto& bar) { bar.SetDashBar(5, 2); });
  Each<RewardProgressBar>(page, [](auto& bar) {
    // Bar and text are set separately, so 0.3 and 3 of 10 have to be kept in agreement by hand.
    bar.SetPercent(0.3f);
    bar.SetProgressText(3, 10);
    bar.SetReward(Engine::FindSprite("icon_gift"), 120);
  });
  Each<DiscountOfferDisplay>(page, [](auto& offer) { offer.UpdateVisual(40); });
  Each<EventTutorialPanel>(page, [](auto& panel) { panel.Show(); });
  // Collected first so that the last one can be told apart: it shows the unlocking and the others
  // shake. A single lock is also the last, so it unlocks.
  const auto locks = page.AllInChildren<LockItem>();
  for (LockItem* lock : locks)
    lock == locks.back() ? lock->PlayUnlockAnimation(1) : lock->PlayButtonShakeAnimation();
  Each<ImagedProgressBar>(page, [](auto& bar) { bar.SetFill(0.6f); });
  Each<EmojiFeedbackWidget>(page, [](auto& emojis) { emojis.PlayPositiveFeedback(); });
  Each<CustomAnimationBase>(page, [](auto& animation) { animation.Animate(); });
  if (Engine::Object* stars = page.Find("Stars")) PlayTwice(*stars);
  Each<BlockPassTrailParticle>(page, [](auto& trail) {
    // Each trail needs an object called "Goal" under the same parent; it flies from its own place
    // to that one.
    const Engine::Vec2 goal = trail.Self().Parent()->Find("Goal")->Position();
    trail.PlayBlockPassTrailParticle(trail.Self().Position(), goal);
  });
  Each<OptimizedScrollRect>(page, [](auto& list) { list.UpdateData(MakeTestEntries(1000), false, 500); });
  Each<RecyclingScrollView>(page, [](auto& road) {
    road.UpdateData(MakeTestEntries(1000));
    road.SetSelectedIndexProvider([] { return 20; });
  });
  Each<EnhancedSwipeScrollView>(page, [](auto& view) { view.Initialize(); });
}

SCENARIO_WORD(kit, "[bars|effects|hands|lists|pictures]",
              "Shows everything that screens are made of, or one page of it.") {
  // "kit lists" loads `kit/page_lists`, and "kit" alone loads `kit/page`. The first word of the
  // line is the command itself.
  const std::string page = line.size() > 1 ? "kit/page_" + line[1] : "kit/page";
  Engine::Object& pieces = Engine::Template::Load(page).Build(&Engine::ScreenCanvas::Get().Self());
  // Must come before the pieces are shown, because some read sizes and positions right away: the
  // dashed bar divides by its tile count, and the trails take their start and goal.
  Engine::RebuildLayout(pieces);
  ShowPieces(pieces);
}

}  // namespace
}  // namespace UI
