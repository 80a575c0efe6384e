#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;

/// Something short that the player is told in passing. Shown anew, it begins anew.
class MiniGameNotice : public Engine::Component {
 public:
  void Show();
  void Hide();

 private:
  Engine::Ref<Engine::CanvasGroup> canvasGroup;
  Engine::Tween appearance;
  BOOST_DESCRIBE_CLASS(MiniGameNotice, (), (), (), (canvasGroup))
};

/// The player's tickets, in the screen or in the world. Follows `MiniGameVisualTicketAmountChanged`, and jumps when
/// there are none.
class MiniGameTicketCounter : public Engine::Component {
 public:
  void Jump();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Text> ticketCountText;
  /// What jumps; without one, the counter's own object.
  Engine::Ref<Engine::Object> body;
  Engine::Tween jump;
  BOOST_DESCRIBE_CLASS(MiniGameTicketCounter, (), (), (), (ticketCountText, body))
};

/// At the end of a cycle: first the praise, then the way out, which is a tap anywhere.
class MiniGameFarewell : public Engine::Component {
 public:
  void ShowCongratulation();
  /// After so many seconds, in which everybody looks at something else.
  void ShowWayOut(float delay);
  void Hide();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Object> congratsText, tapToContinueText;
  Engine::Ref<CustomButton> tapToContinueButton;
  Engine::Tween praise, wayOut;
  BOOST_DESCRIBE_CLASS(MiniGameFarewell, (), (), (), (congratsText, tapToContinueText, tapToContinueButton))
};

}  // namespace UI
