#pragma once

#include <vector>

#include "app/screen_id.h"
#include "engine/core/date_time.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace Game {

struct ATTPopupRemoteConfig {
  /// The first session that has it; 0: never.
  static inline int ATTPopupFirstAskSession = 3;
  static inline bool ATTPopupRepeatAskInSession = false;
  /// Levels after which it comes; behind the last of them every few days.
  static inline std::vector<int> ATTPopupRepeatAskLevels{21, 56, 91};
  static inline int ATTPopupRepeatCycleDays = 7;
  BOOST_DESCRIBE_CLASS(ATTPopupRemoteConfig, (),
                       (ATTPopupFirstAskSession, ATTPopupRepeatAskInSession, ATTPopupRepeatAskLevels,
                        ATTPopupRepeatCycleDays),
                       (), ())
};

struct ATTPopupSaveData {
  static inline bool Shown = false, ShownInSession = false;
  static inline int LastAskLevel = 0;
  static inline Engine::DateTime LastAskDate = Engine::DateTime::Min;  // local
  BOOST_DESCRIBE_CLASS(ATTPopupSaveData, (), (Shown, ShownInSession, LastAskLevel, LastAskDate), (), ())
};

}  // namespace Game

namespace UI {

/// Reminds players who haven't allowed tracking, on the devices that ask for it.
class ATTPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override { checkResult = false; }

 private:
  void OnFocus(bool focused);

  Engine::Ref<CustomButton> goToSettingsButton, noThanksButton;
  /// The player has gone to the settings from here.
  bool checkResult = false;
  BOOST_DESCRIBE_CLASS(ATTPopup, (PopupScreen), (), (), (goToSettingsButton, noThanksButton))
};

class ATTPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::ATT; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::ATTPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  void OnCreate() override;

 private:
  void OnRemoteConfigFetched();

  int playedBefore = 0;
  BOOST_DESCRIBE_CLASS(ATTPopupEnforcer, (APopUpEnforcer), (), (), ())
};

}  // namespace UI
