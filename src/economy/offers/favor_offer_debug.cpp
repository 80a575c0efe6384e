/*
 * Offers readings and one action to the debug panel under a shared heading. The readings are
 * handed over as functions, so registering them takes no value from the save data yet. The action
 * works on the managers themselves, through the same calls that shut and open the feature.
 */
#include "economy/offers/fail_favor_offer_manager.h"
#include "economy/offers/ticket_favor_offer_manager.h"
#include "engine/shell/debug_options.h"

// Lines of the debug panel for favors: which one runs, why there is none, and a clean start.

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;

constexpr const char* Favors = "Favor offers";

std::string WhyNone() {
  const auto& reasons = FailFavorOffersSaveData::reasonNotToShowFavorOffer;
  std::string all;
  // One line for each product, such as "id: Remaining Time"; with no reasons noted the text is
  // empty.
  for (const auto& [product, reason] : reasons) all += product + ": " + reason + "\n";
  return all;
}

const DebugValue running(Favors, "FailFavorOffer",
                         [] { return FailFavorOffersSaveData::CurrentEligibleProductId; });
const DebugValue segment(Favors, "FailFavorOfferSegment",
                         [] { return FailFavorOffersSaveData::CurrentFailFavorOfferSegment; });
const DebugValue reasons(Favors, "FailFavorOfferReasons", WhyNone);
const DebugValue ticket(Favors, "TicketFavorOffer", [] { return TicketFavorOfferSaveData::IsOfferActive; });
const DebugValue ticketReason(Favors, "TicketFavorOfferReason",
                              [] { return TicketFavorOfferSaveData::reasonNotToShowFavorOffer; });
const DebugAction forget(Favors, "ForgetFavorOffers", [] {
  // The casts give both pointers one type, without which the braced list wouldn't compile.
  for (FavorOfferManager* offer : {static_cast<FavorOfferManager*>(FavorOfferIAPManager::Instance()),
                                   static_cast<FavorOfferManager*>(TicketFavorOfferIAPManager::Instance())}) {
    // Ends a running favor as locked and resets it; unlocking right after keeps the feature from
    // staying shut.
    offer->Lock();
    offer->Unlock();
  }
});

}  // namespace
}  // namespace Game
