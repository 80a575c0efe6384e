#pragma once

#include "engine/core/task.h"
#include "engine/motion/delayed_call.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class UISpineAnimator;

struct AddressableLoadingPopupProperties : WindowProperties {
  explicit AddressableLoadingPopupProperties(Engine::Completion<> countdownFinished = {})
      : CountdownFinished(std::move(countdownFinished)) {}
  /// The player needn't wait any longer than this.
  Engine::Completion<> CountdownFinished;
};

/// Stands before the player while content is on its way.
class AddressableLoadingPopup : public PopupBase<AddressableLoadingPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void Dispose();

  /// One of them turns: the other while a league runs.
  Engine::Ref<UISpineAnimator> standardloadingAnim, leagueLoadingAnim;
  Engine::Ref<Engine::Text> infoTextLoc;
  int infoTextCount = 20;

  Engine::DelayedCall waiting;
  BOOST_DESCRIBE_CLASS(AddressableLoadingPopup, (PopupScreen), (), (),
                       (standardloadingAnim, leagueLoadingAnim, infoTextLoc, infoTextCount))
};

/// Content couldn't be fetched.
class AddressableNoConnectionPopup : public PopupBase<> {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> okButton;
  BOOST_DESCRIBE_CLASS(AddressableNoConnectionPopup, (PopupScreen), (), (), (okButton))
};

}  // namespace UI
