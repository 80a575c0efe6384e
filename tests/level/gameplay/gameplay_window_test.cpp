/*
 * Plays the gameplay window with a simulated pointer and a clock stepped by hand, then checks what
 * signals, characters and cameras report. The fixture begins in the lesson, where several tests
 * lift character 3; others mark the lesson as completed and start a level by its number. Places
 * pass through two cameras, the canvas camera for the list and the clues and the level camera for
 * seats and people on the board, and meet in screen pixels. Frames run between a press, its moves
 * and the release, so that each is handled as a step of its own.
 */
#include "level/gameplay/gameplay_window.h"

#include <gtest/gtest.h>

#include <functional>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/post_processing.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "level/core/drag_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/level_character.h"
#include "level/core/level_seat.h"
#include "level/core/question_based_level.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/clickable_question_text.h"
#include "level/gameplay/gameplay_helper.h"
#include "level/gameplay/level_intro_animator.h"
#include "level/level_signals.h"
#include "level/modes/story_level_save_data.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

using namespace Engine;

/// The lesson, on the board, as a first start shows it.
struct GameplayWindowTest : testing::Test {
  // Listens before the first second is played, so that what the window signals during it is noted
  // too.
  GameplayWindowTest() {
    listener.Listen<BlockUserInputStatusChanged>([this](bool to) { blocked = to; });
    listener.Listen<LevelStartAnimationsFinished>([this] { ++starts; });
    game.world.Run(1);
  }

  // Looked up anew at each call, since Start replaces the level and a kept reference would point
  // to the old one. The cast throws if the running level is of another kind.
  Game::QuestionBasedLevel& Level() const { return dynamic_cast<Game::QuestionBasedLevel&>(*CurrentLevel()); }
  Object& Window() const { return UIFrame::Instance()->GetScreen(ScreenId::GameplayWindow)->Self(); }
  void Leave() {
    Dispatch<Game::LevelQuit>();
    Dispatch<Common::ReturnToMenu>(Game::ReturnToMenuData{Game::ReturnToMenuState::Settings, {}});
    game.world.Run(0.1f);
  }
  // The count is cleared after leaving and before the new start, so it holds only what the new
  // level signals. No time passes after the dispatch: the caller has to run the world before the
  // level can get anywhere.
  void Start(int level, bool withAutoSeat = false) {
    Game::GlobalSaveData::Level.SetAmount(level);
    Leave();
    starts = 0;
    Dispatch<Game::StartGameplay>(
        std::shared_ptr<Game::GameplayStartConfig>(Game::MakeStartConfig<Game::StoryGameplayStartConfig>(
            Game::GameplayStartConfig::Options{.startedFrom = "test", .withAutoSeatBooster = withAutoSeat})));
  }
  void StartWithAutoSeat() { Start(8, true); }

  const OwnFolder folder;
  Game::PlayedGame game;
  Owner listener;
  bool blocked = false;
  int starts = 0;
};

TEST_F(GameplayWindowTest, LiftsByTheFaceWhomAFingerDrawsSidewaysFirst) {
  // The lesson lets only one of them be lifted.
  Game::StoryBasedLevelSaveData::IsTutorialCompleted = true;
  Start(3);
  game.world.Run(5);
  int lifted = 0;
  listener.Listen<CharacterPicked>([&] { ++lifted; });
  const Object& picture = Window().GetInChildren<CharacterListItem>(false)->CharacterImage().Self();
  // A quarter of the height above the middle of the picture, which is halfway up its upper half.
  const Vec2 face = ScreenCanvas::Get().ScreenCamera().WorldToScreen(
      picture.ToWorld().Apply(picture.LocalRect().Center() + Vec2{0, picture.Size().y / 4}));
  Input::Press(0, face);
  // Almost flat at first, 15 across for 1 up, and steep only at the end. The whole path has to
  // count as a single lift.
  for (const Vec2 way : {Vec2{0, 0}, {15, 1}, {40, 3}, {60, 20}, {70, 60}, {70, 120}}) {
    Input::Move(0, face + way);
    game.world.RunFrame(1 / 60.f);
  }
  EXPECT_EQ(lifted, 1);
  Input::Release(0);
  game.world.Run(0.1f);
}

