#pragma once

#include "level/core/gameplay_start_config.h"

namespace Game {

class SeriesBasedGameplayStartConfig : public GameplayStartConfig {
 public:
  SeriesBasedGameplayStartConfig(const Options& options, std::string serieId, std::string episodeId)
      : GameplayStartConfig(options), serieId(std::move(serieId)), episodeId(std::move(episodeId)) {}
  GameBaseType GetGameBaseType() const override { return GameBaseType::SeriesBased; }
  /// Who plays an episode again needs no life for it.
  void SetEpisode(std::string id);
  std::string serieId, episodeId;

 protected:
  bool GetMultiplierFromSave() const override;
  void SetSavedMultiplierBoosterState(bool to) override;
};

}  // namespace Game
