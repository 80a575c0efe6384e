#pragma once

#include <memory>
#include <string>

namespace Engine {

/// What comes out of the sound device. Without one, and without a window, every call does nothing.
class Speaker {
 public:
  /// A sound in memory.
  class Sound;
  using SoundRef = std::shared_ptr<Sound>;
  static constexpr int None = -1;

  /// Small ones at once; long ones in the background, and until they are there nothing is heard.
  static SoundRef Load(const std::string& path, bool later = false);
  static bool IsLoaded(const SoundRef& sound);

  /// Where it plays, or `None`. Once it has ended, the calls below do nothing with it.
  static int Play(const SoundRef& sound, float volume, bool loop);
  static void SetVolume(int play, float volume);
  static void Stop(int play, float fadeSeconds = 0);
  static void Pause(int play, bool paused);
  /// Everything, while the game is in the background.
  static void PauseAll(bool paused);
};

}  // namespace Engine
