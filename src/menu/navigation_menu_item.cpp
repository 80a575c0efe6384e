/*
 * Shows one panel's button in its two states, selected or at rest, and keeps the marks in step
 * with them. The setters store a flag and let ShowMarks work out what is seen, so they can come in
 * any order. Init fills the button and puts it at rest, and a click only sends a signal with the
 * index; selecting is left to whoever hears it.
 */
#include "menu/navigation_menu_item.h"

#include "app/screen_id.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "menu/menu_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/notifier_widget.h"

namespace UI {

RECORD(NavigationMenuItemMeta)
COMPONENT(NavigationMenuItem)

namespace {
constexpr float MoveSeconds = 0.3f;
}

void NavigationMenuItem::Init(const NavigationMenuItemMeta& meta, int index) {
  icon->SetSprite(meta.selectedSprite);
  titleText->SetTerm(meta.title);
  if (meta.markSprite) notifierWidget->Get<Engine::Image>()->SetSprite(meta.markSprite);
  // Only what can be taken for nothing moves.
  notifierWidget->Get<NotifierWidget>()->SetEnabled(!meta.markSprite);
  MoveIcon(restHeight, 1, false);
  Listen(button->Clicked, [index] { Engine::Dispatch<NavigationMenuItemClickedSignal>(index); });
}

void NavigationMenuItem::SetSelected(float iconScale, float iconHeight, bool withAnimation) {
  isSelected = true;
  ShowMarks();
  titleText->SetStyle(selectedTitleStyle);
  MoveIcon(iconHeight, iconScale, withAnimation);
}

void NavigationMenuItem::SetDeselected() {
  isSelected = false;
  ShowMarks();
  titleText->SetStyle(titleStyle);
  MoveIcon(restHeight, 1, true);
}

void NavigationMenuItem::SetNotify(bool to) {
  isNotify = to;
  ShowMarks();
}

void NavigationMenuItem::SetHighlight(bool to) {
  isHighlighted = to;
  ShowMarks();
}

void NavigationMenuItem::SetLocked(bool to) {
  if (lock) lock->SetActive(to);
}

void NavigationMenuItem::ShowMarks() {
  // A highlight also shows the notifier, and selecting hides both without forgetting the flags, so
  // they are seen again after SetDeselected.
  notifierWidget->SetActive((isNotify || isHighlighted) && !isSelected);
  if (highlight) highlight->SetActive(isHighlighted && !isSelected);
}

void NavigationMenuItem::MoveIcon(float height, float scale, bool withAnimation) {
  // A quick change of panels can come within the 0.3 seconds; two movements would pull the same
  // icon to different heights.
  movement.Kill();
  Engine::Object& root = *iconRoot;
  const Engine::Vec2 place{root.AnchoredPosition().x, height};
  if (!withAnimation) {
    root.SetAnchoredPosition(place);
    root.SetLocalScale({scale, scale, 1});
    return;
  }
  movement = Engine::Sequence();
  movement.Append(Engine::AnchorTo(root, place, MoveSeconds)).Join(Engine::ScaleTo(root, scale, MoveSeconds));
}

}  // namespace UI
