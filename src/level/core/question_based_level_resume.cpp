/*
 * Puts an interrupted level back together by replaying what the mode's save hooks return into
 * `endConditions` and the seats. Two results outlive the restoring: `owedBooster`, set with a paid
 * continue and handed out by `OnGameplayWindowReady`, and the global `IsUserStayInFailPopup`,
 * which `RestoreSeatings` sets when the restored counters already end the level and `FireStarted`
 * reads. The hearts must be right before that check is made.
 */
#include <algorithm>

#include "app/audio_manager.h"
#include "app/global_save_data.h"
#include "app/remote_config.h"
#include "engine/core/log.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_character.h"
#include "level/core/level_seat.h"
#include "level/core/paid_continue.h"
#include "level/core/play_on_config.h"
#include "level/core/question_based_level.h"

// How an interrupted level comes back: hearts first, then the board, then who sat, and effects last.

namespace Game {

using Condition = LevelEndingCondition;

bool QuestionBasedLevel::IsResumed() const {
  // Compared by game type, so that a level of one mode isn't taken for the interrupted level of
  // another.
  return GlobalSaveData::GameTypeBeforeCrash == static_cast<int>(properties->GetGameBaseType());
}

void QuestionBasedLevel::RestoreHealthFromCrashSave(bool waitingForPlayOn, int failCount, int savedRemaining,
                                                    int savedTotal) {
  const int extra = GetLevelStartAdditionalLifeCount();
  if (waitingForPlayOn) {
    // The paid hearts are what the level goes on with; what was saved before them no longer counts.
    UpdateAcceptedPlayOnAdditionalLifeCount();
    PlayOnAttemptTracker::OnPlayOnAccepted({});
    const auto fail = MakeDefaultPlayOnConfigProvider(*this, &failCount);
    const int hearts = PaidContinueSaveData::isDear && fail->IsFirstPremiumFail()
                           ? fail->GetPremiumOffer().HeartAmount
                           : PlayOnConfigHelper::CalculateResumeLifeCount(LevelProgress::continue_with_iap,
                                                                          AdditionalPlayOnLifeAmount(), extra);
    endConditions->UpdateStartValue(Condition::Life, {}, hearts, true);
    endConditions->SetCheckerCurrent(Condition::Life, {}, hearts);
    owedBooster = PlayOnConfigHelper::AdjustPlayOnRewards(true, PlayOnRemoteConfig::PlayOnConfigs(), failCount);
  } else {
    if (extra > 0) endConditions->UpdateChecker(Condition::Life, {}, -extra);
    const int current = GetRemainingHealth();
    // The total is never set below the hearts at hand: with 4 now and a saved total of 3 it
    // becomes 4. If 2 were saved as remaining, the next line passes 4 - 2 = 2, the hearts to take
    // away.
    endConditions->UpdateStartValue(Condition::Life, {}, std::max(current, savedTotal), true);
    if (current != savedRemaining) endConditions->UpdateChecker(Condition::Life, {}, current - savedRemaining);
  }
  SaveRemainingHealthIfNeeded(GetRemainingHealth(), GetStartingHealth());
}

void QuestionBasedLevel::RestoreSeatings() {
  std::vector<std::string> ids, restored;
  for (const auto& [id, character] : Data().levelAddressableData.characters)
    if (character) ids.push_back(std::to_string(character->characterID));
  // Comes before the loop, which then asks the save only about what this call has left in it.
  DeleteSeatedCharacterAndSeatInfoFromSave(ids);
  for (const std::string& id : ids)
    if (IsCharacterSeatedAndSaved(id) && FillTheSeatFromSave(id, false)) restored.push_back(id);

  // The flight of the auto-seat may have been cut off before its end.
  if (const std::string seated = AutoSeatedCharacterId(); !seated.empty()) {
    // Somebody whose seating reached the save was handled by the loop above; only one missing
    // there is seated and saved now. The id is cleared either way, so that it isn't tried again on
    // a later resume.
    if (!IsCharacterSeatedAndSaved(seated) && FillTheSeatFromSave(seated, true)) {
      SaveSeatedCharacterLevelDataIfNeeded(seated);
      restored.push_back(seated);
    }
    SetAutoSeatedCharacterId({});
  }
  // Since then an update may have given one of them to somebody.
  for (const std::string& id : GetFoundEmptySeat())
    if (LevelSeat* seat = seatController->Find(id); seat && seat->RelatedCharacterId().empty())
      seat->SetBlockStatus(true);

  BuildEffects();
  for (const std::string& id : restored) Engine::Dispatch<CharacterSeatedFromSave>(std::atoi(id.c_str()));
  if (endConditions->IsCheckersFinishesGame()) GlobalSaveData::Set(GlobalSaveData::IsUserStayInFailPopup, true);
}

bool QuestionBasedLevel::FillTheSeatFromSave(const std::string& characterId, bool isAutoSeated) {
  LevelCharacter* character = GetCharacterFromId(characterId);
  LevelSeat* seat = GetSeatForCharacter(characterId);
  // Checked before anything changes, so a false result means that no seat, sound or counter was
  // touched. Refusing a pinned character keeps one from being counted twice.
  if (!character || !seat || character->IsPinned()) return false;
  seat->SetFillStatus(true);
  characterController->HandleCorrectPlacement(*character);
  if (const SeatingInfo* saved = GetSeatingInfoFromSave(characterId)) {
    seatingInfos.push_back(*saved);
  } else {
    // An auto-seated character may lack a record because its flight was cut off, so only the
    // others are logged. In both cases a new record is made with the present level time, and
    // `seatingInfos` still gets its entry.
    if (!isAutoSeated) Engine::Log::Error("Seating info not found for character " + characterId);
    const SeatingInfo info{characterId, isAutoSeated ? "auto_seat" : "save", GetLevelTime()};
    SaveSeatingInfoIfNeeded(info);
    seatingInfos.push_back(info);
  }
  StopStartSound(characterId);
  const AudioData* sound = Data().characterPlaceSFX.Find(characterId);
  // Only a looping sound is taken up again; one that plays once belonged to the moment of seating.
  if (sound && sound->isLooping) PlaySound(*sound);
  endConditions->UpdateChecker(Condition::SeatedCharacter, {}, 1);
  return true;
}

void QuestionBasedLevel::SetResumeEndCondition(const Context& context) {
  // Without a context there is no offer to read, so the configured health is used. Start and
  // current value both get this number, which makes the hearts full again.
  const int hearts = context ? context->Offer.HeartAmount : RemoteConfig::PlayerHealthCount;
  endConditions->UpdateStartValue(Condition::Life, {}, hearts, true);
  endConditions->SetCheckerCurrent(Condition::Life, {}, hearts);
  SaveRemainingHealthIfNeeded(GetRemainingHealth(), GetStartingHealth());
}

void QuestionBasedLevel::FireStarted() {
  LevelBase::FireStarted();
  // The game stopped while the player stood before the offer to go on: there it begins again.
  if (!GlobalSaveData::IsUserStayInFailPopup) return;
  FinishIfOver(true);
  // Won after all: whoever loses on the next board sees it before an offer covers it.
  if (IsFinishedSuccessfully()) GlobalSaveData::Set(GlobalSaveData::IsUserStayInFailPopup, false);
}

void QuestionBasedLevel::OnGameplayWindowReady() {
  if (owedBooster == BoosterType::None) return;
  BoosterPreparationParameters parameters;
  // Taken and cleared before the signal goes out, so that a second call finds `None` and grants
  // nothing more.
  parameters.BoosterType = std::exchange(owedBooster, BoosterType::None);
  parameters.boosterUseFrom = BoosterUseFrom::FailPanel;
  parameters.boosterUseFor = BoosterUseFor::Continue;
  Engine::Dispatch<PrepareBooster>(parameters);
}

}  // namespace Game
