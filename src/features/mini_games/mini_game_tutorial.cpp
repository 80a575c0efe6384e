/*
 * Drives the explanation of a mini-game: a text box, a dark veil with a button for taps, and an
 * arrow in the world. The view turns fractions of the screen into canvas units and hands them to
 * the text box, which then shifts itself inside the screen. Hiding the box or the veil is animated
 * and switches the object off only at the end, so showing either again first kills the running
 * tween.
 */
#include "features/mini_games/mini_game_tutorial.h"

#include <algorithm>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(MiniGameTutorialWidget)
COMPONENT(MiniGameTutorialView)
COMPONENT(MiniGameTutorialIndicator)

using Engine::Ease;
using Engine::Vec2;

// The words

void MiniGameTutorialWidget::Show(std::string_view term, Vec2 place, Vec2 size) {
  // A hide that is still running would switch the box off after it has been shown again. The scale
  // is reset because that tween may have left it shrunken.
  hiding.Kill();
  Self().SetActive(true);
  Self().SetLocalScale({1, 1, 1});
  description->SetTerm(std::string(term));
  Self().SetAnchors({}, {});
  // The size comes before the move, since KeepOnScreen measures the box to find its limits.
  Self().SetSize(size);
  MoveTo(place);
}

void MiniGameTutorialWidget::MoveTo(Vec2 place) {
  Self().SetAnchoredPosition(place);
  KeepOnScreen();
}

void MiniGameTutorialWidget::KeepOnScreen() {
  const Engine::Rect box = Self().LocalRect();
  const Vec2 place = Self().AnchoredPosition(), screen = Engine::ScreenCanvas::Get().Size();
  // The low and high values are the edges of the box relative to its position. With edges at -100
  // and 100 on a screen 1000 wide, a position of 30 becomes 100 and 950 becomes 900. The low edge
  // is tested first.
  const auto inside = [](float at, float low, float high, float end) {
    return at + low < 0 ? -low : at + high > end ? end - high : at;
  };
  Self().SetAnchoredPosition(
      {inside(place.x, box.x, box.Max().x, screen.x), inside(place.y, box.y, box.Max().y, screen.y)});
}

void MiniGameTutorialWidget::Hide() {
  if (!Self().IsActive()) return;
  hiding.Kill();
  hiding = Engine::ScaleTo(Self(), 0, 0.15f).SetEase(Ease::OutSine).SetOwner(*this).OnComplete([this] {
    Self().SetActive(false);
  });
}

// The veil

MiniGameTutorialView& MiniGameTutorialView::Of(ScreenId gameplayScreen) {
  return *UIFrame::Instance()->GetScreen(gameplayScreen)->Self().GetInChildren<MiniGameTutorialView>();
}

void MiniGameTutorialView::OnCreate() {
  // The opacity set in the asset is kept before any fade changes it; Darken restores it from here.
  darkenAlpha = darkenBG->color.a;
  Listen(tutorialTapForNextStepButton->Clicked, [this] {
    // The button goes off before the signal, so a listener that calls WaitForTap in response keeps
    // its button.
    tutorialTapForNextStepButton->Self().SetActive(false);
    Engine::Dispatch<Game::MiniGameTapForNextStep>();
  });
  HideAll();
}

void MiniGameTutorialView::Darken(bool on) {
  fading.Kill();
  if (on) {
    darkenBG->Self().SetActive(true);
    darkenBG->color.a = darkenAlpha;
    return;
  }
  // The veil stays active until the fade ends, so IsDark remains true for these 0.15 seconds.
  fading = Engine::FadeTo(*darkenBG, 0, 0.15f).SetEase(Ease::OutSine).SetOwner(*this).OnComplete([this] {
    darkenBG->Self().SetActive(false);
  });
}

bool MiniGameTutorialView::IsDark() const { return darkenBG->Self().IsActive(); }

void MiniGameTutorialView::Describe(std::string_view term, Vec2 viewPoint, Vec2 size) {
  const Vec2 screen = Engine::ScreenCanvas::Get().Size();
  // On a 1000 by 2000 canvas, x = 0.75 becomes 0.25 * 1000 / 2000 = 0.125. PlaceOfWords turns that
  // into 500 + 250 = 750; at a width of 1500 it gives 750 + 250 = 1000, still 250 from the middle.
  described = {(viewPoint.x - 0.5f) * screen.x / screen.y, viewPoint.y};
  descriptionWidget->Show(term, PlaceOfWords(), size);
}

Vec2 MiniGameTutorialView::PlaceOfWords() const {
  const Vec2 screen = Engine::ScreenCanvas::Get().Size();
  return {screen.x / 2 + described.x * screen.y, described.y * screen.y};
}

void MiniGameTutorialView::HideDescription() { descriptionWidget->Hide(); }

void MiniGameTutorialView::WaitForTap() {
  tutorialTapForNextStepButton->Self().SetActive(true);
  tutorialTapForNextStepButton->Self().MoveToFront();
}

void MiniGameTutorialView::HideAll() {
  fading.Kill();
  for (Engine::Object* part :
       {&darkenBG->Self(), &descriptionWidget->Self(), &tutorialTapForNextStepButton->Self()})
    part->SetActive(false);
}

// The arrow

void MiniGameTutorialIndicator::Show(Vec2 world, bool pointsDown) {
  // The arrow swings between the given point and one 0.65 away on the side of its tail: from y = 2
  // up to 2.65 when it points down, down to 1.35 when it points up.
  const float way = pointsDown ? 0.65f : -0.65f;
  Self().SetPosition({world.x, world.y, Self().Position().z});
  Self().SetRotation(pointsDown ? 0 : 180);
  bobbing.Kill();
  bobbing = Engine::MoveTo(Self(), {Engine::Same, world.y + way, Engine::Same}, 0.55f)
                .SetEase(Ease::InOutSine)
                .SetLoops(-1, Engine::Loop::Yoyo);
}

void MiniGameTutorialIndicator::Hide() {
  bobbing.Kill();
  Engine::ScaleTo(Self(), 0, 0.15f).SetEase(Ease::OutSine);
}

}  // namespace UI
