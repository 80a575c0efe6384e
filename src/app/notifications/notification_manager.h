#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <vector>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

class ANotificationProvider;

struct NotificationPermissionRequestSaveData {
  static inline Engine::DateTime lastNotificationAskTime;  // local
  static inline bool notificationPermissionRequestAsked = false;
  BOOST_DESCRIBE_CLASS(NotificationPermissionRequestSaveData, (),
                       (lastNotificationAskTime, notificationPermissionRequestAsked), (), ())
};

/// Has all notices sent when the player leaves, and knows when the player may be asked whether they may come.
class NotificationManager : public Engine::Component, public IManager {
 public:
  /// In this run.
  bool AskedInSession = false;

  static bool PermissionAuthorized();
  static bool NotificationAsked() {
    return NotificationPermissionRequestSaveData::notificationPermissionRequestAsked;
  }
  static bool CanAskForPermission(bool& firstAttempt);
  /// The device's own question.
  void ShowNativePopup(Engine::Completion<> answered = {});
  void SetNotificationAsked();
  /// After another device's progress was taken over: that device was asked, not this one.
  static void ResetSaveIfNeed();

  void OnRemoteConfigLoaded() override;

  BOOST_DESCRIBE_CLASS(NotificationManager, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  void OnApplicationPreFocus(bool focused);

  std::vector<std::unique_ptr<ANotificationProvider>> notificationProviders;
};

}  // namespace Game