TEST_F(GameplayWindowTest, LiftsSomebodyAsLargeAsTheyAreInTheList) {
  Object& item = *Window().Find("Character3");
  const Image& picture = item.GetInChildren<CharacterListItem>()->CharacterImage();
  // Measures in screen pixels how long a stretch of the given size appears, by sending both its
  // ends through the camera. That makes a picture on the canvas comparable with a sprite on the
  // board, whose units differ.
  const auto width = [](const Camera& camera, const Transform2D& toWorld, float size) {
    return (camera.WorldToScreen(toWorld.Apply({size, 0})) - camera.WorldToScreen(toWorld.Apply({0, 0}))).Length();
  };
  const Camera& screen = ScreenCanvas::Get().ScreenCamera();
  const Vec2 finger = screen.WorldToScreen(Vec2(item.Position()));
  const float inList = width(screen, picture.Self().ToWorld(), picture.Self().Size().x);
  float onBoard = 0;
  // Measured inside the signal, at the very moment of the lift, before later frames can change the
  // size.
  listener.Listen<CharacterPicked>([&] {
    const Game::LevelCharacter& lifted = *Level().GetCharacterFromId("3");
    onBoard = width(*Level().LevelCamera(), lifted.Self().ToWorld(), lifted.GetSprite()->WorldSize().x);
  });
  Input::Press(0, finger);
  game.world.RunFrame(1 / 60.f);
  Input::Move(0, finger + Vec2{0, 60});
  game.world.RunFrame(1 / 60.f);
  game.world.RunFrame(1 / 60.f);
  // Two percent either way: 100 pixels in the list may be 98 to 102 on the board.
  EXPECT_NEAR(onBoard / inList, 1, 0.02f);
  Input::Release(0);
  game.world.Run(2);
  EXPECT_TRUE(picture.IsEnabled());
}

TEST_F(GameplayWindowTest, LiftsWhoeverIsHeldAndPutsThemBack) {
  const Vec2 finger =
      ScreenCanvas::Get().ScreenCamera().WorldToScreen(Vec2(Window().Find("Character3")->Position()));
  std::string told;
  // Both listeners write into one string, so it also records the order: "(3)" is a drag that
  // begins, picks character 3 and ends.
  listener.Listen<CharacterPicked>([&](int id) { told += std::to_string(id); });
  listener.Listen<GameplayScrollDragStatusChanged>([&](bool to) { told += to ? '(' : ')'; });
  Input::Press(0, finger);
  // The finger rests without moving. Nothing may happen by 0.35 seconds, and the lift has to come
  // by 0.45.
  game.world.Run(0.35f);
  EXPECT_EQ(told, "");
  game.world.Run(0.1f);
  EXPECT_EQ(told, "(3");
  Input::Release(0);
  game.world.Run(1);
  EXPECT_EQ(told, "(3)");
}

TEST_F(GameplayWindowTest, SeatsWhomTheMouseTookByTheFaceAndLetGoBesideTheSeat) {
  const Camera &screen = ScreenCanvas::Get().ScreenCamera(), &board = *Level().LevelCamera();
  // Pixels for one unit of a window 360 units wide. At a width of 720 it is 2, so an offset of 20
  // units becomes 40 pixels.
  const float point = Engine::Window::Size().x / 360;
  const Object& picture = *Window().Find("Character3")->Find("Picture");
  const Vec2 face = screen.WorldToScreen(Vec2(picture.Position())) + Vec2{0, 20 * point};
  const Vec2 seat = board.WorldToScreen(Vec2(Level().GetSeatForCharacter("3")->Position()));
  const Object& body = Level().GetCharacterFromId("3")->Self();
  // Glides from where the pointer is now in 14 equal steps, one a frame, as a hand would, instead
  // of jumping. It needs a pointer that is already down, since the touch is read without a check.
  const auto moveTo = [&](Vec2 to) {
    const Vec2 from = Input::FindTouch(0)->position;
    for (int i = 1; i <= 14; ++i) {
      Input::Move(0, Lerp(from, to, static_cast<float>(i) / 14));
      game.world.RunFrame(1 / 60.f);
    }
  };
  std::string seatId;
  listener.Listen<Game::DragSnapChanged>([&](bool, const Ref<Game::LevelCharacter>&,
                                             const Ref<Game::LevelSeat>& to) { seatId = to ? to->SeatId() : ""; });
  Input::Press(0, face, true);
  game.world.RunFrame(1 / 60.f);
  moveTo(seat + Vec2{0, -55} * point);  // the cushion, halfway to where people sit in front of it
  EXPECT_EQ(seatId, Level().GetSeatForCharacter("3")->SeatId());
  moveTo(seat + Vec2{-10, -20} * point);
  // The mouse holds it by the lap.
  game.world.Run(0.2f);
  // How far the body is from the pointer, in pixels. It should hang straight above it, by 20 to 30
  // units and at most 5 to the side.
  const Vec2 hangs = board.WorldToScreen(Vec2(body.Position())) - Input::FindTouch(0)->position;
  EXPECT_NEAR(hangs.x, 0, 5 * point);
  EXPECT_NEAR(hangs.y, 25 * point, 5 * point);
  Input::Release(0);
  game.world.Run(1);
  EXPECT_TRUE(Level().GetCharacterFromId("3")->IsPinned());
}

