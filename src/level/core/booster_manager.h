#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/i_manager.h"
#include "app/reward_data.h"
#include "economy/booster_config.h"
#include "engine/core/component.h"
#include "level/core/booster_signals.h"

namespace Game {

class LevelBase;

/// How a booster behaves in the level, beside what it costs.
struct BoosterData {
  Game::BoosterType boosterType = Game::BoosterType::None;
  Game::BlackScreenMode blackScreenMode = Game::BlackScreenMode::None;
  bool isDescriptionAvailableInGameScreen = false, isPreBooster = false;
  BOOST_DESCRIBE_CLASS(BoosterData, (),
                       (boosterType, blackScreenMode, isDescriptionAvailableInGameScreen, isPreBooster), (), ())
};

/// Owns the four boosters. One at a time is prepared, then used or put away; the board and the screens act on its
/// signals, and only a use that did something costs one.
class BoosterManager : public Engine::Component, public IManager, public IRewardGiver {
 public:
  /// A new board puts away whatever was prepared.
  void SetCurrentLevel(const Engine::Ref<LevelBase>& level);
  bool IsBoosterUnlockLevel(BoosterType type) const;
  /// The first use at the level that unlocks it costs nothing.
  bool IsBoosterUnlockLevelAndFreeRewardAvailable(BoosterType type) const;
  const BoosterSpecs* Specs(BoosterType type) const;
  /// Waits for its target; `None` when none does.
  BoosterType Prepared() const { return prepared ? prepared->type : BoosterType::None; }
  bool IsInTutorial() const { return inTutorial; }
  /// An eraser needs a clue that is still open.
  bool HasTarget(BoosterType type) const;

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;
  /// The time of a booster that is still locked begins when it can be used.
  std::optional<bool> TryGive(const RewardData& reward, const DiffInfo& why) override;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Use {
    BoosterType type;
    BoosterUseFor useFor;
  };
  class Booster;

  void OnLateUpdate() override;
  void ReadConfig(bool withUnlockRules);
  void SetSpecs();
  Booster* Find(BoosterType type) const;

  void OnPrepare(const BoosterPreparationParameters& parameters);
  void OnExecute(const BoosterExecuteParams& parameters);
  void PutAway(const std::string& message = {});
  /// Counts the use: spends one, or nothing when it is free.
  void Executed(std::optional<Engine::Vec2> place);
  void UseHint(LevelSeat& seat);
  static bool CanUse(BoosterType type, BoosterUseFor useFor);
  void Give(BoosterType type, int amount, const DiffInfo& why);
  void OnUnlocked(BoosterType type);
  void OnEarnedGiven(const RewardSignalMeta& meta);
  static void TellAmount(BoosterType type);

  const BoosterSystemDefaults* boosterSystemDefaults = nullptr;
  std::vector<BoosterData> boosterData;

  BoosterSystemConfig config;
  std::vector<BoosterSpecs> specs;
  std::vector<Engine::Ref<Booster>> boosters;
  Engine::Ref<LevelBase> level;
  std::optional<Use> prepared;
  /// Frames in which a tap beside the seats doesn't yet cancel.
  int graceFrames = 0;
  bool inTutorial = false;
  BOOST_DESCRIBE_CLASS(BoosterManager, (), (), (), (boosterSystemDefaults, boosterData))
};

/// The item that a booster is kept as.
ConsumableItemType ToConsumableItemType(BoosterType type);

}  // namespace Game
