/*
 * Shows tutorial steps over two real buttons and taps at their places on the screen, to see which
 * taps get through and what ends a step. The fixture builds the game, the buttons and the
 * counters; Show opens a step that counts its closing, and Tap sends a touch through the input.
 * Both let the game run afterwards, and tests that measure seconds have to count that time in.
 */
#include "ui/frame/tutorial_popup.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "engine/canvas/button.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/core/application.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "level/core/gameplay_signals.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

using namespace Engine;

/// Two buttons on a window, and an explanation over them.
struct TutorialPopupTest : testing::Test {
  TutorialPopupTest() {
    for (Object* button : {&lit, &dark}) {
      button->UseRect();
      button->SetSize({200, 100});
      button->Add<Image>();
      owner.Listen(button->Add<Button>().Clicked, [this, button] { ++(button == &lit ? litClicks : darkClicks); });
    }
    lit.SetAnchoredPosition({0, -400});
    // The buttons are 200 apart and 100 high, so a tap on the middle of one cannot touch the
    // other.
    dark.SetAnchoredPosition({0, -600});
  }

  void Show(TutorialPopupProperties::Builder step) {
    // The closing callback is set here for each step, so closed counts how many steps have ended.
    Dispatch<Game::RequestShowTutorial>(step.WithOnClose([this] { ++closed; }).Build());
    game.world.Run(0.5f);
  }
  void Tap(const Object& at) {
    // The middle is worked out anew for each tap, so it stays right after the button has moved or
    // the window has changed its size.
    const Vec2 place = ScreenCanvas::Get().ScreenCamera().WorldToScreen(at.ToWorld().Apply({}));
    Input::Press(0, place);
    // Press and release need frames between them, so that the game sees a touch begin and end.
    game.world.Run(0.05f);
    Input::Release(0);
    game.world.Run(0.5f);
  }
  bool IsOpen() const { return UIFrame::Instance()->IsScreenOpened(ScreenId::TutorialPopup); }

  // The order of the members matters. The game needs the folder, and the window and buttons need
  // the game; in reverse, the folder is removed last and owner goes before what its callbacks use.
  const OwnFolder folder;
  Game::PlayedGame game;
  Object& window = UIFrame::Instance()->GetScreen(ScreenId::GameplayWindow)->Self();
  Object &lit = Object::Make("Lit", &window), &dark = Object::Make("Dark", &window);
  int litClicks = 0, darkClicks = 0, closed = 0;
  Owner owner;
};

TEST_F(TutorialPopupTest, LetsExactlyTheHighlightedButtonThrough) {
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  Tap(dark);
  EXPECT_EQ(darkClicks, 0);
  EXPECT_TRUE(IsOpen());
  Tap(lit);
  EXPECT_EQ(litClicks, 1);
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(IsOpen());
  // With the step gone, the same tap that was swallowed before reaches its button.
  Tap(dark);
  EXPECT_EQ(darkClicks, 1);
}

TEST_F(TutorialPopupTest, FollowsAButtonIntoAnotherWindow) {
  // Anchored to a corner, the button shifts against the middle of the screen when the window
  // changes its shape, so a hole that stayed where it was would miss it.
  lit.SetAnchors({0, 0}, {0, 0});
  lit.SetAnchoredPosition({300, 300});
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  const Object& popup = UIFrame::Instance()->GetScreen(ScreenId::TutorialPopup)->Self();
  for (const Vec2 size : {Vec2{1280, 800}, Vec2{540, 1170}}) {
    Engine::Window::SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
    game.world.Run(0.1f);
    EXPECT_LT((Vec2(popup.Find("Hole")->Position()) - Vec2(lit.Position())).Length(), 0.01f) << size.x;
    EXPECT_NEAR(popup.Find("Arrow")->Position().x, lit.Position().x, 0.01f) << size.x;
  }
}

TEST_F(TutorialPopupTest, FollowsAButtonInAListThatStillRolls) {
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  // The button moves by 250, more than its own height, after the step has opened. A hole left at
  // the old place would swallow the tap.
  lit.SetAnchoredPosition({0, -150});
  game.world.Run(0.1f);
  Tap(lit);
  EXPECT_EQ(litClicks, 1);
  EXPECT_FALSE(IsOpen());
}

TEST_F(TutorialPopupTest, NobodyIsHeldBehindAButtonThatIsGoneOrCovered) {
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  // With its button hidden the step could never be finished by the right tap, so a tap elsewhere
  // has to end it. That tap is used up and does not reach the dark button.
  lit.SetActive(false);
  Tap(dark);
  EXPECT_FALSE(IsOpen());
  lit.SetActive(true);
  // Here the button is active but lies under another popup, which must free the player in the same
  // way.
  UIFrame::Instance()->OpenWindow(ScreenId::PoliciesPopup);
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  Tap(dark);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(closed, 2);
  EXPECT_EQ(darkClicks, 0);
}

