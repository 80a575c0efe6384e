#pragma once

#include "app/ads/without_banner.h"
#include "ui/frame/screen.h"

namespace UI {

class CustomButton;

/// What popups share, whatever they are opened with: the ways to close them.
class PopupScreen : public WindowScreen {
 public:
  /// Shows the close button and lets a tap beside the popup close it, or neither.
  void SetCloseButtonActivity(bool active);
  /// What lies over its content for a while: then the close button means that. None: it means the popup again.
  void SetInFront(std::function<void()> close) { closeInFront = std::move(close); }
  /// As if the player tapped its cross, or its only button if that costs nothing, as soon as it can be tapped.
  void GoBack() override;

 protected:
  void OnCreate() override;
  /// The player closes it. Overrides end with this one.
  virtual void OnCloseClicked() { UI_Close(); }
  /// Whether a tap beside the popup closes it now, where it can at all.
  void SetClosingBackPanelInteractable(bool to);
  /// Keeps the banner away until the popup has closed, whatever opens and closes above it.
  void HideBanner(bool hidden = true) { withoutBanner.Set(hidden); }

 private:
  void OnCloseButton();
  CustomButton* OnlyButton() const;

  std::function<void()> closeInFront;
  bool hasCloseButton = true;
  Engine::Ref<CustomButton> closeButton, closingBackPanel;
  Game::WithoutBanner withoutBanner;
  BOOST_DESCRIBE_CLASS(PopupScreen, (WindowScreen), (), (), (hasCloseButton, closeButton, closingBackPanel))
};

/// The base of nearly every popup. It is described with what they share:
///   BOOST_DESCRIBE_CLASS(ConnectionLostPopup, (PopupScreen), (), (), (timerWidget))
template <class T = WindowProperties>
class PopupBase : public AWindowController<T, PopupScreen> {};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::PopupScreen>();
}  // namespace Engine
