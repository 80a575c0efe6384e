/*
 * Plays the game's effects and music and keeps the player's sound settings. Effects pass through
 * PlaySound, which drops quick repeats, or through a unique source, which plays one thing at a
 * time. The music is chosen anew whenever the app state or one of the two set tracks changes. All
 * of this shares one file-wide state, which AudioManager clears when it is created, before it
 * starts to listen to the game's signals.
 */
#include "app/audio_manager.h"

#include <algorithm>
#include <map>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "engine/audio/audio.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"

namespace Game {

using Engine::Audio;

COMPONENT(AudioManager)

namespace {

// In seconds: a clip asked for again within 50 milliseconds is dropped, so many equal events at
// once don't pile up.
constexpr double LockSeconds = 0.05;

// What is heard is the product of both volumes, so one can change without losing the other.
struct Voice {
  float volume = 1, own = 1;  // own: that of what sounds
  int id = Audio::None;
  double takenUntil = 0;
};

struct State {
  // Keyed by clip, not by sound: two sounds with the same file share one lock.
  std::map<std::string, double, std::less<>> lockedUntil;
  std::map<UniqueAudioSourceType, Voice> voices;
  const AudioData *menuMusic = nullptr, *inGameMusic = nullptr;
  float musicVolume = 1;
  std::map<std::string, int, std::less<>> steps;
  double quietUntil = 0;  // a great moment sounds
};
State state;

void PlayCurrentMusic() {
  const bool inLevel = AppManager::CurrentAppState() == AppState::Gameplay;
  // What was set by hand wins. Without it the menu tries the music of the saved season, and at
  // last both places fall back to their common track.
  const AudioData* chosen = inLevel ? state.inGameMusic : state.menuMusic;
  if (!chosen && !inLevel)
    chosen = FindAudioData("MenuMusic" + std::string(Engine::NameOf(GlobalSaveData::CurrentSavedSeasonType())));
  if (!chosen) chosen = FindAudioData(inLevel ? "InGameMusic" : "MenuMusic");
  Audio::PlayMusic(chosen ? chosen->clip : std::string());
}

void ApplyMusicVolume() {
  // The wanted volume itself stays untouched, so it comes back in full once the quiet time is
  // over.
  Audio::SetMusicVolume(state.musicVolume * (Engine::Time::UnscaledNow() < state.quietUntil ? 0.5f : 1));
}

/// Half as loud for as long as it sounds.
void StepBackFor(const AudioData& sound) {
  const float length = Audio::Length(sound.clip);
  // The later end counts. A sound of 4 seconds at 10 gives 14; one of 2 seconds at 11 would end at
  // 13, so 14 stays. The call at 13 still finds the music quiet, and the one at 14 raises it.
  state.quietUntil = std::max(state.quietUntil, Engine::Time::UnscaledNow() + length);
  ApplyMusicVolume();
  // Unscaled like the clock above, so a paused or slowed game doesn't hold the music down.
  Engine::CallLater(length, ApplyMusicVolume, {.unscaled = true});
}

/// Where the amounts change, whatever screen it was.
void PlayNamed(std::string_view name) {
  if (const AudioData* sound = FindAudioData(name)) PlaySound(*sound);
}

void OnPaid(const RewardSignalMeta& what, const DiffInfo& why) {
  // Going on with a level has a sound of its own.
  const bool isForCoins =
      what.rewardData.IsConsumable() && what.rewardData.ConsumableType() == ConsumableItemType::Gold;
  // Only gold is heard when paid, and not after a failed level.
  if (isForCoins && why.diffReason != DiffReason::level_fail) PlayNamed("Paid");
}

/// The file itself; the engine chooses among numbered ones.
std::string ClipOf(const AudioData& sound) {
  if (sound.steps <= 0) return sound.clip;
  int& step = state.steps[sound.clip];
  // A new clip starts at 0, so with three steps the plays are _1, _2, _3 and then _3 again, until
  // the steps are cleared.
  step = std::min(step + 1, sound.steps);
  return sound.clip + "_" + std::to_string(step);
}

}  // namespace

int PlaySound(AudioEnum sound, bool canBypassLock) {
  // Comes before the lookup and the lock, so the climb begins anew even if this sound itself isn't
  // heard.
  if (sound == AudioEnum::WrongPlacement) state.steps.clear();
  const AudioData* data = FindAudioData(sound);
  return data ? PlaySound(*data, canBypassLock) : Audio::None;
}

int PlaySound(const AudioData& sound, bool canBypassLock) {
  const double now = Engine::Time::UnscaledNow();
  if (!GlobalSaveData::IsSoundEnabled || sound.clip.empty()) return Audio::None;
  double& lockedUntil = state.lockedUntil[sound.clip];
  if (now < lockedUntil && !canBypassLock) return Audio::None;
  // A play that bypasses the lock renews it as well, which holds back ordinary ones after it.
  lockedUntil = now + LockSeconds;
  if (sound.overMusic) StepBackFor(sound);
  // ClipOf moves the climb on, so it is called only here: a dropped sound uses up no step.
  return Audio::Play(ClipOf(sound), sound.volume, sound.isLooping);
}

void StopSound(int id) { Audio::Stop(id); }

// Bypasses the lock, because coins may follow each other faster than it allows.
void PlaySingleGoldSound() { PlaySound(AudioEnum::CoinSfx, true); }

void PlaySoundOnUniqueSource(AudioEnum sound, UniqueAudioSourceType source, float additionalBlockDuration,
                             int additionalPlayCount) {
  const AudioData* data = FindAudioData(sound);
  Voice& voice = state.voices[source];
  const double now = Engine::Time::UnscaledNow();
  if (!data || !GlobalSaveData::IsSoundEnabled || now < voice.takenUntil) return;
  const float length = Audio::Length(data->clip);
  // Everything asked of this source until then is dropped, not queued. A clip of 1.2 seconds with
  // 2 more plays and 0.5 of extra block takes it for 1.2 * 3 + 0.5 = 4.1 seconds.
  voice.takenUntil = now + length * (1 + additionalPlayCount) + additionalBlockDuration;
  voice.own = data->volume;
  // The first play counts as 0, so 2 additional ones make three, each starting where the last
  // ends.
  for (int i = 0; i <= additionalPlayCount; ++i)
    Engine::CallLater(i * length,
                      [data, source] {
                        // Looked up again when the play starts, so a volume set in the meantime
                        // counts.
                        Voice& now = state.voices[source];
                        now.id = Audio::Play(data->clip, data->volume * now.volume);
                      },
                      {.unscaled = true});
}

void SetUniqueSourceVolume(UniqueAudioSourceType source, float volume) {
  Voice& voice = state.voices[source];
  // Kept for later plays too; the call below only reaches the one that was started last.
  voice.volume = volume;
  Audio::SetVolume(voice.id, voice.own * volume);
}

// Music

void MusicController::SetCurrentInGameAudioData(const AudioData* music) {
  state.inGameMusic = music;
  PlayCurrentMusic();
}

void MusicController::SetCurrentMenuAudioData(const AudioData* music) {
  state.menuMusic = music;
  PlayCurrentMusic();
}

// The volume that was set, also while a great moment halves what is heard.
float MusicController::GetVolume() { return state.musicVolume; }

void MusicController::SetVolume(float volume) {
  state.musicVolume = volume;
  ApplyMusicVolume();
}

// Settings

void AudioManager::OnCreate() {
  // The state outlives the component, so locks and steps of an earlier one would otherwise carry
  // over.
  state = {};
  Listen<ChangeSoundState>(&AudioManager::OnChangeSoundState);
  Listen<ChangeMusicState>(&AudioManager::OnChangeMusicState);
  Listen<AppStateChanged>([] {
    // Each level, and each return to the menu, begins with the first version of a climbing sound.
    state.steps.clear();
    PlayCurrentMusic();
  });
  Listen<ConsumableConsumedGiven>(&OnPaid);
  Listen<KeepPlayingTheGame>([] { PlayNamed("GoingOn"); });
  Listen<GameFailed>([] { PlayNamed("LifeLost"); });
  Listen<ConsumableEarnedGiven>([](const RewardSignalMeta& what, const DiffInfo& why) {
    // Other gains of health stay silent here.
    if (what.rewardData.Is(ConsumableItemType::Health) && why.diffReason == DiffReason::more_health)
      PlayNamed("LifeGained");
  });
  const auto apply = [] {
    Audio::MuteEffects(!GlobalSaveData::IsSoundEnabled);
    Audio::MuteMusic(!GlobalSaveData::IsMusicEnabled);
  };
  // The same function serves the signal and the start, so both bring the mutes in line with the
  // saved settings.
  Listen<RefreshAudio>(apply);
  apply();
  PlayCurrentMusic();
}

void AudioManager::OnChangeSoundState(const bool& enabled, const bool& fromButton) {
  // A change that didn't come from the button is applied and saved, but not reported.
  if (fromButton) TallybirdEventHelper::SendSoundToggleEvent(enabled);
  GlobalSaveData::Set(GlobalSaveData::IsSoundEnabled, enabled);
  Audio::MuteEffects(!enabled);
}

void AudioManager::OnChangeMusicState(const bool& enabled, const bool& fromButton) {
  if (fromButton) TallybirdEventHelper::SendMusicToggleEvent(enabled);
  GlobalSaveData::Set(GlobalSaveData::IsMusicEnabled, enabled);
  // Muted, not stopped: the choice of music goes on as before.
  Audio::MuteMusic(!enabled);
}

}  // namespace Game
