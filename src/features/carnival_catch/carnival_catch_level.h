#pragma once

#include "features/carnival_catch/carnival_catch_machine_controller.h"
#include "features/carnival_catch/carnival_catch_matching_platform_controller.h"
#include "features/carnival_catch/carnival_catch_tutorial_controller.h"
#include "features/mini_games/mini_game_gameplay_controller.h"

namespace Game {

class MiniGameScene;

/// The funfair's world: the platform with its piggies, or one partner's machine.
class CarnivalCatchLevel : public MiniGameLevel {
 public:
  void StartLevel() override;
  void HaltLevel() override;

  CarnivalCatchEventManager& Manager() const;
  MiniGameScene& Scene() const;
  CarnivalCatchMatchingPlatformController& Platform() const { return *matchingPlatformController; }
  CarnivalCatchMachineController& Machine() const { return *machineController; }
  CarnivalCatchTutorialController& Tutorial() const { return *tutorialController; }

  /// How wide the screen is on either side of the machine, in canvas units; 0 where prize, time and players have no
  /// room there and stand above it.
  static float RoomBeside();

 protected:
  void OnCreate() override;

 private:
  void FitScreen();
  /// Nothing lies over its screen, also not since a moment ago.
  static bool IsInFront();
  void OnCardClicked(int partner);
  void OnPartnerCame(int partner);
  Engine::Task<> ReturnToPlatform(bool isFull);
  /// A tap shows at once what a full piggy has brought.
  Engine::Task<> SkipReturn();
  void OnReturned();

  Engine::Ref<CarnivalCatchMatchingPlatformController> matchingPlatformController;
  Engine::Ref<CarnivalCatchMachineController> machineController;
  Engine::Ref<CarnivalCatchTutorialController> tutorialController;
  Engine::Ref<Engine::SpriteRenderer> background;

  /// Whose machine was opened last.
  int activePiggyIndex = -1;
  bool isMachineOpen = false, isReturningFull = false;
  Engine::Routine returning;
  BOOST_DESCRIBE_CLASS(CarnivalCatchLevel, (MiniGameLevel), (), (),
                       (matchingPlatformController, machineController, tutorialController, background))
};

/// The funfair's music plays at the machines.
class CarnivalCatchGameplayController : public MiniGameGameplayController {
 protected:
  void OnCreate() override;
  std::string Music() const override { return ""; }
  BOOST_DESCRIBE_CLASS(CarnivalCatchGameplayController, (MiniGameGameplayController), (), (), ())
};

}  // namespace Game
