/*
 * Sorts the player into a numbered case, looks up the type of that case in a configured list, and
 * fetches the remote values again when the type is new. DetermineAndSetIgasType goes this way at
 * the start, after purchases and story levels, and when remote values were refetched.
 * ChangeIgasType saves and announces the type, but what Refetch brings waits for
 * OnLevelHaltedOrFinished; igasRemoteFetched tells it that there is something to take over.
 * isApplying keeps the signal sent then from starting the sorting again.
 */
#include "features/segmentation/segmentation_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store_signals.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "engine/shell/debug_options.h"
#include "features/segmentation/remote_keys.h"
#include "level/core/gameplay_signals.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/core/admin_panel.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

REMOTE_CLASS(SegmentationRemoteConfig)
SAVED_CLASS(SegmentationSaveData)
COMPONENT(SegmentationManager)

using Config = SegmentationRemoteConfig;
using Save = SegmentationSaveData;
using Engine::Dispatch;
using Engine::NameOf;
using SDK::MarketingSDK;

namespace {

constexpr const char* IgasTypeUserPropertyName = "igas";

bool IsActiveFor(SegmentType segment) {
  switch (segment) {
    // Before the origin is known, players are sorted all the same; only IgasActivated can prevent
    // it.
    case SegmentType::Undefined:
      return true;
    case SegmentType::Organic:
      return Config::IgasActiveForOrganic;
    case SegmentType::Low:
      return Config::IgasActiveForLow;
    case SegmentType::Mid:
      return Config::IgasActiveForMid;
    case SegmentType::High:
      return Config::IgasActiveForHigh;
    case SegmentType::iap:
      return Config::IgasActiveForIap;
    case SegmentType::Rtg:
      return Config::IgasActiveForRtg;
    // It has no switch of its own, so DetermineIgasCase gives -1 even for payers of this segment.
    case SegmentType::PPE:
      break;
  }
  return false;
}

int CaseOfPayer(double days, double total) {
  // With the default settings, a purchase 5 days ago is case 1. After 20 days, more than 14, a
  // total of 10 gives case 2 and 5 gives case 3. After 10 days, 10 gives case 4, 2 gives case 5
  // and 5 gives case 6.
  const double lately = Config::IgasIapFrequencyDays;
  if (days <= lately) return 1;
  if (days > 2 * lately) return total > Config::IgasIapUpperSpend ? 2 : 3;
  if (total > Config::IgasIapUpperSpend) return 4;
  return total <= Config::IgasIapLowerSpend ? 5 : 6;
}

/// From the middle levels on, and from the late ones on.
std::pair<int, int> CasesOf(SegmentType segment) {
  switch (segment) {
    case SegmentType::High:
      return {8, 12};
    case SegmentType::Mid:
      return {9, 13};
    case SegmentType::Low:
      return {10, 14};
    case SegmentType::iap:
      return {16, 17};
    case SegmentType::Rtg:
      return {18, 19};
    // Organic and Undefined share these; PPE was turned away before by IsActiveFor.
    default:
      return {11, 15};
  }
}

}  // namespace

int SegmentationManager::DetermineIgasCase(const Player& player) {
  if (!Config::IgasActivated || !IsActiveFor(player.segment)) return -1;
  if (player.isPayer) return CaseOfPayer(player.daysSincePurchase, player.totalPayment);
  // Both thresholds belong to the lower side. With 50 and 120, level 50 is case 7 for every
  // segment, while a player from High is case 8 from level 51 to 120 and case 12 from 121 on.
  if (player.level <= Config::IgasIapConvertLevelLowerThreshold) return 7;
  const auto [middle, late] = CasesOf(player.segment);
  return player.level <= Config::IgasIapConvertLevelUpperThreshold ? middle : late;
}

IgasType SegmentationManager::TypeOfCase(int number) {
  const auto types = Engine::Split(Config::IgasCasesByType, ',');
  // Cases count from 1, the list from 0: case 3 is the entry at index 2. The -1 of an unsorted
  // player, a case beyond a shorter list and an unknown name all end as Igas_Undefined.
  if (number < 1 || number > static_cast<int>(types.size())) return IgasType::Igas_Undefined;
  return Engine::EnumNamed<IgasType>(types[static_cast<std::size_t>(number - 1)])
      .value_or(IgasType::Igas_Undefined);
}

SegmentationManager::Player SegmentationManager::CurrentPlayer() {
  Player player;
  const auto* tracking = MarketingSDK::AppTracking();
  // Without an answer about the install, the segment stays Undefined, as it does for a name that
  // the enum doesn't have.
  if (tracking && tracking->AppTrackingConversionData) {
    const auto& install = *tracking->AppTrackingConversionData;
    player.segment = install.IsOrganic
                         ? SegmentType::Organic
                         : Engine::EnumNamed<SegmentType>(install.Segment).value_or(SegmentType::Undefined);
  }
  // With no purchase on record the last one lies ages back, so someone who counts as a payer just
  // for being premium falls into the cases of long ago, 2 or 3.
  Engine::DateTime last = Engine::DateTime::Min;
  for (const auto& [id, purchases] : SDK::IAPManagerSave::purchases)
    for (const auto& purchase : purchases) last = std::max(last, purchase.PurchaseDate);
  player.isPayer = SDK::IAPSaveData::Purchaser || SDK::LumoPremium::IsPremium();
  player.daysSincePurchase = (TimeManager::GetUtcTime() - last).TotalDays();
  player.totalPayment = SDK::IAPManagerSave::GetTotalPayment();
  player.level = GlobalSaveData::Level.Amount();
  return player;
}

