#pragma once

#include <boost/describe/class.hpp>

#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

class LevelBase;

/// Keeps in every crash report how far the player is, which level was prepared last and which screen is in front.
class CrashMonitoringHelper : public Engine::Component, public IManager {
 public:
  void Initialize() override;
  BOOST_DESCRIBE_CLASS(CrashMonitoringHelper, (), (), (), ())

 private:
  static void SetLevel();
  static void SetABTestGroups();
  static void OnLevelPreprepared(GameBaseType type, const Engine::Ref<LevelBase>& level);
  static void OnCurrentWindowChanged();
};

}  // namespace Game
