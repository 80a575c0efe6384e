/*
 * Drives a particle emitter through simulated frames of a tenth of a second and compares living
 * particle counts, bounds and rendered pixels with values worked out by hand. The fixture owns a
 * screen, whose world runs the frames, and one emitter that reads its settings from a shared data
 * object. Tests fill in that data first, then activate the object and hand the data over, since
 * playing depends on both.
 */
#include "engine/motion/particles.h"

#include <gtest/gtest.h>

#include "engine/canvas/screen.h"
#include "engine/data/data_asset.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

struct ParticlesTest : testing::Test {
  Screen screen;
  World& world = screen.world;
  ParticleData data;
  // Made inactive, so nothing plays before a test has filled in the data. The screen is declared
  // earlier and so its world already exists here.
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
  // Three particles at the start, then four at 0.3 s and four more 0.1 s later.
  data.bursts = {{0, {3, 3}}, {0.3f, {4, 4}, 2, 0.1f}};
  data.most = 1000;
  Begin();
  EXPECT_FLOAT_EQ(emitter.TotalTime(), 1.5f);
  Run(1);
  // 3 from the first burst and 20 * 0.1 = 2 from the rate.
  EXPECT_EQ(emitter.Count(), 5u);
  Run(4);
  // At 0.5 s the rate has given 10 and the two later bursts 8. Nobody has lived longer than the
  // shortest lifetime yet, so none are missing.
  EXPECT_EQ(emitter.Count(), 3u + 10 + 8);
  Run(4);
  EXPECT_TRUE(emitter.IsPlaying());
  Run(8);
  EXPECT_FALSE(emitter.IsPlaying());

  emitter.Settings().loop = true;
  emitter.Settings().most = 12;
  emitter.Play();
  Run(30);
  // Emission alone would keep more than 12 alive, so the cap decides the count.
  EXPECT_EQ(emitter.Count(), 12u);
  emitter.Stop();
  // A plain stop ends emission only; the living play out their lifetime of at most 1 s, which
  // eleven frames cover.
  EXPECT_TRUE(emitter.IsPlaying());
  Run(11);
  EXPECT_FALSE(emitter.IsPlaying());
  emitter.Emit(5);
  object.SetActive(false);
  EXPECT_EQ(emitter.Count(), 0u);
}

TEST_F(ParticlesTest, PlaySeveralTimesAtOnce) {
  data.duration = 10;
  data.rate = 10;
  data.lifetime = {5, 5};
  data.size = {10, 10};
  object.SetActive(true);
  emitter.SetData(&data);
  // Ends the emitter's own play, so that the counts below come from the two placed ones alone.
  emitter.Stop(true);
  Object &one = Object::Make("one"), &other = Object::Make("other");
  other.SetPosition({500, 0});
  const int first = emitter.PlayAt(one), second = emitter.PlayAt(other, {0, 50});
  EXPECT_NE(first, second);
  Run(10);
  EXPECT_EQ(emitter.Count(), 20u);
  emitter.ChangeSize(second, 3);
  emitter.StopPlay(first, true);
  EXPECT_EQ(emitter.Count(), 10u);
  Run(10);
  EXPECT_EQ(emitter.Count(), 20u);
  const Rect seen = emitter.Bounds();
  EXPECT_GT(seen.x, 0);  // all that is left belongs to the other
  other.DestroyNow();
  Run(10);
  // Losing its target ends the emission but keeps the 20 already born. They are gone long before
  // the duration of 10 s would have run out.
  EXPECT_EQ(emitter.Count(), 20u);
  Run(60);
  EXPECT_FALSE(emitter.IsPlaying());
}

TEST_F(ParticlesTest, StayBehindAndReachAPlace) {
  data.lifetime = {1, 1};
  data.size = {100, 100};
  data.stayBehind = true;
  Begin();
  emitter.Emit(1);
  object.SetLocalPosition({10, 0});
  // Bounds are relative to the object: the particle stayed at 0 while the object went to 10.
  EXPECT_NEAR(emitter.Bounds().Center().x, -10, 0.01f);  // a hundred units are one of the world
  EXPECT_NEAR(emitter.Bounds().width, 3, 0.01f);
  emitter.PullTo({4, 2});
  emitter.Simulate(0.98f);
  // The goal is a place in the world, so x is 4 - 10 = -6 as seen from the object. The tolerance
  // is there because 0.98 s is just short of the whole lifetime.
  EXPECT_NEAR(emitter.Bounds().Center().x, -6, 0.3f);
  EXPECT_NEAR(emitter.Bounds().Center().y, 2, 0.3f);
}

TEST_F(ParticlesTest, EveryEffectShowsSomethingAndIsGoneInTime) {
  const auto names = AssetNames("data/particles", ".json");
  EXPECT_FALSE(names.empty());
  object.SetActive(true);
  for (const std::string& name : names) {
    // Drops the five letters of "data/" from the listed name.
    const auto* effect = FindAsset<ParticleData>(name.substr(5));
    ASSERT_TRUE(effect) << name;
    emitter.SetData(effect);
    emitter.Play();
    emitter.Simulate(effect->delay + effect->duration / 2);
    EXPECT_GT(emitter.Count(), 0u) << name;
    emitter.Stop();
    emitter.Simulate(effect->TotalTime());
    EXPECT_FALSE(emitter.IsPlaying()) << name;
  }
}

TEST_F(ParticlesTest, AreSeenInTheWorldAndInCanvases) {
  Object& inCanvas = Object::Make("effect", &screen.canvas);
  Object& eye = Object::Make("camera");
  eye.SetPosition({0, 0, -10});
  const struct {
    Object& object;
    const Camera& camera;
  } both[] = {{object, eye.Add<Camera>()}, {inCanvas, *Canvas::Of(inCanvas)->TouchCamera()}};
  data.sprites = {FindSprite("icon_coin")};
  data.size = {400, 400};
  data.stayBehind = true;
  object.SetActive(true);
  for (const auto& [from, camera] : both) {
    auto* const effect = from.Get<ParticleEmitter>() ? from.Get<ParticleEmitter>() : &from.Add<ParticleEmitter>();
    effect->SetData(&data);
    // The middle pixel of a 54 by 117 picture; the shift leaves its highest byte, 0 where nothing
    // was drawn and 255 where the particle covers it.
    const auto seen = [&] { return camera.Capture(54, 117)->ColorRow(58)[27] >> 24; };
    EXPECT_EQ(seen(), 0u);
    effect->Emit(1);
    // With stayBehind the particle must still be in the middle after its emitter has moved away.
    from.SetPosition(from.Position() + Vec3(100, 0));
    EXPECT_EQ(seen(), 255u);
    effect->Clear();
    EXPECT_EQ(seen(), 0u);
  }
}

}  // namespace
}  // namespace Engine
