/*
 * Folds the card's frame to zero height with the present shrunk, then brings both back in one
 * sequence, up to the frame size that OnCreate measured before anything was folded.
 */
#include "features/series/chapter_progress_item.h"

#include "engine/core/object.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ChapterProgressItem)

void ChapterProgressItem::OnCreate() { frameSize = storyFrame->SizeDelta(); }

void ChapterProgressItem::ShrinkInstantly() {
  unfolding.Kill();
  storyFrame->SetSizeDelta({frameSize.x, 0});
  Self().SetLocalScale({foldedScale, foldedScale, 1});
}

void ChapterProgressItem::Animate(float delay, std::function<void()> completed) {
  unfolding.Kill();
  unfolding = Engine::Sequence();
  const auto unfold = [frame = storyFrame](Engine::Vec2 size) { frame->SetSizeDelta(size); };
  unfolding.Insert(delay, Engine::Animate(storyFrame, storyFrame->SizeDelta(), frameSize, duration, unfold)
                              .SetEase(Engine::Ease::OutCubic));
  // The jump ends at the position it starts from, so the present hops on the spot while the frame
  // grows.
  unfolding.Insert(delay, Engine::JumpTo(Self(), Self().LocalPosition(), jumpPower, duration));
  unfolding.Insert(delay, Engine::ScaleTo(Self(), 1, duration).SetEase(Engine::Ease::OutBack));
  unfolding.SetOwner(*this).OnComplete(std::move(completed));
}

}  // namespace UI
