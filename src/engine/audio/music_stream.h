#pragma once

#include <memory>
#include <string>

namespace Engine {

/// A piece of music that is unpacked while it sounds, round and round: whole it would fill fifteen times the
/// memory. Several sound together, so that one can go while the next comes.
class MusicStream {
 public:
  /// Silent until it has a volume. None when the file can't be played.
  static std::shared_ptr<MusicStream> Open(const std::string& path);
  virtual ~MusicStream() = default;
  virtual void SetVolume(float volume) = 0;
  virtual void Pause(bool paused) = 0;

  /// Adds what sounds now to `samples`: two channels, 44,100 a second. The device's thread calls this.
  static void Mix(short* samples, int count);
};

}  // namespace Engine
