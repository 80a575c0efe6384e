/*
 * Buys the catalogue's products through the real shop and popups, and compares what a card shows
 * with what the player receives and is asked to pay. The fixture fixes the date, network and
 * level, and replaces the device's store with an answer that notes the price. A purchase is
 * measured by taking the player's holdings before and after it and writing the difference in the
 * same form as the texts on the card. Both sides are sorted lists of strings, so a mismatch prints
 * readably.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/profile_creation_manager.h"
#include "app/screen_id.h"
#include "app/seasonal_event_manager.h"
#include "economy/offers/favor_offer_manager.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/rewards/reward_utils.h"
#include "economy/store/bundle_reward_area.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_utils.h"
#include "economy/store_signals.h"
#include "engine/canvas/text.h"
#include "engine/core/clock.h"
#include "engine/data/assets.h"
#include "engine/net/network.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/ui_helper.h"

namespace UI {
namespace {

using Engine::Object;
using Game::ConsumableItemType;
using Game::IAPOfferType;
using Save = Game::GlobalSaveData;
using Amounts = std::vector<std::string>;

constexpr const char* Worn = "a portrait or frame";

/// All that can be bought, as numbers that only grow.
std::vector<std::int64_t> Owned() {
  // The order is a contract with Arrived, which knows the entries by index: 0 to 5 are amounts, 6
  // and 7 count unlocked portraits and frames, and 8 to 10 are minutes of infinite use. A new
  // entry in the middle moves the constants there.
  std::vector<std::int64_t> owned;
  for (const Game::ItemBase* item :
       std::initializer_list<const Game::ItemBase*>{&Save::Gold, &Save::HintBooster, &Save::EraserBooster,
                                                    &Save::SkipIt, &Save::AutoSeatBooster, &Save::BonusLifeBooster})
    owned.push_back(item->Amount());
  using Profile = Game::ProfileCreationSaveData;
  for (const auto* all : {&Profile::AvatarUnlockStatusDict, &Profile::FrameUnlockStatusDict})
    owned.push_back(std::count_if(all->begin(), all->end(), [](const auto& one) { return one.second.unlocked; }));
  // Time that has run out counts as 0, not as a negative number. Rounding to minutes hides a few
  // seconds of difference: 3590 seconds are 59.8 minutes and count as 60.
  for (const Game::InfiniteConsumableItem* item : std::initializer_list<const Game::InfiniteConsumableItem*>{
           &Save::Health, &Save::AutoSeatBooster, &Save::BonusLifeBooster})
    owned.push_back(std::llround(std::max(0.0, item->InfiniteSecondsLeft()) / 60));
  return owned;
}

/// What came to it, written as on a card.
Amounts Arrived(const std::vector<std::int64_t>& before) {
  // The first index of the portraits and the first index of the infinite times in Owned.
  constexpr std::size_t Worns = 6, Times = 8;
  const auto now = Owned();
  Amounts arrived;
  for (std::size_t i = 0; i < now.size(); ++i) {
    const int more = static_cast<int>(now[i] - before[i]);
    if (more == 0) continue;
    // Gold stands for every kind of item here, because the comparison is about the number and
    // whether it is an amount or a time. A growing portrait or frame count gives one entry,
    // however much it grew.
    const auto type = i < Times ? Game::CountType::Amount : Game::CountType::Infinite;
    arrived.push_back(i == Worns || i == Worns + 1
                          ? Worn
                          : AmountText(Game::ConsumableRewardData(ConsumableItemType::Gold, more, type)));
  }
  // Cards have an order of their own, so both lists are sorted before they are compared.
  std::sort(arrived.begin(), arrived.end());
  return arrived;
}

// Amounts are recognised by object names that end in "Amount". A reward without any text has no
// number to show and is taken for a portrait or frame, the same word that Arrived uses.
Amounts Shown(const Object& window) {
  Amounts shown;
  for (const auto* text : window.AllInChildren<Engine::Text>(false))
    if (text->Self().Name().ends_with("Amount")) shown.push_back(text->Shown());
  for (const auto* reward : window.AllInChildren<BundleItemReward>(false))
    if (!reward->Self().GetInChildren<Engine::Text>(false)) shown.push_back(Worn);
  std::sort(shown.begin(), shown.end());
  return shown;
}

struct EveryProductTest : testing::Test {
  Engine::OwnFolder folder;
  std::string asked;

  EveryProductTest() {
    Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
    // A Saturday before Christmas.
    Engine::Clock::Set({2026, 12, 19, 12, 0, 0, Engine::DateTime::Kind::Utc});
    // This game ends with the constructor, before the test starts its own. The level is set while
    // it is still there.
    const Game::PlayedGame firstRun;
    Save::Level.SetLevel(65);
  }
  // The clock and the configs are shared by the whole process, so a later test would inherit them
  // if they stayed changed.
  ~EveryProductTest() override {
    Engine::Clock::UseDeviceTime();
    Game::SeasonalPackOfferRemoteConfig::InstantSeasonPackUpsell = false;
    Game::StoreRemoteConfig::StoreInfiniteBoostersActiveMode = 0;
  }

  void PayForAll() {
    // Answers at once that the product was bought and keeps the price, written the way the buttons
    // write it, for Buy to compare.
    SDK::IAPManager::AskPlayer = [this](const SDK::ProductInfo& product, const auto& answer) {
      EXPECT_TRUE(product.id.starts_with("shop."));
      asked = UIHelper::GetPriceDisplayString(product.meta.price, product.meta.currencyCode);
      answer(SDK::PurchaseOutcome::Bought);
    };
    Game::SeasonalPackOfferRemoteConfig::InstantSeasonPackUpsell = true;
    // The device's store has ids of its own.
    std::string catalogue = *Engine::ReadAsset("data/store_catalogue.json");
    const std::string id = R"("androidKey": ")";
    // Puts the prefix right behind the opening quote, so an id "x" becomes "shop.x". The search
    // goes on one character after the last match, which is why it does not find the same key
    // again. AskPlayer then expects the prefix, which proves that the device's id was used and not
    // the catalogue's key.
    for (auto at = catalogue.find(id); at != std::string::npos; at = catalogue.find(id, at + 1))
      catalogue.insert(at + id.size(), "shop.");
    SDK::MarketingSDK::RemoteConfig()->OnStoreInfoUpdated(catalogue, "1", SDK::StoreInfoSource{});
  }

  /// What that card or popup offers. `is` names it when something is wrong.
  void Buy(Game::PlayedGame& game, const Object& window, const std::string& is) {
    const Object* button = window.Find("PriceButton");
    // Contents and price are read before the click, since the purchase may change the card or take
    // it away.
    const Amounts shown = Shown(window);
    const std::string price = button->Find("Price")->Get<Engine::Text>()->Shown();
    const auto before = Owned();
    // Otherwise a purchase that never reaches the player could pass with the price of the one
    // before.
    asked.clear();
    button->Get<CustomButton>()->Clicked();
    UIFrame& frame = *UIFrame::Instance();
    // Waits two seconds of game time at most, in steps of 0.1, and stops as soon as the thanks are
    // on screen.
    for (int i = 0; i < 20 && !frame.IsScreenOpened(ScreenId::PurchaseCompletedPopup); ++i) game.world.Run(0.1f);
    EXPECT_EQ(asked, price) << is;
    EXPECT_EQ(Arrived(before), shown) << is;
    ASSERT_TRUE(frame.IsScreenOpened(ScreenId::PurchaseCompletedPopup)) << is;
    frame.GetScreen(ScreenId::PurchaseCompletedPopup)->Self().Find("Continue")->Get<CustomButton>()->Clicked();
    // Gives the popup time to go before the next purchase looks for it.
    game.world.Run(1.5f);
  }
};

/// Whatever keeps a product back from this player for now.
void MakeOffered(const std::string& product) {
  // Of two bundles for one price, the mode decides which is sold: "rwk_pack_10_2" needs 1 and
  // "rwk_pack_10" needs 0.
  Game::StoreRemoteConfig::StoreInfiniteBoostersActiveMode = product.ends_with("_2") ? 1 : 0;
  if (auto* favor = Game::FavorOfferManager::Of(product)) favor->SetProductAsEligible(product);
  // Sent last, so that listeners find both changes already made.
  Engine::Dispatch<Common::IAPPurchaseHandlersCreatedOrUpdated>();
}

TEST_F(EveryProductTest, InTheShopBringsWhatItShowsForItsPrice) {
  Game::PlayedGame game;
  PayForAll();
  game.world.Run(2);
  const Object& frame = UIFrame::Instance()->Self();
  frame.Find("NavigationPanel")->Find("StorePanel")->Get<CustomButton>()->Clicked();
  game.world.Run(1);
  const Object& shop = *frame.Find("StoreArea");
  // What ends soon is seen at once.
  for (const char* first : {"rwk_liveops_seasonal_pack_7", "adventure_offer_2"})
    EXPECT_TRUE(shop.Find(first)->IsActiveInTree()) << first;
  shop.Find("MoreOffers")->Get<CustomButton>()->Clicked();
  game.world.Run(1);
  // Collects products without a visible card instead of failing at once, so that one message names
  // them all.
  std::string elsewhere;
  for (const auto& list : Game::IAPSDKBinding::StoreInfo().storeItemLists)
    for (const auto& item : list.storeItems) {
      // A weekend and a gift of the chain have contents of their own each time.
      if (item.itemType != SDK::StoreItemType::IAP || item.rewards.empty()) continue;
      MakeOffered(item.key);
      const Object* card = shop.Find(item.key);
      if (card && card->IsActiveInTree())
        Buy(game, *card, item.key);
      else
        elsewhere += item.key + " ";
    }
  // The passes are the two products with rewards that have no card here. Any further name is a
  // product the shop fails to show.
  EXPECT_EQ(elsewhere, "seat_pass_golden seat_pass_ultimate ");
}

TEST_F(EveryProductTest, InAPopupBringsWhatItShowsForItsPrice) {
  Game::PlayedGame game;
  PayForAll();
  game.world.Run(2);
  // Opens the popup by the same signal for any offer and finds its screen through PopupOf. The
  // assertion leaves just this lambda, so the loops below carry on with the next offer.
  const auto buyIn = [&](IAPOfferType offer) {
    Engine::Dispatch<RequestOpenOfferPopup>(offer, "test", Engine::Completion<bool>());
    game.world.Run(1);
    const ScreenId popup = PopupOf(offer);
    ASSERT_TRUE(UIFrame::Instance()->IsScreenOpened(popup)) << Engine::NameOf(offer);
    Buy(game, UIFrame::Instance()->GetScreen(popup)->Self(), std::string(Engine::NameOf(offer)));
  };
  for (int packs = 0; packs < 4; ++packs) buyIn(IAPOfferType::MediumPack);
  // Makes 21 purchases, three for each of seven seasons. The offer type is asked for again each
  // time because a purchase may move it on.
  for (int season = 1; season <= 7; ++season) {
    Game::AppManager::GetManager<Game::SeasonalEventManager>()->SetSeason(static_cast<Game::SeasonType>(season));
    for (int years = 0; years < 3; ++years) buyIn(Game::SeasonalPackOfferManager::Instance()->IAPOfferType());
  }
}

}  // namespace
}  // namespace UI
