#include "ui/frame/screen_preloader.h"

#include "engine/canvas/pointer.h"
#include "engine/canvas/preload.h"
#include "engine/data/register.h"
#include "ui/frame/ui_frame.h"

namespace UI {

void PreloadScreen(ScreenId id) {
  if (const Screen* screen = UIFrame::Instance()->GetScreen(id); screen && !screen->IsShown())
    Engine::PreloadImages(screen->Self());
}

/// Beside a button: the screens that it may open are prepared from the moment a finger lies on it.
class ScreenPreloader : public Engine::Component, public Engine::IPointerDown {
 public:
  void OnPointerDown(const Engine::PointerEvent&) override {
    for (const ScreenId id : screens) PreloadScreen(id);
  }

 private:
  std::vector<ScreenId> screens;
  BOOST_DESCRIBE_CLASS(ScreenPreloader, (), (), (), (screens))
};

COMPONENT(ScreenPreloader)

}  // namespace UI
