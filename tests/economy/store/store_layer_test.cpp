/*
 * Follows a purchase through the handler controller from the request to the reward, including the
 * ways it can break off: refused, offline, a full disk, a killed process, a rebuilt scene or a
 * changed catalogue. AskPlayer is replaced to give the store's answer, and holdings are compared
 * as one string of gold, hints and erasers. Several tests start a second game on the same folder,
 * because what counts is what the save files bring back.
 */
#include "economy/store/store_layer.h"
#include "app/chest_type.h"
#include "app/diff_reason.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "app/game_reloader.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/core/log.h"
#include "engine/net/network.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/save_manager.h"
#include "support/full_disk.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace Game {
namespace {

using SDK::PurchaseOutcome;

/// Gold, a hint and erasers, only once for each player.
constexpr const char* Product = "rwk_starter_pack_2";
const DiffInfo Why{DiffReason::store, DiffReasonAction::buy, Product, {}};

std::string Owned() {
  return std::to_string(GlobalSaveData::Gold.Amount()) + " " +
         std::to_string(GlobalSaveData::HintBooster.Amount()) + " " +
         std::to_string(GlobalSaveData::EraserBooster.Amount());
}

/// What the buyer is told.
std::string Buy(PlayedGame& game, PurchaseOutcome answer, bool dies = false) {
  // The answer comes at once. The result is "bought" with the number of rewards, or "failed", and
  // an empty string would mean that neither callback ran.
  SDK::IAPManager::AskPlayer = [answer](const SDK::ProductInfo&, const Engine::Completion<PurchaseOutcome>& ask) {
    ask(answer);
  };
  std::string told;
  IAPPurchaseHandlerController::Purchase(
      Product, "test", "store_bundles", Why,
      [&](const RewardSignalMetas& rewards, bool) {
        told += "bought " + std::to_string(rewards.size());
        // SIGKILL cannot be caught, so no destructor or later save runs, and the next start has
        // just what is already on disk.
        if (dies) ::kill(::getpid(), SIGKILL);
      },
      [&] { told += "failed"; });
  game.world.Run(1);
  return told;
}

struct StoreLayerTest : testing::Test {
  Engine::OwnFolder folder;
  // Reachability is global and one test below switches it off, so it is set anew for each test.
  StoreLayerTest() { Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork); }
};

TEST_F(StoreLayerTest, WhatCameToNothingLeavesEverythingAsItWas) {
  PlayedGame game;
  const std::string before = Owned();
  for (const auto outcome :
       {PurchaseOutcome::Cancelled, PurchaseOutcome::ConnectionLost, PurchaseOutcome::Duplicate}) {
    EXPECT_EQ(Buy(game, outcome), "failed");
    EXPECT_EQ(Owned(), before);
  }
  // Offline, even an answer of Bought must not lead to a purchase.
  Engine::Network::SetReachability(Engine::NetworkReachability::NotReachable);
  EXPECT_EQ(Buy(game, PurchaseOutcome::Bought), "failed");
  EXPECT_EQ(UI::UIFrame::Instance()->GetCurrentWindowId(), UI::ScreenId::IAPConnectionLostPopup);
  EXPECT_EQ(Owned(), before);
  // No attempt may stay on record as started, whichever way it ended.
  EXPECT_TRUE(IAPPurchaseSaveData::startedPurchases.IsEmpty());
}

/// It would be gone at the next start.
TEST_F(StoreLayerTest, SellsNothingThatItCannotKeep) {
  PlayedGame game;
  {
    // The disk is full just inside this block. The same purchase then succeeds, so the refusal has
    // left nothing behind that blocks it.
    const Engine::FullDisk full;
    EXPECT_EQ(Buy(game, PurchaseOutcome::Bought), "failed");
  }
  EXPECT_EQ(Buy(game, PurchaseOutcome::Bought), "bought 3");
}

