#pragma once

#include "menu/floating/floating_button_layout_handler.h"

namespace UI {

class MenuLayoutController;

/// The buttons that float at both sides of the home panel: finds them in the two columns, gives each its provider
/// and shows what is running. A new button is a child of one of the columns; nothing else has to know about it.
class FloatingButtonController : public Engine::Component {
 public:
  void RefreshAllButtons();

 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void DiscoverButtons(Engine::Object& container, FloatingButtonSide side);
  void ReadPriorities();
  void OnProviderDataChanged(FloatingButtonType type);
  /// Features that unlock soon, in places that are free.
  void Foreshadow();
  void NotifyMenuLayout();
  /// One after the other moves a little, again and again.
  Engine::Task<> IdleLoop();

  Engine::Ref<Engine::Object> leftContainer, rightContainer;
  Engine::Ref<MenuLayoutController> menuLayoutController;
  float initialDelay = 3, delayBetweenButtons = 0.6f, cycleDelay = 5;

  FloatingButtonRegistry registry;
  FloatingButtonPriorityMap priorities;
  FloatingButtonLayoutHandler layout{registry, priorities};
  BOOST_DESCRIBE_CLASS(FloatingButtonController, (), (), (),
                       (leftContainer, rightContainer, menuLayoutController, initialDelay, delayBetweenButtons,
                        cycleDelay))
};

}  // namespace UI
