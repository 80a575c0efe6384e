#pragma once

#include "engine/core/date_time.h"
#include "level/level_popup_properties.h"

namespace UI {

/// A day, in the popup before a level.
class DailyChallengeCard : public PreLevelCard {
 public:
  explicit DailyChallengeCard(Engine::DateTime day);
  void Play(const std::vector<Game::BoosterType>& boosters) const override;
  Engine::DateTime Day() const { return day; }

  /// Opens the popup for it.
  static std::shared_ptr<PreLevelPopupProperties> MakeProperties(Engine::DateTime day);

 private:
  Engine::DateTime day;
};

}  // namespace UI
