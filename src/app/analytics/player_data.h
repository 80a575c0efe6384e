#pragma once

#include "app/game_types.h"
#include "sdk/analytics/tallybird/user_data.h"

namespace Game {

/// Which level the player is at, for what analytics are told with each event. A mode says so beside its saved data:
///   const PlayedLevelSource series({GameBaseType::SeriesBased}, [] { return PlayedLevel{.LevelId = Save::episode};
///   });
struct PlayedLevel {
  std::string StageId, LevelId;
  int StageIndex = -1;
};
struct PlayedLevelSource {
  PlayedLevelSource(std::initializer_list<GameBaseType> modes, PlayedLevel (*get)());
};

/// The seat league that runs; without one its index is 0.
struct RunningLeague {
  std::string SetId;
  int Index = 0;
  static RunningLeague Get() { return Source ? Source() : RunningLeague(); }
  /// Set by whoever knows it.
  static inline RunningLeague (*Source)() = nullptr;
};

/// What the player owns and where they are.
class OrvelleTemplateUserData : public SDK::UserData {
 public:
  std::string_view UserDataAppName() const override { return "orvelle_template"; }
  void Write(SDK::RecordWriter& to) const override;
};
class OrvelleTemplateLiteUserData : public SDK::UserDataLite {
 public:
  std::string_view UserDataAppName() const override { return "orvelle_template_lite"; }
  void Write(SDK::RecordWriter& to) const override;
};

}  // namespace Game
