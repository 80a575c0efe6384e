#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "ui/frame/screen.h"
#include "ui/frame/window_layer.h"

namespace UI {

/// Where the panels of one priority lie.
struct PanelPriorityLayer {
  PanelPriority priority = PanelPriority::None;
  Engine::Ref<Engine::Object> parent;
  BOOST_DESCRIBE_CLASS(PanelPriorityLayer, (), (priority, parent), (), ())
};

/// Owns every screen of the game. A screen is made from its template, `screens/<name>`, when it is first asked for,
/// and then kept.
class UIFrame : public Engine::Component {
 public:
  using Properties = std::shared_ptr<ScreenProperties>;

  static UIFrame* Instance() { return instance; }

  /// For `OpenScreen` and the menu's queue. False when there is no such screen, or it refuses the properties.
  bool OpenWindow(ScreenId id, Properties properties = nullptr);
  bool ShowPanel(ScreenId id, Properties properties = nullptr);
  bool ShowScreen(ScreenId id);
  void CloseWindow(ScreenId id, bool animate = true);
  void CloseCurrentWindow();
  void HidePanel(ScreenId id);
  void CloseScreen(ScreenId id, bool animate = true);
  void HideAllVisible(ScreenId except = {}, bool animate = true);

  /// Whether there is such a screen at all.
  static bool HasTemplate(ScreenId id);
  /// Made if need be; none without a template.
  Screen* GetScreen(ScreenId id);
  template <class T>
  T* GetScreen(ScreenId id) {
    return dynamic_cast<T*>(GetScreen(id));
  }
  /// A window in front, or a panel that is there.
  bool IsScreenOpened(ScreenId id) const;
  /// The window in front, else the menu's panel.
  ScreenId GetCurrentWindowId() const;
  void SetCurrentlyOpenedPanel(ScreenId id);

  /// Neither the menu nor the level can be touched. Popups can: what blocks the menu may have opened them.
  void BlockUserInput(bool block);
  void ShowPanelLayer(PanelPriority priority, bool show);

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  Screen* Find(ScreenId id) const;
  Screen* Make(ScreenId id);
  Engine::Object* ParentFor(PanelPriority priority) const;

  static inline UIFrame* instance = nullptr;
  Engine::Ref<WindowUILayer> windows;
  std::vector<PanelPriorityLayer> panelLayers;
  Engine::Ref<Engine::Object> inputBlocker;

  std::vector<Engine::Ref<Screen>> screens;
  ScreenId openedPanel{};
  BOOST_DESCRIBE_CLASS(UIFrame, (), (), (), (windows, panelLayers, inputBlocker))
};

}  // namespace UI
