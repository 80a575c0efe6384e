/*
 * Writes what the player owns and where they stand into the user data for analytics. The full
 * record lists gold, health and boosters, the lite one just the gold, and both end with the same
 * place. The level comes from a source that its mode has registered, picked by the last game type
 * in the save data.
 */
#include "app/analytics/player_data.h"

#include <map>

#include "app/global_save_data.h"

namespace Game {
namespace {

using SDK::Currency;
using SDK::RecordWriter;
using SDK::UserProperties;

// Made on first use, as sources in other files may register before this file's globals are set up.
// It is never deleted, so it also outlasts them.
std::map<GameBaseType, PlayedLevel (*)()>& Sources() {
  static auto* sources = new std::map<GameBaseType, PlayedLevel (*)()>;
  return *sources;
}

template <class Item>
void WriteAmount(RecordWriter& to, std::string_view name, const Item& item) {
  to.Add(name, Currency{std::string(name), item.Amount()});
}

void WritePlace(RecordWriter& to) {
  const RunningLeague league = RunningLeague::Get();
  const auto source = Sources().find(GlobalSaveData::LastGameBaseType);
  // A mode without a source gives empty ids and the stage index -1.
  const PlayedLevel level = source == Sources().end() ? PlayedLevel() : source->second();
  to.Add("level", UserProperties{"tier", GlobalSaveData::Level.Amount()});
  to.Add("is_seat_league", league.Index > 0).Add("seat_league_set_id", league.SetId);
  to.Add("seat_league_index", league.Index).Add("level_stage_id", level.StageId).Add("level_id", level.LevelId);
  to.Add("level_stage_index", level.StageIndex);
}

}  // namespace

PlayedLevelSource::PlayedLevelSource(std::initializer_list<GameBaseType> modes, PlayedLevel (*get)()) {
  // A later source for the same mode replaces the earlier one.
  for (const GameBaseType mode : modes) Sources()[mode] = get;
}

void OrvelleTemplateUserData::Write(RecordWriter& to) const {
  WriteAmount(to, "gold", GlobalSaveData::Gold);
  WriteAmount(to, "health", GlobalSaveData::Health);
  WriteAmount(to, "skip_it", GlobalSaveData::SkipIt);
  WriteAmount(to, "hint", GlobalSaveData::HintBooster);
  WriteAmount(to, "erase", GlobalSaveData::EraserBooster);
  WriteAmount(to, "auto_seat", GlobalSaveData::AutoSeatBooster);
  WriteAmount(to, "bonus_life", GlobalSaveData::BonusLifeBooster);
  WritePlace(to);
}

void OrvelleTemplateLiteUserData::Write(RecordWriter& to) const {
  WriteAmount(to, "gold", GlobalSaveData::Gold);
  WritePlace(to);
}

}  // namespace Game
