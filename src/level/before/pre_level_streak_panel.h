#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButton;
class FillBar;

/// Wins in a row on their way to a gift: a bar that fills, and empties when the row is lost. Locked before a level.
class PreLevelStreakPanel : public Engine::Component {
 public:
  /// With the term that names the level which unlocks it.
  void SetVisibility(const std::string& unlocksAtTerm);
  /// Once after a loss the bar is seen to empty; `completed` comes when it stands.
  void SetFillBar(std::function<void()> completed = nullptr);

  /// It is unlocked, and the player was never told.
  bool IsTutorialDue() const;
  void BeginTutorial() { isInTutorial = true; }
  /// What the panel means is told next, unless the player asked for it already.
  void EndTutorial();

 protected:
  void OnCreate() override;
  void OnDisable() override { ForgetReset(); }

  virtual bool IsUnlocked() const = 0;
  virtual int UnlockLevel() const = 0;
  virtual int Target() const = 0;
  virtual int Wins() const = 0;
  /// Before the row was lost.
  virtual int LostWins() const = 0;
  virtual bool IsResetRequested() const = 0;
  virtual void ForgetReset() = 0;
  virtual bool IsTutorialShown() const = 0;
  virtual void SetTutorialShown() = 0;
  virtual void OpenInfo(const Engine::Completion<>& closed) = 0;
  virtual std::string LockedMessageTerm() const = 0;

  Engine::Ref<CustomButton> infoButton;

 private:
  void OnInfoButtonClicked();

  Engine::Ref<Engine::Object> lockedContainer, unlockedContainer, lockIcon;
  Engine::Ref<FillBar> fillBar;
  Engine::Ref<Engine::Text> lockedText;
  bool isInTutorial = false;
  Engine::Tween lockAnimation;
  BOOST_DESCRIBE_CLASS(PreLevelStreakPanel, (), (), (),
                       (lockedContainer, unlockedContainer, lockIcon, infoButton, fillBar, lockedText))
};

}  // namespace UI
