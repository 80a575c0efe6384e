/*
 * Starts the services with a test double that notes what it is told, then sends three events
 * through the helper and compares service, name and value.
 */
#include <gtest/gtest.h>

#include "app/analytics/tallybird_event_helper.h"
#include "engine/core/world.h"
#include "sdk/core/manager_base.h"
#include "sdk/core/marketing_sdk.h"
#include "support/own_folder.h"
#include "support/told_services.h"

namespace Game {
namespace {

TEST(EventHelper, TellsAFewEventsToEveryService) {
  const Engine::OwnFolder folder;
  Engine::World world;
  Engine::Object::Make("SDK").Add<SDK::MarketingSDK>();
  world.Run(1);
  SDK::FirstService::current->Start();
  // Throws away what the start itself has told, so that the list below holds the three events
  // alone.
  SDK::TakeTold();
  TallybirdEventHelper::SendLogEvent("save_restored_game");
  TallybirdEventHelper::SendEvent("seasonal_pack_recovered", "Easter");
  TallybirdEventHelper::SendAddressableCatalogFetchedEvent();
  // The order is compared too, and the one parameter appears as "value:Easter".
  EXPECT_EQ(SDK::TakeTold(), (std::vector<std::string>{"Firebase save_restored_game",
                                                       "Firebase seasonal_pack_recovered value:Easter",
                                                       "Firebase AddressableCatalogFetched"}));
}

}  // namespace
}  // namespace Game
