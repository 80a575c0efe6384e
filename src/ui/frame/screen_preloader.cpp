#include "app/screen_id.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/preload.h"
#include "engine/data/register.h"
#include "ui/frame/ui_frame.h"

namespace UI {

/// Beside a button: the pictures of the screens that it may open are drawn from the moment a finger lies on it, and
/// not in the frame that first shows them.
class ScreenPreloader : public Engine::Component, public Engine::IPointerDown {
 public:
  void OnPointerDown(const Engine::PointerEvent&) override {
    for (const ScreenId id : screens)
      if (const Screen* screen = UIFrame::Instance()->GetScreen(id); screen && !screen->IsShown())
        Engine::PreloadImages(screen->Self());
  }

 private:
  std::vector<ScreenId> screens;
  BOOST_DESCRIBE_CLASS(ScreenPreloader, (), (), (), (screens))
};

COMPONENT(ScreenPreloader)

}  // namespace UI
