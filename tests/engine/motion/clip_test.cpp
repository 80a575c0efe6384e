#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/data/data_asset.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"

namespace Engine {
namespace {

struct Listener : Component {};

struct ClipTest : testing::Test {
  World world;
  ClipSet set;
  Object& root = Object::Make("hammer");
  Object& arm = Object::Make("arm", &root);
  ClipPlayer& player = root.Add<ClipPlayer>();
  Listener& listener = root.Add<Listener>();
  std::string story;

  ClipTest() {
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
      story += event.name + (event.value ? std::to_string(static_cast<int>(event.value)) : "") + " ";
    });
  }
  std::string Told() { return std::exchange(story, {}); }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) world.RunFrame(0.1f);
  }
};

TEST_F(ClipTest, MovesItsObjectsAndTellsWhatHappens) {
  EXPECT_FLOAT_EQ(player.Play("Hit", {.speed = 2}), 0.4f);
  EXPECT_EQ(root.LocalScale(), Vec3(2, 1, 1));
  Run(1);
  EXPECT_FLOAT_EQ(arm.Rotation(), 30);
  EXPECT_FLOAT_EQ(arm.LocalPosition().x, 5);
  EXPECT_EQ(Told(), "Swing ");
  Run(9);
  EXPECT_EQ(Told(), "Hit7 Hit done ");
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(arm.LocalPosition(), Vec3(11, 4));

  player.ShowFirst("Hit");
  EXPECT_EQ(arm.LocalPosition(), Vec3(3, 4));
  player.ShowLast("Hit");
  EXPECT_EQ(arm.LocalPosition(), Vec3(11, 4));
  player.Play("Wave");  // what only the last clip moved rests again
  EXPECT_EQ(arm.LocalPosition(), Vec3(3, 4));
  EXPECT_EQ(root.LocalScale(), Vec3(1, 1, 1));
  EXPECT_EQ(Told(), "");
}

TEST_F(ClipTest, LoopsUntilAListenerPlaysTheNext) {
  player.Play("Wave", {.loop = true});
  Run(5);
  EXPECT_EQ(Told(), "Top Wave done Top Wave done Top ");
  player.SetFrozen(true);
  Run(5);
  player.SetFrozen(false);
  listener.Listen(player.Completed, [this](const std::string& clip) {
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
  EXPECT_EQ(Told(), "Nod done ");
}

struct ParticlesTest : testing::Test {
  World world;
  ParticleData data;
  Object& object = Object::Make("effect", nullptr, false);
  ParticleEmitter& emitter = object.Add<ParticleEmitter>();

  void Begin() {
    object.SetActive(true);
    emitter.SetData(&data);
    emitter.Play();
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) world.RunFrame(0.1f);
  }
};

TEST_F(ParticlesTest, ComeAndGoByTheNumbers) {
  data.duration = 0.5f;
  data.lifetime = {0.5f, 1};
  data.rate = 20;
  data.bursts = {{0, {3, 3}}, {0.3f, {4, 4}, 2, 0.1f}};
  data.most = 1000;
  Begin();
  EXPECT_FLOAT_EQ(emitter.TotalTime(), 1.5f);
  Run(1);
  EXPECT_EQ(emitter.Count(), 5u);
  Run(4);
  EXPECT_EQ(emitter.Count(), 3u + 10 + 8);
  Run(4);
  EXPECT_TRUE(emitter.IsPlaying());
  Run(8);
  EXPECT_FALSE(emitter.IsPlaying());

  emitter.Settings().loop = true;
  emitter.Settings().most = 12;
  emitter.Play();
  Run(30);
  EXPECT_EQ(emitter.Count(), 12u);
  emitter.Stop();
  EXPECT_TRUE(emitter.IsPlaying());
  Run(11);
  EXPECT_FALSE(emitter.IsPlaying());
  emitter.Emit(5);
  object.SetActive(false);
  EXPECT_EQ(emitter.Count(), 0u);
}

TEST_F(ParticlesTest, StayBehindAndReachAPlace) {
  data.lifetime = {1, 1};
  data.size = {100, 100};
  data.stayBehind = true;
  Begin();
  emitter.Emit(1);
  object.SetLocalPosition({10, 0});
  EXPECT_NEAR(emitter.Bounds().Center().x, -10, 0.01f);  // a hundred units are one of the world
  EXPECT_NEAR(emitter.Bounds().width, 3, 0.01f);
  emitter.PullTo({4, 2});
  emitter.Simulate(0.98f);
  EXPECT_NEAR(emitter.Bounds().Center().x, -6, 0.3f);
  EXPECT_NEAR(emitter.Bounds().Center().y, 2, 0.3f);
}

TEST_F(ParticlesTest, EveryEffectShowsSomethingAndIsGoneInTime) {
  const auto names = AssetNames("data/particles", ".json");
  EXPECT_FALSE(names.empty());
  object.SetActive(true);
  for (const std::string& name : names) {
    const auto* effect = FindAsset<ParticleData>(name.substr(5));
    ASSERT_TRUE(effect) << name;
    emitter.SetData(effect);
    emitter.Play();
    emitter.Simulate(effect->duration / 2);
    EXPECT_GT(emitter.Count(), 0u) << name;
    emitter.Stop();
    emitter.Simulate(effect->TotalTime());
    EXPECT_FALSE(emitter.IsPlaying()) << name;
  }
}

}  // namespace
}  // namespace Engine
