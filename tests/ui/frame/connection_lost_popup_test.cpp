/*
 * Takes the connection away and gives it back while the popup is asked for, and checks when it
 * opens, counts down and closes. Time passes only through the game's Run, so the seconds are
 * exact.
 */
#include "ui/frame/connection_lost_popup.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "engine/canvas/button.h"
#include "engine/canvas/text.h"
#include "engine/net/network.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

using Engine::Network;
using Engine::NetworkReachability;

TEST(ConnectionLostPopup, StaysUntilThereIsAConnection) {
  const Engine::OwnFolder folder;
  Network::SetReachability(NetworkReachability::LocalNetwork);
  Game::PlayedGame game;
  // This setting and the reachability are static and outlive the test, which is why the last line
  // allows offline mode again.
  Game::RemoteConfig::AllowOfflineMode = false;
  const auto isOpen = [] { return UIFrame::Instance()->IsScreenOpened(ScreenId::ConnectionLostPopup); };
  const auto open = [&] {
    UIFrame::Instance()->OpenWindow(ScreenId::ConnectionLostPopup,
                                    std::make_shared<ConnectionLostPopupProperties>(3));
    game.world.Run(1);
  };
  // With a connection there is nothing to wait for, so the popup must not be open a second later.
  open();
  EXPECT_FALSE(isOpen());

  Network::SetReachability(NetworkReachability::NotReachable);
  open();
  const Engine::Object& popup = UIFrame::Instance()->GetScreen(ScreenId::ConnectionLostPopup)->Self();
  // One of the three seconds has passed inside open.
  EXPECT_EQ(popup.Find("Seconds")->Get<Engine::Text>()->Shown(), "2");
  // That makes five seconds in all, more than the countdown: running out of time does not close
  // the popup without a connection.
  game.world.Run(4);
  EXPECT_TRUE(isOpen());
  Network::SetReachability(NetworkReachability::LocalNetwork);
  game.world.Run(3);
  EXPECT_FALSE(isOpen());

  Network::SetReachability(NetworkReachability::NotReachable);
  open();
  Network::SetReachability(NetworkReachability::LocalNetwork);
  popup.Find("CheckAgainButton")->Get<Engine::Button>()->Clicked();
  // Half a second is less than what is left of the countdown, so it is the button that closes the
  // popup.
  game.world.Run(0.5f);
  EXPECT_FALSE(isOpen());
  Game::RemoteConfig::AllowOfflineMode = true;
}

}  // namespace
}  // namespace UI
