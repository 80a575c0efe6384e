#pragma once

#include "menu/floating/floating_button_layout_handler.h"
#include "ui/frame/menu_component_slide_animatable.h"

namespace UI {

class MenuLayoutController;

/// The buttons that float at both sides of the home panel: finds them in the two columns, gives each its provider
/// and shows what is running. A new button is a child of one of the columns; nothing else has to know about it.
class FloatingButtonController : public Engine::Component, public IMenuComponentSlideAnimatable {
 public:
  void RefreshAllButtons();
  /// Both columns come in from the sides.
  Engine::Tween Slide() override;

 protected:
  void OnCreate() override;

 private:
  void DiscoverButtons(Engine::Object& container, FloatingButtonSide side);
  void Connect(const FloatingButtonRegistry::Entry& entry);
  void OnButtonDestroyed(CustomFloatingButton* button);
  void ReadPriorities();
  void OnProviderDataChanged(FloatingButtonType type);
  /// Features that unlock soon, in places that are free.
  void Foreshadow();
  void NotifyMenuLayout();
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  /// One after the other moves a little, again and again.
  Engine::Task<> IdleLoop();
  std::vector<Engine::Ref<CustomFloatingButton>> VisibleButtons() const;

  Engine::Ref<Engine::Object> leftContainer, rightContainer;
  Engine::Ref<MenuLayoutController> menuLayoutController;
  float initialDelay = 3, delayBetweenButtons = 0.6f, cycleDelay = 5;

  FloatingButtonRegistry registry;
  FloatingButtonPriorityMap priorities;
  FloatingButtonLayoutHandler layout{registry, priorities};
  Engine::Routine idle;
  Engine::Tween slide;
  BOOST_DESCRIBE_CLASS(FloatingButtonController, (), (), (),
                       (leftContainer, rightContainer, menuLayoutController, initialDelay, delayBetweenButtons,
                        cycleDelay))
};

}  // namespace UI
