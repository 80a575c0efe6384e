#include <utility>

#include "economy/rewards/reward_signals.h"
#include "engine/canvas/pointer.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {

/// Lies over the menu while rewards fly and nothing there can be touched. A tap hurries the rewards, and goes to
/// the button below it as soon as that one can be touched.
class KeptTap : public Engine::Component, public Engine::IPointerClick, public Engine::IPointerUp {
 public:
  void OnPointerClick(const Engine::PointerEvent& event) override {
    Keep(event.position, event.position, event.echo);
  }
  void OnPointerUp(const Engine::PointerEvent& event) override {
    // The menu became free under the finger: nobody there has felt it come down.
    if (event.cancelled && !IsRunning()) Keep(event.pressPosition, event.position, event.echo);
  }

 protected:
  void OnEnable() override {
    const Engine::Touch* finger = Engine::Input::FindTouch(0);
    cameBetween = finger && finger->IsDown();
  }

 private:
  void OnUpdate() override {
    const Engine::Touch* finger = Engine::Input::FindTouch(0);
    if ((finger && finger->IsDown()) || !std::exchange(cameBetween, false)) return;
    // It came down on the menu, and was lifted here: mostly a second tap on what has brought the gifts.
    if (finger && finger->phase == Engine::Touch::Phase::Ended) Keep(finger->start, finger->position, 1);
  }
  void Keep(Engine::Vec2 from, Engine::Vec2 to, int echo) {
    const Engine::Ref<Engine::Object> target = Beneath(to);
    if (target == Beneath(from)) StartTask(Pass(++last, target, to, echo));
  }
  static Engine::Object* Clickable(Engine::Object* object) {
    while (object && !Engine::TellHandlers<Engine::IPointerClick>(*object, [](auto&) {})) object = object->Parent();
    return object;
  }
  Engine::Ref<Engine::Object> Beneath(Engine::Vec2 at) const {
    for (const Engine::Hit& hit : Engine::Pointer::HitsAt(at))
      if (hit.object != &Self()) return Clickable(hit.object.Get());
    return {};
  }
  Engine::Task<> Pass(int number, Engine::Ref<Engine::Object> target, Engine::Vec2 at, int echo) {
    constexpr double Patience = 3;
    const double until = Engine::Time::UnscaledNow() + Patience;
    const ScreenId front = UIFrame::Instance()->GetCurrentWindowId();
    do {
      Engine::Dispatch<Game::RewardsHurried>();  // also those that only begin now
      co_await Engine::NextFrame();
      // A newer tap counts more, and whoever sees a window by now thinks of something else.
      if (number != last || Engine::Time::UnscaledNow() > until ||
          UIFrame::Instance()->GetCurrentWindowId() != front)
        co_return;
    } while (Self().IsActiveInTree());
    Engine::PointerEvent event;
    event.position = event.pressPosition = at;
    event.hit = event.pressed = Engine::Pointer::HitAt(at);
    event.echo = echo;
    const auto* button = target ? target->Get<CustomButton>() : nullptr;
    if (button && button->IsDeliberate()) co_return;  // what costs something wants a tap of its own
    if (target && Clickable(event.hit.object.Get()) == target.Get())
      Engine::TellHandlers<Engine::IPointerClick>(*target, [&](auto& handler) { handler.OnPointerClick(event); });
  }

  int last = 0;
  bool cameBetween = false;
  BOOST_DESCRIBE_CLASS(KeptTap, (), (), (), ())
};

COMPONENT(KeptTap)

}  // namespace UI
