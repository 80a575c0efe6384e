#pragma once

#include <optional>

#include "features/carnival_catch/carnival_catch_lights.h"
#include "features/carnival_catch/carnival_catch_machine.h"
#include "features/carnival_catch/carnival_catch_machine_button.h"
#include "features/carnival_catch/carnival_catch_machine_progress_controller.h"
#include "features/carnival_catch/carnival_catch_toy_controller.h"
#include "features/carnival_catch/carnival_catch_trail.h"

namespace Engine {
class ClipEvent;
class ParticleEmitter;
}  // namespace Engine

namespace Game {

class CarnivalCatchLevel;
class CarnivalCatchPiggyAnimationController;

/// The armchair with the claw. It only shows what a press has brought: the player can leave in the middle of it, or
/// tap to see its end at once.
class CarnivalCatchMachineController : public Engine::Component {
 public:
  /// Rises with that partner's piggy on its roof.
  void Open(int partner);
  void Close();
  /// Below the screen.
  void Hide();

  /// Where the piggy sits once the machine stands.
  Engine::Vec3 PiggySeat() const;
  CarnivalCatchMachineButton& PressButton() const { return *pressButton; }
  CarnivalCatchMachineButton& MultiplierButton() const { return *multiplierButton; }
  Engine::Object& TicketCount() const;

 protected:
  void OnCreate() override;

 private:
  CarnivalCatchLevel& Level() const;
  CarnivalCatchPiggyAnimationController& Piggy() const;
  Engine::ParticleEmitter& Burst(const char* name) const;
  void AllowInput(bool to) const;
  Engine::Task<> MoveIn();

  void OnPressed();
  void OnMultiplierPressed();
  void TellMissingTickets();
  Engine::Task<> ShowCatch();
  void OnClawMoved(const Engine::ClipEvent& event);
  /// What was caught counts on the screen, too.
  void TakeCatch();
  void EndCatch();
  /// The player has seen enough.
  Engine::Task<> SkipCatch();

  /// Fills the bar and moves the piggy, which bursts when it is full.
  void ShowPoints();
  Engine::Task<> BurstPiggy(int total);
  /// A tap lets it burst at once, and the next tap leaves with its key.
  Engine::Task<> HurryBurst();
  Engine::Task<> LeaveWithKey();
  void ShowClaw(bool isGold, bool isNoticed);
  void UpdateButtons(bool isNoticed);
  void ShowMultiplier(bool isNoticed);
  /// What the next press is, and what it costs.
  void ShowPress();
  ToyTypes CurrentLight() const;

  Engine::Ref<CarnivalCatchToyController> toyController;
  Engine::Ref<CarnivalCatchMachineProgressController> progressController;
  Engine::Ref<CarnivalCatchLightController> lightingController;
  Engine::Ref<CarnivalCatchTrail> trailController;
  Engine::Ref<Engine::ClipPlayer> silverClaw, goldClaw;
  Engine::Ref<CarnivalCatchMachineButton> pressButton, multiplierButton;
  Engine::Ref<UI::CustomButton> ticketButton;
  Engine::Ref<Engine::Text> ticketCount;
  Engine::Ref<Engine::Object> piggySeat;

  std::optional<CarnivalCatchMachine> machine;
  int partner = -1;
  /// What the claw is fetching; none while nothing is on its way.
  std::optional<CarnivalCatchCatch> caught;
  bool isCounted = false, isKeyOut = false;
  /// When what is shown now began: a tap skips only what was seen.
  double shownSince = 0;
  Engine::Routine catching, bursting;
  Engine::Vec3 place;
  BOOST_DESCRIBE_CLASS(CarnivalCatchMachineController, (), (), (),
                       (toyController, progressController, lightingController, trailController, silverClaw,
                        goldClaw, pressButton, multiplierButton, ticketButton, ticketCount, piggySeat))
};

}  // namespace Game