TEST_F(TutorialPopupTest, WordsNeverCoverWhatTheyAreAbout) {
  // The words are asked for at -350, right by the button at -400, and must not take its tap.
  Show(TutorialPopupProperties::Create().WithTransformData(lit).WithDescription("Tap this!", -350));
  Tap(lit);
  EXPECT_EQ(litClicks, 1);

  // Nor in a window that comes meanwhile.
  lit.SetAnchors({0.5f, 0}, {0.5f, 0});
  Engine::Window::SetSize(1280, 800);
  lit.SetAnchoredPosition({0, 300});
  // Notes where the button lies in the wide window. The step then opens in the tall one with its
  // words at that height, so they meet the button only when the wide window returns.
  const float there = ScreenCanvas::Get().MiddleOf(lit).y;
  Engine::Window::SetSize(540, 1170);
  Show(TutorialPopupProperties::Create().WithTransformData(lit).WithDescription("Tap this!", there));
  Engine::Window::SetSize(1280, 800);
  game.world.Run(0.1f);
  Tap(lit);
  EXPECT_EQ(litClicks, 2);
  // The window's size outlives the test, so the tall one is put back for the next.
  Engine::Window::SetSize(540, 1170);
}

TEST_F(TutorialPopupTest, TheArrowKeepsItsRoomInAnotherWindow) {
  lit.SetAnchors({0.5f, 0}, {0.5f, 0});
  lit.SetAnchoredPosition({0, 100});
  const float there = ScreenCanvas::Get().MiddleOf(lit).y;
  // The words are placed 400 above the button and the arrow between them. The distance of 400 has
  // to survive both changes of the window, the second of which also restores the usual size.
  Show(TutorialPopupProperties::Create()
           .WithTransformData(lit)
           .WithDescription("Tap this!", there + 400)
           .WithArrow(0, 0, 0, there + 200, there + 150));
  const Object& words = *UIFrame::Instance()->GetScreen(ScreenId::TutorialPopup)->Self().Find("Description");
  for (const int width : {1280, 540}) {
    Engine::Window::SetSize(width, width == 540 ? 1170 : 800);
    game.world.Run(0.1f);
    EXPECT_NEAR(ScreenCanvas::Get().MiddleOf(words).y - ScreenCanvas::Get().MiddleOf(lit).y, 400, 0.1f) << width;
  }
}

TEST_F(TutorialPopupTest, AButtonOfAnEarlierStepDoesNotEndALaterOne) {
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  Dispatch<Game::RequestHideTutorial>();
  game.world.Run(0.5f);
  EXPECT_EQ(closed, 1);
  Show(TutorialPopupProperties::Create().WithTransformData(dark));
  // Clicked is raised directly, since a tap would be stopped by the step that is open. If the
  // first step still listened to its button, this would close the second.
  lit.Get<Button>()->Clicked();
  game.world.Run(0.5f);
  EXPECT_TRUE(IsOpen());
  Tap(dark);
  EXPECT_EQ(darkClicks, 1);
  EXPECT_EQ(closed, 2);
}

TEST_F(TutorialPopupTest, ATouchAnywhereEndsItOnlyWhereItMayAndAfterItsTime) {
  // Show has used up 0.5 of the 2 seconds when the first touch comes. That tap and the 1.5 seconds
  // after it bring the total to 2.55, so the second touch may end the step.
  Show(TutorialPopupProperties::Create().WithCancelable(true, 2));
  Tap(dark);
  EXPECT_TRUE(IsOpen());
  game.world.Run(1.5f);
  Tap(dark);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(darkClicks, 0);

  Show(TutorialPopupProperties::Create().WithAutoClose(1));
  Tap(dark);
  // 0.5 from Show, 0.55 from Tap and 0.3 here make 1.35 seconds, past the limit of 1.
  game.world.Run(0.3f);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(closed, 2);
}

TEST_F(TutorialPopupTest, OneStepTakesThePlaceOfAnother) {
  Show(TutorialPopupProperties::Create().WithTransformData(lit));
  Dispatch<Game::RequestHideTutorial>();
  // No frame runs between hiding and showing, so the old step must report its end once without
  // taking the new one along.
  Show(TutorialPopupProperties::Create().WithTransformData(dark));
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(IsOpen());
  Dispatch<ApplicationQuit>();
  // Quitting ends the open step, and a second signal must not report that again: closed goes from
  // 1 to 2, not 3.
  Dispatch<ApplicationQuit>();
  EXPECT_EQ(closed, 2);
}

TEST_F(TutorialPopupTest, NoStepFollowsWhenTheGameIsBuiltAnew) {
  // A step whose end asks for the next one, as a chain of steps does. Tearing the frame down must
  // not let that request bring a frame back.
  const auto goOn = [] { Dispatch<Game::RequestShowTutorial>(TutorialPopupProperties::Create().Build()); };
  Dispatch<Game::RequestShowTutorial>(TutorialPopupProperties::Create().WithOnClose(goOn).Build());
  UIFrame::Instance()->Self().DestroyNow();
  EXPECT_FALSE(UIFrame::Instance());
}

}  // namespace
}  // namespace UI
