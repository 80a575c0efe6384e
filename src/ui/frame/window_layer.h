#pragma once

#include <deque>
#include <memory>
#include <set>
#include <vector>

#include "engine/core/component.h"
#include "ui/frame/screen.h"

namespace UI {

/// Shows one window in front, remembers those beneath it, and lets others wait their turn.
///
/// Closing the front window brings the next that waits, else the one that was there before. While any window comes
/// or goes, nothing can be touched.
class WindowUILayer : public Engine::Component {
 public:
  using Properties = std::shared_ptr<ScreenProperties>;

  void Adopt(WindowScreen& window);
  /// False when the window refuses the properties: then nothing changes.
  bool ShowScreen(WindowScreen& window, Properties properties);
  /// A window that waits goes on waiting.
  void HideScreen(WindowScreen& window, bool animate);
  void HideAll(bool animate);
  void HideAllVisible(ScreenId except, bool animate);

  WindowScreen* CurrentWindow() const { return current.Get(); }

 private:
  struct Entry {
    Engine::Ref<WindowScreen> window;
    Properties properties;
  };
  bool DoShow(const Entry& entry, bool fromBeneath = false);
  /// A window that failed as it opened may not stand in the way of everything else.
  void GetPast(WindowScreen& failed);
  void SetCurrentWindow(WindowScreen* to);
  void AddTransition(WindowScreen& window);
  void RemoveTransition(const WindowScreen& window);
  void OnInFinished(const Engine::Ref<Screen>& screen);
  void OnOutFinished(const Engine::Ref<Screen>& screen);
  void OnCloseRequested(const Engine::Ref<Screen>& screen);
  void ForgetGone();

  /// Behind the popup in front.
  void Darken();

  /// Where windows lie, and above them popups with their dark backdrop.
  Engine::Ref<Engine::Object> windowParent, popupParent, darkenBackground;
  /// Over everything while a window moves: touches may not reach the level behind it either.
  Engine::Ref<Engine::Object> touchGuard;

  std::vector<Engine::Ref<WindowScreen>> windows;
  std::deque<Entry> waiting;
  /// Shown and not yet closed, the front one last.
  std::vector<Entry> history;
  std::set<const WindowScreen*> transitioning;
  Engine::Ref<WindowScreen> current;
  BOOST_DESCRIBE_CLASS(WindowUILayer, (), (), (), (windowParent, popupParent, darkenBackground, touchGuard))
};

}  // namespace UI
