#include "engine/audio/audio.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

TEST(Audio, PlaysAsLongWithoutADeviceAsWithOne) {
  World world;
  const float length = Audio::Length("win");
  EXPECT_GT(length, 1);
  EXPECT_LT(length, 10);
  const int win = Audio::Play("win"), loop = Audio::Play("tick", 1, true), coin = Audio::Play("coin");
  EXPECT_TRUE(win != loop && loop != coin && coin != Audio::None);
  world.Run(length - 0.1f);
  EXPECT_TRUE(Audio::IsPlaying(win));
  world.Run(0.2f);
  EXPECT_FALSE(Audio::IsPlaying(win));
  EXPECT_TRUE(Audio::IsPlaying(loop));
  Audio::Stop(loop, 0.5f);
  EXPECT_FALSE(Audio::IsPlaying(loop));
  Audio::Stop(loop);
  EXPECT_EQ(Audio::Play("no_such_sound"), Audio::None);
}

TEST(Audio, MusicGoesOnUntilAnotherPieceComes) {
  World world;
  std::string heard;
  Log::SetReader([&](const Log::Line& line) { heard += line.area == "audio" ? line.text + " " : ""; });
  for (const char* name : {"menu", "menu", "level", "", "menu"}) {
    Audio::PlayMusic(name);
    world.Run(0.1f);
    EXPECT_EQ(Audio::Music(), name);
  }
  Log::SetReader(nullptr);
  EXPECT_EQ(heard, "music: menu music: level music: menu ");
}

}  // namespace
}  // namespace Engine
