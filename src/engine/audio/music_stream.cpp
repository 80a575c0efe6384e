/*
 * Decodes Ogg Vorbis music from memory and adds it to the device's samples. Open loads a whole
 * file and yields a stream only if its format fits; the stream enters itself in a shared list and
 * leaves it when destroyed. Mix walks that list under its mutex, and each stream decodes, scales
 * and loops its piece. Volume and pause are atomic, so they can be set without the lock.
 */
#include "engine/audio/music_stream.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/storage/files.h"

namespace Engine {
namespace {

class Stream;

/// What the device's thread looks through.
struct Playing {
  std::mutex mutex;
  // These pointers own nothing; each stream takes its own out before it dies.
  std::vector<Stream*> streams;
};
Playing& ThePlaying() {
  static auto& playing = *new Playing;  // outlives the device
  return playing;
}

class Stream : public MusicStream {
 public:
  explicit Stream(const std::string& path) {
    packed = Files::ReadOutside(path).value_or("");
    constexpr ov_callbacks FromMemory{&Read, &Seek, nullptr, &Tell};
    isOpen = ov_open_callbacks(this, &file, nullptr, 0, FromMemory) == 0;
    const vorbis_info* info = isOpen ? ov_info(&file, -1) : nullptr;
    // Add neither resamples nor converts channels, so anything but stereo at 44100 Hz is turned
    // down.
    isFit = info && info->channels == 2 && info->rate == 44100;
    const std::lock_guard lock(ThePlaying().mutex);
    if (isFit) ThePlaying().streams.push_back(this);
  }
  ~Stream() override {
    {
      const std::lock_guard lock(ThePlaying().mutex);
      // Done under the lock and before ov_clear, so that Mix can't be decoding from a file that is
      // being closed.
      std::erase(ThePlaying().streams, this);
    }
    if (isOpen) ov_clear(&file);
  }

  bool IsFit() const { return isFit; }
  void SetVolume(float to) override { volume = std::clamp(to, 0.f, 1.f); }
  void Pause(bool to) override { paused = to; }

  void Add(short* samples, int count) {
    if (paused) return;
    const float loud = volume;
    // The change is made per sample value, two for each stereo frame: from silence to full takes
    // 16384 values, about 0.19 seconds.
    constexpr float Step = 1 / 16384.f;  // a leap would click
    while (count > 0) {
      short read[1024];
      int section = 0;
      const long bytes = ov_read(&file, reinterpret_cast<char*>(read),
                                 static_cast<int>(std::min<std::size_t>(count, std::size(read)) * sizeof(short)), 0,
                                 sizeof(short), 1, &section);
      // Both the end and a decoding error lead back to the beginning. If nothing has sounded since
      // the last restart, it gives up, or an empty piece would loop here forever.
      if (bytes <= 0 && !StartAnew()) return;
      if (bytes <= 0) continue;
      const int got = static_cast<int>(bytes / static_cast<long>(sizeof(short)));
      for (int i = 0; i < got; ++i, heard += std::clamp(loud - heard, -Step, Step))
        samples[i] = static_cast<short>(std::clamp(static_cast<int>(samples[i] + read[i] * heard), -32768, 32767));
      samples += got;
      count -= got;
      hasSounded = true;
    }
  }

 private:
  /// False when there is nothing between its beginning and its end.
  bool StartAnew() { return std::exchange(hasSounded, false) && ov_pcm_seek(&file, 0) == 0; }

  static std::size_t Read(void* into, std::size_t size, std::size_t count, void* self) {
    auto& stream = *static_cast<Stream*>(self);
    const std::size_t bytes = std::min(size * count, stream.packed.size() - stream.at);
    std::memcpy(into, stream.packed.data() + stream.at, bytes);
    stream.at += bytes;
    // The decoder expects the number of whole items, as fread gives it, and not bytes.
    return size ? bytes / size : 0;
  }
  static int Seek(void* self, ogg_int64_t by, int from) {
    auto& stream = *static_cast<Stream*>(self);
    const auto size = static_cast<ogg_int64_t>(stream.packed.size());
    const ogg_int64_t to = by + (from == SEEK_CUR   ? static_cast<ogg_int64_t>(stream.at)
                                 : from == SEEK_END ? size
                                                    : 0);
    // The position just past the last byte is allowed, since the decoder seeks to the end to learn
    // the length.
    if (to < 0 || to > size) return -1;
    stream.at = static_cast<std::size_t>(to);
    return 0;
  }
  static long Tell(void* self) { return static_cast<long>(static_cast<Stream*>(self)->at); }

  std::string packed;
  std::size_t at = 0;
  OggVorbis_File file{};
  bool isOpen = false, isFit = false, hasSounded = false;
  std::atomic<float> volume = 0;
  // Needs no atomic, as only Add touches it and Mix holds the mutex then.
  float heard = 0;
  std::atomic<bool> paused = false;
};

}  // namespace

std::shared_ptr<MusicStream> MusicStream::Open(const std::string& path) {
  auto stream = std::make_shared<Stream>(path);
  return stream->IsFit() ? stream : nullptr;
}

void MusicStream::Mix(short* samples, int count) {
  const std::lock_guard lock(ThePlaying().mutex);
  // Streams add to what the buffer already holds, so the caller must have filled or cleared it.
  for (Stream* stream : ThePlaying().streams) stream->Add(samples, count);
}

}  // namespace Engine
