#pragma once

#include "level/level_popup_properties.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// Introduces a booster that can be used from now on.
class BoosterUnlockedPopup : public PopupBase<BoosterUnlockedPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Image> boosterImage;
  Engine::Ref<CustomButton> claimedButton;
  Engine::Ref<Engine::Text> boosterNameLocalization, descriptionItemLocalization;
  BOOST_DESCRIBE_CLASS(BoosterUnlockedPopup, (PopupScreen), (), (),
                       (boosterImage, claimedButton, boosterNameLocalization, descriptionItemLocalization))
};

}  // namespace UI
