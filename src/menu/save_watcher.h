#pragma once

#include "engine/core/component.h"
#include "engine/core/task.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

/// What can be wrong with the saved game. The texts are called so too.
NAMED_ENUM(SaveTrouble, None, NotKept, Lost, Gone)

struct SaveTroublePopupProperties : WindowProperties {
  explicit SaveTroublePopupProperties(SaveTrouble trouble = SaveTrouble::None) : trouble(trouble) {}
  SaveTrouble trouble;
};

/// Tells the player in plain words what is wrong; the log says why.
class SaveTroublePopup : public PopupBase<SaveTroublePopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;

 private:
  Engine::Ref<Engine::Text> title, message;
  Engine::Ref<CustomButton> continueButton;
  BOOST_DESCRIBE_CLASS(SaveTroublePopup, (PopupScreen), (), (), (title, message, continueButton))
};

/// Whenever the player comes to the menu, everything is brought to the device for good. When that can't be done, or
/// when something was lost before, the player hears of it once.
class SaveWatcher : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(SaveWatcher, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  Engine::Task<> Look(bool isMenu);
};

}  // namespace UI
