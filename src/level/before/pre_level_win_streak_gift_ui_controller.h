/*
 * Ties the streak panel to the gift: the base class draws the bar, the lock and the tutorial, and
 * asks these overrides for numbers, saved flags and the info screen.
 */
#pragma once

#include "level/before/pre_level_streak_panel.h"

namespace UI {

/// The gift is the multiplier, for as long as the row lasts.
class PreLevelWinStreakGiftUIController : public PreLevelStreakPanel {
 protected:
  bool IsUnlocked() const override;
  int UnlockLevel() const override;
  int Target() const override;
  int Wins() const override;
  // Read only while a reset is requested; the base limits it to 0 up to the target.
  int LostWins() const override;
  bool IsResetRequested() const override;
  void ForgetReset() override;
  bool IsTutorialShown() const override;
  void SetTutorialShown() override;
  void OpenInfo(const Engine::Completion<>& closed) override;
  std::string LockedMessageTerm() const override { return "MultiplierBooster/LockedMessage"; }
  BOOST_DESCRIBE_CLASS(PreLevelWinStreakGiftUIController, (PreLevelStreakPanel), (), (), ())
};

}  // namespace UI
