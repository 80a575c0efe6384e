/*
 * Shows a strip of pages that is turned by whole pages. Initialize collects them from the
 * content's children, and swipe, wheel and tap then all go through SnapToIndex. That sets
 * currentSnapIndex at once and starts Glide, so the index names the page being headed for, not the
 * one in the middle. Positions are set through MoveTo, which also tells the pages how far they are
 * from the middle.
 */
#include "ui/lists/enhanced_swipe_scroll_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/localization_helper.h"
#include "engine/canvas/layout.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(EnhancedSwipeScrollView)

using Engine::Axis;

void EnhancedSwipeScrollView::OnAttach() {
  horizontal = Direction() == Axis::X;
  vertical = !horizontal;
  inertia = false;
}

void EnhancedSwipeScrollView::Initialize() {
  gliding.Stop();
  pages.clear();
  currentSnapIndex = -1;
  if (!Content()) return;
  const auto& children = Content()->Children();
  for (int i = 0; const auto& child : children) {
    const int place = i++;
    // Skipped children still count in `place`: with the second of three switched off, the third
    // hears OnIndexChanged(2, 3) but is page 1.
    if (!child->IsActive()) continue;
    for (const auto& component : child->Components())
      if (auto* item = dynamic_cast<IScrollItem*>(component.get())) {
        pages.push_back({*child, {item, *component}});
        item->OnIndexChanged(place, static_cast<int>(children.size()));
      }
  }
  // TellPages measures where the pages lie, so the layout must be done before the first MoveTo.
  Engine::RebuildLayout(*Content());
  if (pages.empty()) return;
  MoveTo(PositionOf(0));
  SnapToIndex(0);
}

// Five pages put index 1 at 0.25, or at 0.75 in a vertical view, which counts from the other end.
// A single page gets share 0, which avoids dividing by zero.
float EnhancedSwipeScrollView::PositionOf(int index) const {
  const float share = PageCount() > 1 ? static_cast<float>(index) / static_cast<float>(PageCount() - 1) : 0;
  return horizontal ? Game::LocalizationHelper::InReadingOrder(share) : 1 - share;
}

void EnhancedSwipeScrollView::SnapToIndex(int index) {
  if (pages.empty()) return;
  index = std::clamp(index, 0, PageCount() - 1);
  // The same index is let through when nothing glides: OnEndDrag needs that to resume a glide that
  // a finger has stopped.
  if (index == currentSnapIndex && gliding.IsRunning()) return;
  if (index != std::exchange(currentSnapIndex, index)) onIndexChanged(index);
  gliding.Stop();
  if (IsRunning()) gliding = StartRoutine(Glide());
}

Engine::Task<> EnhancedSwipeScrollView::Glide() {
  const float from = Along(NormalizedPosition(), Direction()), to = PositionOf(currentSnapIndex);
  const float duration = std::min(snapSpeed * std::abs(to - from), 1.f);
  for (float elapsed = 0; elapsed < duration;) {
    elapsed += Engine::Time::Delta() * snapSpeed;
    const float now = Engine::Lerp(from, to, std::min(elapsed / duration, 1.f));
    // Ends the loop early, and MoveTo below jumps the rest. With 41 pages, neighbours are 0.025
    // apart, so at the default threshold a turn by one page jumps at once.
    if (std::abs(now - to) < snapThreshold) break;
    MoveTo(now);
    co_await Engine::NextFrame();
  }
  MoveTo(to);
  onSnapCompleted(currentSnapIndex);
}

void EnhancedSwipeScrollView::OnEnable() {
  // A glide ended where it was when the view was switched off.
  if (!pages.empty()) MoveTo(PositionOf(currentSnapIndex));
}

void EnhancedSwipeScrollView::MoveTo(float position) {
  SetNormalizedPosition(Direction(), position);
  TellPages();
}

void EnhancedSwipeScrollView::TellPages() {
  const Engine::Object& view = Viewport();
  const Engine::Transform2D toView = view.ToWorld().Inverse();
  const float middle = Along(view.LocalRect().Center(), Direction()), half = Along(view.Size(), Direction()) / 2;
  for (int i = 0; const Page& page : pages) {
    const int index = i++;
    if (!page.item || half <= 0) continue;
    const Engine::Vec2 place = (toView * page.object->ToWorld()).Apply(page.object->LocalRect().Center());
    const float away = (Along(place, Direction()) - middle) / half;
    // A centre halfway to the far edge gives 0.5, halfway to the near edge -0.5. The sign flips at
    // the middle, so 0.99 and -0.99 are close neighbours.
    page.item->OnScrollValueChanged(std::copysign(std::max(1 - std::abs(away), 0.f), away));
    page.item->OnSelectedChanged(index == currentSnapIndex);
  }
}

// Touch

void EnhancedSwipeScrollView::OnBeginDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnBeginDrag(event);
  if (IsDragged()) gliding.Stop();
}

void EnhancedSwipeScrollView::OnDrag(const Engine::PointerEvent& event) {
  if (!IsDragged()) ScrollRect::OnDrag(event);
}

void EnhancedSwipeScrollView::OnEndDrag(const Engine::PointerEvent& event) {
  const bool wasOwn = IsDragged();
  ScrollRect::OnEndDrag(event);
  if (!wasOwn || event.cancelled) return;
  const float way = Along(event.position - event.pressPosition, Direction());
  const bool goesBack = (way > 0) != (horizontal && Game::LocalizationHelper::IsRTL());
  // SnapToIndex clamps, so a swipe past the last page leads back to that page.
  if (std::abs(way) >= swipeThreshold) return SnapToIndex(currentSnapIndex + (goesBack ? -1 : 1));
  // The finger may have stopped a page on its way.
  const float away = Along(NormalizedPosition(), Direction()) - PositionOf(currentSnapIndex);
  if (std::abs(away) > 0.001f) SnapToIndex(currentSnapIndex);
}

void EnhancedSwipeScrollView::OnScroll(const Engine::PointerEvent& event) {
  if (event.scroll.y != 0 && !gliding.IsRunning()) SnapToIndex(currentSnapIndex + (event.scroll.y > 0 ? -1 : 1));
}

void EnhancedSwipeScrollView::OnPointerClick(const Engine::PointerEvent& event) {
  for (int i = 0; i < PageCount(); ++i) {
    const Engine::Object& page = *pages[static_cast<std::size_t>(i)].object;
    if (page.LocalRect().Contains(event.PositionIn(page))) return SnapToIndex(i);
  }
}

}  // namespace UI
