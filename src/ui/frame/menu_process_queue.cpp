/*
 * Runs what wants to open on the menu one after another, the lowest priority value first. Requests
 * arrive by signal in the sorted `waiting`; `RunNext` takes one out, makes it `running` and gives
 * it a completion, which leads through `OnCompleted` back to `RunNext`. Touches are blocked under
 * the process's id while something that stops the player runs or waits. When nothing can run in
 * the menu, all blocks are reset, and a task waits for the open window to close if anything is
 * left.
 */
#include "ui/frame/menu_process_queue.h"

#include <algorithm>
#include <utility>

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/guard.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(MenuProcessQueueManager)

using Engine::Dispatch;

namespace {

/// Until the menu rests on another panel.
constexpr float MenuScrollSeconds = 0.6f;

/// These show themselves while the menu can be used.
bool Blocks(MenuProcessPriority priority) {
  return priority != MenuProcessPriority::MenuRewards && priority != MenuProcessPriority::UnblockedPopups;
}

// These survive the way into a level and are held back while a window is open.
bool IsResult(MenuProcessPriority priority) {
  return priority == MenuProcessPriority::SeatLeagueEnd || priority == MenuProcessPriority::EventFinish;
}

bool IsWindowOpen() {
  UIFrame* frame = UIFrame::Instance();
  return frame && frame->GetScreen<WindowScreen>(frame->GetCurrentWindowId());
}

}  // namespace

void EnqueuePopupToMenuProcessQueue(MenuProcessPriority priority, ScreenId id,
                                    std::shared_ptr<WindowProperties> properties) {
  // Runs only when the process has its turn, so the frame and the window are looked up then and
  // not at the request.
  const auto open = [id, properties](const Engine::Completion<>& completed) {
    UIFrame* frame = UIFrame::Instance();
    auto* window = frame ? frame->GetScreen<WindowScreen>(id) : nullptr;
    if (!window) return;
    // Else the end of its last showing would count as the end of this one.
    window->FinishTransitions();
    // Shared because the handler must disconnect itself: it is made before the connection is
    // assigned, so a plain copy inside it would stay empty.
    const auto connection = std::make_shared<Engine::Connection>();
    *connection = window->Listen(window->OutTransitionFinished, [completed, connection] {
      // Keeps a later closing of the same window from completing this process again.
      connection->Disconnect();
      completed();
    });
    // A window that didn't open must not leave a listener behind for its next showing.
    if (!frame->OpenWindow(id, properties)) return connection->Disconnect();
    // Only popups lie above what keeps the menu from being touched; this one covers all of it.
    if (!window->Window().isPopup) Dispatch<BlockUserInput>(std::string(Engine::NameOf(id)), false);
  };
  // Other priorities are dropped if their id is waiting already; these two may queue several times
  // under one id.
  const bool severalAllowed =
      priority == MenuProcessPriority::MenuRewards || priority == MenuProcessPriority::ChestPopup;
  Dispatch<EnqueueMenuProcess>(std::make_shared<MenuProcessData>(std::string(Engine::NameOf(id)), priority, open),
                               !severalAllowed);
}

// No window closes here to mark the end, so a fixed delay completes the process.
void EnqueueMenuPanelToMenuProcessQueue(MenuProcessPriority priority, int index, ScreenId id) {
  const auto scroll = [index](const Engine::Completion<>& completed) {
    Dispatch<Common::NavigateAfterTopPanelClicked>(index, nullptr);
    Engine::CallLater(MenuScrollSeconds, [completed] { completed(); });
  };
  Dispatch<EnqueueMenuProcess>(std::make_shared<MenuProcessData>(std::string(Engine::NameOf(id)), priority, scroll),
                               true);
}

void MenuProcessQueueManager::OnCreate() {
  Listen<EnqueueMenuProcess>(&MenuProcessQueueManager::OnEnqueue);
  Listen<RemoveMenuProcess>(&MenuProcessQueueManager::OnRemove);
  Listen<ReplaceMenuProcess>(&MenuProcessQueueManager::OnReplace);
  Listen<Common::AppStateChanged>(&MenuProcessQueueManager::OnAppStateChanged);
}

bool MenuProcessQueueManager::IsStoppingPlayer() const {
  return (running && Blocks(running->priority)) ||
         std::any_of(waiting.begin(), waiting.end(), [](const Process& p) { return Blocks(p->priority); });
}

