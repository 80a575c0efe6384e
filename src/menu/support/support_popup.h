#pragma once

#include <functional>

#include "engine/core/date_time.h"
#include "ui/frame/popup_base.h"

namespace Game {
enum class PromotionServiceStatusCode;
}

namespace UI {

class TimerWidget;

struct SupportPopupProperties : WindowProperties {
  explicit SupportPopupProperties(std::function<void()> onResultSuccess = {})
      : onResultSuccess(std::move(onResultSuccess)) {}
  /// A gift was given: whatever stands below can go, too.
  std::function<void()> onResultSuccess;
};

/// Help: a letter to the people behind the game, a gift that they have promised, and the id that they ask for.
class SupportPopup : public PopupBase<SupportPopupProperties> {
 public:
  /// There is anything to be had here.
  static bool CanHelp();

 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  static bool CanRedeem();
  void Redeem();
  void WaitForRedeem();
  void OnPromotionResult(bool success, Game::PromotionServiceStatusCode status);
  void Contact();

  Engine::Ref<Engine::Object> body;
  Engine::Ref<CustomButton> contactUsButton, redeemPromoButton;
  Engine::Ref<Engine::Object> redeemWords;
  Engine::Ref<TimerWidget> redeemTimerWidget;
  Engine::DateTime redeemAvailableTime;
  BOOST_DESCRIBE_CLASS(SupportPopup, (PopupScreen), (), (),
                       (body, contactUsButton, redeemPromoButton, redeemWords, redeemTimerWidget))
};

}  // namespace UI
