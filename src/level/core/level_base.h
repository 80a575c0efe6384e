#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "level/core/ending_conditions.h"

namespace Engine {
class Camera;
class PostProcessing;
class Texture;
}  // namespace Engine

namespace Game {

struct PlayOnResumeContext;

/// The life of a level on the board: prepared, started, paused for any number of reasons, finished or halted,
/// and taken up again after a continue. Each step calls a hook of the level, then tells its controller.
class LevelBase : public Engine::Component {
 public:
  /// Only set for a resume after a continue.
  using Context = std::optional<PlayOnResumeContext>;

  // What the controller does
  virtual void PrepareLevel();
  /// A level that was paused before its start resumes instead of starting.
  void StartLevel();
  /// The same reason counts once; the level stands still until none is left.
  void PauseLevel(std::string_view reason);
  void UnPauseLevel(std::string_view reason);
  void ResumeLevel(const Context& context);
  void FinishLevel(bool success, LevelEndingCondition condition, bool immediate);
  void HaltLevel(const std::string& reason);
  void HideLevel();

  // What others ask
  virtual std::string LevelId() const = 0;
  virtual bool IsUsingPostProcessing() const { return false; }
  virtual bool IsUsingPostProcessingForCharacters() const { return false; }
  /// Hearts that a continue adds in this level.
  virtual int AdditionalPlayOnLifeAmount() const { return 0; }
  /// Counts an accepted continue for players who fail again and again.
  virtual void UpdateAcceptedPlayOnAdditionalLifeCount() {}
  virtual int AcceptedPlayOnAdditionalLifeCount() const { return 0; }
  virtual bool PremiumPlayOnClaimed() const { return premiumPlayOnClaimed; }
  bool IsPaused() const { return paused; }
  bool IsFinished() const { return finished; }
  bool IsSuccess() const { return success; }
  bool IsFinishedSuccessfully() const { return finished && success; }
  /// What ended the level; `None` until then, and after an ordinary success.
  LevelEndingCondition LevelEndCondition() const { return endingCondition; }
  LevelEndConditionCheckerController* EndConditionController() const { return endConditions.get(); }
  Engine::Camera* LevelCamera() const { return levelCamera.Get(); }
  /// The board as the player sees it, that many pixels wide.
  std::shared_ptr<Engine::Texture> CaptureBoard(int width) const;

  Engine::Event<> LevelPrepared, LevelStarted, LevelPaused, LevelUnPaused;
  Engine::Event<Context> LevelResumed;
  Engine::Event<bool> LevelFinished;
  Engine::Event<std::string> LevelHalted;

 protected:
  /// Builds the level and `endConditions`.
  virtual void OnLevelPrepared() = 0;
  virtual void OnLevelStarted() {}
  virtual void OnLevelPaused() {}
  virtual void OnLevelUnPaused() {}
  virtual void OnLevelResumed(const Context& context) = 0;
  virtual void OnLevelFinished(bool success, bool immediate) = 0;
  virtual void OnLevelHalted(const std::string&) {}
  virtual void FireStarted();
  virtual void SetPremiumPlayOnClaimed(bool to) { premiumPlayOnClaimed = to; }

  std::unique_ptr<LevelEndConditionCheckerController> endConditions;
  /// The second one shows what the light of the level leaves alone; it is on only while there is such light.
  Engine::Ref<Engine::Camera> levelCamera, ignorePPSCamera;
  Engine::Ref<Engine::PostProcessing> mobilePostProcessing;

 private:
  std::vector<std::string> pauseReasons;
  LevelEndingCondition endingCondition = LevelEndingCondition::None;
  bool paused = false, finished = false, success = false, premiumPlayOnClaimed = false;
};

}  // namespace Game
