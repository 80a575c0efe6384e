#include "app/screen_id.h"
#include "engine/canvas/pointer.h"
#include "engine/core/component.h"
#include "engine/data/register.h"
#include "level/core/camera_zoom_controller.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/ui_signals.h"

namespace Game {
namespace {

/// Two fingers count only where a level can be pinched, and not while somebody is taken out of the list.
class InputMultiTouchController : public Engine::Component {
 protected:
  void OnCreate() override {
    Listen<UI::CurrentWindowChanged>([](UI::ScreenId now) { Allow(now == UI::ScreenId::GameplayWindow); });
    Listen<GameplayScrollDragStatusChanged>([](bool dragging) { Allow(!dragging); });
  }

 private:
  static void Allow(bool to) { Engine::Pointer::SetMultiTouch(to && ZoomPinchRemoteConfig::IsPinchActive); }
  BOOST_DESCRIBE_CLASS(InputMultiTouchController, (), (), (), ())
};

COMPONENT(InputMultiTouchController)

}  // namespace
}  // namespace Game
