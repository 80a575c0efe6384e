/*
 * Chooses the main menu's selected panel and moves the row to it. Drags, navigation signals and a
 * change of language all end in ReArrangeScrolls, which turns the last scroll value into an index,
 * announces a new selection and starts the move. Scroll values run from 0 to 1 in reading order,
 * and the scroll rect turns them into positions. Initialize must come first, since with no panels
 * counted the navigation does nothing.
 */
#include "menu/main_menu_scroll_layer.h"

#include <algorithm>
#include <cmath>

#include "app/signals.h"
#include "engine/data/register.h"
#include "menu/main_menu_scroll_rect.h"
#include "menu/menu_signals.h"

namespace UI {

COMPONENT(MainMenuScrollLayer)

using Engine::Dispatch;

namespace {

constexpr float MoveSeconds = 0.5f;
/// In widths of the screen a second.
constexpr float FlickSpeed = 0.66f;

}  // namespace

void MainMenuScrollLayer::OnCreate() {
  Listen<MainMenuScrollRectScrollValueChanged>([this](float x) {
    scrollLastXValue = x;
    Dispatch<MainMenuScrollValueChangedSignal>(x);
  });
  Listen<MainMenuScrollRectDragBegin>([this] {
    menuScrollRect->Stop();
    canAcceptScrollMoves = true;
  });
  Listen<MainMenuScrollRectDragEnded>(&MainMenuScrollLayer::OnDragEnded);
  Listen<NavigationMenuItemClickedSignal>([this](int index) { NavigateTo(index, true); });
  Listen<NavigateAfterTopPanelClicked>([this](int index) { NavigateTo(index, true); });
  Listen<NavigateInstant>([this](int index) { NavigateTo(index, false); });
  Listen<AppStateChanged>(&MainMenuScrollLayer::OnAppStateChanged);
  // Where one reads from the right, the first panel is there.
  Listen<Engine::LocalizationUpdated>([this] {
    // The panels are laid out again before the row is placed, because both depend on the reading
    // direction.
    menuScrollRect->UpdateContentSize(menuCount);
    NavigateTo(selectedIndex, false);
  });
}

void MainMenuScrollLayer::Initialize(int count, int selected) {
  menuCount = count;
  selectedIndex = std::clamp(selected, 0, std::max(count - 1, 0));
  menuScrollRect->UpdateContentSize(count);
  // Told here because the NavigateTo that follows finds the index unchanged and wouldn't announce
  // it.
  Dispatch<MainMenuSelectedIndexChangedSignal>(selectedIndex, false);
  NavigateTo(selectedIndex, false);
}

void MainMenuScrollLayer::OnAppStateChanged(AppState, AppState now) {
  menuScrollRect->ChangeScrollEnableState(now == AppState::Menu);
  if (backgroundImage) backgroundImage->SetActive(now == AppState::Menu);
}

void MainMenuScrollLayer::OnRectChanged() {
  // Another width of the window: the selected panel stays in view, and doesn't spring back from where it was.
  if (menuCount < 1 || menuScrollRect->IsMoving() || menuScrollRect->IsDragged()) return;
  menuScrollRect->StopMovement();
  menuScrollRect->Place(GetScrollValueForSelectionIndex(selectedIndex));
}

void MainMenuScrollLayer::OnDragEnded(float velocity) {
  // While the row is moving by itself the flag is false, and the end of a drag is ignored. The
  // start of a drag sets it again.
  if (!canAcceptScrollMoves) return;
  scrollVelocityX = velocity;
  ApplyFlick();
  ReArrangeScrolls(false, true);
}

void MainMenuScrollLayer::NavigateTo(int index, bool withAnimation) {
  if (menuCount < 1) return;
  scrollVelocityX = 0;
  // The panel's exact value makes ReArrangeScrolls arrive at this index. Its loop also keeps the
  // result in range: index 9 of 5 panels ends at 4, a negative one at 0.
  scrollLastXValue = GetScrollValueForSelectionIndex(index);
  ReArrangeScrolls(true, withAnimation);
}

void MainMenuScrollLayer::ApplyFlick() {
  // On a layer 1000 units wide, a drag slower than 660 units a second isn't a flick. A flick
  // beyond either end changes nothing, and the nearest panel is taken.
  if (std::abs(scrollVelocityX) < FlickSpeed * Self().Size().x) return;
  const int next = selectedIndex + (scrollVelocityX > 0 ? 1 : -1);
  if (next >= 0 && next < menuCount) scrollLastXValue = GetScrollValueForSelectionIndex(next);
}

void MainMenuScrollLayer::ReArrangeScrolls(bool withButton, bool withAnimation) {
  // The fail callback of a move cut short sets the flag to true, so the old move is stopped before
  // the flag is cleared.
  menuScrollRect->Stop();
  canAcceptScrollMoves = false;
  const int before = selectedIndex;
  const float step = Step();
  selectedIndex = 0;
  // Counts up past each halfway point. With 5 panels the step is 0.25, so a value of 0.4 passes
  // 0.125 and 0.375 but not 0.625, and gives index 2, whose target is 0.5.
  while (selectedIndex < menuCount - 1 && scrollLastXValue >= (static_cast<float>(selectedIndex) + 0.5f) * step)
    ++selectedIndex;
  const float target = GetScrollValueForSelectionIndex(selectedIndex);
  if (selectedIndex != before) Dispatch<MainMenuSelectedIndexChangedSignal>(selectedIndex, withButton);

  // A row already in place still makes a move, of one sixtieth of a second, so that
  // MainMenuScrollingCompleted is sent and the panels can stop drawing.
  const bool isThere = std::abs(target - menuScrollRect->HorizontalPos()) <= 0.001f;
  menuScrollRect->MoveToGivenPosition(
      target, isThere ? 1 / 60.f : MoveSeconds,
      [this] {
        canAcceptScrollMoves = true;
        Dispatch<MainMenuScrollingCompleted>();
      },
      [this] { canAcceptScrollMoves = true; }, withAnimation);
}

}  // namespace UI
