/*
 * Plays effects on the channels of SDL_mixer and lets music streams add themselves through its
 * music hook. The device is opened by the first call that needs it while a window is open. Play
 * hands out a number that holds the channel, and SetVolume and Stop turn it back through
 * ChannelOf, so that an old number can't touch a newer sound on the same channel.
 */
#include "engine/audio/speaker.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <array>
#include <cmath>

#include "engine/core/log.h"
#include "engine/graphics/window.h"

namespace Engine {

class Speaker::Sound {
 public:
  ~Sound() {
    if (chunk) Mix_FreeChunk(chunk);
  }
  Mix_Chunk* chunk = nullptr;
};

namespace {

constexpr int Channels = 32;

/// A channel and what it plays, which stays in memory as long.
struct Channel {
  // Kept until the channel gets its next sound, even if this one has long ended.
  Speaker::SoundRef sound;
  int play = Speaker::None;
};
std::array<Channel, Channels>& TheChannels() {
  static auto& channels = *new std::array<Channel, Channels>;  // outlives the device
  return channels;
}

/// The channel of this play, if it is still its own.
int ChannelOf(int play) {
  if (play == Speaker::None) return Speaker::None;
  // Numbers are made as count * 32 + channel: the fifth play, on channel 3, is 163, and 163 % 32
  // is 3 again. When channel 3 has been given to a later play, the numbers differ and 163 leads
  // nowhere.
  const int channel = play % Channels;
  return TheChannels()[channel].play == play ? channel : Speaker::None;
}

bool Open() {
  const auto fail = [] {
    Log::Write(LogLevel::Info, "audio", Format("No sound device: {0}. The game is silent.", SDL_GetError()));
    return false;
  };
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return fail();
  // Whatever the device runs at: music comes as it is, and only SDL converts it.
  if (Mix_OpenAudioDevice(44100, MIX_DEFAULT_FORMAT, 2, 1024, nullptr, 0) != 0) return fail();
  Mix_Init(MIX_INIT_OGG);
  Mix_AllocateChannels(Channels);
  const auto addMusic = [](void*, Uint8* samples, int bytes) {
    // SDL counts bytes, Mix counts single numbers of both channels: 4096 bytes are 2048 of them.
    MusicStream::Mix(reinterpret_cast<short*>(samples), bytes / static_cast<int>(sizeof(short)));
  };
  Mix_HookMusic(addMusic, nullptr);
  return true;
}

/// Opened with the first sound; tried once.
bool IsThere() {
  // Asked before the static below, so that a call without a window doesn't use up the only try.
  if (!Window::IsOpen()) return false;
  static const bool opened = Open();
  return opened;
}

// Volumes beyond 0 to 1 are cut to that range; 0.5 becomes 64 of SDL's 128.
int Loudness(float volume) {
  return static_cast<int>(std::lround(std::min(std::max(volume, 0.f), 1.f) * MIX_MAX_VOLUME));
}

}  // namespace

// Null only without a device. A file that can't be played still gives a Sound, with no chunk in
// it, and Play answers None for that.
Speaker::SoundRef Speaker::Load(const std::string& path) {
  if (!IsThere()) return nullptr;
  auto sound = std::make_shared<Sound>();
  sound->chunk = Mix_LoadWAV(path.c_str());
  if (!sound->chunk) Log::Write(LogLevel::Error, "audio", Format("{0} can't be played: {1}", path, Mix_GetError()));
  return sound;
}

std::shared_ptr<MusicStream> Speaker::LoadMusic(const std::string& path) {
  if (!IsThere()) return nullptr;
  auto music = MusicStream::Open(path);
  if (!music) Log::Write(LogLevel::Error, "audio", Format("{0} can't be played", path));
  return music;
}

int Speaker::Play(const SoundRef& sound, float volume, bool loop) {
  if (!sound || !sound->chunk) return None;
  // -1 takes any free channel; when all are busy the call fails and the sound is dropped. As
  // loops, -1 means without end and 0 means once.
  const int channel = Mix_PlayChannel(-1, sound->chunk, loop ? -1 : 0);
  if (channel < 0 || channel >= Channels) return None;
  // A channel keeps the volume of its last sound, so it is set for each play.
  Mix_Volume(channel, Loudness(volume));
  static int plays = 0;
  const int play = ++plays * Channels + channel;
  // Only now may the channel's former sound go: the channel already plays the new one, so freeing
  // the old chunk doesn't cut it off.
  TheChannels()[channel] = {sound, play};
  return play;
}

void Speaker::SetVolume(int play, float volume) {
  if (const int channel = ChannelOf(play); channel != None) Mix_Volume(channel, Loudness(volume));
}

void Speaker::Stop(int play, float fadeSeconds) {
  const int channel = ChannelOf(play);
  if (channel == None) return;
  if (fadeSeconds > 0)
    Mix_FadeOutChannel(channel, static_cast<int>(fadeSeconds * 1000));
  else
    Mix_HaltChannel(channel);
}

void Speaker::PauseAll(bool paused) {
  if (IsThere()) paused ? Mix_Pause(-1) : Mix_Resume(-1);
}

}  // namespace Engine
