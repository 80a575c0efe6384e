/*
 * Keeps a history of shown windows and a queue of waiting ones. ShowScreen either queues a request
 * or hands it to DoShow, which records it, makes it current and starts it; HideScreen takes it out
 * again and passes the front on. The windows' own events lead back here: a close request into
 * HideScreen, the end of a transition into RemoveTransition, which lifts the touch guard once none
 * is left. Windows are held by references that can go empty, so showing and hiding sweep the lists
 * first.
 */
#include "ui/frame/window_layer.h"

#include <algorithm>
#include <typeinfo>

#include "app/screen_id.h"
#include "engine/canvas/graphic.h"
#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(WindowUILayer)

namespace {

/// Of a popup that another one covers, hardly anything is seen: else two titles and two buttons peep out.
constexpr float AlphaOverScreen = 0.69f, AlphaOverPopup = 0.92f;

}  // namespace

void WindowUILayer::Adopt(WindowScreen& window) {
  windows.emplace_back(window);
  Listen(window.InTransitionFinished, &WindowUILayer::OnInFinished);
  Listen(window.OutTransitionFinished, &WindowUILayer::OnOutFinished);
  Listen(window.CloseRequest, &WindowUILayer::OnCloseRequested);
  window.Self().SetParent((window.Window().isPopup ? popupParent : windowParent).Get());
}

void WindowUILayer::ForgetGone() {
  std::erase_if(windows, [](const auto& w) { return !w; });
  std::erase_if(history, [](const Entry& e) { return !e.window; });
  std::erase_if(waiting, [](const Entry& e) { return !e.window; });
}

// Opening

bool WindowUILayer::ShowScreen(WindowScreen& window, Properties properties) {
  ForgetGone();
  if (properties && !window.Accepts(*properties)) {
    Engine::Log::Error("Properties passed have wrong type! (" + window.Self().Name() + ")");
    return false;
  }
  // Without properties this is null and the window's own priority counts; a passed priority counts
  // only with suppressTemplateProperties set.
  const auto* asked = static_cast<const WindowProperties*>(properties.get());
  const WindowPriority priority =
      asked && asked->suppressTemplateProperties ? asked->windowQueuePriority : window.Window().windowQueuePriority;
  // A newcomer may not overtake those who wait, so an empty front alone isn't enough.
  // ForceForeground skips the queue and opens over the current window.
  const bool isFree = !current && waiting.empty();
  if (!isFree && priority != WindowPriority::ForceForeground) {
    waiting.push_back({window, std::move(properties)});
    return true;
  }
  return DoShow({window, std::move(properties)});
}

bool WindowUILayer::DoShow(const Entry& entry, bool fromBeneath) {
  WindowScreen& window = *entry.window;
  window.FinishTransitions();  // else their end would count as the end of the one that begins now
  // The window in front hides only if it is set to and the newcomer is no popup. Its entry stays
  // in the history, which is how HideScreen finds the way back to it.
  if (current == &window)
    Engine::Log::Warning("[WindowUILayer] The requested WindowId (" + window.Self().Name() + ") is already open!");
  else if (current && current->Window().hideOnForegroundLost && !window.Window().isPopup)
    current->Hide(true);
  history.push_back(entry);
  // Comes before Show: should the window finish its transition within that call, the removal must
  // find it here, else the touch guard would stay on.
  AddTransition(window);
  SetCurrentWindow(&window);
  bool shown = false;
  Engine::Guarded(typeid(window).name(), [&] { shown = window.Show(entry.properties, fromBeneath); });
  // shown is still false when Show refuses or doesn't get as far as returning.
  if (!shown) GetPast(window);
  Darken();
  return shown || window.IsShown();
}

// Clears the transition, so that the touch guard doesn't stay on for a window that never came.
// Closing goes through HideScreen, which may call DoShow for the next one, so a failed window is
// stepped over. If Show has already opened another window, current differs and nothing is closed.
void WindowUILayer::GetPast(WindowScreen& failed) {
  failed.FinishTransitions();
  RemoveTransition(failed);
  if (!failed.IsShown() && current == &failed) HideScreen(failed, false);
}

void WindowUILayer::SetCurrentWindow(WindowScreen* to) {
  current = to;
  Engine::Dispatch<CurrentWindowChanged>(to ? to->GetScreenId() : ScreenId::None);
}

// Closing

