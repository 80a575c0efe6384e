#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

enum class MenuProcessPriority;  // ui/frame/menu_priorities.h
enum class ScreenId;
struct WindowProperties;

NAMED_ENUM(MenuProcessQueueState, Idle = 0, Running = 1, Finished = 2)

/// One thing that has its turn on the menu. `execute` begins it and keeps the completion until it is over; a
/// completion that is lost counts as over, so the queue never stands still.
struct MenuProcessData {
  using Execute = std::function<void(Engine::Completion<>)>;

  std::string id;
  MenuProcessPriority priority{};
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
///
/// What the clock ends shows its result when the player has closed what they had opened meanwhile, or after the
/// next level.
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
  std::vector<Process>::iterator FindNext();
  Engine::Task<> RunOnceClosed();
  void OnCompleted(const Process& process);
  void SetState(MenuProcessQueueState to);

  /// By priority, equal ones in the order in which they came.
  std::vector<Process> waiting;
  Process running;
  MenuProcessQueueState state = MenuProcessQueueState::Idle;
  bool isInMenu = false;
  Engine::Routine closing;
  BOOST_DESCRIBE_CLASS(MenuProcessQueueManager, (), (), (), ())
};

}  // namespace UI