void SegmentationManager::Initialize() {
  DetermineAndSetIgasType();
  Listen<Common::PurchaseIAPProductSucceeded>(&SegmentationManager::DetermineAndSetIgasType);
  Listen<Common::ProgressEarned>([this](const ProgressSignalMeta& progress) {
    if (progress.progressItemType == ProgressItemType::StoryLevel) DetermineAndSetIgasType();
  });
  Listen<LevelHaltedOrFinished>(&SegmentationManager::OnLevelHaltedOrFinished);
}

void SegmentationManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  if (!isApplying) DetermineAndSetIgasType();
}

void SegmentationManager::DetermineAndSetIgasType() {
  ChangeIgasType(TypeOfCase(DetermineIgasCase(CurrentPlayer())));
}

void SegmentationManager::ChangeIgasType(IgasType type) {
  if (type != Save::igasType) {
    previousIgasType = Save::igasType;
    // Sent while the save still holds the old type, so listeners can finish what belongs to it.
    Dispatch<Common::SegmentationIgasTypeBeforeChanged>(previousIgasType);
    Save::igasType = type;
    SDK::SaveManager::SaveClass<Save>();
    TallybirdEventHelper::SendIgasSegmentationEvent(NameOf(previousIgasType), NameOf(type));
    // The answer doesn't matter here: a new type fetches again in any case. For an unchanged type,
    // below, it decides whether there is anything to do.
    SetUserProperties(type);
  } else if (!SetUserProperties(type)) {
    return;
  }
  SDK::AdminPanel::AddAdminPanelItemWithLineItem("Igas Type", NameOf(type));
  // An older fetch still under way was meant for another type, and its answer must not count for
  // this one.
  refetching.Stop();
  refetching = StartRoutine(Refetch());
}

bool SegmentationManager::SetUserProperties(IgasType type) {
  const std::string name(NameOf(type));
  const auto set = [&](auto* service) {
    std::string known;
    if (!service) return false;
    const bool isKnown = service->TryGetUserProperty(IgasTypeUserPropertyName, known) && !known.empty();
    // Nothing to tell when the service has this very name, or has none and the type is
    // Igas_Undefined. So a player who was never sorted sets off no fetch.
    if (isKnown ? known == name : type == IgasType::Igas_Undefined) return false;
    service->SetUserProperty(IgasTypeUserPropertyName, name);
    return true;
  };
  // Both calls are made before their results are joined; inside the || the second service would be
  // skipped whenever the first had changed.
  const bool analytics = set(MarketingSDK::Analytics()), remote = set(MarketingSDK::RemoteConfig());
  return analytics || remote;
}

Engine::Task<> SegmentationManager::Refetch() {
  // Until the frame ends ChangeIgasType can still stop this routine, so two changes in one frame
  // lead to a single fetch.
  co_await Engine::EndOfFrame();
  auto* remote = MarketingSDK::RemoteConfig();
  if (!remote) co_return;
  auto [answer, answered] = Engine::Pending<bool>();
  remote->StartFetch(SDK::RemoteConfigFetchType::Refetch, std::move(answered));
  // After a failure this is false, and the end of the level takes nothing over.
  igasRemoteFetched = co_await answer;
  if (!igasRemoteFetched) AppLog::Error("Remote refetch failed on Igas Segmentation updated", "Refetch");
}

void SegmentationManager::OnLevelHaltedOrFinished() {
  // Reading the flag also clears it, so each fetch is applied once and later levels pass by here
  // until another one succeeds.
  if (!std::exchange(igasRemoteFetched, false)) return;
  TakeOverRemoteValues("IgasAffectingRemotes", Config::IgasAffectingRemotes);
  AppLog::Info(Engine::Format("IgasType changed from {0} to {1}", NameOf(previousIgasType), NameOf(Save::igasType)),
               "ApplyIGASRemoteParams");
  isApplying = true;
  Dispatch<Common::RemoteConfigRefetchedAfterInitialize>(RemoteFetchReason::Segment);
  isApplying = false;
  // Comes last, when the new values are in place, while the signal before the change went out as
  // soon as the type was found.
  Dispatch<Common::SegmentationIgasTypeChanged>(Save::igasType);
}

// For the debug panel

namespace {

IgasType chosenType = IgasType::Igas_Undefined;
const Engine::DebugValue current("7-Segment", "CurrentIgasType", [] { return Save::igasType; });
const Engine::DebugValue type("7-Segment", "IgasType", chosenType);
const Engine::DebugAction change("7-Segment", "ChangeIgasType", [] {
  // This goes past the sorting, so the next purchase or story level can replace the chosen type.
  if (auto* segments = AppManager::GetManager<SegmentationManager>()) segments->ChangeIgasType(chosenType);
});

SegmentType chosenSegment = SegmentType::Organic;
const Engine::DebugValue segment("8-Pre Install Segmentation", "PreInstallSegment", chosenSegment);
/// As if the attribution service had answered.
const Engine::DebugAction setSegment("8-Pre Install Segmentation", "SetCurrentSegment", [] {
  auto* tracking = MarketingSDK::AppTracking();
  if (!tracking) return;
  SDK::AppTrackingConversionData install{.Id = tracking->AppTrackingUserId(), .Name = "appsflyer"};
  // CurrentPlayer looks at this flag first, so an organic install needs no segment name. For the
  // others, the enum's own name is what it turns back into the same segment.
  install.IsOrganic = chosenSegment == SegmentType::Organic;
  if (!install.IsOrganic) {
    install.Segment = NameOf(chosenSegment);
    install.NetworkName = "TestNetwork";
    install.CampaignName = "Test_Campaign__" + install.Segment;
    install.AdSetName = "TestAdSet";
    install.AdName = "TestAdName";
    install.CustomProductPage = "TestCustomProductPage";
  }
  tracking->OnFetched(install);
});

}  // namespace

}  // namespace Game