void MenuProcessQueueManager::OnEnqueue(const Process& process, bool onlyOnce) {
  if (!process) return;
  // Read before the insertion, to tell whether the new process is what makes the queue stop the
  // player.
  const bool wasStoppingPlayer = IsStoppingPlayer();
  // Looks only at `waiting`: a process can be queued again while one with its id is running.
  const bool known =
      std::any_of(waiting.begin(), waiting.end(), [&](const Process& p) { return p->id == process->id; });
  if (!known || !onlyOnce) {
    const auto later = std::find_if(waiting.begin(), waiting.end(),
                                    [&](const Process& p) { return p->priority > process->priority; });
    waiting.insert(later, process);
    // It waits for rewards that fly, during which the menu can be used: not any more.
    if (running && !wasStoppingPlayer && IsStoppingPlayer()) Dispatch<BlockUserInput>(running->id, true);
  }
  RunIfFree();
}

// The running process is left alone, and an empty id matches nothing.
void MenuProcessQueueManager::OnRemove(const std::string& id, bool all) {
  const auto matches = [&](const Process& p) { return !id.empty() && p->id == id; };
  if (all)
    std::erase_if(waiting, matches);
  else if (const auto first = std::find_if(waiting.begin(), waiting.end(), matches); first != waiting.end())
    waiting.erase(first);
}

void MenuProcessQueueManager::OnReplace(const Process& process) {
  if (!process || process->id.empty()) return;
  const auto last =
      std::find_if(waiting.rbegin(), waiting.rend(), [&](const Process& p) { return p->id == process->id; });
  // Only an equal or more important process replaces the old one: for 40 waiting, 30 and 40 go
  // through, while 50 is dropped.
  if (last == waiting.rend() || (*last)->priority < process->priority) return;
  // `base()` points one past the element of a reverse iterator, hence the step on before it.
  waiting.erase(std::next(last).base());
  OnEnqueue(process, false);
}

void MenuProcessQueueManager::OnAppStateChanged(Game::AppState before, Game::AppState now) {
  isInMenu = now == Game::AppState::Menu;
  // The player went into a level: what the menu still wanted to show is out of date.
  if (before == Game::AppState::Menu && now == Game::AppState::Gameplay)
    std::erase_if(waiting, [](const Process& p) { return !IsResult(p->priority); });
  RunIfFree();
}

void MenuProcessQueueManager::RunIfFree() {
  // While a process runs, newcomers just wait; its completion starts the next.
  if (isInMenu && state != MenuProcessQueueState::Running) RunNext();
}

// A result doesn't open over the player's window, nor do the pictures that it has earned.
std::vector<MenuProcessQueueManager::Process>::iterator MenuProcessQueueManager::FindNext() {
  // One pass is enough because results sort before collection rewards. With a window open, {12,
  // 15, 99} yields 15; {12, 99} yields nothing, as the result holds back the reward.
  bool isResultHeld = false;
  return std::find_if(waiting.begin(), waiting.end(), [&](const Process& p) {
    if (!IsWindowOpen()) return true;
    isResultHeld |= IsResult(p->priority);
    return !IsResult(p->priority) && !(isResultHeld && p->priority == MenuProcessPriority::CollectionReward);
  });
}

Engine::Task<> MenuProcessQueueManager::RunOnceClosed() {
  co_await Engine::Until([] { return !IsWindowOpen(); });
  RunIfFree();
}

void MenuProcessQueueManager::RunNext() {
  const auto next = FindNext();
  if (next == waiting.end() || !isInMenu) {
    SetState(MenuProcessQueueState::Finished);
    if (!isInMenu) return;  // in a level the blocks are the level's
    Dispatch<ForceResetBlockUserInput>();
    // Stops the earlier wait, so that one at most is left to start the queue again.
    closing.Stop();
    if (!waiting.empty()) closing = StartTask(RunOnceClosed());
    return;
  }
  SetState(MenuProcessQueueState::Running);
  // A copy of its own, because the element is erased next and `running` is cleared on completion.
  const Process process = running = *next;
  waiting.erase(next);
  const Engine::Completion<> completed([self = Engine::Ref(this), process] {
    if (self) self->OnCompleted(process);
  });
  // Nobody begins a level that a window would cover a moment later.
  if (IsStoppingPlayer()) Dispatch<BlockUserInput>(process->id, true);
  // A process that fails is completed here, so the queue moves on.
  if (!Engine::Guarded("RunNextProcess", [&] { process->execute(completed); })) completed();
}

void MenuProcessQueueManager::OnCompleted(const Process& process) {
  // A second completion of the same process finds `running` changed and is ignored.
  if (running != process) return;
  running = nullptr;
  Dispatch<BlockUserInput>(process->id, false);
  RunNext();
}

void MenuProcessQueueManager::SetState(MenuProcessQueueState to) {
  // Between two processes the state stays `Running`, so listeners hear of the whole run and not of
  // each process.
  if (state == to) return;
  const MenuProcessQueueState from = std::exchange(state, to);
  Dispatch<MenuProcessStateChanged>(from, to);
}

}  // namespace UI
