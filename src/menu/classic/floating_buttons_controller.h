#pragma once

#include "menu/floating/floating_button_layout_handler.h"

namespace UI {

/// The classic family's places on a home panel: each child is a group of buttons. All that run are seen, where
/// their template has put them; the next ones to unlock are announced, and the others move one after the other.
///
/// `FloatingButtonController` is the newer one, with columns that have room for some.
class FloatingButtonsController : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnRemoteConfigLoaded();
  void OnProviderDataChanged(FloatingButtonType type);
  static void UpdateFloatingButton(const FloatingButtonRegistry::Entry& entry);
  void HandleForeShadowing();
  Engine::Task<> PlayContentAnimations();

  /// In the order of the groups.
  FloatingButtonRegistry registry;
  std::vector<Engine::Ref<CustomFloatingButton>> foreShadowed;
  Engine::Routine animating;
  BOOST_DESCRIBE_CLASS(FloatingButtonsController, (), (), (), ())
};

}  // namespace UI
