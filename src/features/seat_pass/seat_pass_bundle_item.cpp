#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "economy/store/store_ui_item.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "features/seat_pass/seat_pass_iap_offer_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "features/seat_pass/seat_pass_visuals.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

/// The golden pass among other offers: the player as they would look with it. It opens the popup that tells more.
class SeatPassBundleItem : public AIAPStoreUIItem {
 public:
  bool IsVisible() const override { return Game::SeatPassIAPOfferManager::Purchasable(); }

 protected:
  void OnCreate() override {
    AIAPStoreUIItem::OnCreate();
    Listen<Common::ProfileSaved>([this] { OnStoreInfoUpdated(); });
    Listen<Common::SeatPassIAPPurchased>([this](const std::string&, const Game::RewardSignalMetas& rewards) {
      if (isBanner && Self().IsActiveInTree()) OnItemPurchased(rewards);
    });
  }

  void UpdateVisuals(const SDK::StoreItemInfo&) override {
    ShowPlayerInGold(*profile, *playerName);
    if (ticketParent) ticketParent->SetActive(Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled);
  }

  void OnBuyButtonClicked() override {
    Engine::Dispatch<ActivateSeatPassOfferPopup>(isBanner ? "banner_offer_clicked" : "store_popup_bundles",
                                                 isBanner);
  }

 private:
  /// Under a lost level, which goes on with the purchase.
  bool isBanner = false;
  Engine::Ref<ProfileFrame> profile;
  Engine::Ref<ProfileName> playerName;
  /// More lives; under a lost level there is no room for it.
  Engine::Ref<Engine::Object> ticketParent;
  BOOST_DESCRIBE_CLASS(SeatPassBundleItem, (AIAPStoreUIItem), (), (), (isBanner, profile, playerName, ticketParent))
};

COMPONENT(SeatPassBundleItem)

}  // namespace UI
