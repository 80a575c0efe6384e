#pragma once

#include "app/diff_reason.h"
#include "economy/store/iap_offer_manager.h"
#include "engine/core/date_time.h"

namespace Game {

/// How the popup of the offer is laid out.
NAMED_ENUM(NoAdsPopupMode, Default = 0, Detailed = 1)

struct NoAdsRemoteConfig {
  static inline bool NoAdsAvailable = true;
  static inline std::string NoAdsUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":3}]}]})";
  /// The popup opens by itself: from this level on, every so many levels.
  static inline bool NoAdsAutoPopActive = true;
  static inline int NoAdsFirstAutoPopLevel = 10, NoAdsAutoPopLevelCount = 15;
  /// At every so many starts, -1: never, and at most so often a day.
  static inline int NoAdsSessionStartEnforce = -1, NoAdsDailyMaxSessionStartEnforce = 2;
  static inline Game::NoAdsPopupMode NoAdsPopupMode = Game::NoAdsPopupMode::Detailed;
  /// The button beside a banner buys at once, without the popup.
  static inline bool InGameNativeNoAdsPopup = true;
  BOOST_DESCRIBE_CLASS(NoAdsRemoteConfig, (),
                       (NoAdsAvailable, NoAdsUnlockConditionsJson, NoAdsAutoPopActive, NoAdsFirstAutoPopLevel,
                        NoAdsAutoPopLevelCount, NoAdsSessionStartEnforce, NoAdsDailyMaxSessionStartEnforce,
                        NoAdsPopupMode, InGameNativeNoAdsPopup),
                       (), ())
};

struct NoAdsSaveData {
  static inline bool isUnlocked = false;
  static inline int LastOpenedLevel = 0, LastNewSessionAutoPopCount = 0;
  static inline Engine::DateTime LastNewSessionAutoPopCycleTime = Engine::DateTime::Unset;  // UTC
  static inline int NewSessionAutoPopsLastAppSessionCount = 0;
  BOOST_DESCRIBE_CLASS(NoAdsSaveData, (),
                       (isUnlocked, LastOpenedLevel, LastNewSessionAutoPopCount, LastNewSessionAutoPopCycleTime,
                        NewSessionAutoPopsLastAppSessionCount),
                       (), ())
};

/// Sells the game without advertisements.
class NoAdsManager : public IAPOfferManagerOf<NoAdsManager> {
 public:
  std::string OfferProductId() const override { return "rwk_noads"; }
  Game::IAPOfferType IAPOfferType() const override { return Game::IAPOfferType::NoAds; }
  std::optional<OfferOpenings> Openings() const override;
  bool PurchasableWithoutLock() const override;
  bool CheckPrerequisites() const override;

  void Unlock() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

 protected:
  FeatureUnlock Unlocking() const override;
  Game::DiffReason DiffReason() const override { return Game::DiffReason::no_ads_popup; }
  Game::DiffReasonAction DiffReasonAction() const override { return Game::DiffReasonAction::buy; }
  BOOST_DESCRIBE_CLASS(NoAdsManager, (), (), (), ())
};

}  // namespace Game
