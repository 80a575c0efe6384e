/*
 * Keeps the game's sounds and music going and passes them to the speaker. Play adds a voice to a
 * shared list, and Update, a step in each frame, drops the voices whose time is over. Music has
 * two places, the piece that plays and the one that fades out, and Update moves their volumes
 * towards their targets. Update also pauses and resumes everything with the window.
 */
#include "engine/audio/audio.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/audio/sound_file.h"
#include "engine/audio/speaker.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/graphics/window.h"

namespace Engine {
namespace {

/// Goes on by the game's clock, so that it ends at the same moment with and without a device.
struct Voice {
  // The id is what callers hold; play is the speaker's own handle and stays None for a voice begun
  // while asleep.
  int id, play;
  double end;
  // The volume asked for, kept unchanged while effects are muted so that it can return afterwards.
  float volume;
};

struct Music {
  std::string name;
  std::shared_ptr<MusicStream> stream;
  /// From silence to its full volume; the way there takes so long.
  float loudness = 0, fadeSeconds = 0.5f;
};

std::vector<Voice> voices;
int lastId = 0;
Music music, leaving;
float musicVolume = 1, musicVolumeNow = 1;
bool effectsMuted = false, musicMuted = false, isAsleep = false;
std::map<std::string, Speaker::SoundRef> sounds;
Random chance;

// The pointer is good only until the list of voices changes.
Voice* Find(int id) {
  const auto found = std::find_if(voices.begin(), voices.end(), [&](const Voice& v) { return v.id == id; });
  return found == voices.end() ? nullptr : &*found;
}

float Heard(const Voice& voice) { return effectsMuted ? 0 : voice.volume; }
void RenewVolumes() {
  for (const Voice& voice : voices) Speaker::SetVolume(voice.play, Heard(voice));
}

const std::string& TakeOf(const SoundFile& file) {
  static std::map<const SoundFile*, int> last;
  const int count = static_cast<int>(file.takes.size());
  if (count == 1) return file.takes[0];
  // Never the same one twice in a row.
  const auto [before, isNew] = last.try_emplace(&file, chance.Range(0, count));
  // Steps on by at least 1 and less than count, so the remainder can't land on the same take: with
  // 6 takes, from 4 a step of 3 leads to 1. A single take has returned above, as no such step
  // exists for it.
  if (!isNew) before->second = (before->second + chance.Range(1, count)) % count;
  return file.takes[before->second];
}

void UpdateMusic(float seconds) {
  if (leaving.loudness == 0) leaving = {};  // it was given the time to fall silent
  const auto approach = [](float from, float to, float step) { return from + std::clamp(to - from, -step, step); };
  // Moves by at most 4 a second, so muting from full volume takes a quarter of a second.
  musicVolumeNow = approach(musicVolumeNow, musicMuted ? 0 : musicVolume, seconds * 4);
  // The lower bound keeps a fade of 0 seconds from dividing by zero. With a fade of 0.5 seconds, a
  // frame of 0.1 adds 0.2.
  music.loudness = approach(music.loudness, 1, seconds / std::max(music.fadeSeconds, 0.01f));
  leaving.loudness = approach(leaving.loudness, 0, seconds / std::max(leaving.fadeSeconds, 0.01f));
  for (const Music* piece : {&music, &leaving})
    if (piece->stream) piece->stream->SetVolume(piece->loudness * musicVolumeNow);
}

void PauseStreams() {
  if (music.stream) music.stream->Pause(isAsleep);
  if (leaving.stream) leaving.stream->Pause(isAsleep);
}

void Update() {
  // Acts only when the window's state changes, not in every frame.
  if (isAsleep != Window::IsPaused()) {
    isAsleep = !isAsleep;
    Speaker::PauseAll(isAsleep);
    PauseStreams();
  }
  std::erase_if(voices, [](const Voice& voice) { return voice.end <= Time::UnscaledNow(); });
  UpdateMusic(Time::UnscaledDelta());
}

const World::Module sound([](World& world) {
  Audio::StopAll();
  music = leaving = {};
  chance.Seed(0);
  world.AddStep(FrameStep::Animations, &Update);
});

}  // namespace

int Audio::Play(std::string_view name, float volume, bool loop) {
  const SoundFile& file = SoundFile::Find("effects", name);
  if (file.takes.empty()) {
    if (!name.empty()) Log::Write(LogLevel::Warning, "audio", Format("There is no sound \"{0}\"", name));
    return None;
  }
  if (!effectsMuted) Log::Write(LogLevel::Debug, "audio", name);
  const std::string& take = TakeOf(file);
  Speaker::SoundRef& sound = sounds[take];
  if (!sound) sound = Speaker::Load(take);
  constexpr double Endless = 1e18;
  const double end = loop ? Endless : Time::UnscaledNow() + file.length;
  // A voice is listed even when muted or asleep, so the caller gets an id that works with Stop and
  // IsPlaying.
  voices.push_back({++lastId, Speaker::None, end, volume});
  if (!isAsleep) voices.back().play = Speaker::Play(sound, Heard(voices.back()), loop);
  return lastId;
}

void Audio::Stop(int id, float fadeSeconds) {
  const Voice* voice = Find(id);
  if (!voice) return;
  // Has to come before the erasure, which makes the pointer invalid.
  Speaker::Stop(voice->play, fadeSeconds);
  std::erase_if(voices, [id](const Voice& v) { return v.id == id; });
}

void Audio::StopAll() {
  for (const Voice& voice : voices) Speaker::Stop(voice.play);
  voices.clear();
}

bool Audio::IsPlaying(int id) {
  const Voice* voice = Find(id);
  // The time is compared because a finished voice stays in the list until the next Update.
  return voice && voice->end > Time::UnscaledNow();
}

void Audio::SetVolume(int id, float volume) {
  Voice* voice = Find(id);
  if (!voice) return;
  voice->volume = volume;
  Speaker::SetVolume(voice->play, Heard(*voice));
}

float Audio::Length(std::string_view name) { return SoundFile::Find("effects", name).length; }

void Audio::PlayMusic(std::string_view name, float fadeSeconds) {
  if (name == music.name) return;
  // Moves the current piece out and leaves music at loudness 0, ready to fade in. A piece that was
  // still leaving is dropped at once.
  leaving = std::exchange(music, {});
  leaving.fadeSeconds = fadeSeconds;
  // Kept even when no file is found, so that asking for the same name again returns early.
  music.name = name;
  music.fadeSeconds = fadeSeconds;
  if (name.empty()) return;
  Log::Write(LogLevel::Debug, "audio", Format("music: {0}", name));
  const SoundFile& file = SoundFile::Find("music", name);
  if (file.takes.empty())
    Log::Write(LogLevel::Warning, "audio", Format("There is no music \"{0}\"", name));
  else
    music.stream = Speaker::LoadMusic(file.takes[0]);
  // Update pauses streams only on a change, so a piece begun while asleep has to be paused here.
  PauseStreams();
}

const std::string& Audio::Music() { return music.name; }

void Audio::SetMusicVolume(float volume) { musicVolume = volume; }
void Audio::MuteEffects(bool muted) {
  effectsMuted = muted;
  RenewVolumes();
}
void Audio::MuteMusic(bool muted) {
  musicMuted = muted;
  // With no stream there is nothing to fade, so the volume jumps and the next piece begins at the
  // right level.
  if (!music.stream && !leaving.stream) musicVolumeNow = muted ? 0 : musicVolume;
}

}  // namespace Engine
