/*
 * Decides which seasonal pack is on sale, what it holds and whether the player may still buy it.
 * All of this follows from two things: the current season, asked of SeasonalEventManager each
 * time, and the saved purchase count of that season, which picks the product and the tier. A
 * purchase passes through three signals: its start is stamped with season and time, a failure
 * wipes the stamp, and the hand-out turns it into a recorded purchase. The rewards are the shipped
 * ones with remote overrides laid on top.
 */
#include "economy/offers/seasonal_pack_offer_manager.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/nullable_json_parser.h"
#include "app/seasonal_event_manager.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store_signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(SeasonalPackOfferManager)

using Engine::Dispatch;
using Remote = SeasonalPackOfferRemoteConfig;
using Save = SeasonalPackOfferSaveData;

namespace {

/// How a season's offer is called. By its number, `Default` being 0.
struct Names {
  IAPOfferType offer;
  Game::DiffReason reason;
  Game::DiffReasonAction action;
};

const Names& NamesOf(SeasonType season) {
  using A = DiffReasonAction;
  using O = IAPOfferType;
  using R = DiffReason;
  // The season's number is the index, so the order and the length of this table must follow the
  // enum. A new season needs its row here at the same position.
  static constexpr std::array<Names, 8> Seasons{
      Names{O::None, R::none, A::none},
      {O::ChristmasPack, R::christmas_pack_offer, A::christmas_pack_offer_claimed},
      {O::ValentinesPack, R::valentines_pack_offer, A::valentines_pack_offer_claimed},
      {O::EasterPack, R::easter_pack_offer, A::easter_pack_offer_claimed},
      {O::SummerPack, R::summer_pack_offer, A::summer_pack_offer_claimed},
      {O::AutumnPack, R::autumn_pack_offer, A::autumn_pack_offer_claimed},
      {O::HalloweenPack, R::halloween_pack_offer, A::halloween_pack_offer_claimed},
      {O::BlackFridayPack, R::black_friday_pack_offer, A::black_friday_pack_offer_claimed},
  };
  return Seasons[static_cast<std::size_t>(season)];
}

void SetPurchaseStart(const SeasonalPurchaseStartInfo& to) {
  // Saved at once, because the hand-out may come only after a restart and still needs the stamp.
  Save::LastPurchaseStartInfo = to;
  SDK::SaveManager::SaveField(&Save::LastPurchaseStartInfo);
}

bool IsSoldAs(std::string_view storeId) {
  // The store's id is first turned into the key that SeasonalProductIds uses; a raw store id may
  // not match.
  return SeasonalPackOfferManager::HasSeasonalProduct(IAPPurchaseHandlerController::KeyOf(storeId));
}

const SeasonalEventManager* Seasons() { return AppManager::GetManager<SeasonalEventManager>(); }

}  // namespace

void SeasonalPackOfferManager::OnCreate() {
  IAPOfferManagerOf::OnCreate();
  Listen<PreCastSeasonalOfferChanged>(&SeasonalPackOfferManager::TryUpdateStoreInfo);
  // Wherever it is bought, and also when it is handed out only at the next start.
  Listen<PurchaseIAPStarted>([this](const std::string& storeId) {
    // SeasonType() calls the method here, as it hides the enum's name inside the class; the enum
    // itself has to be written Game::SeasonType.
    if (IsSoldAs(storeId)) SetPurchaseStart({SeasonType(), TimeManager::GetUtcTime()});
  });
  Listen<PurchaseIAPProductFailed>([](const std::string& storeId) {
    // Without this, the stamp of a failed attempt could be taken for the start of a later
    // purchase.
    if (IsSoldAs(storeId)) SetPurchaseStart({});
  });
  Listen<IAPProductHandedOut>([this](const std::string& product) {
    if (HasSeasonalProduct(product)) RecordPackPurchased();
  });
}

void SeasonalPackOfferManager::OnRemoteConfigLoaded() {
  // Starting again from the shipped contents drops the overrides of an earlier load; otherwise a
  // season no longer named in the JSON would keep its old override.
  if (defaults) rewardBundle = defaults->seasonRewardBundle;
  if (const auto other = NullableJsonParser<SeasonalPackOfferSeasonRewardBundle>::Parse(
          Remote::SeasonalPackOfferRewardBundleOverridesJson))
    rewardBundle.Override(*other);
}

// The offer

SeasonType SeasonalPackOfferManager::SeasonType() const {
  const auto* seasons = Seasons();
  return seasons ? seasons->CurrentSeason() : Game::SeasonType::Default;
}

Engine::DateTime SeasonalPackOfferManager::GetSeasonalEventEndDate() const {
  const auto* seasons = Seasons();
  return seasons ? seasons->GetSeasonalEventEndDate(SeasonType()) : Engine::DateTime::Min;
}

bool SeasonalPackOfferManager::HasSeasonalProduct(std::string_view productId) {
  return std::find(SeasonalProductIds.begin(), SeasonalProductIds.end(), productId) != SeasonalProductIds.end();
}

