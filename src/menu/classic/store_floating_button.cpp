/*
 * Supplies a floating button that opens the shop and sets no condition for being shown. Only its
 * mark changes: a gift while the rewarded manager has a product to take. Two signals about store
 * rewards pass on that the data has changed, so that it can be evaluated again.
 */
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/store/store_rewarded_manager.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

/// The classic way into the shop, marked while something in the shop can be taken for nothing.
class StoreDataProvider : public IFloatingButtonDataProvider, public Engine::Owner {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::Store; }
  bool CheckCanShow() const override { return true; }
  int GetUnlockLevel() const override { return 0; }
  FloatingButtonData EvaluateFloatingData() const override {
    // Asked afresh at each evaluation; nothing is kept here that could grow stale.
    const bool isAnyFree = Game::StoreRewardedManager::HasAnyPurchasableProduct();
    return {true, FooterData(), isAnyFree ? NotifierData::Gift() : NotifierData()};
  }
  void Subscribe() override {
    // Without these signals the gift would stay as last drawn until something else refreshes the
    // button.
    Listen<Common::StoreRewardedGiven>([this] { OnDataChanged(); });
    Listen<Common::StoreRewardedEnabled>([this] { OnDataChanged(); });
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    constexpr int StorePanelIndex = 0;
    // The button's usual click comes first, then the request to move to the shop's panel.
    click();
    Engine::Dispatch<Common::NavigateAfterTopPanelClicked>(StorePanelIndex, nullptr);
  }
};

class StoreFloatingButton : public SimpleFloatingButton<StoreDataProvider> {
  BOOST_DESCRIBE_CLASS(StoreFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(StoreFloatingButton)

}  // namespace UI