/// From a newer catalogue, or an older one.
TEST_F(StoreLayerTest, SellsNothingThatItCannotGive) {
  PlayedGame game;
  // The cast changes the entry in the loaded catalogue itself, so the controller sees the change
  // when it looks the product up.
  auto* item = const_cast<SDK::StoreItemInfo*>(IAPSDKBinding::TryGetStoreItem(Product));
  ASSERT_TRUE(IAPPurchaseHandlerController::CheckPrerequisites(Product));
  const auto end = std::exchange(item->endTime, Engine::DateTime(2020, 1, 1, 0, 0, 0, Engine::DateTime::Kind::Utc));
  EXPECT_FALSE(IAPPurchaseHandlerController::CheckPrerequisites(Product));
  // Put back first, so that the next refusal can come from the unknown reward key alone.
  item->endTime = end;
  item->rewards = {{"goldd", 500}};
  EXPECT_FALSE(IAPPurchaseHandlerController::CheckPrerequisites(Product));
  EXPECT_EQ(Buy(game, PurchaseOutcome::Bought), "failed");
  EXPECT_TRUE(SDK::IAPManagerSave::purchases.IsEmpty());
}

TEST_F(StoreLayerTest, APaidPurchaseIsHandedOutOnce) {
  // The process splits before it has a game, so parent and child share the save folder but no game
  // state. The child leaves by the signal or by _exit, and neither runs the destructors of the
  // fixture.
  const pid_t killed = ::fork();
  if (killed == 0) {
    PlayedGame game;
    Buy(game, PurchaseOutcome::Bought, true);
    ::_exit(0);
  }
  int status = 0;
  ::waitpid(killed, &status, 0);
  // Shows that the child died in the success callback. Had the purchase failed, it would have
  // ended normally with 0.
  ASSERT_TRUE(WIFSIGNALED(status));

  std::string shown;
  Engine::Owner menu;
  // Has to listen before the game is built, since the reward is given while it starts.
  menu.Listen<RewardGiven>([&](const std::string&, const RewardSignalMetas& rewards, const DiffInfo& why) {
    shown += std::to_string(rewards.size()) + " of " + why.reasonId;
  });
  {
    PlayedGame game;
    EXPECT_EQ(Owned(), "1000 2 2");
    EXPECT_EQ(shown, std::string("3 of ") + Product);
    // There is only one of them.
    EXPECT_EQ(Buy(game, PurchaseOutcome::Bought), "failed");
  }
  shown.clear();
  PlayedGame game;
  // The third start hands out nothing more, and the amounts stay the same.
  EXPECT_EQ(shown, "");
  EXPECT_EQ(Owned(), "1000 2 2");
}

/// The game's scene is built anew while the player pays.
TEST_F(StoreLayerTest, APaidPurchaseOutlivesTheScene) {
  {
    PlayedGame game;
    Engine::Completion<PurchaseOutcome> paid;
    // Keeps the answer for later instead of giving it, so the payment is still open while the
    // scene is rebuilt.
    SDK::IAPManager::AskPlayer = [&](const SDK::ProductInfo&, const auto& answer) { paid = answer; };
    IAPPurchaseHandlerController::Purchase(Product, "test", "store_bundles", Why, nullptr, nullptr);
    GameReloader::ReloadGameScene();
    game.world.Run(5);
    paid(PurchaseOutcome::Bought);
  }
  PlayedGame game;
  EXPECT_EQ(Owned(), "1000 2 2");
}

/// The catalogue may be another one when the game comes back.
TEST_F(StoreLayerTest, HandsOutWhatWasPromised) {
  {
    PlayedGame game;
    SDK::SaveManager::SaveTogether([] {
      GlobalSaveData::Level.SetLevel(12);  // the game comes back to the menu
      // Both purchases are open, but just "gone" has a record of what was promised. It is handed
      // out from that record, although the catalogue does not list it.
      SDK::IAPManagerSave::openPurchases = {{"1", "gone"}, {"2", "never_heard_of"}};
      IAPPurchaseSaveData::startedPurchases.Set("gone",
                                                {{ConsumableRewardData(ConsumableItemType::Gold, 70)}, Why});
      SDK::SaveManager::SaveClass<SDK::IAPManagerSave>();
      SDK::SaveManager::SaveClass<IAPPurchaseSaveData>();
    });
  }
  PlayedGame game;
  game.world.Run(3);
  EXPECT_EQ(UI::UIFrame::Instance()->GetCurrentWindowId(), UI::ScreenId::GenericRewardPopup);
  // The 500 from the start and the 70 promised.
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 570);
  // Nothing says what this one should bring, so it stays open instead of being dropped.
  ASSERT_EQ(SDK::IAPManagerSave::openPurchases.size(), 1u);
  EXPECT_EQ(SDK::IAPManagerSave::openPurchases[0].ProductId, "never_heard_of");
}

}  // namespace
}  // namespace Game
