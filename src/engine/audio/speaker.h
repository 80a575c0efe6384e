#pragma once

#include <memory>
#include <string>

#include "engine/audio/music_stream.h"

namespace Engine {

/// What comes out of the sound device. Without one, and without a window, every call does nothing.
class Speaker {
 public:
  /// A sound in memory.
  class Sound;
  using SoundRef = std::shared_ptr<Sound>;
  static constexpr int None = -1;

  static SoundRef Load(const std::string& path);
  /// Sounds as long as somebody holds it.
  static std::shared_ptr<MusicStream> LoadMusic(const std::string& path);

  /// Where it plays, or `None`. Once it has ended, the calls below do nothing with it.
  static int Play(const SoundRef& sound, float volume, bool loop);
  static void SetVolume(int play, float volume);
  static void Stop(int play, float fadeSeconds = 0);
  /// Everything, while the game is in the background.
  static void PauseAll(bool paused);
};

}  // namespace Engine
