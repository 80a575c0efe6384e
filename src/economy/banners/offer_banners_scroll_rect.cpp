/*
 * Turns a scroll rect into pages that move by themselves and snap after a drag. Prepare sets the
 * page count and has to come first; with fewer than two pages nothing turns. Idle turns and drags
 * both end in GoTo, which animates the position, and each change of position lets MarkDot fade the
 * dots. A pointer over the pages or a drag stops the idle routine, and BeginIdling starts it again
 * with its full delay.
 */
#include "economy/banners/offer_banners_scroll_rect.h"

#include <algorithm>
#include <cmath>

#include "app/localization_helper.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(OfferBannersScrollRect)

using Engine::Axis;

namespace {

constexpr float TurnSeconds = 0.25f, IdleTurnSeconds = 0.5f, DotSeconds = 0.5f, DimmedDot = 0.35f;
/// A shorter pull turns no page.
constexpr float ShortestDrag = 0.03f;

}  // namespace

void OfferBannersScrollRect::OnAttach() {
  horizontal = true;
  vertical = inertia = false;
}

void OfferBannersScrollRect::OnCreate() {
  Listen(ValueChanged, [this] { MarkDot(); });
}

void OfferBannersScrollRect::OnEnable() { BeginIdling(); }

void OfferBannersScrollRect::OnDisable() {
  // No exit may come for a pointer that was over the pages when they vanished, and the flag would
  // then keep them from idling later.
  isPointedAt = false;
  scrolling.Complete();
  ScrollRect::OnDisable();
}

void OfferBannersScrollRect::Prepare(int count) {
  pageCount = count;
  page = markedDot = 0;
  scrolling.Kill();
  // The layout has to know the new set of offers before a position in it means anything.
  Engine::RebuildLayout(*Content());
  SetPosition(0);
  for (int i = 0; const auto& dot : paginationImages) {
    dot->Self().SetActive(HasPages() && i < count);
    Engine::KillTweens(*dot);  // of the page that was seen before
    dot->color.a = i++ == 0 ? 1 : DimmedDot;
  }
  BeginIdling();
}

void OfferBannersScrollRect::GoTo(int to, float seconds) {
  if (!HasPages()) return;
  // Holds the page being turned to, not the one seen on the way, so the next idle step counts on
  // from the target.
  page = to;
  scrolling.Kill();
  scrolling = Engine::Animate(*this, Position(), PositionOf(page), seconds,
                              [this](double position) { SetPosition(static_cast<float>(position)); });
}

float OfferBannersScrollRect::Position() const {
  // The same conversion is used for reading and for setting, so the rest of the code can count
  // pages in reading order.
  return Game::LocalizationHelper::InReadingOrder(NormalizedPosition().x);
}

void OfferBannersScrollRect::SetPosition(float to) {
  SetNormalizedPosition(Axis::X, Game::LocalizationHelper::InReadingOrder(to));
}

int OfferBannersScrollRect::PageAt(float position) const {
  // Splits the way into equal parts: with three pages 0.5 gives 1.5 and so page 1, while 1.0 gives
  // 3 and is clamped to page 2. Needs at least one page, or the upper bound falls below the lower.
  const float place = std::clamp(position, 0.f, 1.f) * static_cast<float>(pageCount);
  return std::clamp(static_cast<int>(place), 0, pageCount - 1);
}

void OfferBannersScrollRect::MarkDot() {
  const int seen = HasPages() ? PageAt(Position()) : 0;
  if (seen == markedDot) return;
  // Fades the old dot down and the new one up; there may be fewer dots than pages.
  for (const auto& [dot, alpha] : {std::pair(markedDot, DimmedDot), {seen, 1.f}})
    if (dot < static_cast<int>(paginationImages.size()))
      FadeTo(*paginationImages[static_cast<std::size_t>(dot)], alpha, DotSeconds);
  markedDot = seen;
}

// By themselves

void OfferBannersScrollRect::BeginIdling() {
  idling.Stop();
  if (HasPages() && IsRunning() && !isPointedAt) idling = StartRoutine(Idle());
}

Engine::Task<> OfferBannersScrollRect::Idle() {
  co_await Engine::Seconds(idleNoInputStartDelay);
  for (int step = 1;;) {
    // Turns round at either end: three pages go 0, 1, 2, 1, 0. With a single page both directions
    // would lead outside, which is why BeginIdling asks for more.
    if (page + step < 0 || page + step >= pageCount) step = -step;
    GoTo(page + step, IdleTurnSeconds);
    // GoTo doesn't wait for its animation, so the interval runs from the start of one turn to the
    // start of the next.
    co_await Engine::Seconds(idleScrollInterval);
  }
}

void OfferBannersScrollRect::OnPointerEnter(const Engine::PointerEvent&) {
  isPointedAt = true;
  idling.Stop();
}

void OfferBannersScrollRect::OnPointerExit(const Engine::PointerEvent&) {
  isPointedAt = false;
  BeginIdling();
}

// By a finger

void OfferBannersScrollRect::OnBeginDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnBeginDrag(event);
  // The base class decides whether the drag is meant for this rect; if it isn't, the pages keep
  // idling.
  if (!IsDragged()) return;
  idling.Stop();
  scrolling.Kill();
  dragStart = Position();
}

void OfferBannersScrollRect::OnEndDrag(const Engine::PointerEvent& event) {
  // Read before the base class ends the drag and may forget it.
  const bool wasOwn = IsDragged();
  ScrollRect::OnEndDrag(event);
  if (!wasOwn || !HasPages()) return;
  const float now = Position(), way = now - dragStart;
  int to = PageAt(now);
  // A short but clear pull still turns the page: from page 0 of three, a drag to 0.1 is still on
  // page 0, but 0.1 is more than 0.03, so it goes to page 1. The clamp below stops this at the
  // first and last page.
  if (to == page && std::abs(way) >= ShortestDrag) to += way > 0 ? 1 : -1;
  GoTo(std::clamp(to, 0, pageCount - 1), TurnSeconds);
  BeginIdling();
}

}  // namespace UI
