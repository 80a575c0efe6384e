#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

/// Who is offered a pack.
struct SkipItBundleUnlockConfig {
  std::string productId;
  bool active = false;
  /// The least level of the story, and the least that was paid in the store, in dollars.
  int level = 0, price = 0;
  BOOST_DESCRIBE_CLASS(SkipItBundleUnlockConfig, (), (productId, active, level, price), (), ())
};

/// Decides which pack of ziri-zas a player is offered after a won level.
class SkipItManager : public Engine::Component, public IManager {
 public:
  struct BannerItem {
    std::string productId;
    /// It was chosen for what the player reached and paid; else it is the next of the plain ones.
    bool isBanner = false;
    bool operator==(const BannerItem&) const = default;
  };

  static bool Available();
  static bool OffersAvailable();
  static bool CanShowOffers();
  std::optional<BannerItem> TryGetCurrentBannerItem() const;
  /// Notes a purchase; other products are ignored.
  void PurchaseItem(std::string_view productId) const;

  void OnRemoteConfigLoaded() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason) override { OnRemoteConfigLoaded(); }

 private:
  bool IsSkipItProduct(std::string_view productId) const;
  std::optional<std::string> FindBundle() const;
  std::optional<std::string> FindPlainPack() const;

  std::vector<SkipItBundleUnlockConfig> bundles;
  std::vector<std::string> bannerProducts;
  BOOST_DESCRIBE_CLASS(SkipItManager, (), (), (), ())
};

}  // namespace Game
