/*
 * Opens the reward tooltip from buttons in a running game and checks when it closes and where it
 * is placed. A click dispatches a request whose open and close callbacks append "+name" or "-name"
 * to one string, so a test reads the order of events from that string. Touches go in as screen
 * pixels, and game time runs after them before anything is checked.
 */
#include "economy/rewards/tooltip_popup.h"
#include "app/item_types.h"

#include <gtest/gtest.h>

#include "app/running_game.h"
#include "app/screen_id.h"
#include "engine/canvas/screen.h"
#include "engine/canvas/text.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

using Engine::Vec2;

struct Tooltips : testing::Test {
  Game::RunningGame game;
  Engine::Owner listener;
  std::string told;

  CustomButton& AddButton(const std::string& name, Vec2 at) {
    auto& place = Engine::Screen::Box(name, *UIFrame::Instance()->Self().Find("Panels"), at, {150, 150});
    auto& button = place.Add<CustomButton>();
    listener.Listen(button.Clicked, [this, name, &button] {
      const auto asked = std::make_shared<RewardMiniPopupProperties>();
      asked->requestingButton = button;
      asked->pointerPosition = button.Self().ToWorld().Apply({0, 80});
      asked->explanation = "What is in it";
      for (const auto type : {Game::ConsumableItemType::Gold, Game::ConsumableItemType::SkipIt})
        asked->rewardDatas.push_back(Game::ConsumableRewardData(type, 50));
      asked->OnOpen = [this, name] { told += "+" + name; };
      asked->OnClose = [this, name] { told += "-" + name; };
      Engine::Dispatch<RequestShowRewardMiniPopup>(asked);
    });
    return button;
  }
  // Leaves the finger down, so a test can look at the state between the touch and its release.
  void Press(Vec2 at) {
    Engine::Input::Press(0, at);
    game.world.Run(0.1f);
  }
  void Release() {
    Engine::Input::Release(0);
    game.world.Run(0.5f);
  }
  void Tap(const Engine::Component& button) {
    Press(Engine::Screen::PixelsOf(button.Self()));
    Release();
  }
};

TEST_F(Tooltips, CloseAtTheNextTouchAndLetItMeanWhatItMeans) {
  const CustomButton &left = AddButton("a", {-450, 0}), &right = AddButton("b", {300, 0});
  Tap(left);
  EXPECT_EQ(told, "+a");
  // The press closes the first tooltip and the same touch still clicks the other button, hence
  // "-a" before "+b".
  Tap(right);
  EXPECT_EQ(told, "+a-a+b");
  // The button that asked closes it when the finger goes, and opens no new one.
  Press(Engine::Screen::PixelsOf(right.Self()));
  EXPECT_EQ(told, "+a-a+b-b");
  // While the finger is down the asking button takes no click, so the release cannot reopen what
  // the press has just closed.
  EXPECT_FALSE(right.IsInteractable());
  Release();
  EXPECT_EQ(told, "+a-a+b-b");
  EXPECT_TRUE(right.IsInteractable());
  Tap(right);
  Press({5, 5});
  EXPECT_EQ(told, "+a-a+b-b+b-b");
}

TEST_F(Tooltips, KeepInsideTheScreenAndPointAtTheirPlace) {
  const CustomButton& button = AddButton("a", {-480, 0});
  Tap(button);
  const Engine::Object& popup = UIFrame::Instance()->GetScreen(ScreenId::RewardMiniPopup)->Self();
  const Engine::Object &body = *popup.Find("Body"), &tip = *popup.Find("Tip");
  const Engine::Transform2D toScreen = popup.ToWorld().Inverse();
  // Both positions are brought into the popup's own units. The tip stays at the button's -480,
  // while the bubble starts at -520, 40 units to the left, instead of being centred on the tip.
  EXPECT_NEAR(toScreen.Apply(tip.ToWorld().Apply({0, 0})).x, -480, 1);
  const Engine::Rect bubble = body.LocalRect();
  EXPECT_NEAR(toScreen.Apply(body.ToWorld().Apply(bubble.Min())).x, -520, 1);
  EXPECT_GT(bubble.height, popup.Find("Items")->Size().y + popup.Find("Words")->Size().y);
}

}  // namespace
}  // namespace UI
