#pragma once

#include "features/clue_hunt/clue_hunt_event_manager.h"
#include "features/mini_games/mini_game_gameplay_controller.h"

namespace Game {

/// The search for one person: clues cost tickets, and rule out everybody who answers them otherwise. It has nothing
/// in the world; the screen shows all of it.
///
/// What is saved has always moved on already when this tells of it, so the level can be left at any moment.
class ClueHuntLevel : public MiniGameLevel {
 public:
  void StartLevel() override;
  void HaltLevel() override {}

  /// What the player sees: after somebody was found this stays with them until the next search begins.
  const ClueHuntStageData& Stage() const { return stage; }
  const ClueHuntLevelData& LevelData() const { return *levelData; }
  bool IsCorrectClue(int clue) const;
  /// For each clue; 0 where there is none.
  int ClueUnlockItemAmount() const {
    return levelData ? std::max(levelData->levelInfo.clueUnlockItemAmount, 0) : 0;
  }
  bool CanPay() const { return Manager().GetTicketCount() >= ClueUnlockItemAmount(); }
  ClueHuntEventManager& Manager() const { return *Self().GetInParents<ClueHuntEventManager>(); }

  /// The next search; back to the menu when its level can't be had now.
  void PrepareNewStage();
  /// For trying it out: opens clues for nothing until somebody is found.
  void CompleteStage();

 protected:
  void OnCreate() override;

 private:
  bool TakeStage();
  void RequestClue(int clue);
  void OpenClue(int clue, int price);

  const ClueHuntTagDefinitions* tagDefinitions = nullptr;
  const ClueHuntAvatarDatabase* avatarDatabase = nullptr;

  std::shared_ptr<const ClueHuntLevelData> levelData;
  ClueHuntStageData stage;
  BOOST_DESCRIBE_CLASS(ClueHuntLevel, (MiniGameLevel), (), (), (tagDefinitions, avatarDatabase))
};

/// With fewer tickets than a clue costs there is nothing to go on with.
class ClueHuntGameplayController : public MiniGameGameplayController {
 protected:
  int TicketsToPlayOn() const override;
  BOOST_DESCRIBE_CLASS(ClueHuntGameplayController, (MiniGameGameplayController), (), (), ())
};

}  // namespace Game
