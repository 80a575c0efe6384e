#pragma once

#include <string>
#include <utility>
#include <vector>

#include "app/game_types.h"
#include "level/core/character_data.h"
#include "level/core/input_release_status.h"
#include "level/core/level_base.h"
#include "level/core/level_data.h"
#include "level/core/level_item.h"

namespace Game {

class CameraZoomController;
class DragController;
class LevelCharacter;
class LevelCharacterController;
class LevelEnvironmentController;
class LevelPropController;
class LevelPropOnSeatController;
class LevelSeat;
class LevelSeatController;
class LevelVfxController;
class QuestionListItem;
struct DragFinished;

/// The seat puzzle: builds the board of a level, judges every drop, seats characters for the boosters, counts
/// hearts and seats, and ends the level when they say so.
///
/// What happens is reported, step by step, to hooks that a mode overrides to save it; an interrupted level then
/// comes back as it was.
class QuestionBasedLevel : public LevelBase {
 public:
  std::string LevelId() const override { return properties ? properties->levelId : std::string(); }
  /// Set before the level is prepared; the controller keeps it.
  void SetProperties(QuestionBasedLevelProperties& to) { properties = &to; }
  QuestionBasedLevelProperties& Properties() const { return *properties; }
  const QuestionBasedLevelData& Data() const { return *properties->levelData; }
  bool IsUsingPostProcessing() const override;
  bool IsUsingPostProcessingForCharacters() const override { return Data().usePostProcessingForCharacters; }

  LevelCharacter* GetCharacterFromId(std::string_view characterId) const;
  LevelSeat* GetSeatForCharacter(std::string_view characterId) const;
  std::vector<int> GetWaitingCharacters() const;
  /// Somebody whom a clue speaks of isn't seated yet.
  bool HasOpenClue() const;
  LevelCharacterController& Characters() const { return *characterController; }
  LevelSeatController& Seats() const { return *seatController; }
  CameraZoomController* Zoom() const { return zoomController.Get(); }
  int GetRemainingHealth() const;
  int GetStartingHealth() const;
  int GetLevelTime() const;
  const std::vector<SeatingInfo>& GetSeatingInfos() const { return seatingInfos; }
  const std::string& CharacterName(int number) const;
  int CharacterHighlightCount() const { return highlightCount; }
  /// Hearts that this start brings along: an extra-life event, a booster.
  static int GetLevelStartAdditionalLifeCount();
  static bool IsStartWithBonusLife();

  struct AutoSeatCandidate {
    Engine::Ref<LevelCharacter> character;
    Engine::Ref<LevelSeat> seat;
  };
  /// Who may be seated by the booster of the start; moves the only candidate to where the list shows it.
  std::vector<AutoSeatCandidate> SelectAutoSeatingCharacter(std::vector<CharacterExport>& unpinned) const;
  virtual void SetAutoSeatedCharacterId(const std::string&) {}
  virtual std::string AutoSeatedCharacterId() const { return {}; }

 protected:
  void OnCreate() override;
  void OnDisable() override;

  /// Overrides make `endConditions` first; see `PrepareEndConditions`.
  void OnLevelPrepared() override;
  void OnLevelResumed(const Context& context) override;
  void OnLevelFinished(bool success, bool immediate) override;
  void OnLevelHalted(const std::string& reason) override;
  void FireStarted() override;
  virtual void OnGameplayWindowReady();

  /// The counters of the level's data, with the hearts that this start brings.
  void PrepareEndConditions();
  /// Everybody shows how glad they are to sit.
  void Rejoice();
  /// The level that was interrupted is being opened again.
  bool IsResumed() const;

