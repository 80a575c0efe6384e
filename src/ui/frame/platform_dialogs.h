#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>

#include "engine/core/component.h"
#include "engine/core/signal.h"
#include "engine/core/task.h"

namespace Engine {
class Image;
class Text;
class Texture;
}  // namespace Engine
namespace SDK {
enum class PurchaseOutcome;
struct ProductInfo;
}  // namespace SDK

namespace UI {

class CustomButton;
class CustomButtonWithText;

/// Stands where a store would ask for the player's money. Nothing is paid.
class TestPurchaseDialog : public Engine::Component {
 public:
  void Ask(const SDK::ProductInfo& product, Engine::Completion<SDK::PurchaseOutcome> answer);
  void Cancel();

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

/// A picture, the file that it lies in (none of both for words alone), and what is said with it: for the device to
/// hand on.
struct ShareRequested : Engine::Signal<std::shared_ptr<const Engine::Texture>, std::string, std::string> {};

/// Stands where the device would ask who is to get a picture. The words go to the clipboard.
class ShareDialog : public Engine::Component {
 public:
  void Show(const std::shared_ptr<const Engine::Texture>& picture, const std::string& file,
            const std::string& words);
  void Close() { Self().SetActive(false); }

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Image> pictureImage;
  Engine::Ref<Engine::Text> wordsText, fileText;
  Engine::Ref<CustomButtonWithText> copyButton;
  Engine::Ref<CustomButton> closeButton;
  std::string shared;
  BOOST_DESCRIBE_CLASS(ShareDialog, (), (), (), (pictureImage, wordsText, fileText, copyButton, closeButton))
};

/// Lets the SDK ask the player.
class PlatformDialogs : public Engine::Component {
 public:
  /// Leaves the one that is open; false when none is.
  bool GoBack();

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  Engine::Ref<TestPurchaseDialog> purchase;
  Engine::Ref<ShareDialog> share;
  BOOST_DESCRIBE_CLASS(PlatformDialogs, (), (), (), (purchase, share))
};

}  // namespace UI
