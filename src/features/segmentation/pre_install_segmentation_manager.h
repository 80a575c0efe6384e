#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

struct PreInstallSegmentationRemoteConfigs {
  /// The remote values that depend on where an install came from, with commas between them.
  static inline std::string PreInstallSegmentationAffectingRemotes;
  BOOST_DESCRIBE_CLASS(PreInstallSegmentationRemoteConfigs, (), (PreInstallSegmentationAffectingRemotes), (), ())
};

/// New players get the remote values of the segment that they were found in: at the start, or after the level in
/// which it became known.
class PreInstallSegmentationManager : public Engine::Component, public IManager {
 public:
  static constexpr int MaxFetchLevel = 5;

  /// After all others: what it changes is for them.
  int Priority() const override { return 1000; }
  void Initialize() override;
  BOOST_DESCRIBE_CLASS(PreInstallSegmentationManager, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  static bool IsNewPlayer();
  Engine::Task<> ApplySoon();
  void OnLevelHaltedOrFinished();
  void Apply();

  std::string segment;
};

}  // namespace Game
