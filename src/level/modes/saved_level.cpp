/*
 * Moves hearts between the running level and its mode's save: restored ones on coming back, extra
 * ones at a start, and a growing bonus for offers to go on.
 */
#include "level/modes/saved_level.h"

#include <algorithm>

#include "level/core/multiple_level_manager.h"
#include "level/core/paid_continue.h"
#include "level/core/play_on_config.h"

namespace Game {

// Take() stands first in the condition so that it runs even when the saved flag is already set.
// The flag is cleared in the same write as the restored hearts, so that a kill cannot separate the
// two.
void SavedLevel::RestoreHealth() {
  LevelSave& save = Save();
  SDK::SaveManager::SaveTogether([&] {
    const bool isPaid = PaidContinue::Take() || save.waitingForPlayOnGiven;
    RestoreHealthFromCrashSave(isPaid, save.failCount, save.remainingHealth, save.totalHealth);
    save.Set(save.waitingForPlayOnGiven, false);
  });
}

// The amount is passed negated, 2 extra hearts as -2; zero or less changes nothing.
void SavedLevel::AddStartHearts() {
  if (const int extra = GetLevelStartAdditionalLifeCount(); extra > 0)
    endConditions->UpdateChecker(LevelEndingCondition::Life, {}, -extra);
}

void SavedLevel::OnLevelResumed(const Context& context) {
  Save().Set(Save().waitingForPlayOnGiven, false);
  QuestionBasedLevel::OnLevelResumed(context);
}

// Hearts for those who fail again and again

int SavedLevel::AdditionalPlayOnLifeAmount() const {
  auto* levels = Self().GetInParents<MultipleLevelManager>();
  return levels ? PlayOnConfigHelper::CalculateAdditionalPlayOnLifeAmount(Save().acceptedPlayOnAdditionalLifeCount,
                                                                          GetLevelStartAdditionalLifeCount(),
                                                                          levels->PlayOnBoostRepeatFailConfigs())
                : 0;
}

// The saved count is itself an input of the calculation, so each call builds on the one before.
void SavedLevel::UpdateAcceptedPlayOnAdditionalLifeCount() {
  Save().Set(Save().acceptedPlayOnAdditionalLifeCount, AdditionalPlayOnLifeAmount());
}

// An empty id counts as not seated, whatever the list holds.
bool SavedLevel::IsCharacterSeatedAndSaved(const std::string& id) const {
  const auto& seated = Save().seatedCharacters;
  return !id.empty() && std::find(seated.begin(), seated.end(), id) != seated.end();
}

}  // namespace Game
