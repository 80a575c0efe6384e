#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// The game's sounds. Without a device all of this does the same, silently; every play is logged under "audio".
class Audio {
 public:
  static constexpr int None = -1;

  /// A sound of assets/sounds/effects: "button_press". One of several at random where files are numbered:
  /// "coin" plays coin_1 to coin_6. Gives an id to stop it by; `None` when there is no such sound.
  static int Play(std::string_view name, float volume = 1, bool loop = false);
  static void Stop(int id, float fadeSeconds = 0);
  static void StopAll();
  static bool IsPlaying(int id);
  static void SetVolume(int id, float volume);
  /// Seconds that it lasts; 0 when there is none.
  static float Length(std::string_view name);

  /// A piece of assets/sounds/music, round and round, crossing over from the one before. The piece that plays
  /// already goes on; an empty name ends the music.
  static void PlayMusic(std::string_view name, float fadeSeconds = 0.5f);
  static const std::string& Music();

  // The player's settings, and what the game does to them for a moment.
  static void SetMusicVolume(float volume);
  static void MuteEffects(bool muted);
  static void MuteMusic(bool muted);
};

}  // namespace Engine
