/*
 * Lays the menu's panels side by side, moves the row on request and reports what the player's
 * finger does to it. Positions go in and out in reading order from 0 to 1, and only the layout and
 * placing deal with left and right. UpdateContentSize has to run before Place, which uses the
 * panel count. A drag or an animated move is framed by a begin and an end signal for any action,
 * and only a drag sends the signals of its own as well.
 */
#include "menu/main_menu_scroll_rect.h"

#include <memory>
#include <utility>

#include "app/signals.h"
#include "engine/data/register.h"
#include "menu/menu_signals.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(MainMenuScrollRect)

using Engine::Dispatch;

void MainMenuScrollRect::OnCreate() {
  // Off until ChangeScrollEnableState asks for it. The wish and the block are kept apart, so
  // lifting a block doesn't enable a rect nobody wanted enabled.
  SetEnabled(false);
  Listen(ValueChanged, [this] { Dispatch<MainMenuScrollRectScrollValueChanged>(HorizontalPos()); });
  Listen<BlockUserInputStatusChanged>([this](bool blocked) {
    inputBlocked = blocked;
    SetEnabled(wanted && !blocked);
  });
}

void MainMenuScrollRect::ChangeScrollEnableState(bool to) {
  wanted = to;
  SetEnabled(wanted && !inputBlocked);
}

void MainMenuScrollRect::UpdateContentSize(int count) {
  menuCount = count;
  Engine::Object* row = Content();
  if (!row || count < 1) return;
  row->SetPivot({0, 0.5f});
  // The row becomes as many viewports wide as there are panels, and each panel fills one share of
  // it. Read from the right, child 0 of 5 gets place 4 and the anchors 0.8 to 1.
  row->SetAnchors({0, 0}, {static_cast<float>(count), 1});
  row->SetSizeDelta({0, 0});
  for (int i = 0; const auto& panel : row->Children()) {
    const int place = Game::LocalizationHelper::IsRTL() ? count - 1 - i : i;
    panel->SetAnchors({static_cast<float>(place) / count, 0}, {static_cast<float>(place + 1) / count, 1});
    panel->SetSizeDelta({0, 0});
    panel->SetAnchoredPosition({0, 0});
    ++i;
  }
}

// Moving by itself

void MainMenuScrollRect::Place(float position) {
  const float fromLeft = Game::LocalizationHelper::InReadingOrder(position);
  // The row moves left to show what lies further right. Position 0.5 of 5 panels, with a viewport
  // 1000 wide and reading from the left, puts it at -2000.
  SetContentPosition({-fromLeft * static_cast<float>(menuCount - 1) * Viewport().Size().x, 0});
}

void MainMenuScrollRect::MoveToGivenPosition(float target, float seconds, Action success, Action fail,
                                             bool withAnimation) {
  // A jump reports its value itself and calls success before returning. It sends no begin or end
  // signal and never calls fail.
  if (!withAnimation) {
    Place(target);
    Dispatch<MainMenuScrollRectScrollValueChanged>(target);
    return success();
  }
  Dispatch<MainMenuScrollRectDragBeginByAnyAction>();
  // Shared by the two handlers below: OnComplete marks an arrival, and OnEnd reads the mark to
  // choose between success and fail. The end signal follows either way.
  const auto arrived = std::make_shared<bool>(false);
  move = Engine::Animate(
      *this, [this] { return static_cast<double>(HorizontalPos()); }, target, seconds,
      [this](double position) {
        Place(static_cast<float>(position));
        // Else the view tells it.
        if (!IsEnabled()) Dispatch<MainMenuScrollRectScrollValueChanged>(static_cast<float>(position));
      });
  move.OnComplete([arrived] { *arrived = true; });
  move.OnEnd([arrived, success = std::move(success), fail = std::move(fail)] {
    *arrived ? success() : fail();
    Dispatch<MainMenuScrollRectDragEndByAnyAction>();
  });
}

void MainMenuScrollRect::Stop() {
  move.Kill();
  StopMovement();
}

// The player's finger

void MainMenuScrollRect::OnBeginDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnBeginDrag(event);
  // The base may not have taken up the drag, and then nothing is told and a running move goes on.
  if (!IsDragged()) return;
  move.Kill();
  dragTold = true;
  Dispatch<MainMenuScrollRectDragBegin>();
  Dispatch<MainMenuScrollRectDragBeginByAnyAction>();
}

void MainMenuScrollRect::OnEndDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnEndDrag(event);
  TellDragEnded();
}

void MainMenuScrollRect::OnDisable() {
  ScrollRect::OnDisable();
  // Whoever blocks the finger in the middle of a drag leaves the row between two panels.
  TellDragEnded();
}

void MainMenuScrollRect::TellDragEnded() {
  // The end of a drag and the disabling of the rect both lead here. Clearing the mark while
  // reading it sends one end for each begin, and none without a begin.
  if (!std::exchange(dragTold, false)) return;
  // Makes a positive speed mean towards the last panel. Reading from the left, the row then moves
  // left, so a velocity of -800 is told as 800.
  Dispatch<MainMenuScrollRectDragEnded>(Game::LocalizationHelper::IsRTL() ? velocity.x : -velocity.x);
  Dispatch<MainMenuScrollRectDragEndByAnyAction>();
}

}  // namespace UI
