#include <algorithm>

#include "engine/canvas/text_field.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/ui_frame.h"

namespace UI {

/// A phone's back key, on a keyboard Escape: it means the cross of the popup in front.
class BackKey : public Engine::Component {
 protected:
  void OnUpdate() override {
    const auto& keys = Engine::Input::Keys();
    // Who types a name ends that first.
    if (std::find(keys.begin(), keys.end(), Engine::Key::Escape) == keys.end() || Engine::TextField::IsAnyFocused())
      return;
    auto& frame = *UIFrame::Instance();
    if (auto* popup = frame.GetScreen<PopupScreen>(frame.GetCurrentWindowId())) popup->TapClose();
  }
  BOOST_DESCRIBE_CLASS(BackKey, (), (), (), ())
};

COMPONENT(BackKey)

}  // namespace UI
