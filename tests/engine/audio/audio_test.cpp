/*
 * Plays sounds and music by name in a World whose clock the tests push on with Run, and mixes
 * opened streams straight into a buffer to measure them. Playing sounds are told apart by the
 * numbers that Play returns, while music is one current piece known by its name.
 */
#include "engine/audio/audio.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "engine/audio/music_stream.h"
#include "engine/audio/sound_file.h"
#include "engine/core/log.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

TEST(Audio, PlaysAsLongWithoutADeviceAsWithOne) {
  World world;
  const float length = Audio::Length("win");
  EXPECT_GT(length, 1);
  EXPECT_LT(length, 10);
  const int win = Audio::Play("win"), loop = Audio::Play("click", 1, true), coin = Audio::Play("coin");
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
  // The reader writes into a local string, so it has to be taken away again before that string
  // goes.
  Log::SetReader([&](const Log::Line& line) { heard += line.area == "audio" ? line.text + " " : ""; });
  // Asking for the piece that already plays logs nothing, nor does the empty name, but after that
  // silence menu is logged anew.
  for (const char* name : {"menu", "menu", "level", "", "menu"}) {
    Audio::PlayMusic(name);
    world.Run(0.1f);
    EXPECT_EQ(Audio::Music(), name);
  }
  Log::SetReader(nullptr);
  EXPECT_EQ(heard, "music: menu music: level music: menu ");
}

TEST(Audio, MusicSoundsRoundAndRoundAtItsVolume) {
  const SoundFile& file = SoundFile::Find("music", "menu");
  ASSERT_FALSE(file.takes.empty());
  const auto stream = MusicStream::Open(file.takes[0]);
  ASSERT_TRUE(stream);
  const auto loudest = [](int samples) {
    std::vector<short> heard(samples);
    MusicStream::Mix(heard.data(), samples);
    return *std::max_element(heard.begin(), heard.end());
  };
  EXPECT_EQ(loudest(20000), 0);
  stream->SetVolume(1);
  // Cut to a whole number before doubling, so the count stays even. A full round meets the loudest
  // place wherever the stream stands.
  const int wholePiece = static_cast<int>(file.length * 44100) * 2;
  const int loud = loudest(wholePiece);
  EXPECT_GT(loud, 3000);
  stream->SetVolume(0.5f);
  EXPECT_NEAR(loudest(wholePiece), loud / 2, 2);
  stream->Pause(true);
  EXPECT_EQ(loudest(20000), 0);
  EXPECT_FALSE(MusicStream::Open("no_such_file"));
}

}  // namespace
}  // namespace Engine
