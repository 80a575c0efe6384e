#include "app/screen_id.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

/// Opens the store from the menu, wherever a template puts it.
class StoreButton : public CustomButton {
 protected:
  void OnClicked() override {
    CustomButton::OnClicked();
    Engine::Dispatch<RequestOpenStorePopup>(
        {.canClose = [] { return true; }, .caller = std::string(Engine::NameOf(ScreenId::HomePanel))});
  }
  BOOST_DESCRIBE_CLASS(StoreButton, (CustomButton), (), (), ())
};

COMPONENT(StoreButton)

}  // namespace UI
