#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

class CustomButtonWithText;

/// Shows the player's id, for letters to the support; a tap copies it.
class UserIdHelper : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  Engine::Ref<CustomButtonWithText> userIdTextButton;
  /// What is said then.
  std::string userIdCopiedMessage;
  BOOST_DESCRIBE_CLASS(UserIdHelper, (), (), (), (userIdTextButton, userIdCopiedMessage))
};

}  // namespace UI
