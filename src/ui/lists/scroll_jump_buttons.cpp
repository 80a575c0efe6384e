/*
 * Shows and fades two buttons as the list reports that it moves or rests, and turns a click into a
 * glide. Each side keeps its group and its fade together, so that showing it can cancel a fade
 * that is waiting or under way. The list has to be given through `Bind` first.
 */
#include "ui/lists/scroll_jump_buttons.h"

#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"
#include "ui/lists/recycling_scroll_view.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ScrollJumpButtons)

namespace {

void Allow(Engine::CanvasGroup& group, bool use) {
  group.SetInteractable(use);
  group.blocksTouches = use;
}

}  // namespace

void ScrollJumpButtons::OnCreate() {
  top = {topGroup, {}};
  bottom = {bottomGroup, {}};
  if (topButton) Listen(topButton->Clicked, [this] { Jump(true); });
  if (bottomButton) Listen(bottomButton->Clicked, [this] { Jump(false); });
}

void ScrollJumpButtons::Bind(RecyclingScrollView& to) { list = to; }

void ScrollJumpButtons::Show(Side& side) {
  if (!side.group) return;
  side.hiding.Kill();
  side.group->alpha = 1;
  Allow(*side.group, true);
}

void ScrollJumpButtons::Hide(Side& side, float delay) {
  // Repeated reports of rest don't restart a countdown, but a delay of 0 replaces it, as when the
  // list has reached that end.
  if (!side.group || side.group->alpha == 0 || (delay > 0 && side.hiding.IsRunning())) return;
  side.hiding.Kill();
  side.hiding = Engine::FadeTo(*side.group, 0, fadeOutDuration);
  // During the delay the button can still be used; touches are shut off once the fade starts.
  side.hiding.SetDelay(delay).OnStart([group = side.group] { Allow(*group, false); });
  if (delay <= 0) Allow(*side.group, false);
}

void ScrollJumpButtons::HideAtOnce() {
  for (Side* side : {&top, &bottom}) {
    side->hiding.Kill();
    if (!side->group) continue;
    side->group->alpha = 0;
    Allow(*side->group, false);
  }
}

void ScrollJumpButtons::OnScrollStarted() {
  if (!list || !list->IsScrollable()) return;
  if (!list->IsAtVisualTop()) Show(top);
  if (!list->IsAtVisualBottom()) Show(bottom);
}

void ScrollJumpButtons::OnScrollSettled() {
  if (!list || !list->IsScrollable()) return HideAtOnce();
  Hide(top, list->IsAtVisualTop() ? 0 : hideDelay);
  Hide(bottom, list->IsAtVisualBottom() ? 0 : hideDelay);
}

void ScrollJumpButtons::Jump(bool up) {
  if (!list) return;
  constexpr float AlreadyThere = 1;
  const int selected = selectedIndex ? selectedIndex() : -1;
  const float above = selected >= 0 ? list->CompareItemToViewportCenter(selected) : 0;
  // Going up, an entry 300 above the middle is the target; one only 0.5 above counts as reached,
  // so the jump goes on to the top.
  const bool isOnThisSide = (up ? above : -above) > AlreadyThere;
  const int end = up ? list->VisualTopDataIndex() : list->VisualBottomDataIndex();
  list->ScrollToItemSmooth(isOnThisSide ? selected : end, scrollPixelsPerSecond);
  Hide(up ? top : bottom, 0);
}

}  // namespace UI
