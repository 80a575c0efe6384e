/*
 * Darkens the screen around the objects of a tutorial step, with a hole over each of them and the
 * arrow and words placed by the first. Signals open and close the popup; setting the properties
 * lays everything out, opening starts the fade and the timers, and every late update moves the
 * holes after their objects. `targets[i]` belongs to `holes[i]`, and spare holes past the end of
 * `targets` lie inactive until a later step needs them. The step's callback is taken over on
 * opening and called once, when the out transition finishes or the application quits.
 */
#include "ui/frame/tutorial_popup.h"

#include <algorithm>

#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/mask.h"
#include "engine/canvas/text.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "ui/frame/in_reach.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/tutorial_popup_properties.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/frame/unmask_button.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/ui_anchored_position_yoyo_animation.h"

namespace UI {

COMPONENT(TutorialPopup)

namespace {

/// Around the words.
constexpr float Gap = 24;

const Answers<Game::RequestShowTutorial> shown([](const std::shared_ptr<TutorialPopupProperties>& properties) {
  OpenScreen(ScreenId::TutorialPopup, properties);
});
const Answers<Game::RequestHideTutorial> hidden([] { UIFrame::Instance()->CloseWindow(ScreenId::TutorialPopup); });

/// In the space of `outer`.
Engine::Rect RectWithin(const Engine::Object& outer, const Engine::Object& inner) {
  // Only two opposite corners are mapped, which suffices while neither object is turned against
  // the other.
  const Engine::Transform2D across = outer.ToWorld().Inverse() * inner.ToWorld();
  const Engine::Rect own = inner.LocalRect();
  const Engine::Vec2 from = across.Apply(own.Min()), to = across.Apply(own.Max());
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

Engine::Vec3 PlaceIn(const Engine::Object& outer, const Engine::Object& inner) {
  return Engine::Vec2(outer.ToWorld().Inverse().Apply(inner.Position()));
}

bool CanBeTapped(const Engine::Object& target) {
  if (!target.IsActiveInTree()) return false;
  // Without a button of its own the light over it takes the touch.
  return !Engine::Canvas::Of(target) || target.AllInChildren<Engine::Button>(false).empty() || IsInReach(target);
}

}  // namespace

using Engine::Object;

void TutorialPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(bgButton->Clicked, [this] { UI_Close(); });
  Listen(descriptionButton->Clicked, [this] { UI_Close(); });
  // Quitting ends the step too, so whoever waits for its callback still gets it.
  Listen<Engine::ApplicationQuit>(&TutorialPopup::OnClosed);
  bgTargetAlphaValue = bgImage->color.a;
}

// What shines through

void TutorialPopup::OnPropertiesSet() {
  if (IsSeenAgain()) return;
  // The words' distance is measured from `pointedAt`, so the holes have to be placed before the
  // custom values.
  PlaceHoles();
  descriptionRT->SetActive(false);
  if (Properties().UseCustomValues) PlaceCustomValues();
}

void TutorialPopup::PlaceHoles() {
  for (Engine::Connection& click : std::exchange(clicks, {})) click.Disconnect();
  for (const auto& hole : holes) hole->Self().SetActive(false);
  targets.clear();
  pointedAt = {};
  // Counts only entries whose object exists: for A, empty, B the holes 0 and 1 go to A and B, in
  // step with `targets`.
  std::size_t used = 0;
  for (const TutorialPopupTransformData& data : Properties().TutorialPopupTransformDatas) {
    if (!data.RectTransform) continue;
    if (used == holes.size()) holes.emplace_back(unmaskButton.Build<UnmaskButton>(&bgImage->Self(), false));
    UnmaskButton& hole = *holes[used];
    hole.Cover(*data.RectTransform, data.scaleFactor, data.positionPadding);
    // Taken after `Cover` has placed the hole: with the hole at x 110 and its object at 100 the
    // offset is 10, and once the object is at 130 the hole goes to 140.
    targets.emplace_back(*data.RectTransform,
                         hole.Self().LocalPosition() - PlaceIn(*hole.Self().Parent(), *data.RectTransform));
    ListenTo(hole, *data.RectTransform);
    hole.Self().SetActive(true);
    if (used++ > 0) continue;
    pointedAt = Engine::ScreenCanvas::Get().MiddleOf(hole.Self());
    PlaceArrowByItself(hole, *data.RectTransform);
  }
}

void TutorialPopup::FollowTargets() {
  for (std::size_t i = 0; i < targets.size(); ++i) {
    auto& [target, place] = targets[i];
    Object& hole = holes[i]->Self();
    if (!target) continue;
    if (isResized) hole.SetSize(target->Size());
    hole.SetLocalPosition(PlaceIn(*hole.Parent(), *target) + place);
  }
  const Engine::Vec2 now =
      targets.empty() ? pointedAt : Engine::ScreenCanvas::Get().MiddleOf(holes.front()->Self());
  // The flag is cleared on every pass. After a resize the rest runs even if nothing moved, because
  // the words' limits depend on the screen's size.
  if (!std::exchange(isResized, false) && now == pointedAt) return;
  const Engine::Vec2 way = now - std::exchange(pointedAt, now);
  if (!Properties().ArrowCustomParent) arrow->MoveEnds(way);
  if (descriptionRT->IsActive()) PlaceWords();
}

void TutorialPopup::ListenTo(UnmaskButton& hole, const Object& target) {
  const auto clicked = [this] { OnHighlightClicked(); };
  const auto buttons = target.AllInChildren<Engine::Button>(false);
  for (auto* button : buttons) clicks.push_back(Listen(button->Clicked, clicked));
  // A picture that lets touches through stands for something behind it, which takes them itself. Where a touch
  // anywhere goes on, it is only looked at, and touching it goes on too.
  const auto* graphic = target.Get<Engine::Graphic>();
  const bool canCancelHere = Properties().Cancelable;
  const bool passes = !buttons.empty() || (graphic && !graphic->blocksTouches && !canCancelHere);
  hole.UnmaskImage().blocksTouches = !passes;
  if (!passes)
    clicks.push_back(Listen(hole.Button().Clicked, [this, canCancelHere] {
      // With `Cancelable` and a delay of 2 seconds, a touch on the hole does nothing after 1
      // second and ends the step after 3. Without `Cancelable` it ends the step at any time.
      if (canCancel || !canCancelHere) OnHighlightClicked();
    }));
}

void TutorialPopup::OnHighlightClicked() {
  // Disconnected before closing, so that further taps while the popup goes out aren't answered
  // again.
  for (Engine::Connection& click : std::exchange(clicks, {})) click.Disconnect();
  UI_Close();
}

// Arrow and words

void TutorialPopup::PlaceArrowByItself(const UnmaskButton& anchor, const Object& target) {
  const Object& hole = anchor.Self();
  const Engine::Vec2 place = Engine::ScreenCanvas::Get().MiddleOf(hole);
  // Keeps clear by the offset, half the object's height and the arrow's own height. An object 100
  // high at y -200 and an arrow 80 high give 70 + 50 + 80 = 200, so the arrow runs from 0 to -40
  // and points down; at y 200 it runs from 0 to 40, turned round.
  const float away = arrowYOffset + target.Size().y / 2 + arrow->Self().Size().y;
  // Over what lies in the lower half, and below what lies in the upper one.
  const float side = place.y < 0 ? 1.f : -1.f;
  const float start = place.y + side * away;
  arrow->SetEnds({place.x, start}, {place.x, start - side * arrowYDiff});
  arrow->Self().SetRotation(side > 0 ? 0 : 180);
}

void TutorialPopup::PlaceCustomValues() {
  const TutorialPopupProperties& asked = Properties();
  descriptionText->SetText(asked.Description);
  descriptionRT->SetActive(!asked.Description.empty());
  descriptionRT->SetSize({asked.CustomDescriptionWidth.value_or(descriptionWidth), descriptionRT->Size().y});
  // Kept as a distance: words asked for at y 200 with the object at 50 are 150 away, and go to 230
  // when it moves to 80.
  wordsAway = asked.CustomDescriptionYPosition.value_or(descriptionYOffset) - pointedAt.y;
  PlaceWords();

  Object& pointer = arrow->Self();
  pointer.SetActive(asked.ArrowEnabled);
  if (!asked.ArrowEnabled) return;
  arrow->SetEnds({asked.CustomArrowPositionStartX, asked.CustomArrowPositionStartY},
                 {asked.CustomArrowPositionEndX, asked.CustomArrowPositionEndY});
  pointer.SetRotation(asked.CustomArrowAngle);
  if (asked.ArrowCustomParent) pointer.SetParent(asked.ArrowCustomParent.Get(), true);
}

void TutorialPopup::PlaceWords() {
  // How far the centre may go up or down: a screen 1920 high and words 200 high give 860 - 24 =
  // 836. `std::clamp` needs this not to be negative.
  const float highest = (Engine::ScreenCanvas::Get().Size().y - descriptionRT->Size().y) / 2 - Gap;
  descriptionRT->SetAnchoredPosition({Properties().CustomDescriptionXPosition.value_or(descriptionXOffset),
                                      std::clamp(pointedAt.y + wordsAway, -highest, highest)});
  MoveWordsOffHoles();
}

void TutorialPopup::MoveWordsOffHoles() {
  const Object& words = *descriptionRT;
  const Engine::Vec2 reach = words.Size() / 2;
  const float lowest = Self().LocalRect().Min().y + reach.y;
  // Where there is little room, they keep off what the arrow points at.
  for (std::size_t i = targets.size(); i-- > 0;) {
    const Engine::Rect open = RectWithin(Self(), holes[i]->Self());
    const Engine::Vec2 place = words.AnchoredPosition(), away = place - open.Center();
    const float needed = reach.y + open.height / 2;
    if (std::abs(away.x) >= reach.x + open.width / 2 || std::abs(away.y) >= needed) continue;
    // Below comes first: words 200 high over a hole from y 100 to 200 go to 100 - 24 - 100 = -24.
    // If that passes the lower edge they go above, here to 200 + 24 + 100 = 324.
    const float below = open.Min().y - Gap - reach.y;
    descriptionRT->SetAnchoredPosition({place.x, below >= lowest ? below : open.Max().y + Gap + reach.y});
  }
}

// Open and closed

void TutorialPopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  PopupBase::On_UIOpen();
  // Only now the frame listens too, and has done its part when this is called.
  Listen(OutTransitionFinished, &TutorialPopup::OnClosed);
  const TutorialPopupProperties& asked = Properties();
  // Not before: a step that was still on its way out has ended only now.
  onClose = asked.OnClose;
  if (asked.AutoCloseTimer >= 0)
    autoClose = Engine::CallLater(asked.AutoCloseTimer, [this] { UI_Close(); }, {.unscaled = true, .owner = this});
  if (asked.DisableOpenAnimation)
    bgImage->color.a = bgTargetAlphaValue;
  else
    Engine::FadeTo(*bgImage, bgTargetAlphaValue, 0.3f).From(0);
  openMaskDelay = Engine::CallLater(0.1, [this] { OpenHolesWide(); }, {.owner = this});
  // Set either way, so that leave given in an earlier step doesn't last into this one.
  AllowCancel(asked.Cancelable && asked.CancelableDelay <= 0);
  if (asked.Cancelable && asked.CancelableDelay > 0)
    cancelableDelay =
        Engine::CallLater(asked.CancelableDelay, [this] { AllowCancel(true); }, {.unscaled = true, .owner = this});
}

