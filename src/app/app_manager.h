#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Game {

class GameplayStartConfig;
class IManager;
struct ReturnToMenuData;

/// The object of the application. It finds all managers below itself, starts them in their order and tells them
/// what happens; it knows whether the game loads, shows the menu or plays a level.
class AppManager : public Engine::Component {
 public:
  /// None before the game's scene is there and after it is gone.
  static AppManager* Instance() { return instance; }

  static AppState CurrentAppState() { return instance ? instance->state : AppState::None; }
  /// `Loading` in the first menu of a run, `Gameplay` after a level.
  static AppState PreviousAppState() { return instance ? instance->previousState : AppState::None; }
  static bool IsInGameplay() { return CurrentAppState() == AppState::Gameplay; }
  /// How the level in play was started, also while it is retried or followed by the next; none in the menu.
  static const std::shared_ptr<GameplayStartConfig>& CurrentGameplayStartConfig() { return startConfig; }
  static void SetCurrentGameplayStartConfig(std::shared_ptr<GameplayStartConfig> to) {
    startConfig = std::move(to);
  }
  /// All managers run with the remote values of this start.
  static bool IsRemoteConfigFetched() { return instance && instance->isRemoteConfigFetched; }

  /// The manager of that class, or that can do that; none when the game has none.
  template <class T>
  static T* GetManager() {
    return instance ? instance->Self().GetInChildren<T>() : nullptr;
  }
  template <class T>
  static std::vector<T*> GetManagers() {
    return instance ? instance->Self().AllInChildren<T>() : std::vector<T*>();
  }

  static bool IsConnectionAvailable();
  /// Or nobody needs one: offline play is allowed, or the player sees no advertisements.
  static bool IsConnectionAvailableForAds();

  /// The loading screen is over, and this build may run: starts everything and shows the first menu or level.
  void LoadingFinished();
  void ChangeCurrentAppState(AppState to);
  void ChangeToMenuState(const ReturnToMenuData& data);

  BOOST_DESCRIBE_CLASS(AppManager, (), (), (), ())

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  /// Calls for every manager, in their order; one that fails doesn't stop the others.
  void ForEachManager(const char* step, const std::function<void(IManager&)>& call);
  Engine::Task<> Start();
  Engine::Task<> WaitForPreMenuGates();
  void GiveFirstSessionGold();
  void OnRemoteConfigRefetched(const RemoteFetchReason& reason);

  static inline AppManager* instance = nullptr;
  static inline std::shared_ptr<GameplayStartConfig> startConfig;
  AppState state = AppState::None, previousState = AppState::None;
  bool isRemoteConfigFetched = false, isStarted = false;
};

}  // namespace Game
