#pragma once

#include "level/core/question_based_level.h"
#include "level/modes/staged_level.h"
#include "level/modes/story_level_save_data.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

struct StoryBasedLevelProperties : QuestionBasedLevelProperties {
  GameBaseType GetGameBaseType() const override { return gameBaseType; }
  GameBaseType gameBaseType = GameBaseType::StoryBased;
  LevelDifficulty levelDifficulty = LevelDifficulty::Normal;
  /// Coins for winning, and what watching an advertisement makes of them.
  int rewardAmount = 0, rewardedGoldMultiplier = 1;
};

/// A level of the story or the league: reports everything to the mode's saved data, and slides in after a won board.
class StoryBasedLevel : public QuestionBasedLevel {
 public:
  void SetStage(std::shared_ptr<StagedBasedLevelProperties> to, StagedLevelSave& into) {
    stage = std::move(to);
    save = &into;
  }
  const StagedBasedLevelProperties* Stage() const { return stage.get(); }

  int AdditionalPlayOnLifeAmount() const override;
  void UpdateAcceptedPlayOnAdditionalLifeCount() override;
  int AcceptedPlayOnAdditionalLifeCount() const override { return save->acceptedPlayOnAdditionalLifeCount; }
  bool PremiumPlayOnClaimed() const override { return save->premiumPlayOnClaimed; }
  void SetAutoSeatedCharacterId(const std::string& id) override { save->Set(save->autoSeatedCharacterId, id); }
  std::string AutoSeatedCharacterId() const override { return save->autoSeatedCharacterId; }

 protected:
  void OnLevelPrepared() override;
  void OnLevelResumed(const Context& context) override;
  void OnLevelFinished(bool success, bool immediate) override;
  void SetPremiumPlayOnClaimed(bool to) override { save->Set(save->premiumPlayOnClaimed, to); }

  bool DeleteSeatedCharacterAndSeatInfoFromSave(const std::vector<std::string>& ids) override {
    return save->KeepOnlyCharacters(ids);
  }
  std::vector<std::string> GetFoundEmptySeat() const override { return save->foundEmptySeats; }
  std::vector<std::string> GetSeatedCharacterIdFromSave() const override { return save->seatedCharacters; }
  bool IsCharacterSeatedAndSaved(const std::string& id) const override;
  bool CheckUseSavedNames() const override;
  const Engine::OrderedMap<int, std::string>* GetCharacterNamesFromLevelSaveData() const override {
    return &save->characterNames;
  }
  void SaveFailCountIfNeeded() override { save->Set(save->failCount, save->failCount + 1); }
  void SaveSeatingInfoIfNeeded(const SeatingInfo& info) override {
    save->AddSeatingInfo(info);
    save->SaveTimes();
  }
  void SaveRemainingHealthIfNeeded(int remaining, int total) override { save->SetHealth(remaining, total); }
  void SaveSeatedCharacterLevelDataIfNeeded(const std::string& id) override { save->AddSeatedCharacter(id); }
  void SaveCharacterNameIfNeeded(int id, const std::string& name) override { save->AddCharacterName(id, name); }
  const SeatingInfo* GetSeatingInfoFromSave(const std::string& id) const override { return save->FindSeating(id); }
  void SaveEmptySeatIfNeeded(const std::string& id) override { save->AddFoundEmptySeat(id); }
  void SetWaitingForPlayOnGiven() override { save->Set(save->waitingForPlayOnGiven, true); }

 private:
  void TakeHeartsAlong();
  void SlideIn();

  std::shared_ptr<StagedBasedLevelProperties> stage;
  StagedLevelSave* save = nullptr;
  /// Shows the board before, on its way out.
  Engine::Ref<Engine::SpriteRenderer> previousBoard;
  BOOST_DESCRIBE_CLASS(StoryBasedLevel, (QuestionBasedLevel), (), (), (previousBoard))
};

}  // namespace Game
