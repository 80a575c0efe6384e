#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/data/data_asset.h"
#include "engine/net/network.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/store_info.h"

namespace {

/// What belongs to no world and would outlive a test.
struct EachBeginsAnew : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
  }
};

}  // namespace

int main(int argc, char** argv) {
  // A test that saves makes itself an `OwnFolder`; one that forgot it must not write into the player's.
  setenv("XDG_DATA_HOME", "/dev/null", 1);
  // Read once in a program's life, so not while a test has assets of its own.
  SDK::MarketingSDK::Settings();
  Engine::FindAsset<SDK::StoreInfo>("store_catalogue");
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new EachBeginsAnew);
  return RUN_ALL_TESTS();
}
