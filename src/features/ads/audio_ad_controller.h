#pragma once

#include <boost/describe/class.hpp>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/motion/delayed_call.h"

namespace UI {
enum class ScreenId;
}

namespace Game {

/// Where the player is, as far as spots care. The names are sent as they stand.
NAMED_ENUM(AudioAdCheckState, None = 0, Gameplay = 1, Quillfen = 2, ClueHunt = 3, BrickBreaker = 4,
           SecretRecipe = 5, CarnivalCatch = 6)

/// Asks for a spot while the player is in a level or a little game, and stops it when they leave. Off until remote
/// values say otherwise.
class AudioAdController : public Engine::Component, public IManager {
 public:
  void Initialize() override;

 private:
  void Listen();
  void OnWindowChanged(const UI::ScreenId& window);
  /// Also back from a popup; it begins quietly.
  void EnterLevel();
  /// A wait that is as long, or longer, goes on.
  void StartLoopDelay(int seconds);
  void Show(AudioAdCheckState in);
  void Hide();
  static bool CanShow(AudioAdCheckState in);

  AudioAdCheckState pendingState = AudioAdCheckState::None;
  Engine::DelayedCall loopDelay;
  int loopDelaySeconds = 0;
  bool isAdPlaying = false;
  BOOST_DESCRIBE_CLASS(AudioAdController, (), (), (), ())
};

}  // namespace Game
