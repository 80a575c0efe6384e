#include "ui/frame/screen.h"

#include <typeinfo>

#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "ui/frame/transition.h"

namespace UI {

RECORD(WindowProperties)
RECORD(PanelProperties)

bool Screen::Show(std::shared_ptr<ScreenProperties> properties, bool fromBeneath) {
  if (properties && !Accepts(*properties)) {
    Engine::Log::Error("Properties passed have wrong type! (" + Self().Name() + ")");
    return false;
  }
  // What still goes ends first, and with what it was opened with.
  if (animOut) animOut->Stop();
  if (properties) SetProperties(std::move(properties));
  seenAgain = fromBeneath && Self().IsActive();
  if (IsWindow()) Self().MoveToFront();
  OnPropertiesSet();
  if (Self().IsActive() && visible && !animOut) {
    InTransitionFinished(Engine::Ref<Screen>(*this));
    return true;
  }
  const bool wasThere = visible;
  FinishTransitions();
  const bool isThere = wasThere && Self().IsActive();
  Self().SetActive(true);
  // What was seen beneath a popup needn't come once more when that one goes.
  if (animIn && !isThere)
    animIn->Animate(Self(), Later(&Screen::InFinished));
  else
    InFinished();
  On_UIOpen();
  return true;
}

void Screen::Hide(bool animate) {
  if (!Self().IsActive() || (animate && animOut && animOut->IsPlaying())) return;
  FinishTransitions();
  if (!Self().IsActive()) return;  // it was going, and is gone
  if (animate && animOut) {
    animOut->Animate(Self(), Later(&Screen::OutFinished));
    WhileHiding();
  } else {
    OutFinished();
    WhileHiding();
  }
}

std::function<void()> Screen::Later(void (Screen::*finished)()) {
  return [self = Engine::Ref<Screen>(*this), finished] {
    if (self) (self.Get()->*finished)();
  };
}

void Screen::FinishTransitions() {
  if (animIn) animIn->Stop();
  if (animOut) animOut->Stop();
}

void Screen::InFinished() {
  visible = true;
  InTransitionFinished(Engine::Ref<Screen>(*this));
  On_UIOpenAnimationCompleted();
}

void Screen::OutFinished() {
  visible = false;
  Self().SetActive(false);
  // Whoever waits for its end hears of it in any case.
  Engine::Guarded(typeid(*this).name(), [&] { On_UIClose(); });
  OutTransitionFinished(Engine::Ref<Screen>(*this));
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::Screen>();
template const RecordType& RecordOf<UI::WindowScreen>();
template const RecordType& RecordOf<UI::PanelScreen>();
}  // namespace Engine
