#pragma once

#include <array>
#include <string_view>

#include "app/diff_reason.h"
#include "economy/store/iap_offer_manager.h"
#include "engine/core/task.h"
#include "engine/data/in_range.h"

namespace Game {

/// The packs of rising price, of which each player is offered one.
NAMED_ENUM(MediumPackType, Detective = 0, Agent = 1, Master = 2, Giant = 3)

struct MediumPackOfferRemoteConfig {
  static inline bool MediumPackOfferAvailable = true;
  static inline std::string MediumPackOfferUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":3}]}]})";
  /// When the popup opens by itself, see `OfferOpenings`.
  static inline bool MediumPackOfferAutoPopActive = true;
  static inline int MediumPackOfferFirstAutoPopLevel = 15, MediumPackOfferAutoPopLevelCount = 15;
  static inline int MediumPackSessionStartEnforce = -1, MediumPackDailyMaxSessionStartEnforce = 2;
  /// The packs that are offered at all, the cheapest first.
  static inline std::string MainScreenOffersSequence = "rwk_pack_10,rwk_pack_20,rwk_pack_40,rwk_pack_100";
  /// Who doesn't buy for so many days is offered a smaller pack.
  static inline bool MainScreenOffersUpsellDaysActive = true;
  static inline int MainScreenOffersUpsellDays = 3;
  IN_RANGE(MainScreenOffersUpsellDays, 1, 3650)
  /// The pack follows what the player has paid so far; else each purchase leads to the next pack.
  static inline bool MainScreenOffersByTotalIap = true;
  /// Up to so many dollars that pack is offered. Above the third it is the last, whatever the fourth says.
  static inline float MainScreenOffersDetectiveThreshold = 9, MainScreenOffersAgentThreshold = 19,
                      MainScreenOffersMasterThreshold = 39, MainScreenOffersGiantThreshold = 99;
  BOOST_DESCRIBE_CLASS(MediumPackOfferRemoteConfig, (),
                       (MediumPackOfferAvailable, MediumPackOfferUnlockConditionsJson, MediumPackOfferAutoPopActive,
                        MediumPackOfferFirstAutoPopLevel, MediumPackOfferAutoPopLevelCount,
                        MediumPackSessionStartEnforce, MediumPackDailyMaxSessionStartEnforce,
                        MainScreenOffersSequence, MainScreenOffersUpsellDaysActive, MainScreenOffersUpsellDays,
                        MainScreenOffersByTotalIap, MainScreenOffersDetectiveThreshold,
                        MainScreenOffersAgentThreshold, MainScreenOffersMasterThreshold,
                        MainScreenOffersGiantThreshold),
                       (), ())
};

struct MediumPackOfferSaveData {
  static inline bool Unlocked = false;
  static inline int LastOpenedLevel = 0, LastNewSessionAutoPopCount = 0;
  static inline Engine::DateTime LastNewSessionAutoPopCycleTime = Engine::DateTime::Unset;  // UTC
  static inline int NewSessionAutoPopsLastAppSessionCount = 0;
  BOOST_DESCRIBE_CLASS(MediumPackOfferSaveData, (),
                       (Unlocked, LastOpenedLevel, LastNewSessionAutoPopCount, LastNewSessionAutoPopCycleTime,
                        NewSessionAutoPopsLastAppSessionCount),
                       (), ())
};

/// Offers each player the pack that fits what they have paid; `MediumPackChoice` knows which one that is.
class MediumPackOfferManager : public IAPOfferManagerOf<MediumPackOfferManager> {
 public:
  /// Each pack has two forms of the same price, of which a player can buy one.
  using Forms = std::array<std::string_view, 2>;
  static constexpr std::array<Forms, 4> Packs{
      Forms{"rwk_pack_10", "rwk_pack_10_2"}, Forms{"rwk_pack_20", "rwk_pack_20_2"},
      Forms{"rwk_pack_40", "rwk_pack_40_2"}, Forms{"rwk_pack_100", "rwk_pack_100_2"}};
  /// None for something else.
  static std::optional<MediumPackType> PackOf(std::string_view productId);

  std::string OfferProductId() const override { return currentProductId; }
  Game::IAPOfferType IAPOfferType() const override { return Game::IAPOfferType::MediumPack; }
  std::optional<OfferOpenings> Openings() const override;

  void OnRemoteConfigLoaded() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void UpdateStoreInfo() override;
  Game::DiffReason DiffReason() const override { return Game::DiffReason::medium_pack_offer; }
  Game::DiffReasonAction DiffReasonAction() const override { return DiffReasonAction::medium_pack_offer_claimed; }

 private:
  void ChooseProduct();
  /// When the days without a purchase are over.
  Engine::Task<> ChooseAgain();

  std::string currentProductId{Packs[0][0]};
  bool isRemoteLoaded = false;
  Engine::Routine laterChoice;
  BOOST_DESCRIBE_CLASS(MediumPackOfferManager, (), (), (), ())
};

}  // namespace Game
