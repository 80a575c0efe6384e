#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/object.h"

namespace UI {

class CustomButton;

/// A panel with small print that opens over its own screen, and closes by its button or a tap beside it. The game
/// itself doesn't use it.
class Privacy_CopyrightPopup : public Engine::Component {
 public:
  void Open() { Self().SetActive(true); }
  void Close() { Self().SetActive(false); }

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> closeButton, closingBGButton;
  BOOST_DESCRIBE_CLASS(Privacy_CopyrightPopup, (), (), (), (closeButton, closingBGButton))
};

}  // namespace UI
