/*
 * Chooses the packs shown under a lost level and labels them with what they do for it. The product
 * list comes either from a configured sequence or from rules built on past purchases, a weekend
 * pass or favor offer, and the seat pass. The flags given through SetFail decide whether a dear
 * pack counts as premium and whether its item shows a heart or a clock.
 */
#include "level/lost/finish_fail_banner_offer_area.h"

#include "app/diff_reason.h"
#include "app/remote_config.h"
#include "economy/offers/fail_favor_offer_manager.h"
#include "economy/offers/offer_banner_sequence_controller.h"
#include "economy/offers/offer_terms.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_ui_item.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(FinishFailBannerOfferArea)
COMPONENT(BannerBundleItemPlayOnArea)

using Products = std::vector<std::string>;

namespace {

constexpr const char *WelcomePack = "rwk_starter_pack_2", *InspectorPack = "rwk_pack_5",
                     *DetectivePack = "rwk_pack_10", *AgentPack = "rwk_pack_20", *SeatPass = "seat_pass_golden",
                     *WeekendPasses = "adventure_offer_2,adventure_offer_5,adventure_offer_10,adventure_offer_20";

// Counting from the earliest possible date means a purchase at any time.
bool WasBought(const char* product) {
  return Game::IAPSDKBinding::PurchasedSince(product, Engine::DateTime::Min).IsSet();
}

/// Two packs that are a step up from what the player has bought so far.
Products PacksFor(int totalUsd) {
  // With nothing spent, the result is WelcomePack and DetectivePack. A payer without InspectorPack
  // gets InspectorPack and DetectivePack, and one who has it gets DetectivePack and AgentPack. A
  // pack for which OfferTerms gives no form is left out, so the list can be shorter or empty.
  Products packs;
  const bool wantsMore = totalUsd > 0 && WasBought(InspectorPack);
  const char* first = totalUsd <= 0 ? WelcomePack : wantsMore ? DetectivePack : InspectorPack;
  for (const char* pack : {first, wantsMore ? AgentPack : DetectivePack})
    if (std::string form = Game::OfferTerms::First(pack); !form.empty()) packs.push_back(std::move(form));
  return packs;
}

}  // namespace

Products FinishFailBannerOfferArea::ChooseProducts() {
  const auto* favors = Game::FavorOfferIAPManager::Instance();
  const std::string favor = favors ? favors->EligibleProduct() : std::string();
  // The configured sequence replaces all the rules below; just the favor product is passed on to
  // it.
  if (Game::OfferBannerRemoteConfig::FailBannerOffersSequence)
    return Game::OfferBannerSequenceController::TargetItemIds(favor);
  Products products;
  if (Game::RemoteConfig::FailScreenBottomOffersSequence == 1)
    products = PacksFor(Game::IAPSDKBinding::GetPayments().totalUsd);
  const std::string weekendPass = Game::OfferTerms::First(WeekendPasses);
  // A weekend pass takes precedence over the favor offer. The chosen one replaces the first pack:
  // InspectorPack and DetectivePack become the special and DetectivePack. In an empty list it
  // stands alone.
  if (const std::string& special = weekendPass.empty() ? favor : weekendPass; !special.empty()) {
    if (!products.empty()) products.erase(products.begin());
    products.insert(products.begin(), special);
  }
  if (Game::OfferTerms::Allow(SeatPass)) products.emplace_back(SeatPass);
  return products;
}

Game::DiffInfo FinishFailBannerOfferArea::GetDiffInfo() const {
  return {Game::DiffReason::banner_offer_area, Game::DiffReasonAction::buy, {}, {}};
}

// The popup asks this to choose the offer granted after a purchase, and OnItemShown to choose the
// label, so what a pack promises and what it gives agree.
bool FinishFailBannerOfferArea::IsPremium(const std::string& productId) const {
  return isPremiumActive && Game::PaidContinue::IsDear(productId);
}

void FinishFailBannerOfferArea::OnPaid(const std::string& productId) {
  Engine::Dispatch<PurchaseCompletedFromBannerOffer>(productId);
}

void FinishFailBannerOfferArea::OnItemShown(AStoreUIItem& item) {
  // Items without such an area among their children are left as they are.
  if (auto* playOn = item.Self().GetInChildren<BannerBundleItemPlayOnArea>())
    playOn->Show(IsPremium(item.ProductId()), isOutOfTime);
}

void BannerBundleItemPlayOnArea::Show(bool isPremium, bool givesTime) {
  heart->SetActive(!givesTime);
  clock->SetActive(givesTime);
  playOnText->SetTerm(isPremium ? "LevelFail/GoOnPlus" : "LevelFail/GoOn");
}

}  // namespace UI