TEST_F(GameplayWindowTest, FindsTheSeatThatTheMousePointsAtInCrowdedScenes) {
  Game::StoryBasedLevelSaveData::IsTutorialCompleted = true;
  const Game::LevelSeat* found = nullptr;
  listener.Listen<Game::DragSnapChanged>(
      [&](bool, const Ref<Game::LevelCharacter>&, const Ref<Game::LevelSeat>& to) { found = to.Get(); });
  // Each level is started afresh, and one waiting person is then carried over all its free seats
  // in a single drag. Every seat must therefore be found no matter which one was found just
  // before.
  for (const int level : {101, 238, 257, 260, 270, 283, 285, 291}) {
    Start(level);
    game.world.Run(5);
    const auto& waiting = *Window().GetInChildren<CharacterListItem>(false);
    const Object& picture = waiting.CharacterImage().Self();
    const Vec2 hair = ScreenCanvas::Get().ScreenCamera().WorldToScreen(
        picture.ToWorld().Apply(picture.LocalRect().Center() + Vec2{0, 0.4f * picture.Size().y}));
    Input::Press(0, hair, true);
    game.world.RunFrame(1 / 60.f);
    Input::Move(0, hair + Vec2{0, 100});
    game.world.Run(0.3f);
    const Game::LevelCharacter& held = *Level().GetCharacterFromId(std::to_string(waiting.CharacterId()));
    // Uses the initial scale, so a change of size while the person is held does not move the
    // points tested below.
    const float height = held.GetSprite()->WorldSize().y * held.InitialScale().y;
    for (const auto& seat : Level().Seats().Seats())
      for (const float below : {0.f, 0.3f, 0.6f}) {  // from the top of its back to its legs
        // A seat that takes nobody cannot be the answer, so pointing at it would prove nothing.
        if (!seat->CanCharacterSnap()) continue;
        // With a person 2 units high, the pointer visits the seat's position and the points 0.6
        // and 1.2 units below it.
        Input::Move(0, Level().LevelCamera()->WorldToScreen(Vec2(seat->Position()) - Vec2{0, below * height}));
        game.world.RunFrame(1 / 60.f);
        EXPECT_EQ(found, seat.Get()) << level << ", seat " << seat->SeatId() << ", " << below;
      }
    Input::Release(0);
  }
}

TEST_F(GameplayWindowTest, SeatsWhomTheMouseFlicksToTheSeat) {
  const Vec2 seat = Level().LevelCamera()->WorldToScreen(Vec2(Level().GetSeatForCharacter("3")->Position()));
  const Object& picture = *Window().Find("Character3")->Find("Picture");
  Input::Press(0, ScreenCanvas::Get().ScreenCamera().WorldToScreen(Vec2(picture.Position())), true);
  game.world.RunFrame(1 / 60.f);
  // First 60 pixels below the seat, then onto it, for 0.05 seconds each. With the first frame, the
  // release comes about 0.12 seconds after the press, so the seat must be found without any pause
  // over it.
  Input::Move(0, seat + Vec2{0, -60});
  game.world.Run(0.05f);
  Input::Move(0, seat);
  game.world.Run(0.05f);
  Input::Release(0);
  game.world.Run(1);
  EXPECT_TRUE(Level().GetCharacterFromId("3")->IsPinned());
}

TEST_F(GameplayWindowTest, SeatsWhomAFingerFlicksToTheSeatAndNobodyByATap) {
  const Object& picture = *Window().Find("Character3")->Find("Picture");
  const Vec2 face = ScreenCanvas::Get().ScreenCamera().WorldToScreen(Vec2(picture.Position()));
  const Camera& board = *Level().LevelCamera();
  const Vec2 seat = Vec2(Level().GetSeatForCharacter("3")->Position());
  // The end is a function because it is worked out only after the first move has been played: the
  // drag controller is then asked in the middle of the drag where the finger belongs.
  const auto isSeatedBy = [&](const std::function<Vec2()>& end) {
    Input::Press(0, face);
    game.world.RunFrame(1 / 60.f);
    Input::Move(0, face + Vec2{0, 20});
    game.world.RunFrame(1 / 60.f);
    Input::Move(0, end());
    game.world.Run(0.1f);
    Input::Release(0);
    game.world.Run(1);
    return Level().GetCharacterFromId("3")->IsPinned();
  };
  const auto& drag = *Level().Self().GetInChildren<Game::DragController>();
  const Vec3 home = board.Self().Position();
  // A seat is where people hang before the finger has gone anywhere.
  Dispatch<Game::BoardRoomChanged>(Rect{0, 0, 1, 1});
  // Moves the camera by the distance between the wanted point and the one now under the face. If
  // the face covers (1, 2) and the point is (4, 5), the camera goes by (3, 3) and the face covers
  // (4, 5). Here that point lies 3.5 units below the seat.
  board.Self().SetPosition(board.Self().Position() + Vec3(seat - Vec2{0, 3.5f} - Vec2(board.ScreenToWorld(face))));
  // The finger travels only 32 pixels in all, so nobody may be seated even though a seat is within
  // reach.
  EXPECT_FALSE(isSeatedBy([&] { return face + Vec2{0, 32}; }));
  // The camera goes back first, so that the seat is again a real distance away for the flick.
  board.Self().SetPosition(home);
  EXPECT_TRUE(isSeatedBy([&] { return board.WorldToScreen(drag.FingerFor(seat)); }));
}

