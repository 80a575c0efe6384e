#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/canvas/selectable.h"
#include "engine/core/event.h"

namespace UI {

/// What looks like one thing is one button: whoever touches this picture presses the first of its buttons that is
/// there. For cards, rows and chests with a smaller button in or below them.
class TouchesFor : public Engine::Component,
                   public Engine::IPointerDown,
                   public Engine::IPointerUp,
                   public Engine::IPointerEnter,
                   public Engine::IPointerExit,
                   public Engine::IPointerClick {
 public:
  /// A tap while none is there.
  Engine::Event<> TappedInVain;

  void OnPointerDown(const Engine::PointerEvent& event) override;
  void OnPointerUp(const Engine::PointerEvent& event) override;
  void OnPointerEnter(const Engine::PointerEvent& event) override;
  void OnPointerExit(const Engine::PointerEvent& event) override;
  void OnPointerClick(const Engine::PointerEvent& event) override;

 private:
  Engine::Selectable* Current() const;

  std::vector<Engine::Ref<Engine::Selectable>> buttons;
  BOOST_DESCRIBE_CLASS(TouchesFor, (), (), (), (buttons))
};

}  // namespace UI