void WindowUILayer::HideScreen(WindowScreen& window, bool animate) {
  if (current == &window) window.FinishTransitions();
  ForgetGone();
  const auto entry =
      std::find_if(history.rbegin(), history.rend(), [&](const Entry& e) { return e.window == &window; });
  if (entry == history.rend()) {
    // Somebody hid it together with others while it was coming.
    if (window.IsShown()) window.Hide(animate);
    return;
  }
  // base() of a reverse iterator points one past its element. With entries A, B, C and B found,
  // entry.base() is C, and one step further back gives B itself.
  history.erase(std::next(entry).base());
  // A window beneath the front just goes: what is in front stays, and nobody is called up from the
  // queue.
  if (current != &window) return window.Hide(true);
  AddTransition(window);
  window.Hide(animate);
  // A window that is gone at once is taken off here, without waiting for the end of a transition.
  if (!window.IsShown()) RemoveTransition(window);
  if (current != &window) return;  // its closing opened another
  // Cleared before DoShow, which would otherwise treat the closed window as the one in front.
  SetCurrentWindow(nullptr);
  if (!waiting.empty()) {
    // Copied before the pop, since DoShow works on a reference that must outlive the queue's
    // element.
    const Entry next = waiting.front();
    waiting.pop_front();
    DoShow(next);
  } else if (!history.empty()) {
    const Entry previous = history.back();
    // DoShow puts the entry back; without this pop the window would stand in the history twice.
    history.pop_back();
    DoShow(previous, true);
  }
}

void WindowUILayer::HideAll(bool animate) {
  ForgetGone();
  // Emptied before the windows hide, so that a HideScreen called meanwhile finds no entry and
  // brings nothing back.
  history.clear();
  // Walks over a copy, as hiding runs the windows' own code, which may change the list.
  for (const auto& window : std::vector(windows)) window->Hide(animate);
  SetCurrentWindow(nullptr);
  Darken();
}

void WindowUILayer::HideAllVisible(ScreenId except, bool animate) {
  ForgetGone();
  std::erase_if(history, [&](const Entry& e) { return e.window->GetScreenId() != except; });
  for (const auto& window : std::vector(windows))
    if (window->IsShown() && window->GetScreenId() != except) window->Hide(animate);
  SetCurrentWindow(history.empty() ? nullptr : history.front().window.Get());
  Darken();
}

void WindowUILayer::OnCloseRequested(const Engine::Ref<Screen>& screen) {
  if (auto* window = dynamic_cast<WindowScreen*>(screen.Get())) HideScreen(*window, true);
}

// Nothing is touched while a window moves

void WindowUILayer::AddTransition(WindowScreen& window) {
  transitioning.insert(&window);
  if (touchGuard) touchGuard->SetActive(true);
}

void WindowUILayer::RemoveTransition(const WindowScreen& window) {
  transitioning.erase(&window);
  if (touchGuard) touchGuard->SetActive(!transitioning.empty());
}

void WindowUILayer::OnInFinished(const Engine::Ref<Screen>& screen) {
  // The cast holds because Adopt listens to WindowScreens only.
  RemoveTransition(static_cast<const WindowScreen&>(*screen));
}

void WindowUILayer::OnOutFinished(const Engine::Ref<Screen>& screen) {
  RemoveTransition(static_cast<const WindowScreen&>(*screen));
  Darken();
}

// One backdrop serves all popups: it goes right below the frontmost shown one that wants it, and
// is switched off if there is none.
void WindowUILayer::Darken() {
  if (!darkenBackground) return;
  const WindowScreen* front = nullptr;
  int popups = 0;
  for (const auto& window : windows) {
    if (!window || !window->IsShown() || !window->Window().isPopup || !window->Window().isDarkenBackgroundActive ||
        window->Self().Parent() != popupParent.Get())
      continue;
    ++popups;
    if (!front || window->Self().SiblingIndex() > front->Self().SiblingIndex()) front = window.Get();
  }
  darkenBackground->SetActive(front != nullptr);
  if (!front) return;
  if (auto* dark = darkenBackground->Get<Engine::Graphic>())
    dark->color = dark->color.WithAlpha(popups > 1 ? AlphaOverPopup : AlphaOverScreen);
  const int own = darkenBackground->SiblingIndex(), at = front->Self().SiblingIndex();
  // Moving the backdrop up from below shifts the popup down by one. Backdrop at 1 and popup at 4:
  // set to 3, the popup ends at 4 again. Backdrop at 5 and popup at 2: set to 2, the popup moves
  // to 3.
  darkenBackground->SetSiblingIndex(own < at ? at - 1 : at);
}

}  // namespace UI
