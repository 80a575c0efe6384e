/*
 * Asks the promotion service what this player is owed and hands it out. TryUsePromotion starts a
 * coroutine that posts the game's and the user's id, reads the JSON reply and passes it to
 * HandleRewards, which groups the promotions by key and applies them within one joint save. Apply
 * offers each group to the premium switch, the features, the level jump and the store rewards in
 * turn. A promised level is stored in PromotionSaveData and is jumped to only from the menu,
 * either right after the rewards or when the app next gets there.
 */
#include "menu/support/promotion_code_service.h"

#include <algorithm>
#include <boost/json.hpp>
#include <limits>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/store/store_utils.h"
#include "economy/store/store_visual_config.h"
#include "economy/store_signals.h"
#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "engine/net/http.h"
#include "engine/storage/cipher.h"
#include "level/core/gameplay_signals.h"
#include "menu/support/promotion_receiver.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"
#include "sdk/core/user_utils.h"

namespace Game {

RECORD(PromotionCodeRequest)
RECORD(PromotionData)
RECORD(PromotionCodeResponse)
SAVED_CLASS(PromotionSaveData)
COMPONENT(PromotionCodeService)

using Engine::Dispatch;
using Engine::Format;
using Status = PromotionServiceStatusCode;

namespace {

const DiffInfo Why{DiffReason::promotion, DiffReasonAction::promotion_claim, {}, {}};

// A number without a name in the enum gives an empty name: 1001 is defined, 500 is not.
bool IsDefined(int status) { return !Engine::NameOf(static_cast<Status>(status)).empty(); }

// Saved at once, so that the promise outlives a restart. Level 0 clears it.
void PutOffLevel(int level) {
  PromotionSaveData::PendingLevel = level;
  SDK::SaveManager::SaveClass<PromotionSaveData>();
}

}  // namespace

bool PromotionCodeService::IsAvailable() { return !SDK::ServiceSettings::GetAddress("PromotionAddress").empty(); }

void PromotionCodeService::OnCreate() {
  // Catches a level that was promised during play as well as one left over from an earlier run.
  Listen<Common::AppStateChanged>([this](AppState, AppState now) {
    if (now == AppState::Menu && PromotionSaveData::PendingLevel > 0) StartTask(GoToPendingLevelSoon());
  });
}

/// The menu must stand before it is left again.
Engine::Task<> PromotionCodeService::GoToPendingLevelSoon() {
  co_await Engine::NextFrame();
  GoToPendingLevel();
}

// Asking

Engine::Task<PromotionCodeService::Reply> PromotionCodeService::GetPromotionsAsync(
    std::optional<std::string> promotionCode) {
  constexpr const char* tag = "GetPromotionsAsync";
  constexpr float timeout = 10;
  const std::string& gameId = SDK::MarketingSDK::Settings().SDKConfigs.GameID;
  const std::string& userId = SDK::UserUtils::UserId();
  if (gameId.empty()) {
    AppLog::Error("Promotion Code Service: Game ID is null or empty", tag);
    co_return Reply{{}, Status::GameIdNotFound};
  }
  if (userId.empty()) {
    AppLog::Error("Promotion Code Service: User ID is null or empty", tag);
    co_return Reply{{}, Status::UserIdNotFound};
  }
  Engine::Json request = Engine::ToJson(PromotionCodeRequest{gameId, userId, promotionCode});
  // The key is set to an explicit null when there is no code, so that the request always carries
  // the field.
  if (!promotionCode) request.as_object()["PromotionCode"] = nullptr;
  Engine::HttpRequest::Headers headers{{"lumo-api-key", SDK::ServiceSettings::Get("PromotionApiKey")},
                                       {"Content-Type", "application/json"}};
  const Engine::HttpResponse answer =
      co_await Engine::Http::Post(SDK::ServiceSettings::GetAddress("PromotionAddress"),
                                  Engine::ToBase64(Engine::WriteJson(request)), std::move(headers), timeout);
  // Only logged, without leaving: the body of a failed request can still hold a status code that
  // says more than the HTTP status.
  if (!answer.Ok())
    AppLog::Error(Format("Promotion Service Error: {0} | Response Code: {1}", answer.error, answer.status), tag);
  PromotionCodeResponse response;
  std::string problem;
  if (!Engine::FromJsonText(answer.body, response, &problem)) {
    AppLog::Error(Format("Promotion Service: Failed to deserialize response JSON: {0} | Received: {1}", problem,
                         answer.body.substr(0, 500)),
                  tag);
    // An empty Reply has no response and stands at UnknownError, so the caller can't take it for a
    // success.
    co_return Reply();
  }
  // After a failed request the body's code counts only if the enum knows it. HTTP 404 with code
  // 1001 gives PromotionCodeNotFound, while HTTP 500 with code 7 gives UnknownError. After a
  // successful request the code is passed on as it is.
  const bool isKnown = answer.Ok() || IsDefined(response.StatusCode);
  co_return Reply{response, isKnown ? static_cast<Status>(response.StatusCode) : Status::UnknownError};
}

// The callback is moved into the coroutine, which keeps it alive while the request is under way.
void PromotionCodeService::TryUsePromotion(Result onResult) { StartTask(UsePromotion(std::move(onResult))); }

Engine::Task<> PromotionCodeService::UsePromotion(Result onResult) {
  // The service gives each gift once: what can't be saved would be gone at the next start.
  if (!SDK::SaveManager::IsKept()) co_return onResult(false, Status::UnknownError);
  const Reply reply = co_await GetPromotionsAsync({});
  // Whatever went wrong while asking reaches the caller as UnknownError; the finer reasons are in
  // the log. Other failure codes come from HandleRewards.
  if (reply.status != Status::Ok || !reply.response)
    onResult(false, Status::UnknownError);
  else
    HandleRewards(*reply.response, onResult);
}

// Giving

std::vector<PromotionCodeService::Promotion> PromotionCodeService::GroupByKey(
    const std::vector<PromotionData>& promotions) {
  // Keeps the keys in the order in which they first appear: (a, 5), (b, 1), (a, 7) becomes a with
  // 5 and 7, then b with 1. Pairs with an empty key or value are dropped, so each group has at
  // least one value. Apply relies on that when it takes the first.
  std::vector<Promotion> groups;
  for (const auto& [key, value] : promotions) {
    if (key.empty() || value.empty()) continue;
    const auto same =
        std::find_if(groups.begin(), groups.end(), [&](const Promotion& p) { return p.first == key; });
    if (same != groups.end())
      same->second.push_back(value);
    else
      groups.push_back({key, {value}});
  }
  return groups;
}

void PromotionCodeService::HandleRewards(const PromotionCodeResponse& reply, const Result& onResult) {
  const auto promotions = GroupByKey(reply.Promotions);
  if (promotions.empty()) return onResult(false, Status::NoPromotionDefined);
  int applied = 0;
  SDK::SaveManager::SaveTogether([&] {
    // The guard stands around each promotion and not around the loop, so that trouble with one
    // doesn't cost the player the others. One applied promotion is enough to report success.
    for (const Promotion& promotion : promotions)
      Engine::Guarded("Error processing reward " + promotion.first, [&] { applied += Apply(promotion); });
  });
  TallybirdEventHelper::SendRedeemPromoEvent(applied > 0);
  if (applied == 0) return onResult(false, Status::ErrorWhileApplyingPromotion);
  onResult(true, Status::Ok);
  // During a level nothing more happens here. A pending level waits for the listener in OnCreate.
  if (AppManager::CurrentAppState() != AppState::Menu) return;
  if (PromotionSaveData::PendingLevel > 0)
    GoToPendingLevel();
  else
    Dispatch<Common::InstantRunRewards>();
}

// The order matters, as the first taker ends the search. "no_ads" for a player who already has
// premium falls through to the features and the store rewards. Everything but the store rewards
// looks at the first value alone. False means that nobody took it.
bool PromotionCodeService::Apply(const Promotion& promotion) {
  const auto& [key, values] = promotion;
  if (key == "no_ads" && values.front() == "true" && !SDK::LumoPremium::IsPremium()) {
    SDK::LumoPremium::EnablePremium(SDK::ProviderType::InGame);
    Dispatch<NoAdsPurchased>();
    return true;
  }
  for (IPromotionReceiver* feature : AppManager::GetManagers<IPromotionReceiver>())
    if (feature->TakePromotion(key, values.front())) return true;
  // A level of 1 or less, or a value that is no number, isn't a promise and falls through to the
  // store rewards.
  if (const auto level = key == "level_progress" ? Engine::ParseNumber(values.front()) : std::nullopt;
      level && *level > 1) {
    PutOffLevel(*level);
    return true;
  }
  return GiveStoreRewards(promotion);
}

// Non-consumables are given value by value, consumables once with the sum: "5", "x" and "7" give a
// single reward of 12, as what isn't a number is skipped. Keys unknown to the store's reward map
// give nothing.
bool PromotionCodeService::GiveStoreRewards(const Promotion& promotion) {
  const auto& [key, values] = promotion;
  const IAPRewardInfo* info = StoreUtils::VisualConfig().iapRewardMapDictionary.Find(key);
  if (!info) return false;
  const bool isSilent = AppManager::CurrentAppState() != AppState::Menu;
  const auto give = [&](int number) {
    const auto reward = StoreUtils::TryGetRewardDataByKey(key, number);
    return reward && GiveReward(RewardSignalMeta(*reward, isSilent), Why);
  };
  std::int64_t sum = 0;
  bool isGiven = false;
  for (const std::string& value : values) {
    const auto number = Engine::ParseNumber(value);
    if (number && info->rewardType == RewardType::NonConsumable) isGiven |= give(*number);
    if (number) sum += *number;
  }
  if (info->rewardType != RewardType::Consumable || sum <= 0) return isGiven;
  // The sum is kept in 64 bits and cut to the largest int, so that the cast can't wrap round to a
  // negative amount.
  return give(static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max())));
}

/// From there the game begins anew.
void PromotionCodeService::GoToPendingLevel() {
  // Copied first, because PutOffLevel clears the field before the level is used. The check matters
  // after the frame's wait, when the jump may already have been made. Clearing and jumping share
  // one save, so that a restart between them neither repeats the jump nor loses it.
  const int level = PromotionSaveData::PendingLevel;
  if (level <= 0) return;
  SDK::SaveManager::SaveTogether([&] {
    PutOffLevel(0);
    Dispatch<MagicLevelUp>(level);
  });
}

}  // namespace Game
