#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/task.h"

namespace Engine {
class Text;
}
namespace SDK {
enum class PurchaseOutcome;
struct ProductInfo;
}  // namespace SDK

namespace UI {

class CustomButton;

/// Stands where a store would ask for the player's money. Nothing is paid.
class TestPurchaseDialog : public Engine::Component {
 public:
  void Ask(const SDK::ProductInfo& product, Engine::Completion<SDK::PurchaseOutcome> answer);

 protected:
  void OnCreate() override;

 private:
  void OnDestroy() override { owed = {}; }
  void Answer(SDK::PurchaseOutcome outcome);

  Engine::Ref<Engine::Text> product;
  Engine::Ref<CustomButton> buyButton, cancelButton, connectionLostButton;
  Engine::Completion<SDK::PurchaseOutcome> owed;
  BOOST_DESCRIBE_CLASS(TestPurchaseDialog, (), (), (), (product, buyButton, cancelButton, connectionLostButton))
};

/// Lets the SDK ask the player.
class PlatformDialogs : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  Engine::Ref<TestPurchaseDialog> purchase;
  BOOST_DESCRIBE_CLASS(PlatformDialogs, (), (), (), (purchase))
};

}  // namespace UI
