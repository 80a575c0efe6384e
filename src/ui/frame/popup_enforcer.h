#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "ui/frame/ui_signals.h"

namespace UI {

/// Who is asked first. When a popup has its turn is another matter, see `MenuProcessPriority`.
NAMED_ENUM(PopupEnforcerPriority, BrightDataOffer = 0, AlmediaOffer = 1, WelcomeBack = 2, DailyReward = 3,
           NotificationPermissionRequest = 4, SeatLeagueFinished = 5, MediumPack = 10, SeasonalEventPack = 11,
           NoAds = 12, ChainRewards = 13, RateUs = 15, ProfileFrame = 25, DailyChainReward = 30, SeatPass = 32,
           RaceJoin = 35, WinStreakJoin = 39, WinStreakSuccess = 40, BalloonRise = 41, ExtraLife = 46,
           CollectionReward = 51, SerieUnlock = 56, DailyChallenge = 60, BadgeRaceJoin = 65, CauldronJoin = 66,
           BadgeRacePopup = 67, ATT = 68, ClueHuntJoin = 69, BrickBreakerJoin = 70, SecretRecipeJoin = 71,
           CarnivalCatchJoin = 72, AdventureOfferPopup = 73, MissionEventJoinPopup = 74, MissionEventPopup = 75)

/// A gift or a result opens at the first return to the menu. Whatever invites or introduces can wait until a return
/// at which the player is told nothing else, an offer until nobody else waits. A new way to play, and what is gone
/// tomorrow, comes before anybody invites to an event.
NAMED_ENUM(PopupUrgency, AtOnce = 0, News = 1, CanWait = 2, Offer = 3)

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
