#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "ui/frame/independent_ui_panel.h"

namespace Engine {
class ScrollRect;
class VerticalLayout;
}  // namespace Engine

namespace UI {

class CustomButton;
class StoreAreaSection;

struct StoreAreaProperties : IIndependentUIProperties {
  /// Where the list begins.
  struct OpeningParameter {
    std::string GoToProductId, GoToSectionName;
  };
  /// After each purchase.
  std::function<void()> PurchaseAction;
  bool PreventRewardAnimation = false, AnimateOnShow = false;
  /// Inside the menu's shop, not in front of something.
  bool IsPanel = false;
  /// What covers the list at the bottom.
  float BottomOffset = 0;
  std::optional<UI::StoreAreaProperties::OpeningParameter> OpeningParameter;
};

/// All that the store sells, in one list. The store's popup and the menu's shop show the same one.
class StoreArea : public AIndependentUIPanel<StoreAreaProperties> {
 public:
  static constexpr const char* Name = "StoreArea";

 protected:
  void OnCreate() override;
  void OnShown() override;
  void OnHidden() override;

 private:
  void UpdateViews();
  /// Shows the sections with their products, collapsed or not.
  void ShowSections();
  bool IsStoreCollapsed() const;
  void OnMoreOffersClicked();
  void CreateOrUpdateShopArea();
  void UpdateBottomOffset();
  void PlayAnimation();
  void GoToOpeningParameters();
  void ScrollTo(float target, float ratio);

  Engine::Ref<Engine::ScrollRect> storeScroll;
  Engine::Ref<Engine::VerticalLayout> contentLayoutGroup;
  std::vector<Engine::Ref<StoreAreaSection>> sections;
  /// Where everything slides in from.
  float startPosition = 1100;
  /// Shows the rest.
  Engine::Ref<CustomButton> moreOffersButton;
  Engine::Ref<Engine::Object> moreOffersRow;
  Engine::Tween moreOffersSlide;
  bool isCollapsed = false;
  float initialBottomPadding = 0;
  BOOST_DESCRIBE_CLASS(StoreArea, (IndependentUIPanel), (), (),
                       (storeScroll, contentLayoutGroup, sections, startPosition, moreOffersButton, moreOffersRow))
};

}  // namespace UI