TEST_F(GameplayWindowTest, SeatsNobodyWhomTheMouseBringsBackToTheList) {
  const Object& picture = *Window().Find("Character3")->Find("Picture");
  const Vec2 face = ScreenCanvas::Get().ScreenCamera().WorldToScreen(Vec2(picture.Position()));
  const Camera& board = *Level().LevelCamera();
  const Vec2 seat = Vec2(Level().GetSeatForCharacter("3")->Position());
  // The hidden picture proves that the person is still held. Without that check, somebody who was
  // never lifted would pass as not seated.
  const auto letGo = [&] {
    EXPECT_FALSE(picture.Get<Image>()->IsEnabled());
    Input::Release(0);
    game.world.Run(1);
    EXPECT_FALSE(Level().GetCharacterFromId("3")->IsPinned());
  };
  Input::Press(0, face, true);
  game.world.RunFrame(1 / 60.f);
  // Out to the seat and back to the start, with time at each place for the person to follow.
  for (const Vec2 to : {board.WorldToScreen(seat), face}) {
    Input::Move(0, to);
    game.world.Run(0.2f);
  }
  letGo();
  // As when the player looks at the board closely: a seat lies behind the list.
  board.Self().SetPosition(board.Self().Position() + Vec3(seat - Vec2(board.ScreenToWorld(face))));
  Input::Press(0, face, true);
  // 60 pixels up lifts the person, and 10 pixels is back on the list. The list has to win over the
  // seat that now lies behind it.
  for (const float way : {60, 10}) {
    Input::Move(0, face + Vec2{0, way});
    game.world.Run(0.2f);
  }
  letGo();
}

TEST_F(GameplayWindowTest, MeansNoSeatWithTheMouseOnTheClues) {
  float edge = 0;
  // The room is given as a share of the window, so the width of 1280 turns it into pixels: 0.6
  // would be 768. The listener has to be there before the window is resized, or the edge would
  // stay 0.
  listener.Listen<Game::BoardRoomChanged>([&](const Rect& room) { edge = room.Max().x * 1280; });
  bool isOverSeat = false;
  listener.Listen<Game::DragSnapChanged>([&](bool snaps) { isOverSeat = snaps; });
  Engine::Window::SetSize(1280, 800);
  game.world.Run(0.2f);
  const Camera& board = *Level().LevelCamera();
  const Vec2 seat = Vec2(Level().GetSeatForCharacter("3")->Position());
  // Brings the seat to 40 pixels left of the board's edge, halfway down the window.
  board.Self().SetPosition(board.Self().Position() + Vec3(seat - Vec2(board.ScreenToWorld({edge - 40, 400}))));
  const Object& picture = *Window().Find("Character3")->Find("Picture");
  Input::Press(0, ScreenCanvas::Get().ScreenCamera().WorldToScreen(Vec2(picture.Position())), true);
  game.world.RunFrame(1 / 60.f);
  // 20 pixels before the edge the pointer is on the board and means the seat; 20 pixels past it,
  // it is on the clues and must not, though the seat is only 60 pixels away.
  for (const float way : {-20, 20}) {
    Input::Move(0, {edge + way, 400});
    game.world.Run(0.3f);
    EXPECT_EQ(isOverSeat, way < 0);
  }
  Input::Release(0);
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);
}