void TutorialPopup::OpenHolesWide() {
  std::size_t hole = 0;
  for (const TutorialPopupTransformData& data : Properties().TutorialPopupTransformDatas) {
    if (!data.RectTransform || hole == holes.size()) continue;
    Object& opening = holes[hole++]->Self();
    opening.SetLocalScale(opening.LocalScale() * data.scaleFactor);
  }
}

void TutorialPopup::AllowCancel(bool to) {
  canCancel = to;
  SetClosable(to);
}

void TutorialPopup::SetClosable(bool to) {
  for (const auto& button : {bgButton, descriptionButton}) button->SetInteractable(to);
}

void TutorialPopup::GoBack() {
  if (canCancel) UI_Close();
}

void TutorialPopup::OnUpdate() {
  // Judged anew as each touch begins, so the buttons are unlocked or locked before its click
  // comes.
  if (!canCancel && Engine::Input::IsTouchBeginning()) SetClosable(IsPointingAtNothing());
}

bool TutorialPopup::IsPointingAtNothing() const {
  // An object that is gone counts as one that can't be tapped. With no objects at all the answer
  // is no, so such a step stays locked.
  return !targets.empty() && std::none_of(targets.begin(), targets.end(),
                                          [](const auto& lit) { return lit.first && CanBeTapped(*lit.first); });
}

void TutorialPopup::WhileHiding() {
  PopupBase::WhileHiding();
  // A timer left running would close or unlock whichever step is shown next.
  for (const auto& call : {openMaskDelay, autoClose, cancelableDelay}) call.Cancel();
  for (Engine::Connection& click : std::exchange(clicks, {})) click.Disconnect();
  arrow->Self().SetParent(&Self());
}

void TutorialPopup::OnClosed() {
  // Emptied before the call: the callback may open the next step, which sets a new `onClose`, and
  // a second call finds nothing.
  if (const auto call = std::exchange(onClose, nullptr)) call();
}

}  // namespace UI
