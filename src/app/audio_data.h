#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "app/sounds.h"

namespace Game {

/// A file of assets/sounds, and how it sounds.
struct AudioData {
  std::string clip;
  float volume = 1;
  bool isLooping = false;
  /// Played in a row it climbs: its first version, its second … up to this one. A wrong seat begins anew.
  int steps = 0;
  /// A great moment: the music steps back for it.
  bool overMusic = false;

  bool operator==(const AudioData&) const = default;
  BOOST_DESCRIBE_CLASS(AudioData, (), (clip, volume, isLooping, steps, overMusic), (), ())
};

/// The entry of assets/data/sounds.json; none when there is none. Names are those of `AudioEnum`, "InGameMusic",
/// "MenuMusic" and the ids of series.
const AudioData* FindAudioData(std::string_view name);
const AudioData* FindAudioData(AudioEnum sound);

}  // namespace Game
