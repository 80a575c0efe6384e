/*
 * Picks a pack from the remote sequence and keeps the choice and the date of its last change in
 * the save data. `Now` starts from the saved pack, or finds a first one, then goes by total
 * payments or by single purchases. The change date drives both the next step down and `UntilNext`,
 * so a step has to move that date along with the pack. `OnBought` only lifts the saved pack; the
 * step beyond it comes with the next `Now`.
 */
#include "economy/offers/medium_pack_choice.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/time_manager.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_save_data.h"
#include "engine/data/text_parts.h"

namespace Game {
namespace {

using Engine::DateTime;
using Engine::TimeSpan;
using Remote = MediumPackOfferRemoteConfig;
using Save = StoreSaveData;

// Indices into `Packs`, which are also cast to and from `MediumPackType`, so both must keep the
// same order. `NoPack` lies below them all and so compares as cheaper than any pack.
constexpr int Cheapest = 0, Dearest = 3, NoPack = -1;

std::string IdOf(int pack) { return std::string(MediumPackOfferManager::Packs[static_cast<std::size_t>(pack)][0]); }

/// By the name of its first form alone, as it is saved and listed.
int PackNamed(std::string_view id) {
  for (int pack = Cheapest; pack <= Dearest; ++pack)
    if (IdOf(pack) == id) return pack;
  return NoPack;
}

/// The packs that are offered at all, with the questions about their order.
class Sequence {
 public:
  Sequence() {
    // Unknown names are dropped and the remote order is kept. `Step` moves by place in this list,
    // not by pack number.
    for (const std::string_view id : Engine::Split(Remote::MainScreenOffersSequence, ','))
      if (const int pack = PackNamed(id); pack != NoPack) packs.push_back(pack);
    if (packs.empty()) packs = {Cheapest};
  }

  bool IsOnlyCheapest() const { return packs == std::vector{Cheapest}; }
  bool Has(int pack) const { return std::find(packs.begin(), packs.end(), pack) != packs.end(); }
  /// The pack itself, or the next cheaper one that is offered; `none` where there is no such.
  int AtMost(int pack, int none) const {
    while (pack >= Cheapest && !Has(pack)) --pack;
    return pack >= Cheapest ? pack : none;
  }
  /// So many further on from it, and never beyond an end.
  int Step(int pack, int by) const {
    // Starting from an offered pack makes sure that the search finds it. With packs 0, 2, 3 a step
    // of 1 from pack 1 starts at 0 and gives 2; from 3 it stays at 3.
    const int from = AtMost(pack, packs.front());
    const auto index = std::find(packs.begin(), packs.end(), from) - packs.begin() + by;
    return packs[static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(index, 0, std::ssize(packs) - 1))];
  }

