/*
 * Looks sounds up by name in a table that is read from the asset "sounds".
 */
#include "app/audio_data.h"

#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Game {

struct AudioTable {
  Engine::OrderedMap<std::string, AudioData> sounds;
  BOOST_DESCRIBE_CLASS(AudioTable, (), (sounds), (), ())
};
RECORD(AudioData)
DATA_ASSET(AudioTable)
const AudioData* FindAudioData(std::string_view name) {
  // Found once, at the first call. A missing table is remembered too, and each lookup then gives
  // null.
  static const auto* table = Engine::FindAsset<AudioTable>("sounds");
  return table ? table->sounds.Find(name) : nullptr;
}

const AudioData* FindAudioData(AudioEnum sound) { return FindAudioData(Engine::NameOf(sound)); }

}  // namespace Game
