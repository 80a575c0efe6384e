#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"

namespace Game {

NAMED_ENUM(FavorOfferType, RepeatFavorOffer = 0, NonPayerFavorOffer = 1, TicketFavorOffer = 2)

/// What is told about a favor offer.
NAMED_ENUM(FavorOfferMessageStatus, eligible = 0, shown = 1, purchased = 2, timeout = 3, closed = 4, locked = 5)

/// Who is done a favor, and for how long.
struct FavorOfferSettings {
  FavorOfferType favorType = FavorOfferType::RepeatFavorOffer;
  /// At most so many dollars in all; -1: any.
  double maxTotalPayment = 0;
  /// Of the story.
  int minLevel = 0;
  /// -1: any.
  int maxUserCoin = 0;
  /// 0: it stays until it is bought, or until the player no longer needs it.
  int countdownMins = 0;
  /// So many days lie between the end of a countdown and the next offer of the same product.
  int countdownRepeatDays = 0;
  /// Only for who has paid before: more days than that have passed since.
  int minDaysWithoutIap = 0;
  /// Only for who ran out of lives.
  int maxLivesLeft = 0;
  BOOST_DESCRIBE_CLASS(FavorOfferSettings, (),
                       (favorType, maxTotalPayment, minLevel, maxUserCoin, countdownMins, countdownRepeatDays,
                        minDaysWithoutIap, maxLivesLeft),
                       (), ())

  bool AdmitsPayment(int totalUsd) const { return maxTotalPayment < 0 || totalUsd <= maxTotalPayment; }
  /// Why this player isn't offered it, as far as payment, level and coins tell; empty when nothing speaks against
  /// it.
  std::string WhyNot(int totalUsd) const;
};

/// The time of an offer, in UTC. It never runs across 08:00 UTC more often than it must, and ends a second before.
struct FavorOfferCountDownData {
  Engine::DateTime offerFirstShownTime = Engine::DateTime::Min, offerFinishTime = Engine::DateTime::Min;
  /// The same product isn't offered again before.
  Engine::DateTime nextEligibleTime = Engine::DateTime::Min;
  bool shouldCountDown = false;
  BOOST_DESCRIBE_CLASS(FavorOfferCountDownData, (),
                       (offerFirstShownTime, offerFinishTime, nextEligibleTime, shouldCountDown), (), ())

  void StartCountDown(int countdownMin, int repeatDays);
  /// How long one would last that starts now.
  static double GetRemainingTimeToFinishInSeconds(int countdownMin);
  bool CheckCanOfferRepeat() const;
  /// The offer is over; the days until the next one still count.
  void ResetData();
  /// After the device's clock was set back. True when something changed.
  bool LimitFromNow(const FavorOfferSettings& settings);
};

/// assets/data/events/fail_favor_offers.json
struct FailFavorOffersDefaultSettingsSO {
  FavorOfferSettings nonPayerOfferSetting;
  Engine::OrderedMap<std::string, FavorOfferSettings> repeatFavorOfferSettings;
  BOOST_DESCRIBE_CLASS(FailFavorOffersDefaultSettingsSO, (), (nonPayerOfferSetting, repeatFavorOfferSettings), (),
                       ())
};

/// assets/data/events/ticket_favor_offer.json
struct TicketFavorOffersDefaultSettingSO {
  FavorOfferSettings ticketFavorOfferSettings;
  BOOST_DESCRIBE_CLASS(TicketFavorOffersDefaultSettingSO, (), (ticketFavorOfferSettings), (), ())
};

}  // namespace Game
