#pragma once

#include "app/i_manager.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

/// An event that invites the player by itself: once in a run and twice in a cycle, and after a level only while the
/// player has never seen the invitation. A component beside the event's manager.
class AEventJoinPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override;
  bool CanEnforcePopup() const final;
  PopupUrgency Urgency() const final { return PopupUrgency::CanWait; }

 protected:
  struct Invitation {
    /// The event can be joined, and may invite.
    bool isOpen;
    /// A saved member: the player has seen it, in whatever way it was opened.
    bool wasSeen;
    /// A saved member; the event sets it to 0 when a new cycle begins.
    int& autoPopCount;
  };
  virtual Invitation CurrentInvitation() const = 0;
  /// Switched on at all: asked once, when the remote values stand.
  virtual bool IsAvailable() const { return true; }
  void OnPopupEnforced() override;

 private:
  bool wasShownInThisRun = false;
  BOOST_DESCRIBE_CLASS(AEventJoinPopupEnforcer, (APopUpEnforcer), (), (), ())
};

}  // namespace UI
