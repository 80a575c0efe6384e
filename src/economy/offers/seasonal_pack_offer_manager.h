#pragma once

#include <array>
#include <string_view>

#include "app/collection_source.h"
#include "economy/offers/seasonal_pack_offer_data.h"
#include "economy/store/iap_offer_manager.h"

namespace Game {

class SeasonalEventManager;

/// Sells a pack in each season. Every player can buy it once a year, and finds more in it the next year.
class SeasonalPackOfferManager : public IAPOfferManagerOf<SeasonalPackOfferManager>, public ICollectionSource {
 public:
  /// For the first purchase in a season, the second, and all later ones.
  static constexpr std::array<std::string_view, 3> SeasonalProductIds{
      "rwk_liveops_seasonal_pack_7", "rwk_liveops_seasonal_pack_15", "rwk_liveops_seasonal_pack_25"};
  static bool HasSeasonalProduct(std::string_view productId);
  /// What is in it now, whatever the catalogue says; none for a product that isn't this season's pack.
  static const std::vector<RewardData>* RewardsOf(std::string_view productId);

  /// `Default` for none.
  Game::SeasonType SeasonType() const;
  /// UTC; `Min` outside of seasons.
  Engine::DateTime GetSeasonalEventEndDate() const;

  std::string OfferProductId() const override;
  Game::IAPOfferType IAPOfferType() const override;
  std::optional<OfferOpenings> Openings() const override;
  bool PurchasableWithoutLock() const override {
    return IAPOfferManager::PurchasableWithoutLock() && CanPurchase();
  }
  bool CheckPrerequisites() const override { return IAPOfferManager::CheckPrerequisites() && CanPurchase(); }

  void Unlock() override;
  void OnRemoteConfigLoaded() override;

  // The album shows what is in the packs.
  bool Earns(CollectionElementUnlockType type) const override {
    return type == CollectionElementUnlockType::SeasonalPack && Available();
  }
  bool KnowsGoal(CollectionElementUnlockType, const std::string& season, int amount) const override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void UpdateStoreInfo() override;
  Game::DiffReason DiffReason() const override;
  Game::DiffReasonAction DiffReasonAction() const override;

 private:
  using Tiers = SeasonalPackOfferSeasonRewardBundle::Tiers;
  bool CanPurchase() const;
  const Tiers& SeasonTiers() const { return rewardBundle.GetSeasonReward(SeasonType()); }
  void RecordPackPurchased();

  const SeasonalPackOfferDefaults* defaults = nullptr;
  SeasonalPackOfferSeasonRewardBundle rewardBundle;
  BOOST_DESCRIBE_CLASS(SeasonalPackOfferManager, (), (), (), (defaults))
};

}  // namespace Game
