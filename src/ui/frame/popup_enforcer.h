#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "ui/frame/ui_signals.h"

namespace UI {

enum class PopupEnforcerPriority;  // ui/frame/menu_priorities.h

/// A gift or a result opens at the first return to the menu. Whatever invites or introduces can wait until a return
/// at which the player is told nothing else, an offer until nobody else waits. What has waited for company until
/// there is some comes first then. A new way to play, and what is gone tomorrow, comes before anybody invites to an
/// event again.
NAMED_ENUM(PopupUrgency, AtOnce = 0, Next = 1, News = 2, CanWait = 3, Offer = 4)

/// Something that would like to open a popup by itself.
class IPopupEnforcer {
 public:
  virtual ~IPopupEnforcer() = default;
  virtual bool CanEnforcePopup() const = 0;
  virtual PopupEnforcerPriority PopupPriority() const = 0;
  virtual UI::ScreenId ScreenId() const = 0;
  virtual PopupUrgency Urgency() const { return PopupUrgency::AtOnce; }
  virtual void ForcePopup() = 0;
};

/// The base of each: a component beside its feature's manager, which registers it once the feature is ready. From
/// then on it is asked whenever the player comes to the menu.
class APopUpEnforcer : public Engine::Component, public IPopupEnforcer {
 public:
  void RegisterForcePopup();
  void UnRegisterForcePopup();
  void ForcePopup() override;

 protected:
  void OnDestroy() override { UnRegisterForcePopup(); }
  virtual WindowPropertiesPtr MakeWindowProperties() const { return nullptr; }
  /// It was sent: the place to remember that.
  virtual void OnPopupEnforced() {}
  BOOST_DESCRIBE_CLASS(APopUpEnforcer, (), (), (), ())
};

}  // namespace UI
