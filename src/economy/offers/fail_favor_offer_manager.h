#pragma once

#include <array>

#include "app/diff_reason.h"
#include "economy/offers/favor_offer_manager.h"

namespace Game {

/// For whom a product is: who never paid, or who has paid at most so much and then nothing for days.
NAMED_ENUM(FailFavorOfferSegment, None = 0, NonPayer = 1, RepeatPayer1 = 2, RepeatPayer4 = 3, RepeatPayer8 = 4,
           RepeatPayer15 = 5)

struct FailFavorOfferRemoteConfig {
  static inline bool FailFavorOfferOfferAvailable = false;
  static inline std::string FailFavorOfferUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":1}]}]})";
  static inline bool FailFavorOffer1Active = false, RepeatFavorOffer1Active = false,
                     RepeatFavorOffer2Active = false, RepeatFavorOffer3Active = false,
                     RepeatFavorOffer4Active = false;
  /// Each in the place of its setting in assets/data/events/fail_favor_offers.json.
  static inline std::string FailFavorOffer1ConfigJson, RepeatFavorOffer1Config, RepeatFavorOffer2Config,
      RepeatFavorOffer3Config, RepeatFavorOffer4Config;
  /// An offer that would last fewer seconds doesn't begin.
  static inline int FailOfferMinTime = 30;
  BOOST_DESCRIBE_CLASS(FailFavorOfferRemoteConfig, (),
                       (FailFavorOfferOfferAvailable, FailFavorOfferUnlockConditionsJson, FailFavorOffer1Active,
                        FailFavorOffer1ConfigJson, RepeatFavorOffer1Active, RepeatFavorOffer2Active,
                        RepeatFavorOffer3Active, RepeatFavorOffer4Active, RepeatFavorOffer1Config,
                        RepeatFavorOffer2Config, RepeatFavorOffer3Config, RepeatFavorOffer4Config,
                        FailOfferMinTime),
                       (), ())
};

struct FailFavorOffersSaveData {
  static inline bool Unlocked = false;
  /// By product; they outlast the offer, for the days until the next one.
  static inline Engine::OrderedMap<std::string, FavorOfferCountDownData> CurrentFavorOfferCountDownData;
  /// The one that runs.
  static inline std::string CurrentEligibleProductId;
  static inline FavorOfferSettings CurrentFavorOfferSettings;
  /// Of the offer that runs, or that may come next.
  static inline FailFavorOfferSegment CurrentFailFavorOfferSegment = FailFavorOfferSegment::None;
  /// By product, the last answer.
  static inline Engine::OrderedMap<std::string, std::string> reasonNotToShowFavorOffer;
  BOOST_DESCRIBE_CLASS(FailFavorOffersSaveData, (),
                       (Unlocked, CurrentFavorOfferCountDownData, CurrentEligibleProductId,
                        CurrentFavorOfferSettings, CurrentFailFavorOfferSegment, reasonNotToShowFavorOffer),
                       (), ())
};

/// The products, in the order in which they are tried.
struct FailFavorOffers {
  static constexpr const char *NonPayer = "rwk_failfavor_1", *RepeatPayer1 = "rwk_repeatfavor_1",
                              *RepeatPayer4 = "rwk_repeatfavor_4", *RepeatPayer8 = "rwk_repeatfavor_8",
                              *RepeatPayer15 = "rwk_repeatfavor_15";
  struct Product {
    const char* id;
    FailFavorOfferSegment segment;
    const bool* isActive;
    const std::string* config;
  };
  static const std::array<Product, 5>& All();
  static const Product* Find(std::string_view productId);
};

/// The favor under a lost level. At most one of its products runs at a time.
class FavorOfferIAPManager : public IAPOfferManagerOf<FavorOfferIAPManager, FavorOfferManager> {
 public:
  std::string OfferProductId() const override { return RunningProduct(); }
  std::string RunningProduct() const override { return FailFavorOffersSaveData::CurrentEligibleProductId; }
  std::string EligibleProduct() const override;
  Game::IAPOfferType IAPOfferType() const override { return Game::IAPOfferType::FailFavorOffer; }

  void Lock() override;

 protected:
  FeatureUnlock Unlocking() const override;
  void UpdateStoreInfo() override;
  void ReadSettings() override;
  const FavorOfferSettings* SettingsOf(const std::string& productId) const override {
    return settings.Find(productId);
  }
  const FavorOfferSettings& RunningSettings() const override {
    return FailFavorOffersSaveData::CurrentFavorOfferSettings;
  }
  FavorOfferCountDownData* CountDownOf(const std::string& productId) const override {
    return FailFavorOffersSaveData::CurrentFavorOfferCountDownData.Find(productId);
  }
  bool IsActive(const std::string& productId) const override;
  std::string WhyNot(const std::string& productId, const FavorOfferSettings& settings) const override;
  void Begin(const std::string& productId, const FavorOfferSettings& settings) override;
  void Reset() override;
  void ChooseNext() override;
  void SendEvent(const std::string& productId, FavorOfferMessageStatus status) const override;
  Game::DiffReason DiffReason() const override { return Game::DiffReason::fail_favor_offer; }
  Game::DiffReasonAction DiffReasonAction() const override { return DiffReasonAction::fail_favor_offer_claimed; }

 private:
  void SetSegment(FailFavorOfferSegment to) const;

  Engine::OrderedMap<std::string, FavorOfferSettings> settings;
  BOOST_DESCRIBE_CLASS(FavorOfferIAPManager, (), (), (), ())
};

}  // namespace Game
