/*
 * Carries a partner's offer from the question to the gift. CanOfferReward decides whether to ask;
 * LinkAlmediaOffer saves what is promised and opens the browser; the link back reaches
 * OnDeepLinkReceived, which marks the player as linked. The gift then follows from TryGiveReward,
 * at once or through a popup. The saved pending, linked and given flags carry this path across a
 * restart. The rewards should be parsed before Initialize, which may already handle a link that
 * needs them.
 */
#include "features/partners/almedia_manager.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/net/browser.h"
#include "engine/net/http.h"
#include "engine/storage/preferences.h"
#include "features/collection/collection_signals.h"
#include "features/partners/partner_question.h"
#include "features/partners/partners_signals.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/user_utils.h"

namespace Game {

REMOTE_CLASS(AlmediaRemoteConfig)
SAVED_CLASS(AlmediaSaveData)
COMPONENT(AlmediaManager)

using Config = AlmediaRemoteConfig;
using Save = AlmediaSaveData;
using Engine::Dispatch;
using SDK::MarketingSDK;

namespace {

/// In the link that leads back.
constexpr const char* BundleKey = "AlmediaSuccessSub";
constexpr const char* ClickIdKey = "Almedia_ClickId";

// Reports to two services, either of which may be absent; "offer_shown" goes out as
// "almedia_offer_shown".
void SendEvent(const std::string& what, const AlmediaManager::LinkData& details = {}) {
  SDK::AnalyticsParameters parameters;
  for (const auto& [name, value] : details) parameters.emplace_back(name, value);
  if (auto* analytics = MarketingSDK::Analytics())
    analytics->LogGenericEventWithParams("almedia_" + what, parameters);
  if (auto* tracking = MarketingSDK::AppTracking()) tracking->TrackEvent("almedia_" + what, details);
}

// Without authorisation "0" goes out in place of the id, except where the consent status is
// NotAvailable.
std::string AdvertisingId() {
  const auto consent = MarketingSDK::DataCollectionManager()->ATTConsentStatus();
  const bool isAllowed = consent == SDK::ATTStatus::Authorized || consent == SDK::ATTStatus::NotAvailable;
  return isAllowed ? SDK::UserUtils::AdvertisingId : "0";
}

// The keys have to match the parameter names in the configured link, where FillLink looks them up;
// a value the link has no place for goes unused.
AlmediaManager::LinkData LinkValues(const std::string& clickId, const std::string& placement) {
  const auto* tracking = MarketingSDK::AppTracking();
  const bool isOrganic =
      tracking && tracking->AppTrackingConversionData && tracking->AppTrackingConversionData->IsOrganic;
  const std::string device = AdvertisingId();
  return {{"account_id", SDK::UserUtils::UserId()},
          {"click_id", clickId},
          {"placement", placement},
          {"sub2", placement},
          {"sub3", isOrganic ? "nonincent" : "incent"},
          {"gaid", device},
          {"asid", device},
          {"idfa", device},
          {"idfv", SDK::UserUtils::GetVendorId()},
          {"afid", tracking ? tracking->AppTrackingUserId() : std::string()}};
}

/// "…?click_id={CLICK}&x={}": what stands in braces gets the value of the parameter's name.
std::string FillLink(std::string link, const AlmediaManager::LinkData& values) {
  // For "page?click_id={CLICK}" with the value "7", `open` is at "=" and `before` at "?", so the
  // name between them is "click_id". The text from "{" to "}" is replaced, which gives
  // "page?click_id=7", and the search goes on behind the "=". A name without a value leaves the
  // parameter empty; a brace that isn't closed ends the loop and leaves the rest as it is.
  for (std::size_t open = 0; (open = link.find("={", open)) != std::string::npos; ++open) {
    const std::size_t close = link.find('}', open), before = link.find_last_of("?&", open);
    if (close == std::string::npos || before == std::string::npos) break;
    const auto value = values.find(link.substr(before + 1, open - before - 1));
    link.replace(open + 1, close - open,
                 value == values.end() ? std::string() : Engine::Http::Escape(value->second));
  }
  return link;
}

}  // namespace

DiffInfo AlmediaManager::Why() { return {DiffReason::almedia, DiffReasonAction::almedia_offer_earned, {}, {}}; }

bool AlmediaManager::Available() {
  return Config::AlmediaFirstAskSession != 0 && !SDK::ServiceSettings::GetAddress("AlmediaLink").empty();
}

void AlmediaManager::OnCreate() {
  if (auto* tracking = MarketingSDK::AppTracking())
    Listen(tracking->OnDeepLinkReceived, &AlmediaManager::OnDeepLinkReceived);
}

void AlmediaManager::OnRemoteConfigLoaded() {
  // Once the page has been opened, the saved promise wins over the config, so a changed config
  // doesn't alter what the player signed up for.
  const std::string& promised =
      Save::PendingRewardJson.empty() ? Config::AlmediaRewardsJson : Save::PendingRewardJson;
  auto list = NullableJsonParser<std::vector<RewardData>>::Parse(promised);
  // A list that is unreadable or empty leaves the former rewards in place. If there were none,
  // both the offer and the gift are refused.
  if (list && !list->empty()) rewards = std::move(*list);
}

void AlmediaManager::Initialize() {
  // Set before the call below, because OnDeepLinkReceived turns links away until then.
  initialized = true;
  Dispatch<OnAlmediaStatusChanged>(Available());
  // The game was left with the offer open.
  if (Save::AlmediaOfferShown && !Save::AlmediaOfferPending) Save::AlmediaOfferDeclined = true;
  // A link that arrived before initialisation was ignored by the listener, so the parameters kept
  // by the tracking manager are looked at here.
  const auto* tracking = MarketingSDK::AppTracking();
  if (tracking && Available()) OnDeepLinkReceived(tracking->DeepLinkParams);
}

// Asking

bool AlmediaManager::CanOfferReward(int passedLevelCount) const {
  // An offer needs something to give, and a player who is already linked or rewarded isn't asked
  // again.
  if (!Available() || !initialized || IsLinked() || OfferGiven() || rewards.empty()) return false;
  if (GlobalSaveData::Level.Amount() < Config::AlmediaUnlockLevel) return false;
  if (Config::AlmediaNoAdsPreventsPopup && SDK::LumoPremium::IsPremium()) return false;
  // This flag isn't saved, so a new run may ask again, subject to the timing below.
  if (isAskedInSession && !Config::AlmediaRepeatAskInSession) return false;
  return PartnerQuestion{Config::AlmediaFirstAskSession,
                         Save::AlmediaOfferShown,
                         Save::AlmediaOfferDeclined,
                         {Config::AlmediaRepeatAskLevels, Config::AlmediaRepeatCycleDays,
                          Save::AlmediaOfferLastAskLevel, Save::AlmediaOfferLastAskDate}}
      .IsDue(passedLevelCount);
}

void AlmediaManager::OnOfferShown() {
  Save::AlmediaOfferShown = true;
  // The level and date are the starting point for the repeat rules in CanOfferReward.
  Save::AlmediaOfferLastAskLevel = RepeatedQuestion::PlayedLevels();
  Save::AlmediaOfferLastAskDate = RepeatedQuestion::Today();
  SDK::SaveManager::SaveClass<Save>();
  isAskedInSession = true;
  SendEvent("offer_shown");
}

void AlmediaManager::OnOfferRejected() {
  Save::AlmediaOfferDeclined = true;
  SDK::SaveManager::SaveField(&Save::AlmediaOfferDeclined);
  SendEvent("offer_declined");
}

// There and back

void AlmediaManager::LinkAlmediaOffer(std::string_view placement) {
  const std::string link = Available() ? SDK::ServiceSettings::GetAddress("AlmediaLink") : std::string();
  // Leaves before anything is saved, so a missing link doesn't leave an offer pending.
  if (link.empty()) return AppLog::Error("Almedia: there is no link to open.", "LinkAlmediaOffer");
  const std::string clickId = Engine::NewGuid(), from(placement.empty() ? "unknown" : placement);
  // Keeps an earlier link's parameters from being taken for the reply when Initialize reads them
  // at the next start.
  if (auto* tracking = MarketingSDK::AppTracking()) tracking->ForgetDeepLink();
  // First what is promised, then the page: the game may not live until the player is back.
  SDK::SaveManager::SaveTogether([&] {
    // Replaces the id of any earlier click, so a reply that carries the older id no longer
    // matches.
    Engine::Preferences::SetString(ClickIdKey, clickId);
    // Going to the page takes back a refusal. The pending flag below also stops Initialize from
    // counting a restart as one.
    Save::AlmediaOfferDeclined = false;
    Save::AlmediaOfferPending = true;
    Save::PendingRewardJson = Config::AlmediaRewardsJson;
    SDK::SaveManager::SaveClass<Save>();
  });
  SendEvent("link_opened", {{"click_id", clickId}});
  Dispatch<AlmediaLinkStateChanged>(false, true);
  Engine::OpenInBrowser(FillLink(link, LinkValues(clickId, from)));
}

/// Anybody can make such a link: it counts only while one is expected, and where the partner's page is told an id
/// for this click, only with that.
void AlmediaManager::OnDeepLinkReceived(const LinkData& data) {
  // Linking clears the pending flag, so the same link arriving twice, by the listener and from
  // Initialize, is handled once.
  if (!initialized || IsLinked() || !Save::AlmediaOfferPending) return;
  const auto has = [&](const char* name) {
    const auto found = data.find(name);
    return found != data.end() && found->second.find(BundleKey) != std::string::npos;
  };
  if (!has("link") && !has("deep_link_sub1")) return;
  const std::string clickId = Engine::Preferences::GetString(ClickIdKey);
  // Shows whether the configured link has a place for the click id, and so whether a reply can be
  // expected to bring it back.
  const bool isIdTold = SDK::ServiceSettings::Get("AlmediaLink").find("click_id={") != std::string::npos;
  const auto answered = data.find("click_id");
  // A reply with an id must match the saved one; a reply without one is refused if the page was
  // told the id.
  if (answered == data.end() ? isIdTold : answered->second != clickId)
    return AppLog::Warning("A link leads back from somewhere else.", "OnAppTrackingDeepLinkReceived");

  // Saved before any reward is given: if the game ends in between, the player stays linked but
  // without the gift, which TryGiveReward still accepts later.
  Save::AlmediaLinked = true;
  Save::AlmediaOfferPending = false;
  SDK::SaveManager::SaveClass<Save>();
  SendEvent("link_success", {{"click_id", clickId}});
  Dispatch<AlmediaLinkStateChanged>(true, false);
  // Without consumables there is nothing for the reward popup to show, so the gift is given here.
  // Otherwise the signal brings up the popup, which calls TryGiveReward when it opens.
  if (GetConsumableRewardSignalMetas().empty())
    TryGiveReward();
  else
    Dispatch<AlmediaConsumableRewardEligible>();
}

RewardSignalMetas AlmediaManager::GetConsumableRewardSignalMetas() const {
  RewardSignalMetas metas;
  for (const RewardData& reward : rewards)
    if (reward.IsConsumable()) metas.emplace_back(reward);
  return metas;
}

bool AlmediaManager::TryGiveReward() {
  // AlmediaOfferGiven makes a second call return false without giving anything.
  if (!IsLinked() || OfferGiven() || rewards.empty()) return false;
  // The rewards and the flag that ends the offer belong in one save, so that neither is kept
  // without the other.
  SDK::SaveManager::SaveTogether([&] {
    for (const RewardData& reward : rewards) {
      GiveReward({reward, true}, Why(), false);
      if (!reward.IsConsumable()) Save::NonConsumableRewardGiven = true;
    }
    Save::AlmediaOfferGiven = true;
    SDK::SaveManager::SaveClass<Save>();
  });
  // Sent after the save, so listeners already find the offer marked as given.
  Dispatch<AlmediaRewardsGiven>();
  if (Save::NonConsumableRewardGiven) Dispatch<RequestUpdateCollectionPanel>(CollectionElementUnlockType::Almedia);
  return true;
}

}  // namespace Game
