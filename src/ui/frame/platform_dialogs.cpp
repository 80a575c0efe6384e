/*
 * Stands in for the store and for the device's way of sharing with two dialogs on the screen
 * canvas. A purchase comes in through `IAPManager::AskPlayer`, waits as one kept completion, and
 * goes back through `Answer`, whichever button or back press ends it. Sharing comes as a signal
 * and owes nobody a reply.
 */
#include "ui/frame/platform_dialogs.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/window.h"
#include "sdk/core/iap_manager.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/ui_helper.h"

namespace UI {

COMPONENT(TestPurchaseDialog)
COMPONENT(ShareDialog)
COMPONENT(PlatformDialogs)

using SDK::PurchaseOutcome;

void TestPurchaseDialog::OnCreate() {
  Listen(buyButton->Clicked, [this] { Answer(PurchaseOutcome::Bought); });
  Listen(cancelButton->Clicked, &TestPurchaseDialog::Cancel);
  Listen(connectionLostButton->Clicked, [this] { Answer(PurchaseOutcome::ConnectionLost); });
}

void TestPurchaseDialog::Ask(const SDK::ProductInfo& wanted, Engine::Completion<PurchaseOutcome> answer) {
  owed = std::move(answer);
  const auto price = static_cast<float>(wanted.meta.price);
  Self().SetActive(true);
  product->SetText(Engine::Escape(wanted.meta.title) + "\n" +
                   UIHelper::GetPriceDisplayString(price, wanted.meta.currencyCode));
}

void TestPurchaseDialog::Cancel() { Answer(PurchaseOutcome::Cancelled); }

void TestPurchaseDialog::Answer(PurchaseOutcome outcome) {
  Self().SetActive(false);
  // Taken out of the member before it is called, so a receiver that asks for another purchase from
  // inside doesn't have its new completion wiped. The dialog is switched off before that for the
  // same reason.
  std::exchange(owed, {})(outcome);
}

void ShareDialog::OnCreate() {
  Listen(closeButton->Clicked, &ShareDialog::Close);
  Listen(copyButton->Clicked, [this] {
    Engine::Window::SetClipboard(shared);
    copyButton->SetTerm("Platform/Copied");
  });
}

void ShareDialog::Show(const std::shared_ptr<const Engine::Texture>& picture, const std::string& file,
                       const std::string& words) {
  shared = words;
  Self().SetActive(true);
  // Words may come without a picture; the image is hidden then, or the one from an earlier share
  // would still show.
  pictureImage->Self().SetActive(picture != nullptr);
  if (picture) pictureImage->SetSprite(Engine::ShowAsSprite("shared_picture", picture));
  wordsText->SetText(Engine::Escape(words));
  fileText->SetText(Engine::Escape(file));
  // Takes back the "Copied" label that a tap during an earlier showing left.
  copyButton->SetTerm("Platform/Copy");
}

void PlatformDialogs::OnCreate() {
  Listen<ShareRequested>([this](const auto& picture, const std::string& file, const std::string& words) {
    share->Show(picture, file, words);
  });
  Self().SetParent(&Engine::ScreenCanvas::Get().Self());
  SDK::IAPManager::AskPlayer = [this](const SDK::ProductInfo& product, Engine::Completion<PurchaseOutcome> answer) {
    purchase->Ask(product, std::move(answer));
  };
}

bool PlatformDialogs::GoBack() {
  // With both open, one press cancels the purchase alone, and the share dialog waits for the next.
  if (purchase->IsRunning()) return purchase->Cancel(), true;
  if (share->IsRunning()) return share->Close(), true;
  return false;
}

// The handler holds `this`, so it must not outlast the component.
void PlatformDialogs::OnDestroy() { SDK::IAPManager::AskPlayer = nullptr; }

}  // namespace UI
