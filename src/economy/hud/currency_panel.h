#pragma once

#include <vector>

#include "economy/hud/currency_panel_info.h"
#include "engine/motion/tween.h"
#include "ui/frame/menu_component_slide_animatable.h"
#include "ui/frame/screen.h"

namespace UI {

class CustomButton;
class MenuHealthCollectibleHud;

/// The bar on top: profile, lives, coins, ziri-zas, settings. Every screen says with `CurrencyPanelRequest` what it
/// needs of it; when it closes, the screen below gets back what it had asked for.
class CurrencyPanel : public APanelController<>, public IMenuComponentSlideAnimatable {
 public:
  Engine::Tween Slide() override;

 protected:
  void OnCreate() override;

 private:
  using Info = UpdateCurrencyPanelInfo;

  void OnRequest(const Info& info);
  void OnReset();
  void Apply(const Info& info);
  void ShowSkipIts(const Info& info);
  void SetInteractivity(CurrencyPanelItem noninteractive);
  /// While the menu is dragged sideways.
  void DisableInteractivity();
  void OnResetCurrencyPanelInteractivity();
  const Info& Current() const { return requests.empty() ? initialInfo : requests.back(); }

  void Tell(std::string_view button) const;
  void OnHealthClicked();
  void OnProfileClicked();
  void OnSettingsClicked();
  void OnSkipItsClicked();
  void OnCurrencyClicked(Game::ConsumableItemType type, const std::string& button);

  Engine::Ref<Engine::Object> layout;
  Engine::Ref<Engine::Object> healthAreaGo, goldAreaGo, skipItAreaGo, settingsGo, profileFrameGo;
  Engine::Ref<CustomButton> healthAreaButton, goldAreaButton, skipItAreaButton, settingsButton, profileFrameButton;
  Engine::Ref<Engine::Object> goldAreaPlusIcon, skipItAreaPlusIcon;
  Engine::Ref<MenuHealthCollectibleHud> menuHealthCollectibleHud;

  Engine::Ref<Engine::Object> initialParent;
  Info initialInfo;
  std::vector<Info> requests;
  Engine::Tween slide;
  BOOST_DESCRIBE_CLASS(CurrencyPanel, (PanelScreen), (), (),
                       (layout, healthAreaGo, goldAreaGo, skipItAreaGo, settingsGo, profileFrameGo,
                        healthAreaButton, goldAreaButton, skipItAreaButton, settingsButton, profileFrameButton,
                        goldAreaPlusIcon, skipItAreaPlusIcon, menuHealthCollectibleHud))
};

}  // namespace UI