const std::vector<RewardData>* SeasonalPackOfferManager::RewardsOf(std::string_view productId) {
  const auto* offer = HasSeasonalProduct(productId) ? Instance() : nullptr;
  // Answers only for the product on sale at this moment. Recording a purchase can move
  // OfferProductId() on, after which the product just bought gives null, so its rewards must be
  // read before that.
  if (!offer || offer->OfferProductId() != productId || offer->SeasonTiers().empty()) return nullptr;
  const Tiers& tiers = offer->SeasonTiers();
  const auto bought = static_cast<std::size_t>(Save::GetTotalPurchaseCount(offer->SeasonType()));
  // The count is also the index of the next tier, held at the last one: with two tiers, counts 0,
  // 1 and 5 give tiers 0, 1 and 1.
  return &tiers[std::min(bought, tiers.size() - 1)];
}

std::string SeasonalPackOfferManager::OfferProductId() const {
  const auto bought = static_cast<std::size_t>(Save::GetTotalPurchaseCount(SeasonType()));
  // Held at the last product in the same way, but by the number of products and not of tiers: from
  // the third purchase on, the id stays the same.
  return std::string(SeasonalProductIds[std::min(bought, SeasonalProductIds.size() - 1)]);
}

bool SeasonalPackOfferManager::CanPurchase() const {
  const Game::SeasonType season = SeasonType();
  const int tiers = static_cast<int>(SeasonTiers().size());
  // The getters above clamp, so the end of the offer is decided here: with three tiers, a count of
  // 2 still allows a purchase and a count of 3 doesn't. A season without tiers sells nothing.
  if (season == Game::SeasonType::Default || Save::GetTotalPurchaseCount(season) >= tiers) return false;
  // Seasons() can't be null here, since SeasonType() would then have been Default. The upsell
  // lifts only the limit of one a year, not that of the tiers.
  return Remote::InstantSeasonPackUpsell || !Save::IsPackPurchasedAtYear(season, Seasons()->CurrentYear());
}

void SeasonalPackOfferManager::UpdateStoreInfo() {
  IAPOfferManager::UpdateStoreInfo();
  // Sent after the base class has done its update, so that listeners find the new state.
  Dispatch<SeasonalPackOfferUpdated>();
}

void SeasonalPackOfferManager::RecordPackPurchased() {
  // A copy, since the next line overwrites the saved stamp. Clearing it first keeps one start from
  // counting for two purchases.
  const SeasonalPurchaseStartInfo start = Save::LastPurchaseStartInfo;
  SetPurchaseStart({});
  const SeasonInfo* season = Seasons() ? Seasons()->GetSeasonInfo(start.season) : nullptr;
  // A pack begun in one season and handed out in the next counts for the first, in the year that
  // the season assigns to the start. If the stamp doesn't fit its season, the current season and
  // year are used; outside of seasons nothing is recorded.
  if (season && season->IsDateInRange(start.time))
    Save::AddPackPurchasedAtYear(start.season, season->YearOf(start.time));
  else if (SeasonType() != Game::SeasonType::Default)
    Save::AddPackPurchasedAtYear(SeasonType(), Seasons()->CurrentYear());
}

IAPOfferType SeasonalPackOfferManager::IAPOfferType() const { return NamesOf(SeasonType()).offer; }
DiffReason SeasonalPackOfferManager::DiffReason() const { return NamesOf(SeasonType()).reason; }
DiffReasonAction SeasonalPackOfferManager::DiffReasonAction() const { return NamesOf(SeasonType()).action; }

std::optional<OfferOpenings> SeasonalPackOfferManager::Openings() const {
  // Passed by position: the four numbers have the same type, so swapping two of them would still
  // compile.
  return OfferOpenings::Of<Save>(
      {Remote::SeasonalPackOfferAutoPopActive, Remote::SeasonalPackOfferFirstAutoPopLevel,
       Remote::SeasonalPackOfferAutoPopLevelCount, Remote::SeasonalPackOfferSessionStartEnforce,
       Remote::SeasonalPackOfferDailyMaxSessionStartEnforce});
}

bool SeasonalPackOfferManager::KnowsGoal(CollectionElementUnlockType, const std::string& season, int amount) const {
  const auto known = Engine::EnumNamed<Game::SeasonType>(season);
  // The amount is a number of purchases: with three tiers, 3 is a goal that can be reached and 4
  // isn't. An unknown season name is no goal either.
  return known && amount <= static_cast<int>(rewardBundle.GetSeasonReward(*known).size());
}

// Its lock

FeatureUnlock SeasonalPackOfferManager::Unlocking() const {
  return {Save::Unlocked, Remote::SeasonalPackOfferAvailable, Remote::SeasonalPackOfferUnlockConditionsJson};
}

void SeasonalPackOfferManager::Unlock() {
  IAPOfferManager::Unlock();
  Dispatch<SeasonalPackOfferUnlocked>();
}

}  // namespace Game
