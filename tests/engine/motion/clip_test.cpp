/*
 * Plays clips read from JSON on a small tree of objects and checks places, looks and events frame
 * by frame. A ClipPlayer on the root moves the objects that its tracks name, relative to how they
 * were at rest, and puts them back when it rests. The fixture collects its events as words, which
 * Told hands over. Run takes frames of 0.1 seconds, so clip times can be counted in frames.
 */
#include <gtest/gtest.h>

#include "engine/canvas/image.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/data/data_asset.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/clip_player.h"

namespace Engine {
namespace {

struct Listener : Component {};

struct ClipTest : testing::Test {
  World world;
  ClipSet set;
  // World comes first among the members, since these are made in it.
  Object& root = Object::Make("hammer");
  Object& arm = Object::Make("arm", &root);
  ClipPlayer& player = root.Add<ClipPlayer>();
  Listener& listener = root.Add<Listener>();
  std::string story;

  ClipTest() {
    // A place and an angle other than zero, so that a track that replaced them instead of adding
    // to them would show.
    arm.SetLocalPosition({3, 4});
    arm.SetRotation(10);
    const bool read = FromJsonText(R"({ "clips": {
        "Hit": {
          "tracks": {
            "arm": [ { "rotation": 0, "position": [0, 0] }, { "time": 0.4, "rotation": 40, "ease": "Linear" },
                     { "time": 0.8, "rotation": 0, "position": [8, 0], "ease": "Linear" } ],
            "": [ { "scale": [2, 1] } ] },
          "events": [ { "name": "Swing" }, { "time": 0.4, "name": "Hit", "value": 7 } ] },
        "Wave": { "length": 0.2, "events": [ { "time": 0.1, "name": "Top" } ] } } })",
                                   set);
    EXPECT_TRUE(read);
    player.SetClips(&set);
    listener.Listen(player.Completed, [this](const std::string& clip) { story += clip + " done "; });
    listener.Listen(player.Happened, [this](const ClipEvent& event) {
      // The value is written only if it isn't 0: "Hit7", but plain "Swing".
      story += event.name + (event.value ? std::to_string(static_cast<int>(event.value)) : "") + " ";
    });
  }
  // Hands over the story and empties it, so each check sees only what is new.
  std::string Told() { return std::exchange(story, {}); }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) world.RunFrame(0.1f);
  }
};

TEST_F(ClipTest, MovesItsObjectsAndTellsWhatHappens) {
  // The clip lasts 0.8 seconds, and at double speed half of that.
  EXPECT_FLOAT_EQ(player.Play("Hit", {.speed = 2}), 0.4f);
  EXPECT_EQ(root.LocalScale(), Vec3(2, 1, 1));
  Run(1);
  // One frame at double speed reaches 0.2. The rotation is halfway to 40, so 20 + 10 at rest = 30.
  // The middle key gives no position, so x runs straight from 0 to 8 over 0.8 seconds: 2 + 3 = 5.
  EXPECT_FLOAT_EQ(arm.Rotation(), 30);
  EXPECT_FLOAT_EQ(arm.LocalPosition().x, 5);
  EXPECT_EQ(Told(), "Swing ");
  Run(9);
  EXPECT_EQ(Told(), "Hit7 Hit done ");
  EXPECT_FALSE(player.IsPlaying());
  // A finished clip leaves its objects at the last key: 8 + 3 = 11.
  EXPECT_EQ(arm.LocalPosition(), Vec3(11, 4));

  player.ShowFirst("Hit");
  EXPECT_EQ(arm.LocalPosition(), Vec3(3, 4));
  player.ShowLast("Hit");
  EXPECT_EQ(arm.LocalPosition(), Vec3(11, 4));
  player.Play("Wave");  // what only the last clip moved rests again
  EXPECT_EQ(arm.LocalPosition(), Vec3(3, 4));
  EXPECT_EQ(root.LocalScale(), Vec3(1, 1, 1));
  // Showing a first or last key tells no events, even though "Hit" has one at time 0.
  EXPECT_EQ(Told(), "");
}

TEST_F(ClipTest, LoopsUntilAListenerPlaysTheNext) {
  player.Play("Wave", {.loop = true});
  Run(5);
  // Each round takes two frames: Top after the first, done after the second. The fifth frame is
  // the middle of the third round.
  EXPECT_EQ(Told(), "Top Wave done Top Wave done Top ");
  player.SetFrozen(true);
  // Five frames pass without a word, and the clip goes on afterwards where it stopped.
  Run(5);
  player.SetFrozen(false);
  listener.Listen(player.Completed, [this](const std::string& clip) {
    // Starts the next clip from within the event of the last one; the loop must give way to it.
    if (clip == "Wave") player.Play("Hit");
  });
  Run(2);
  EXPECT_EQ(Told(), "Wave done Swing ");
  EXPECT_EQ(player.Current(), "Hit");
  player.Rest();
  EXPECT_EQ(arm.Rotation(), 10);

  // Nobody waits for ever for a clip that was never drawn.
  player.Play("Nod");
  EXPECT_EQ(Log::Recent().back().text, "hammer has no clip \"Nod\"");
  Run(2);
  // A clip that doesn't exist is logged and still completes, so whoever waits for its end goes on.
  EXPECT_EQ(Told(), "Nod done ");
}

TEST_F(ClipTest, ChangesWhatObjectsLookLike) {
  Object& face = Object::Make("face", &root);
  auto& image = face.Add<Image>();
  image.SetSprite(FindSprite("icon_coin"));
  image.color.a = 0.5f;
  ClipSet looks;
  EXPECT_TRUE(FromJsonText(R"({ "clips": {
        "Wink": { "tracks": { "face": [ { "alpha": 1 }, { "time": 0.2, "sprite": "icon_star", "alpha": 0, "ease": "Linear" } ],
                              "arm": [ { "active": false }, { "time": 0.2, "active": true } ] } } },
      "skins": { "Love": { "face": "icon_heart" } } })",
                           looks));
  player.SetClips(&looks);
  player.SetSkin("Love");
  EXPECT_EQ(image.GetSprite(), FindSprite("icon_heart"));
  player.Play("Wink");
  Run(1);
  // Alpha multiplies what the image had: 0.5 from the track times 0.5 at rest.
  EXPECT_FLOAT_EQ(image.color.a, 0.25f);
  EXPECT_FALSE(arm.IsActive());
  Run(1);
  // Sprites and activity can't be blended, so they switch when their key is reached.
  EXPECT_EQ(image.GetSprite(), FindSprite("icon_star"));
  EXPECT_TRUE(arm.IsActive());
  player.Rest();
  // At rest the image shows what the skin gave it, not the coin from before the skin.
  EXPECT_EQ(image.GetSprite(), FindSprite("icon_heart"));
  EXPECT_EQ(image.color.a, 0.5f);
  player.SetSkin("Lvoe");
  EXPECT_EQ(Log::Recent().back().text, "hammer has no skin \"Lvoe\"");
  player.SetSkin("");
  EXPECT_EQ(image.GetSprite(), FindSprite("icon_coin"));
}

}  // namespace
}  // namespace Engine
