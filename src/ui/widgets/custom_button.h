#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/game_types.h"
#include "app/sounds.h"
#include "engine/canvas/button.h"

namespace Engine {
class Text;
}

namespace UI {

/// The game's button. Every click, also one that code makes with `Clicked()`, sounds, is felt, and is told as
/// `ButtonClicked`, before anybody else hears of it.
class CustomButton : public Engine::Button, public Engine::IPointerMove {
 public:
  UI::CustomButtonType GetCustomButtonType() const { return customButtonType; }
  void SetCustomButtonType(UI::CustomButtonType to) { customButtonType = to; }
  void SetClickSound(Game::AudioEnum to) { clickSound = to; }
  /// It costs something, or closes: it doesn't come under a finger that still taps for what was there before.
  bool IsDeliberate() const { return isDeliberate; }

  /// A finger that moves no longer holds it down; if it is lifted here, that is a click all the same.
  void OnPointerMove(const Engine::PointerEvent& event) override { OnPointerUp(event); }
  void OnPointerDown(const Engine::PointerEvent& event) override;
  void OnPointerClick(const Engine::PointerEvent& event) override;

 protected:
  void OnAttach() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStateChanged(State before) override;
  /// The first answer to a click.
  virtual void OnClicked();
  void SetDeliberate(bool to) { isDeliberate = to; }
  void IgnoreSecondTaps() { ignoresSecondTap = true; }

 private:
  void RestartIdleTimer();
  Engine::Task<> PlayIdle();

  UI::CustomButtonType customButtonType{};
  Game::AudioEnum clickSound = Game::AudioEnum::Click;
  bool shouldPlayHaptic = true, isDeliberate = false;
  /// It lies behind something that is often tapped twice: the second tap isn't meant for it, a third one is.
  bool ignoresSecondTap = false;
  /// So many seconds after it was last used it breathes, to be noticed; how, its transition says. 0: never.
  float idleAnimationInterval = 0;

  Engine::Routine idle;
  Engine::Tween breath;
  BOOST_DESCRIBE_CLASS(CustomButton, (Engine::Button), (), (),
                       (customButtonType, clickSound, shouldPlayHaptic, isDeliberate, ignoresSecondTap,
                        idleAnimationInterval))
};

class CustomButtonWithText : public CustomButton {
 public:
  void SetText(std::string_view to);
  void SetTerm(std::string_view term, std::vector<std::pair<std::string, std::string>> parameters = {});
  Engine::Text* Label() const { return text.Get(); }

 private:
  Engine::Ref<Engine::Text> text;
  BOOST_DESCRIBE_CLASS(CustomButtonWithText, (CustomButton), (), (), (text))
};

}  // namespace UI
