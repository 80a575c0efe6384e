/*
 * Connects the hooks of QuestionBasedLevel to a LevelSave, so that a mode has to supply little
 * more than Save(). Hooks that report an event change a field and have it written; the getters
 * read the same fields back when the level is taken up again. Equal values and known list items
 * are skipped by LevelSave, so most reports can be repeated without harm.
 */
#pragma once

#include "level/core/question_based_level.h"
#include "level/modes/level_save.h"

namespace Game {

/// A level that reports all that happens to its mode's saved data, and comes back from there.
class SavedLevel : public QuestionBasedLevel {
 public:
  int AdditionalPlayOnLifeAmount() const override;
  void UpdateAcceptedPlayOnAdditionalLifeCount() override;
  int AcceptedPlayOnAdditionalLifeCount() const override { return Save().acceptedPlayOnAdditionalLifeCount; }
  bool PremiumPlayOnClaimed() const override { return Save().premiumPlayOnClaimed; }
  void SetAutoSeatedCharacterId(const std::string& id) override { Save().Set(Save().autoSeatedCharacterId, id); }
  std::string AutoSeatedCharacterId() const override { return Save().autoSeatedCharacterId; }

 protected:
  // The hooks use the result at once, so a derived level needs its save in place before the first
  // of them runs.
  virtual LevelSave& Save() const = 0;

  /// Of a level that is taken up again, with what was paid for and not yet given.
  void RestoreHealth();
  /// What this start brings along.
  void AddStartHearts();
  void OnLevelResumed(const Context& context) override;
  void SetPremiumPlayOnClaimed(bool to) override { Save().Set(Save().premiumPlayOnClaimed, to); }

  // True when at least one seated character was dropped.
  bool DeleteSeatedCharacterAndSeatInfoFromSave(const std::vector<std::string>& ids) override {
    return Save().KeepOnlyCharacters(ids);
  }
  std::vector<std::string> GetFoundEmptySeat() const override { return Save().foundEmptySeats; }
  std::vector<std::string> GetSeatedCharacterIdFromSave() const override { return Save().seatedCharacters; }
  bool IsCharacterSeatedAndSaved(const std::string& id) const override;
  // Hands out the address of the saved map itself, while the two id lists above are returned as
  // copies.
  const Engine::OrderedMap<int, std::string>* GetCharacterNamesFromLevelSaveData() const override {
    return &Save().characterNames;
  }
  // Adds one on each call, so a loss must be reported once.
  void SaveFailCountIfNeeded() override { Save().Set(Save().failCount, Save().failCount + 1); }
  // The times are saved even when the seating was already known and nothing was added.
  void SaveSeatingInfoIfNeeded(const SeatingInfo& info) override {
    Save().AddSeatingInfo(info);
    Save().SaveTimes();
  }
  void SaveRemainingHealthIfNeeded(int remaining, int total) override { Save().SetHealth(remaining, total); }
  void SaveSeatedCharacterLevelDataIfNeeded(const std::string& id) override { Save().AddSeatedCharacter(id); }
  void SaveCharacterNameIfNeeded(int id, const std::string& name) override { Save().AddCharacterName(id, name); }
  const SeatingInfo* GetSeatingInfoFromSave(const std::string& id) const override { return Save().FindSeating(id); }
  void SaveEmptySeatIfNeeded(const std::string& id) override { Save().AddFoundEmptySeat(id); }
  // Stays set until RestoreHealth or OnLevelResumed clears it, which is how a continue outlasts a
  // closed game.
  void SetWaitingForPlayOnGiven() override { Save().Set(Save().waitingForPlayOnGiven, true); }

  BOOST_DESCRIBE_CLASS(SavedLevel, (QuestionBasedLevel), (), (), ())
};

}  // namespace Game
