/*
 * Runs the unlock bar once for the active source of highest priority. TryShow picks the source and
 * starts the icon and the fill side by side; the filled bar hands over to the source's finale,
 * whose callback ends the run and tells the caller. The active pointer is set only during a run,
 * so a step that comes after Hide can see that it is over.
 */
#include "level/won/unlock_progress_bar.h"

#include <algorithm>

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(UnlockProgressBar)

using Engine::Ease;

namespace {

constexpr float ReadingSeconds = 2.5f, FadeSeconds = 0.3f;

}  // namespace

void UnlockProgressBar::OnCreate() {
  // Remembered before any finale can move the icon; ResetForShow puts it back here.
  iconPlace = animatedIconRect->LocalPosition();
  SetVisible(false);
  for (auto* source : Self().AllInChildren<IUnlockProgressBarSource>()) RegisterSource(source);
}

// The bar keeps plain pointers and never removes or deletes them, so a source must live as long as
// the bar uses it.
void UnlockProgressBar::RegisterSource(IUnlockProgressBarSource* source) {
  if (source && std::find(sources.begin(), sources.end(), source) == sources.end()) sources.push_back(source);
}

IUnlockProgressBarSource* UnlockProgressBar::SelectActiveSource() const {
  IUnlockProgressBarSource* best = nullptr;
  // On a tie the one registered first wins: of priorities 2, 5 and 5, the second source is chosen.
  for (auto* source : sources)
    if (source->IsActive() && (!best || source->Priority() > best->Priority())) best = source;
  return best;
}

// Seen or not

void UnlockProgressBar::SetVisible(bool to) {
  // A fade left from the last run would go on lowering the alpha set here.
  fadeOut.Kill();
  visible = to;
  visibilityGroup->alpha = to ? 1 : 0;
  visibilityGroup->blocksTouches = to;
  visibilityGroup->SetInteractable(to);
}

void UnlockProgressBar::Hide() {
  iconAppear.Kill();
  active = nullptr;
  SetVisible(false);
}

void UnlockProgressBar::Collapse() {
  Hide();
  Self().SetActive(false);
}

bool UnlockProgressBar::TryShow(std::function<void()> onAllComplete) {
  // The sources are known as soon as the bar was active once.
  Self().SetActive(true);
  active = SelectActiveSource();
  if (!active) {
    Collapse();
    if (onAllComplete) onAllComplete();
    return false;
  }
  completed = std::move(onAllComplete);
  SetVisible(true);
  ResetForShow();
  // Called after the reset and before the icon and title are read, so the source can still prepare
  // them.
  active->OnSelected();
  PopulateUI();
  StartIconAppear();
  StartFillAnim();
  return true;
}

void UnlockProgressBar::ResetForShow() {
  fillBarRect->SetLocalScale({1, 1, 1});
  animatedIconRect->SetLocalPosition(iconPlace);
  animatedIconRect->SetLocalScale({1, 1, 1});
  for (const auto* source : sources)
    if (Engine::Object* special = source->SpecialContainer()) special->SetActive(source == active);
}

void UnlockProgressBar::PopulateUI() {
  if (const Engine::SpriteRef icon = active->Icon()) animatedIconImage->SetSprite(icon);
  const std::string term = active->TitleTermKey();
  title->Self().SetActive(!term.empty());
  if (!term.empty()) title->SetTerm(term, active->TitleParams());
}

// One step further

void UnlockProgressBar::StartIconAppear() {
  iconAppear.Kill();
  Engine::Sequence sequence;
  // The icon grows from 0 to 1.25 and settles at 1, and the source hears of it after 0.25 + 0.25 +
  // 0.1 = 0.6 seconds. The fill doesn't wait for this.
  sequence.Append(Engine::ScaleTo(*animatedIconRect, 1.25f, 0.25f).From(0).SetEase(Ease::OutBack))
      .Append(Engine::ScaleTo(*animatedIconRect, 1, 0.25f).SetEase(Ease::OutBack))
      .Wait(0.1f)
      .Call([this] {
        if (active) active->OnIconAppeared();
      });
  iconAppear = sequence;
}

void UnlockProgressBar::StartFillAnim() {
  const int from = active->FromStep(), to = active->ToStep();
  fillBar->SetDisplayMode(active->DisplayMode());
  fillBar->Init(active->TotalSteps());
  fillBar->InstantFillBar(from);
  // Without a step forward there is nothing to animate, but the finale still has to run, or the
  // caller would never be told.
  if (from < to)
    fillBar->AnimateFillBar(to, fillDuration, Ease::InSine, [this] { OnFillReached(); });
  else
    OnFillReached();
}

void UnlockProgressBar::OnFillReached() {
  if (!active) return;
  const auto finished = [self = Engine::Ref<UnlockProgressBar>(*this)] {
    if (self) self->OnCompletionFinished();
  };
  active->PlayCompletionSequence({animatedIconRect, fillBarRect}, finished);
}

void UnlockProgressBar::OnCompletionFinished() {
  // Taken out first, so that the callback can start a new run with its own completion. Hide must
  // come before the new fade, because it kills whatever fadeOut holds; from then on IsVisible is
  // false, although the bar can still be read.
  const auto tell = std::exchange(completed, nullptr);
  Hide();
  // The player can still read how far it is.
  fadeOut = Engine::FadeTo(*visibilityGroup, 0, FadeSeconds).From(1).SetDelay(ReadingSeconds);
  if (tell) tell();
}

}  // namespace UI