  // What a mode saves, and gives back to a resumed level. By default nothing.
  virtual bool DeleteSeatedCharacterAndSeatInfoFromSave(const std::vector<std::string>&) { return false; }
  virtual std::vector<std::string> GetFoundEmptySeat() const { return {}; }
  virtual std::vector<std::string> GetSeatedCharacterIdFromSave() const { return {}; }
  virtual bool IsCharacterSeatedAndSaved(const std::string&) const { return false; }
  virtual void SetResumeEndCondition(const Context& context);
  virtual bool CheckUseSavedNames() const { return IsResumed(); }
  virtual const Engine::OrderedMap<int, std::string>* GetCharacterNamesFromLevelSaveData() const { return nullptr; }
  virtual void SaveFailCountIfNeeded() {}
  virtual void SaveSeatingInfoIfNeeded(const SeatingInfo&) {}
  virtual void SaveRemainingHealthIfNeeded(int, int) {}
  virtual void SaveSeatedCharacterLevelDataIfNeeded(const std::string&) {}
  virtual void SaveCharacterNameIfNeeded(int, const std::string&) {}
  virtual const SeatingInfo* GetSeatingInfoFromSave(const std::string&) const { return nullptr; }
  virtual void SaveEmptySeatIfNeeded(const std::string&) {}
  virtual void SetWaitingForPlayOnGiven() {}

  /// For a resumed level, before its board is built. `waitingForPlayOn`: a continue was paid for and not given.
  void RestoreHealthFromCrashSave(bool waitingForPlayOn, int failCount, int savedRemaining, int savedTotal);

  /// Granted with a continue after a crash; prepared when the window is ready.
  BoosterType owedBooster = BoosterType::None;

 private:
  void BuildBoard();
  void AdjustPostProcessing();
  void CenterLight(const Engine::Rect& boardRoom);
  /// After the seatings that are restored, so that they see them.
  void BuildEffects();
  void LinkCharactersAndSeats();
  void GenerateLevelCharacterNames();
  void RestoreSeatings();
  bool FillTheSeatFromSave(const std::string& characterId, bool isAutoSeated);

  void OnDragFinished(const DragFinished& drag);
  void OnDragSnapChanged(bool snapped, const Engine::Ref<LevelCharacter>& character,
                         const Engine::Ref<LevelSeat>& seat);
  void OnFillTheSeat(const std::string& reason, const Engine::Ref<LevelSeat>& seat);
  void OnPlaceCharacter(const std::string& reason, const Engine::Ref<LevelCharacter>& character);
  void OnQuestionAnswered(const std::string& reason, const std::vector<int>& correctCharacterIds);
  void OnIdlePlayDetected();
  void OnHighlightCharacter(bool isPinned, const std::string& characterId);
  void OnRequestPinnedInfo(const std::string& characterId);

  /// Everything that a right seating means, however it came about.
  void Seat(LevelCharacter& character, LevelSeat& seat, const std::string& reason);
  void RefuseSeat(LevelCharacter& character, LevelSeat& seat);
  void SendWrongSeatEvent(const LevelCharacter& character, const LevelSeat& seat) const;
  void FinishIfOver(bool immediate = false);
  void StopStartSound(const std::string& characterId);
  void StopStartSounds();

  Engine::Ref<LevelEnvironmentController> environmentController;
  Engine::Ref<LevelPropController> propController;
  Engine::Ref<LevelSeatController> seatController;
  Engine::Ref<LevelPropOnSeatController> propsOnSeatsController;
  Engine::Ref<LevelCharacterController> characterController;
  Engine::Ref<LevelVfxController> vfxController;
  Engine::Ref<DragController> dragController;
  Engine::Ref<CameraZoomController> zoomController;
  /// In world units, for a board whose scale is 1.
  float levelWidth = 10.8f, levelPosY = 0;

  QuestionBasedLevelProperties* properties = nullptr;
  BoardFrame frame;
  std::vector<SeatingInfo> seatingInfos;
  /// Sounds that play until their character sits.
  Engine::OrderedMap<std::string, int> startSounds;
  int highlightCount = 0;

  BOOST_DESCRIBE_CLASS(QuestionBasedLevel, (), (), (levelCamera, ignorePPSCamera, mobilePostProcessing),
                       (environmentController, propController, seatController, propsOnSeatsController,
                        characterController, vfxController, dragController, zoomController, levelWidth, levelPosY))
};

}  // namespace Game
