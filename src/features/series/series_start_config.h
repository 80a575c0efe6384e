#pragma once

#include "level/core/gameplay_start_config.h"

namespace Game {

class SeriesBasedGameplayStartConfig : public GameplayStartConfig {
 public:
  /// Who plays an episode again needs no life for it, whatever the options say.
  SeriesBasedGameplayStartConfig(const Options& options, std::string serieId, std::string episodeId);
  GameBaseType GetGameBaseType() const override { return GameBaseType::SeriesBased; }
  /// Another one of the series, without boosters.
  void SetEpisode(std::string id);
  std::string serieId, episodeId;

 protected:
  bool GetMultiplierFromSave() const override;
  void SetSavedMultiplierBoosterState(bool to) override;

 private:
  bool IsWon() const;
};

}  // namespace Game
