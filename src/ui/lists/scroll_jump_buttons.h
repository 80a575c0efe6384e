#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
}

namespace UI {

class CustomButton;
class RecyclingScrollView;

/// Two buttons that come while a list moves, and go a while after it rests. They lead to the selected entry when it
/// lies on their side, else to that end of the list.
class ScrollJumpButtons : public Engine::Component {
 public:
  void Bind(RecyclingScrollView& list);
  void SetSelectedIndexProvider(std::function<int()> provider) { selectedIndex = std::move(provider); }

  // The list tells these.
  void OnScrollStarted();
  void OnScrollSettled();

 protected:
  void OnCreate() override;
  void OnEnable() override { HideAtOnce(); }
  void OnDisable() override { HideAtOnce(); }

 private:
  /// What fades with its button.
  struct Side {
    Engine::Ref<Engine::CanvasGroup> group;
    Engine::Tween hiding;
  };

  void Show(Side& side);
  /// After so many seconds.
  void Hide(Side& side, float delay);
  void HideAtOnce();
  void Jump(bool up);

  Engine::Ref<CustomButton> topButton, bottomButton;
  Engine::Ref<Engine::CanvasGroup> topGroup, bottomGroup;
  float hideDelay = 1.5f, fadeOutDuration = 0.25f;
  float scrollPixelsPerSecond = 2000;

  Side top, bottom;
  Engine::Ref<RecyclingScrollView> list;
  std::function<int()> selectedIndex;
  BOOST_DESCRIBE_CLASS(ScrollJumpButtons, (), (), (),
                       (topButton, bottomButton, topGroup, bottomGroup, hideDelay, fadeOutDuration,
                        scrollPixelsPerSecond))
};

}  // namespace UI