 private:
  std::vector<int> packs;
};

bool HasWaited(DateTime since) {
  return TimeManager::GetUtcTime() - since >= TimeSpan::Days(Remote::MainScreenOffersUpsellDays);
}

/// When one of the pack's forms was bought in the days that count; `Unset` for never.
DateTime BoughtLately(int pack) {
  // With the days switched off there is no starting date to limit the search.
  const DateTime since = Remote::MainScreenOffersUpsellDaysActive
                             ? TimeManager::GetUtcTime().AddDays(-Remote::MainScreenOffersUpsellDays)
                             : DateTime::Unset;
  for (const auto id : MediumPackOfferManager::Packs[static_cast<std::size_t>(pack)])
    if (const DateTime date = IAPSDKBinding::PurchasedSince(id, since); date != DateTime::Unset) return date;
  return DateTime::Unset;
}

void SetChangeDate(DateTime to) {
  if (Save::lastOfferTypeChangeDate == to) return;
  Save::lastOfferTypeChangeDate = to;
  SDK::SaveManager::SaveField(&Save::lastOfferTypeChangeDate);
}

void Keep(int pack) {
  const std::string before = Save::lastMediumPackOfferType, now = IdOf(pack);
  // `Now` runs again and again; an unchanged pack causes neither an event nor a save.
  if (before == now) return;
  TallybirdEventHelper::SendMainMenuMediumOfferMessageData(before.empty() ? "none" : before, now,
                                                           IAPSDKBinding::GetPayments().totalUsd);
  Save::lastMediumPackOfferType = now;
  SDK::SaveManager::SaveField(&Save::lastMediumPackOfferType);
}

/// Who played before there were packs begins with the dearest one that they bought lately.
void ChooseFirst() {
  for (int pack = Dearest; pack >= Cheapest; --pack)
    if (const DateTime date = BoughtLately(pack); date != DateTime::Unset) {
      // The waiting counts from that purchase, not from today.
      SetChangeDate(date);
      return Keep(pack);
    }
  Keep(Cheapest);
}

int ByPayments(const Sequence& sequence) {
  const auto payments = IAPSDKBinding::GetPayments();
  const int last = PackNamed(Save::lastMediumPackOfferType);
  if (Remote::MainScreenOffersUpsellDaysActive && HasWaited(payments.lastDate)) {
    // One step down for each full wait. With 7 days and no further payment, the first can come 7
    // days after the last payment and the next 7 days after that step. In between the pack stays,
    // or gives way to a cheaper one if it has left the sequence.
    if (!HasWaited(Save::lastOfferTypeChangeDate)) return sequence.AtMost(last, Cheapest);
    SetChangeDate(TimeManager::GetUtcTime());
    return sequence.Step(last, -1);
  }
  SetChangeDate(payments.lastDate);
  const auto paid = static_cast<float>(payments.totalUsd);
  // Each threshold still belongs to the cheaper pack. With thresholds of 5, 20 and 50, a total of
  // 20 gives pack 1 and 20.5 gives pack 2.
  const int fitting = paid <= Remote::MainScreenOffersDetectiveThreshold ? 0
                      : paid <= Remote::MainScreenOffersAgentThreshold   ? 1
                      : paid <= Remote::MainScreenOffersMasterThreshold  ? 2
                                                                         : 3;
  return sequence.AtMost(fitting, fitting);
}

int ByPurchases(const Sequence& sequence) {
  const int last = std::max(Cheapest, PackNamed(Save::lastMediumPackOfferType));
  // Only the saved pack and dearer ones count, which keeps one purchase from lifting the player
  // twice. Buying pack 1 while it is offered leads to 2; the next call looks at 2 and 3 alone,
  // finds nothing and stays.
  for (int pack = Dearest; pack >= last; --pack)
    if (const DateTime date = BoughtLately(pack); date != DateTime::Unset) {
      SetChangeDate(date);
      return sequence.Step(last, 1);
    }
  // Without the days the pack never comes down here.
  if (!Remote::MainScreenOffersUpsellDaysActive || !HasWaited(Save::lastOfferTypeChangeDate)) return last;
  SetChangeDate(TimeManager::GetUtcTime());
  return sequence.Step(last, -1);
}

}  // namespace

MediumPackType MediumPackChoice::Now() {
  const Sequence sequence;
  if (sequence.IsOnlyCheapest()) return MediumPackType::Detective;
  // Has to come first, as both ways of choosing start from the saved pack and its date.
  if (Save::lastMediumPackOfferType.empty()) ChooseFirst();
  Keep(Remote::MainScreenOffersByTotalIap ? ByPayments(sequence) : ByPurchases(sequence));
  return static_cast<MediumPackType>(PackNamed(Save::lastMediumPackOfferType));
}

TimeSpan MediumPackChoice::UntilNext() {
  if (!Remote::MainScreenOffersUpsellDaysActive || Sequence().IsOnlyCheapest()) return {};
  // With 7 days and a change 3 days ago, this gives 4 days.
  return Save::lastOfferTypeChangeDate.AddDays(Remote::MainScreenOffersUpsellDays) - TimeManager::GetUtcTime();
}

void MediumPackChoice::OnBought(MediumPackType pack) {
  const int bought = static_cast<int>(pack);
  // Lifts the saved pack to a dearer one just bought, so that the next step starts there: with 1
  // saved and 2 bought, `Now` goes on to 3 instead of 2. By total payments the sum decides, so
  // nothing is done.
  if (!Remote::MainScreenOffersByTotalIap && !Sequence().IsOnlyCheapest() &&
      PackNamed(Save::lastMediumPackOfferType) < bought)
    Keep(bought);
}

}  // namespace Game
