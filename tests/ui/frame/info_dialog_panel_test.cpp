/*
 * Requests two messages shortly after each other and follows the opacity of the box through fading
 * in, staying and fading out.
 */
#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

TEST(InfoDialogPanel, ShowsTheLastMessageForTwoSeconds) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  const Engine::Object& box = *UIFrame::Instance()->GetScreen(ScreenId::InfoDialogPanel)->Self().Find("Box");
  const auto alpha = [&] { return box.Get<Engine::CanvasGroup>()->alpha; };

  // The game may stand still meanwhile.
  Engine::Time::SetScale(0);
  Engine::Dispatch<Common::RequestInfoDialog>("first");
  game.world.Run(0.5f);
  EXPECT_FLOAT_EQ(alpha(), 1);
  Engine::Dispatch<Common::RequestInfoDialogWithOffset>("second", 0.7f);
  // The second message does not wait for the first: it replaces the text at once and fades in from
  // nothing.
  EXPECT_FLOAT_EQ(alpha(), 0);
  EXPECT_EQ(box.Find("Message")->Get<Engine::Text>()->Shown(), "second");
  EXPECT_FLOAT_EQ(box.AnchorMin().y, 0.7f);
  game.world.Run(0.2f);
  EXPECT_NEAR(alpha(), 0.5f, 0.05f);
  // This is 1.3 seconds after the second message. Half faded in came at 0.2, half faded out comes
  // at 1.7, and by 2.2 the box is gone.
  game.world.Run(1.1f);
  EXPECT_FLOAT_EQ(alpha(), 1);
  game.world.Run(0.4f);
  EXPECT_NEAR(alpha(), 0.5f, 0.05f);
  game.world.Run(0.5f);
  EXPECT_FLOAT_EQ(alpha(), 0);
  // The time scale is global, so a later test would stand still without this.
  Engine::Time::SetScale(1);
}

}  // namespace
}  // namespace UI
