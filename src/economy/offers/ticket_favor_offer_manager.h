/*
 * Declares the remote switches, the saved state and the manager of an offer with a single product.
 * The manager mostly answers questions that FavorOfferManager asks: which product runs, under
 * which settings, and with which countdown. As there is just one product, the overrides that get a
 * product id mostly ignore it. Two sets of settings exist side by side: one for the next offer,
 * held by the manager, and one for the running offer, held in the save data.
 */
#pragma once

#include "app/diff_reason.h"
#include "economy/offers/favor_offer_manager.h"

namespace Game {

struct TicketFavorOfferRemoteConfig {
  static inline std::string TicketFavorOfferUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":1}]}]})";
  // Off until the remote config turns it on; Unlocking() hands it over together with the unlock
  // conditions.
  static inline bool TicketFavorOffer1Active = false;
  /// In the place of assets/data/events/ticket_favor_offer.json.
  static inline std::string TicketFavorOffer1ConfigJson;
  /// An offer that would last fewer seconds doesn't begin.
  static inline int TicketOfferMinTime = 30;
  BOOST_DESCRIBE_CLASS(TicketFavorOfferRemoteConfig, (),
                       (TicketFavorOfferUnlockConditionsJson, TicketFavorOffer1Active, TicketFavorOffer1ConfigJson,
                        TicketOfferMinTime),
                       (), ())
};

struct TicketFavorOfferSaveData {
  static inline bool Unlocked = false;
  /// Of the last offer, or of the one that runs.
  static inline FavorOfferCountDownData TicketOfferCountDownData;
  // Filled by Begin and emptied by Reset, so it means something only while IsOfferActive is set.
  static inline FavorOfferSettings CurrentFavorOfferSettings;
  static inline bool IsOfferActive = false;
  // Holds the latest refusal, an empty string after a check that passed, and the word "None" once
  // an offer has begun or been reset.
  static inline std::string reasonNotToShowFavorOffer;
  BOOST_DESCRIBE_CLASS(TicketFavorOfferSaveData, (),
                       (Unlocked, TicketOfferCountDownData, CurrentFavorOfferSettings, IsOfferActive,
                        reasonNotToShowFavorOffer),
                       (), ())
};

/// The favor for a player who has no lives left. Whoever buys it also has all of them back.
class TicketFavorOfferIAPManager : public IAPOfferManagerOf<TicketFavorOfferIAPManager, FavorOfferManager> {
 public:
  static constexpr const char* ProductId = "rwk_ticketfavor_1";

  std::string OfferProductId() const override { return ProductId; }
  // The saved flag alone decides, so an offer is still running after a restart; an empty string
  // stands for none.
  std::string RunningProduct() const override { return TicketFavorOfferSaveData::IsOfferActive ? ProductId : ""; }
  std::string EligibleProduct() const override;
  Game::IAPOfferType IAPOfferType() const override { return Game::IAPOfferType::TicketFavorOffer; }

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void ReadSettings() override;
  // For deciding on a new offer. The one that runs goes by RunningSettings() instead, and the two
  // can differ after a config change.
  const FavorOfferSettings* SettingsOf(const std::string&) const override { return &settings; }
  const FavorOfferSettings& RunningSettings() const override {
    return TicketFavorOfferSaveData::CurrentFavorOfferSettings;
  }
  // Points straight into the save data: whatever the caller changes there is part of the next save
  // of the class.
  FavorOfferCountDownData* CountDownOf(const std::string&) const override {
    return &TicketFavorOfferSaveData::TicketOfferCountDownData;
  }
  bool IsActive(const std::string&) const override { return Available(); }
  std::string WhyNot(const std::string& productId, const FavorOfferSettings& settings) const override;
  void Begin(const std::string& productId, const FavorOfferSettings& settings) override;
  void Reset() override;
  bool IsNeeded(const RewardData& reward) const override;
  void SendEvent(const std::string& productId, FavorOfferMessageStatus status) const override;
  Game::DiffReason DiffReason() const override { return Game::DiffReason::ticket_favor_offer; }
  Game::DiffReasonAction DiffReasonAction() const override { return DiffReasonAction::ticket_favor_offer_claimed; }

 private:
  void GiveMaxLife() const;

  // Not saved; ReadSettings has to fill it before it says anything about the offer.
  FavorOfferSettings settings;
  BOOST_DESCRIBE_CLASS(TicketFavorOfferIAPManager, (), (), (), ())
};

}  // namespace Game
