#pragma once

#include <memory>

#include "ui/frame/screen.h"

namespace Engine {
class Canvas;
}

namespace UI {

/// What a panel of the menu is told when another screen leads the player to it.
struct AMainMenuPanelOpeningParameters {
  virtual ~AMainMenuPanelOpeningParameters() = default;
};

/// The base of the panels that stand side by side in the main menu. All are there all the time; only those that can
/// be seen are drawn.
class AMainMenuPanelController : public APanelController<> {
 public:
  using OpeningParameters = std::shared_ptr<AMainMenuPanelOpeningParameters>;

  /// The panel's place in the row, counted from where one begins to read.
  int MenuIndex() const { return Self().SiblingIndex(); }
  int ActiveMainMenuIndex() const { return activeMainMenuIndex; }
  bool IsCurrentlySelectedMenuIndex() const { return activeMainMenuIndex == MenuIndex(); }
  bool IsCanvasEnabled() const;
  /// To the home panel, while the bar that leads there can be touched.
  void GoBack() override;

 protected:
  /// Overrides begin with this one.
  void OnCreate() override;

  /// The player is still to earn what is here: the bar shows a padlock.
  virtual bool IsLocked() const { return false; }
  /// Another panel than before is selected.
  virtual void OnMainMenuSelectedIndexChanged(bool /*withNavigationButton*/) {}
  /// The panel begins or ceases to be drawn. The parameters are absent when nobody sent the player here.
  virtual void OnChangeCanvasStateChanged(bool /*drawn*/, const OpeningParameters& /*parameters*/) {}

 private:
  void ChangeCanvasEnabledState(bool to, const OpeningParameters& parameters = nullptr);
  void OnSelectedIndexChanged(int index, bool withNavigationButton);

  Engine::Ref<Engine::Canvas> canvas;
  int activeMainMenuIndex = 0;
  BOOST_DESCRIBE_CLASS(AMainMenuPanelController, (PanelScreen), (), (), (canvas))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::AMainMenuPanelController>();
}  // namespace Engine
