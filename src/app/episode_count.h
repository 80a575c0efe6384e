#pragma once

namespace Game {

/// How far the player is in the stories beside the main road, for those who count it: ask
/// `AppManager::GetManager<IEpisodeCount>()`.
class IEpisodeCount {
 public:
  virtual ~IEpisodeCount() = default;
  virtual int CompletedEpisodeCount() const = 0;
  virtual int RemainingEpisodeCount() const = 0;
};

}  // namespace Game
