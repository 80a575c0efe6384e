/*
 * Sweeps a picture across its masked parent again and again, optionally fading and resizing it,
 * and keeps its resting place and size for Reset.
 */
#include "ui/widgets/ui_image_shine_scroller.h"

#include "engine/canvas/image.h"
#include "engine/canvas/mask.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(UIImageShineScroller)

void UIImageShineScroller::Reset() {
  if (!sweeps.IsRunning()) return;
  sweeps.Kill();
  Self().SetAnchoredPosition(restPosition);
  Self().SetSize(restSize);
}

void UIImageShineScroller::StartScrolling() {
  constexpr float Beyond = 10;
  // Has to come before the rest state is read, or a restart in mid-sweep would save a passing
  // position as the resting one.
  Reset();
  auto* image = Self().Get<Engine::Image>();
  if (!image || !Self().GetInParents<Engine::Mask>())
    return Engine::Log::Warning("Parent Object is Missing A Mask!");
  restPosition = Self().AnchoredPosition();
  restSize = Self().Size();
  // Half the parent's width and 10 more: under a parent 200 wide the sweep runs from -110 to 110.
  const float reach = Self().Parent()->Size().x / 2 + Beyond;
  const Engine::Vec2 from = overrideStartEndPosition ? startPosition : Engine::Vec2{-reach, 0};
  const Engine::Vec2 to = overrideStartEndPosition ? endPosition : Engine::Vec2{reach, 0};
  Engine::Sequence all;
  all.Append(Engine::AnchorTo(Self(), to, scrollDuration).From(from).SetEase(Engine::Ease::Linear));
  if (isFadeInOut) all.Join(Engine::FadeTo(*image, fadeMax, scrollDuration).From(0).SetEase(fadeCurve));
  if (isScaleInOut) {
    const Engine::Vec2 small = restSize * minWidthMultiplier;
    // The second multiplier works on the already reduced size: 0.5 and 3 take a width of 100 from
    // 50 to 150.
    all.Join(Engine::SizeTo(Self(), small * maxWidthMultiplier, scrollDuration).From(small).SetEase(scaleCurve));
  }
  all.Wait(restartInterval).SetLoops(-1).SetDelay(isDelayedStart ? delayStartDuration : 0);
  sweeps = all;
}

}  // namespace UI
