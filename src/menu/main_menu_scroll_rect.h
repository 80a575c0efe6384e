#pragma once

#include <functional>

#include "app/localization_helper.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/motion/tween.h"

namespace UI {

/// The sideways movement of the main menu's row, by the player's finger or by itself.
class MainMenuScrollRect : public Engine::ScrollRect {
 public:
  using Action = std::function<void()>;

  /// Makes room for that many panels, each as large as the view.
  void UpdateContentSize(int menuCount);
  /// To a position from 0, the first panel, to 1, the last. One of the two is called in any case: `fail` when
  /// something else moves the row before it has arrived.
  void MoveToGivenPosition(float target, float seconds, Action success, Action fail, bool withAnimation);
  void Place(float position);
  void Stop();
  float HorizontalPos() const { return Game::LocalizationHelper::InReadingOrder(NormalizedPosition().x); }
  bool IsMoving() const { return move.IsRunning(); }
  /// While the player's input is blocked it only remembers.
  void ChangeScrollEnableState(bool to);

  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnEndDrag(const Engine::PointerEvent& event) override;
  /// The wheel would leave the row between two panels.
  void OnScroll(const Engine::PointerEvent&) override {}

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void TellDragEnded();

  Engine::Tween move;
  int menuCount = 0;
  bool inputBlocked = false, wanted = false, dragTold = false;
  BOOST_DESCRIBE_CLASS(MainMenuScrollRect, (Engine::ScrollRect), (), (), ())
};

}  // namespace UI