TEST_F(GameplayWindowTest, LightsTheBoardWhereverItStands) {
  Game::StoryBasedLevelSaveData::IsTutorialCompleted = true;
  Start(42);
  // Lets a second pass before reading, so that the light has followed a change of the window's
  // size.
  const auto middle = [&] {
    game.world.Run(1);
    const PostProcessSettings& light = Level().Self().GetInChildren<PostProcessing>()->settings;
    return Vec2{light.VignetteHorizontalShift, light.VignetteVerticalShift};
  };
  const Vec2 above = middle();
  Engine::Window::SetSize(1280, 800);
  const Vec2 beside = middle();
  EXPECT_LT(beside.x, -0.2f);
  EXPECT_NEAR(beside.y, 0, 0.1f);
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);
  // Compared exactly: going back to the first size must leave no remainder of the other layout.
  EXPECT_EQ(middle(), above);
}

TEST_F(GameplayWindowTest, ShowsTheSceneBesideTheBoardOnlyWhereItIs) {
  const Object& side = *Level().Self().Find("Environment")->Find("Right");
  EXPECT_TRUE(Level().LevelCamera()->Shows(side));
  Window::SetSize(3440, 1000);
  // The piece's middle plus half its width is its right edge. That has to end before the left edge
  // of what the canvas camera sees, so even a window this wide does not show the piece a second
  // time through that camera.
  EXPECT_LT(side.Position().x + side.Get<SpriteRenderer>()->size->x / 2,
            ScreenCanvas::Get().ScreenCamera().WorldRect().x);
  Window::SetSize(Window::DefaultWidth, Window::DefaultHeight);
}

TEST_F(GameplayWindowTest, PointsOutWhomATappedNameMeans) {
  const auto& words = *Window().GetInChildren<ClickableQuestionText>(false);
  std::string told;
  // A pinned person adds "!" and anybody else their id, so the string tells both how often and for
  // whom the signal came.
  listener.Listen<HighlightCharacter>([&](bool isPinned, const std::string& id) { told += isPinned ? "!" : id; });
  const auto tap = [&](Vec2 place) {
    Input::Press(0, ScreenCanvas::Get().ScreenCamera().WorldToScreen(place));
    game.world.RunFrame(1 / 60.f);
    Input::Release(0);
    game.world.Run(0.1f);
  };
  tap(words.GetNearestLinkWorldPos());
  EXPECT_EQ(told, "!");
  // Beside it as well, as long as it is the same clue.
  tap(words.Self().ToWorld().Apply(words.Self().LocalRect().Max() - Vec2{4, 4}));
  EXPECT_EQ(told, "!!");
}

TEST_F(GameplayWindowTest, SeatsSomebodyBeforeThePlayerMayBegin) {
  StartWithAutoSeat();
  // Counted before any time passes, while the one to be seated is still among the waiting.
  const std::size_t waiting = Level().GetWaitingCharacters().size();
  // From the first frame: the one who is lifted might be the one who is seated.
  game.world.RunFrame(1 / 60.f);
  EXPECT_TRUE(blocked);
  game.world.Run(0.5f);
  EXPECT_TRUE(blocked);
  EXPECT_EQ(starts, 0);
  game.world.Run(4);
  EXPECT_FALSE(blocked);
  EXPECT_EQ(starts, 1);
  EXPECT_EQ(Level().GetWaitingCharacters().size(), waiting - 1);
}

TEST_F(GameplayWindowTest, LeavesNothingBlockedWhenItClosesDuringTheStart) {
  StartWithAutoSeat();
  game.world.Run(0.5f);
  // Stops here if input was not blocked, since finding it free after leaving would then prove
  // nothing.
  ASSERT_TRUE(blocked);
  Leave();
  EXPECT_FALSE(blocked);
  // Runs past the moment when the undisturbed start would have finished, to catch a signal that
  // comes late.
  game.world.Run(4);
  EXPECT_EQ(starts, 0);
}

TEST_F(GameplayWindowTest, BreaksAnIntroOffCleanly) {
  auto& intro = *Window().GetInChildren<ExtraLifeAnimator>();
  const Object& heart = *Window().Find("Heart1");
  // The intro runs only as long as this task does, so stopping it midway must undo all it has
  // changed: the block on input, its own visibility and the heart's size.
  Task<> playing = intro.Play();
  game.world.Run(1);
  EXPECT_TRUE(blocked);
  EXPECT_TRUE(intro.Self().IsActive());
  playing.Stop();
  EXPECT_FALSE(blocked);
  EXPECT_FALSE(intro.Self().IsActive());
  EXPECT_EQ(heart.LocalScale().x, 1);

  // A second run has to reach its end by itself, which shows that the broken one left nothing
  // behind.
  playing = intro.Play();
  game.world.Run(2);
  EXPECT_TRUE(playing.IsDone());
  EXPECT_FALSE(blocked);
}

}  // namespace
}  // namespace UI
