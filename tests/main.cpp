#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/net/network.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/store_info.h"

namespace {

/// What belongs to no world and would outlive a test.
struct EachBeginsAnew : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    logged = Engine::Log::Recent().size();
    Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
  }
  /// Most tests make something go wrong on purpose: only one that failed shows what was logged.
  void OnTestEnd(const testing::TestInfo& test) override {
    if (!test.result()->Failed()) return;
    const auto& lines = Engine::Log::Recent();
    for (std::size_t i = logged < lines.size() ? logged : 0; i < lines.size(); ++i)
      std::fprintf(stderr, "  [%s] %s\n", lines[i].area.c_str(), lines[i].text.c_str());
  }

 private:
  std::size_t logged = 0;
};

}  // namespace

int main(int argc, char** argv) {
  // A test that saves makes itself an `OwnFolder`; one that forgot it must not write into the player's.
  setenv("XDG_DATA_HOME", "/dev/null", 1);
  // Read once in a program's life, so not while a test has assets of its own.
  SDK::MarketingSDK::Settings();
  Engine::FindAsset<SDK::StoreInfo>("store_catalogue");
  Engine::Log::SetThreshold(static_cast<Engine::LogLevel>(99));
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new EachBeginsAnew);
  return RUN_ALL_TESTS();
}
