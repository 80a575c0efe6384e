#include "engine/canvas/text_field.h"
#include "engine/core/world.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "ui/frame/platform_dialogs.h"
#include "ui/frame/screen.h"
#include "ui/frame/ui_frame.h"

namespace UI {

/// A phone's back key, on a keyboard Escape: what it means is up to whatever is in front.
class BackKey : public Engine::Component {
 protected:
  void OnUpdate() override {
    // Who types a name ends that first.
    if (!Engine::Input::IsPressed(Engine::Key::Escape) || Engine::TextField::IsAnyFocused()) return;
    if (auto* dialogs = Engine::World::Current().FindComponent<PlatformDialogs>(); dialogs && dialogs->GoBack())
      return;
    auto& frame = *UIFrame::Instance();
    if (Screen* front = frame.GetScreen(frame.GetCurrentWindowId())) front->GoBack();
  }
  BOOST_DESCRIBE_CLASS(BackKey, (), (), (), ())
};

COMPONENT(BackKey)

}  // namespace UI
