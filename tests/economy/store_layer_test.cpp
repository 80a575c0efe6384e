/*
 * Checks a paid purchase made through signals, where a listener hands out the reward itself. A
 * child process is killed right after giving it, and the parent then starts games on the same
 * folder to see that the purchase is announced once more and then no longer. The listener writes
 * what it hears into a string, with "late" for a purchase from an earlier run.
 */
#include "economy/store_layer.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/rewards.h"
#include "economy/store_signals.h"
#include "engine/core/log.h"
#include "engine/net/network.h"
#include "sdk/core/iap_manager.h"
#include "support/own_folder.h"

namespace Game {
namespace {

constexpr const char* Product = "rwk_starter_pack_2";

struct Buyer : Engine::Owner {
  std::string heard;
  bool dies = false;

  Buyer() {
    Listen<PurchaseIAPProductSucceededWithParams>(&Buyer::OnSucceeded);
    Listen<PurchaseIAPProductFailed>([this](const std::string&, IAPFailureReason reason) {
      heard += std::string(Engine::NameOf(reason)) + " ";
    });
  }
  void OnSucceeded(const std::string& product, const std::string&, const std::string&, const bool& earlier) {
    heard += product + (earlier ? " late " : " ");
    GiveReward({ConsumableRewardData(ConsumableItemType::HintBooster, 2)},
               {DiffReason::store, DiffReasonAction::buy});
    // Dies inside the signal, before the sender can go on to whatever follows the listeners.
    if (dies) ::kill(::getpid(), SIGKILL);
  }
  std::string Buy(PlayedGame& game, SDK::PurchaseOutcome answer) {
    SDK::IAPManager::AskPlayer = [answer](const SDK::ProductInfo&,
                                          const Engine::Completion<SDK::PurchaseOutcome>& ask) { ask(answer); };
    // Drops what was heard before, so the result belongs to this purchase alone.
    heard.clear();
    Engine::Dispatch<PurchaseIAPProduct>(Product, "StorePopup", "store_bundles");
    game.world.Run(1);
    return heard;
  }
};

TEST(StoreLayer, APaidPurchaseIsHandedOutOnce) {
  const Engine::OwnFolder folder;
  Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
  // Split before either side has a game, so the save folder is what they share.
  const pid_t killed = ::fork();
  if (killed == 0) {
    PlayedGame game;
    Buyer buyer;
    buyer.dies = true;
    buyer.Buy(game, SDK::PurchaseOutcome::Bought);
    ::_exit(0);
  }
  int status = 0;
  ::waitpid(killed, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));

  // Made before the game, because the late purchase is announced while the game starts.
  Buyer buyer;
  {
    PlayedGame game;
    EXPECT_EQ(buyer.heard, std::string(Product) + " late ");
    // 2 and not 4: the gift of the killed process was not kept as well as the one given now.
    EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), 2);
    // There is only one of them.
    EXPECT_EQ(buyer.Buy(game, SDK::PurchaseOutcome::Bought), "OutOfStock ");
  }
  buyer.heard.clear();
  PlayedGame game;
  // Once heard, the purchase is settled, and another start does not repeat it.
  EXPECT_EQ(buyer.heard, "");
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), 2);
}

}  // namespace
}  // namespace Game
