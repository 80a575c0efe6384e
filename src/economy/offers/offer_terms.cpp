/*
 * Answers whether a product may be offered now, and finds the first such product in a list.
 * Products with terms of their own are registered by constructing an `OfferTerms`, usually as a
 * constant at namespace scope; for the rest the purchase handler decides.
 */
#include "economy/offers/offer_terms.h"

#include <algorithm>

#include "app/ads/ad_manager.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/no_ads_manager.h"

namespace Game {

namespace {

using Ids = std::vector<std::string>;

struct Terms {
  std::vector<std::string_view> products;
  OfferTerms::Question mayBeOffered;
};

// A static inside the function exists as soon as the first `OfferTerms` needs it, whichever source
// file is initialized first.
std::vector<Terms>& AllTerms() {
  static std::vector<Terms> all;
  return all;
}

const OfferTerms noAds({"rwk_noads"}, [](const std::string&) {
  const auto* offer = NoAdsManager::Instance();
  return offer && offer->Purchasable() && AdManager::IsAnyAdActive();
});
// Of the seasonal products only the one that the manager offers at present passes.
const OfferTerms seasonsPack({SeasonalPackOfferManager::SeasonalProductIds[0],
                              SeasonalPackOfferManager::SeasonalProductIds[1],
                              SeasonalPackOfferManager::SeasonalProductIds[2]},
                             [](const std::string& id) {
                               const auto* pack = SeasonalPackOfferManager::Instance();
                               return pack && pack->Purchasable() && pack->OfferProductId() == id;
                             });

// "rwk_pack_20" gives itself and "rwk_pack_20_2"; the second form leads to the same pair, and any
// other product stands alone.
Ids FormsOf(const std::string& id) {
  const auto pack = MediumPackOfferManager::PackOf(id);
  if (!pack) return {id};
  const auto& forms = MediumPackOfferManager::Packs[static_cast<std::size_t>(*pack)];
  return {forms.begin(), forms.end()};
}

}  // namespace

// Only views of the ids are kept, so their text must live as long as the program, as literals do.
OfferTerms::OfferTerms(std::initializer_list<std::string_view> products, Question mayBeOffered) {
  AllTerms().push_back({products, std::move(mayBeOffered)});
}

// The first terms that name the product decide alone; the purchase handler isn't asked after them.
bool OfferTerms::Allow(const std::string& productId) {
  for (const Terms& terms : AllTerms())
    if (std::find(terms.products.begin(), terms.products.end(), productId) != terms.products.end())
      return terms.mayBeOffered(productId);
  return IAPPurchaseHandlerController::IsPurchasable(productId);
}

// The order of the list goes first, then that of the forms. `also` skips the terms but not
// `except`.
std::string OfferTerms::First(const std::string& list, const Ids& except, const std::string& also) {
  for (const std::string& id : Split(list))
    for (const std::string& form : FormsOf(id))
      if (std::find(except.begin(), except.end(), form) == except.end() && (form == also || Allow(form)))
        return form;
  return {};
}

// "a, b,,c" gives a, b and c. Blanks are dropped wherever they stand, and empty entries go at the
// end.
Ids OfferTerms::Split(const std::string& list) {
  Ids ids(1);
  for (const char c : list)
    if (c == ',')
      ids.emplace_back();
    else if (c != ' ' && c != '\t' && c != '\n')
      ids.back() += c;
  std::erase(ids, "");
  return ids;
}

}  // namespace Game
