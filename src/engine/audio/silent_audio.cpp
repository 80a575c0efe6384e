/*
 * Stands in for the sound device with functions that answer from the files alone. Effects are
 * looked up among the assets and written to the log; the piece of music is only remembered by
 * name, so that Music() gives back what PlayMusic last got. The definitions are weak, so the
 * linker takes an ordinary definition of the same function instead wherever one is linked in.
 */
#include "engine/audio/audio.h"
#include "engine/core/log.h"
#include "engine/data/assets.h"

// Everything but the sound: for builds without the part that plays it, which replaces all of this.

#define UNLESS_REPLACED [[gnu::weak]]

namespace Engine {
namespace {

std::string music;

bool HasFile(std::string_view name) {
  const std::string path = "sounds/effects/" + std::string(name);
  return HasAsset(path + ".ogg") || HasAsset(path + "_1.ogg");
}

}  // namespace

UNLESS_REPLACED int Audio::Play(std::string_view name, float, bool) {
  static int last = 0;
  if (!HasFile(name)) return None;
  Log::Write(LogLevel::Info, "audio", name);
  return ++last;
}
UNLESS_REPLACED void Audio::Stop(int, float) {}
UNLESS_REPLACED void Audio::StopAll() {}
UNLESS_REPLACED bool Audio::IsPlaying(int) { return false; }
UNLESS_REPLACED void Audio::SetVolume(int, float) {}
UNLESS_REPLACED bool Audio::HasSound(std::string_view name) { return HasFile(name); }
UNLESS_REPLACED float Audio::Length(std::string_view name) { return HasFile(name) ? 0.5f : 0; }
UNLESS_REPLACED void Audio::PlayMusic(std::string_view name, float) { music = name; }
UNLESS_REPLACED const std::string& Audio::Music() { return music; }
UNLESS_REPLACED void Audio::PauseMusic(bool) {}
UNLESS_REPLACED void Audio::SetEffectsVolume(float) {}
UNLESS_REPLACED void Audio::SetMusicVolume(float) {}
UNLESS_REPLACED void Audio::MuteEffects(bool) {}
UNLESS_REPLACED void Audio::MuteMusic(bool) {}

}  // namespace Engine
