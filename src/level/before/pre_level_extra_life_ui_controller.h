#pragma once

#include "level/before/pre_level_streak_panel.h"

namespace UI {

/// Above the popup, with the heart that every level begins with after enough wins.
class PreLevelExtraLifeUIController : public PreLevelStreakPanel {
 public:
  /// Comes down from above.
  void PlayPopupOpenAnimation();
  void FinishOpenAnimation() { coming.Complete(); }

 protected:
  void OnCreate() override;
  bool IsUnlocked() const override;
  int UnlockLevel() const override;
  int Target() const override;
  int Wins() const override;
  int LostWins() const override { return Target(); }
  bool IsResetRequested() const override;
  void ForgetReset() override;
  bool IsTutorialShown() const override;
  void SetTutorialShown() override;
  void OpenInfo(const Engine::Completion<>& closed) override;
  std::string LockedMessageTerm() const override { return "ExtraLifeEvent/LockedMessage"; }

 private:
  Engine::Vec2 place;
  Engine::Tween coming;
  BOOST_DESCRIBE_CLASS(PreLevelExtraLifeUIController, (PreLevelStreakPanel), (), (), ())
};

}  // namespace UI
