#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

enum class ScreenId;
struct WindowProperties;

/// What opens by itself on the menu, the most important first.
NAMED_ENUM(MenuProcessPriority, None = 0, ConnectionLostPopup = 1, JourneyUnlockItem = 2,
           MultiplierBoosterInfoPopup = 9, MenuRewards = 11, SeatLeagueEnd = 12, ChestPopup = 13, EventFinish = 14,
           WelcomeBack = 15, NotificationPermissionRequestPopup = 16, BrightDataOfferPopup = 30, ChapterFinish = 31,
           AlmediaOfferPopup = 32, AlmediaRewardPopup = 33, MediumPackPopup = 40, NoAdsPopup = 41,
           LimitedOfferPopup = 42, ChainRewards = 43, ProfileCreationPopup = 50, DailyRewardPopup = 51, Race = 52,
           WinStreakEvent = 53, WinStreakEventSuccess = 54, BalloonRiseEvent = 55, ExtraLife = 56,
           BadgeRaceEvent = 57, CauldronEvent = 58, ClueHuntEvent = 59, BrickBreakerEvent = 60,
           SecretRecipeEvent = 61, CarnivalCatchEvent = 62, AdventureOfferPopup = 63, MissionEventJoinPopup = 64,
           MissionEventPopup = 65, SeatPass = 70, CollectionReward = 99, Popups = 100, WeeklyLeaderboard = 196,
           MultipleSeriesPopup = 197, DailyChallengePopup = 198, UnblockedPopups = 200, ATTPopup = 210)

/// The rewards of the seat pass come just before itself.
constexpr auto BeforeSeatPass = static_cast<MenuProcessPriority>(69);

NAMED_ENUM(MenuProcessQueueState, Idle = 0, Running = 1, Finished = 2)

/// One thing that has its turn on the menu. `execute` begins it and keeps the completion until it is over; a
/// completion that is lost counts as over, so the queue never stands still.
struct MenuProcessData {
  using Execute = std::function<void(Engine::Completion<>)>;

  std::string id;
  MenuProcessPriority priority = MenuProcessPriority::None;
  Execute execute;

  MenuProcessData(std::string id, MenuProcessPriority priority, Execute execute)
      : id(std::move(id)), priority(priority), execute(std::move(execute)) {}
};

/// A popup that takes its turn on the menu.
void EnqueuePopupToMenuProcessQueue(MenuProcessPriority priority, ScreenId id,
                                    std::shared_ptr<WindowProperties> properties = nullptr);
/// The menu moves to that panel, the first one from the left being number 0.
void EnqueueMenuPanelToMenuProcessQueue(MenuProcessPriority priority, int index, ScreenId id);

/// Runs them one at a time while the player is in the menu, and keeps the menu from being touched meanwhile.
///
/// Whoever hears of the menu before this does may fill the queue first: then all of it runs in its order.
class MenuProcessQueueManager : public Engine::Component {
 public:
  MenuProcessQueueState State() const { return state; }
  /// Something keeps the player from going on at once, or is about to.
  bool IsStoppingPlayer() const;

 protected:
  void OnCreate() override;

 private:
  using Process = std::shared_ptr<MenuProcessData>;

  void OnEnqueue(const Process& process, bool onlyOnce);
  void OnRemove(const std::string& id, bool all);
  void OnReplace(const Process& process);
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  void RunIfFree();
  void RunNext();
  void OnCompleted(const Process& process);
  void SetState(MenuProcessQueueState to);

  /// By priority, equal ones in the order in which they came.
  std::vector<Process> waiting;
  Process running;
  MenuProcessQueueState state = MenuProcessQueueState::Idle;
  bool isInMenu = false;
  BOOST_DESCRIBE_CLASS(MenuProcessQueueManager, (), (), (), ())
};

}  // namespace UI
