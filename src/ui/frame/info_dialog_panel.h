#pragma once

#include <string>

#include "ui/frame/screen.h"

namespace Engine {
class CanvasGroup;
class Text;
}  // namespace Engine

namespace UI {

/// A short message over everything, for two seconds. Whoever has one sends `RequestInfoDialog`, translated already.
class InfoDialogPanel : public APanelController<> {
 public:
  static constexpr float DefaultAnchorPoint = 0.45f;

  /// At a height between 0 and 1 of the screen. Another one that still shows goes at once.
  void ShowInfoMessage(const std::string& message, float viewportPosY = DefaultAnchorPoint);

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void SetAnchorPoint(float viewportPosY);

  Engine::Ref<Engine::CanvasGroup> infoMessagePanel;
  Engine::Ref<Engine::Text> infoMessageText;

  /// On the clock that never stops; below 0 before the first message.
  double showMessageTime = -1;
  float currentAnchorPoint = 0;
  BOOST_DESCRIBE_CLASS(InfoDialogPanel, (PanelScreen), (), (), (infoMessagePanel, infoMessageText))
};

}  // namespace UI
