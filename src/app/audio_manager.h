#pragma once

#include <boost/describe/class.hpp>

#include "app/audio_data.h"
#include "engine/core/component.h"

namespace Game {

// Sounds. Each gives an id to stop it by, -1 when nothing sounds. The same sound isn't heard twice at nearly the
// same moment, unless it may bypass that lock.

int PlaySound(AudioEnum sound, bool canBypassLock = false);
int PlaySound(const AudioData& sound, bool canBypassLock = false);
void StopSound(int id);
/// One of the coins.
void PlaySingleGoldSound();

/// Voices that never sound over themselves.
NAMED_ENUM(UniqueAudioSourceType, None = 0, MeowMeowMeow = 1)
/// So many times more than once; the voice is then taken for so many seconds longer than it sounds.
void PlaySoundOnUniqueSource(AudioEnum sound, UniqueAudioSourceType source, float additionalBlockDuration = 0,
                             int additionalPlayCount = 0);
void SetUniqueSourceVolume(UniqueAudioSourceType source, float volume);

/// The music of the menu and of the level; the application's state says which one plays.
class MusicController {
 public:
  /// None means the usual one.
  static void SetCurrentInGameAudioData(const AudioData* music);
  static void SetCurrentMenuAudioData(const AudioData* music);
  static float GetVolume();
  static void SetVolume(float volume);
};

/// Follows the player's settings and the application's state.
class AudioManager : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(AudioManager, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  void OnChangeSoundState(const bool& enabled, const bool& fromButton);
  void OnChangeMusicState(const bool& enabled, const bool& fromButton);
};

}  // namespace Game
