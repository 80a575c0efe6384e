/*
 * Plays one search on a copy of the saved stage. StartLevel and PrepareNewStage fetch that copy
 * through TakeStage; a clue the player asks for passes the checks of RequestClue and reaches
 * OpenClue, which pays, saves and then tells the screen by signals. After somebody is found the
 * copy stays as it was solved, although the save has moved on, until PrepareNewStage takes the
 * next one.
 */
#include "features/clue_hunt/clue_hunt_level.h"

#include <stdexcept>

#include "app/audio_manager.h"
#include "app/diff_reason.h"
#include "app/haptic_helper.h"
#include "app/rewards.h"
#include "content/content_signals.h"
#include "engine/data/register.h"
#include "features/clue_hunt/clue_hunt_signals.h"
#include "features/mini_games/mini_game_signals.h"

namespace Game {

COMPONENT(ClueHuntLevel)
COMPONENT(ClueHuntGameplayController)

using Engine::Dispatch;
using Save = ClueHuntEventSaveData;
using Step = ClueHuntTutorialStep;

namespace {

/// The explanation waits for a clue, and has to know about it even if the game ends now.
void MoveTutorialOn() {
  if (Save::IsTutorialCompleted) return;
  // One opened clue moves the explanation by one step at most, as no step set here is one that a
  // later line waits for.
  if (Save::CurrentTutorialStep == Step::first_clue_investigation)
    Save::CurrentTutorialStep = Step::first_clue_result;
  if (Save::CurrentTutorialStep == Step::second_clue_investigation)
    Save::CurrentTutorialStep = Step::second_clue_result;
  if (Save::CurrentTutorialStep == Step::final_header_description) Save::IsTutorialCompleted = true;
}

}  // namespace

int ClueHuntGameplayController::TicketsToPlayOn() const {
  return dynamic_cast<ClueHuntLevel&>(*ActiveLevel()).ClueUnlockItemAmount();
}

void ClueHuntLevel::OnCreate() {
  MiniGameLevel::OnCreate();
  Listen<ClueHuntClueUnlockRequested>(&ClueHuntLevel::RequestClue);
}

void ClueHuntLevel::StartLevel() {
  // An empty stage has no closed clue, so RequestClue ignores whatever is asked of it.
  if (!TakeStage()) stage = {};
  Dispatch<ClueHuntLevelPrepared>(false);
}

bool ClueHuntLevel::TakeStage() {
  const ClueHuntEventManager& manager = Manager();
  // Failing leaves levelData and stage untouched, so in PrepareNewStage the person just found
  // stays in view.
  if (manager.IsCurrentEventCompleted() || !manager.Level() || !Save::CurrentStageData) return false;
  levelData = manager.Level();
  stage = *Save::CurrentStageData;
  return true;
}

void ClueHuntLevel::PrepareNewStage() {
  if (TakeStage()) return Dispatch<ClueHuntLevelPrepared>(true);
  // Its level can't be had now.
  Self().GetInParents<MiniGameGameplayController>()->HaltLevel();
  Dispatch<RequestAddressableNoConnectionPopup>();
}

// Clues

bool ClueHuntLevel::IsCorrectClue(int clue) const {
  return ClueHuntAnswers{*tagDefinitions, *avatarDatabase}.IsYes(stage.targetAvatarId, clue);
}

void ClueHuntLevel::RequestClue(int clue) {
  // A clue that is already open, or isn't in this stage, is not closed either, so a second tap on
  // it costs nothing.
  if (!IsRunning() || !stage.IsClosed(clue) || stage.IsSolved()) return;
  if (!CanPay()) return Dispatch<ClueHuntNotEnoughTicket>(clue);
  HapticHelper::Play(HapticType::SoftImpact);
  PlaySound(AudioEnum::ClueHuntClueClick);
  OpenClue(clue, ClueUnlockItemAmount());
}

void ClueHuntLevel::OpenClue(int clue, int price) {
  // Opened on a copy: if the payment throws, stage still matches what was saved before.
  ClueHuntStageData opened = stage;
  opened.Open(clue, {*tagDefinitions, *avatarDatabase});
  ClueHuntEventManager& manager = Manager();
  const bool wasExplained = Save::IsTutorialCompleted;
  SDK::SaveManager::SaveTogether([&] {
    const DiffInfo why{DiffReason::clue_hunt_event, DiffReasonAction::clue_hunt_event_clue_opened, {}, {}};
    if (price > 0 && !Pay(manager.TicketType(), price, why)) throw std::runtime_error("a clue can't be paid");
    Save::UsedTicketCountOnStage += price;
    Save::TotalUsedTicketCountOnEvent += price;
    Save::CurrentStageData = opened;
    MoveTutorialOn();
    // Comes after CurrentStageData is set, so that whatever OnStageCompleted does to the saved
    // stage isn't overwritten by the solved one.
    if (opened.IsSolved()) Save::IsTutorialCompleted = true, manager.OnStageCompleted();
    SDK::SaveManager::SaveClass<Save>();
  });
  // Has to precede the signals, whose listeners read the stage from here.
  stage = opened;
  Dispatch<MiniGameVisualTicketAmountChanged>(manager.GetTicketCount(), false);
  if (!wasExplained && Save::IsTutorialCompleted) Dispatch<MiniGameTutorialCompleted>();
  Dispatch<ClueHuntEventDataUpdated>();
  if (stage.IsSolved()) Dispatch<ClueHuntStageCompleted>();
}

void ClueHuntLevel::CompleteStage() {
  if (!levelData) return;
  // Asked anew for each clue, because any of them may be the one that solves the stage.
  for (const int clue : levelData->levelInfo.clueIds)
    if (stage.IsClosed(clue) && !stage.IsSolved()) OpenClue(clue, 0);
}

}  // namespace Game
