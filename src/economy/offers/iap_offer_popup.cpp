/*
 * Shows one offer and carries its purchase from the tap to the answer. Opening subscribes to the
 * offer's events and fills in what is sold; later store updates fill it in again through the
 * virtual `ShowOffer`. `isBuying` holds such updates and further taps back until the result
 * arrives. A successful purchase is noted before closing, because closing passes that note on to
 * whoever opened the popup.
 */
#include "economy/offers/iap_offer_popup.h"

#include <algorithm>

#include "app/screen_id.h"
#include "economy/offers/iap_offer_popup_reward_area.h"
#include "economy/store/iap_offer_manager.h"
#include "economy/store/iap_price_button.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"
#include "ui/widgets/no_thanks_button.h"

namespace UI {

void IAPOfferPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(buyButton->Clicked, &IAPOfferPopup::OnBuyClicked);
  Listen(rejectButton->Clicked, &IAPOfferPopup::UI_Close);
}

void IAPOfferPopup::On_UIOpen() {
  auto* offer = Offer();
  // What the store showed over it has gone: the answer comes soon.
  if (!offer || isBuying) return;
  // The close waits for the next frame, so this opening runs to its end first.
  if (!offer->CheckPrerequisites()) StartRoutine(CloseSoon());
  // What follows is for a new showing. Coming back to the same one must not subscribe twice, count
  // another opening or forget a purchase.
  if (IsSeenAgain()) return;
  isPurchased = false;
  Listen(offer->PurchaseResultEvent, &IAPOfferPopup::OnPurchaseResult);
  Listen(offer->OnStoreInfoUpdated, &IAPOfferPopup::OnStoreInfoUpdated);
  ShowOffer();
  if (const auto openings = offer->Openings()) openings->RememberOpened();
  // Who has only just come into the game isn't kept from playing.
  if (Properties().caller == IAPOfferPopupProperties::ByItself && Game::OfferOpenings::IsFirstMenu())
    noThanksButton->PlayFadeIn(0, 0.35f);
  else
    noThanksButton->PlayFadeIn();
}

Engine::Task<> IAPOfferPopup::CloseSoon() {
  co_await Engine::NextFrame();
  UI_Close();
}

void IAPOfferPopup::On_UIClose() { Properties().closed(isPurchased); }

std::string IAPOfferPopup::GetScreenName() const { return std::string(Engine::NameOf(GetScreenId())); }

void IAPOfferPopup::ShowOffer() {
  SetPriceButton();
  SetTitle();
}

void IAPOfferPopup::SetPriceButton() {
  buyButton->SetButtonPrice(Offer()->IAPPrice(), Offer()->IAPCurrencyCode(), true);
}

void IAPOfferPopup::SetTitle() {
  // Without bundle information the title stays as it was.
  if (const auto content = Offer()->BundleContentInfo(); content && titleText)
    titleText->SetText(Engine::Escape(content->title));
}

/// What is shown is what is bought. While the player pays, it stays what was on offer.
void IAPOfferPopup::OnStoreInfoUpdated() {
  if (IsShown() && !isBuying) ShowOffer();
}

void IAPOfferPopup::OnBuyClicked() {
  auto* offer = Offer();
  if (!offer || isBuying || !offer->CheckPrerequisites()) return;
  // Set before `Purchase`, so that an answer arriving within that call isn't overwritten.
  isBuying = true;
  buyButton->SetInteractable(false);
  offer->Purchase(GetScreenName() + "_" + Properties().caller, GetScreenName() + "_buy_button");
}

void IAPOfferPopup::OnPurchaseResult(bool bought) {
  // Released before the checks below, so that after a failed purchase the player can try again.
  isBuying = false;
  buyButton->SetInteractable(true);
  if (!bought || !IsShown()) return;
  isPurchased = true;
  UI_Close();
}

// With rewards

void IAPOfferWithRewardsPopup::ShowOffer() {
  IAPOfferPopup::ShowOffer();
  // A copy, since the sorting and erasing below would otherwise change the offer's own list.
  std::vector<Game::RewardData> rewards = Offer()->ItemRewards;
  if (artworkRewardArea) {
    // Stable, so both groups keep their order: gold, portrait, booster becomes gold, booster here
    // and portrait beside the picture.
    const auto portraits = std::stable_partition(rewards.begin(), rewards.end(),
                                                 [](const auto& reward) { return reward.IsConsumable(); });
    artworkRewardArea->SetRewards({portraits, rewards.end()}, false);
    rewards.erase(portraits, rewards.end());
  }
  rewardArea->SetRewards(rewards, Offer()->PremiumProvider());
  // Read only after `SetRewards`, as the lines depend on the cards shown. With 3 lines of height
  // 200 and the default of 850, the body becomes 850 + 2 * 200 = 1250 high.
  const float width = body->Size().x, more = rewardArea->LineHeight() * static_cast<float>(rewardArea->Lines() - 1);
  body->SetSize({width, heightForOneLine + more});
}

}  // namespace UI

namespace Engine {
// The header declares these `extern`, so the definitions are generated here once for all who
// include it.
template const RecordType& RecordOf<UI::IAPOfferPopup>();
template const RecordType& RecordOf<UI::IAPOfferWithRewardsPopup>();
}  // namespace Engine
