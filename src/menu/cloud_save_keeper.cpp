#include "menu/cloud_save_keeper.h"

#include <algorithm>
#include <boost/json.hpp>
#include <map>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/game_reloader.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/notifications/notification_manager.h"
#include "app/signals.h"
#include "economy/store/iap_sdk_binding.h"
#include "engine/core/application.h"
#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "engine/storage/cipher.h"
#include "engine/text/shaped_text.h"
#include "sdk/core/device_utils.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/store_info.h"
#include "sdk/core/user_utils.h"
#include "sdk/services/cloud_sync_storage_controller.h"
#include "ui/frame/device_question.h"

namespace Game {

SAVED_CLASS(CloudSaveHistory)
SAVED_CLASS(CloudSaveData, Local)
COMPONENT(CloudSaveKeeper)

namespace {

using Cloud = SDK::CloudSyncStorageController;
constexpr const char* Key = "SaveData";
/// The game goes on without an account that says nothing for so many seconds.
constexpr float Patience = 10;
const Engine::DebugAction clearCloud("1-Dev Tools", "ClearAllCloudData", [] { Cloud::DeleteFromCloud(Key); });
/// All that the services know this player by.
const Engine::DebugAction clearEverything("1-Dev Tools", "ClearEverything", [] {
  SDK::UserUtils::ResetUserIdAndPassword();
  Cloud::DeleteFromCloud(Key);
});
/// The player wants to hear of it in the next menu.
bool wasRestored = false;
/// The game couldn't start with what is there.
bool wasTakenBack = false;

/// Nothing is lost when another progress takes this one's place.
bool IsNewPlayer() { return GlobalSaveData::Level.Amount() <= 1 && SDK::IAPManagerSave::soldItems.IsEmpty(); }

/// Some fields of a saved class, as `T` names them.
template <class T>
T ReadFrom(const std::string& save, std::string_view savedClass) {
  T fields;
  const auto json = Engine::ParseJson(save);
  if (const Engine::Json* data = json ? Engine::FindMember(*json, savedClass) : nullptr)
    Engine::FromJson(*data, fields);
  return fields;
}

/// By which the player tells two kinds of progress apart.
struct Owned {
  LevelItem Level;
  ConsumableItem Gold;
  BOOST_DESCRIBE_CLASS(Owned, (), (Level, Gold), (), ())
};
Owned OwnedIn(const std::string& save) { return ReadFrom<Owned>(save, "GlobalSaveData"); }

/// What a saved game has where `ours` is; 0 where there is nothing.
std::int64_t NumberIn(const Engine::Json& save, const void* ours) {
  const auto [type, field] = Engine::FindField(ours);
  const Engine::Json* found = Engine::FindMember(save, type->ClassName());
  if (found) found = Engine::FindMember(*found, field->name);
  const Engine::Json* amount = found ? Engine::FindMember(*found, "amount") : nullptr;
  std::int64_t number = 0;
  if (found) Engine::FromJson(amount ? *amount : *found, number);
  return number;
}

/// Nothing that was ever played is without a level.
bool HasProgress(const Engine::Json& save) { return NumberIn(save, &GlobalSaveData::Level) > 0; }

/// What was bought, as it is saved.
struct Bought {
  Engine::OrderedMap<std::string, SDK::IAPItemSoldData> soldItems;
  Engine::OrderedMap<std::string, std::vector<SDK::PurchasedProductInfo>> purchases;
  BOOST_DESCRIBE_CLASS(Bought, (), (soldItems, purchases), (), ())
};
Bought BoughtIn(const std::string& save) { return ReadFrom<Bought>(save, "IAPManagerSave"); }

/// What it goes on from, as it is saved.
struct History {
  Engine::OrderedMap<std::string, int> Steps;
  BOOST_DESCRIBE_CLASS(History, (), (Steps), (), ())
};
using Steps = decltype(History::Steps);
Steps StepsIn(const std::string& save) { return ReadFrom<History>(save, "CloudSaveHistory").Steps; }
bool HasAll(const Steps& steps, const Steps& others) {
  return std::ranges::all_of(others, [&](const auto& other) { return steps.Get(other.first) >= other.second; });
}

/// Changes with whatever the player does; what the game gives at its start counts too.
std::string Progress(const std::string& save = SDK::SaveManager::Export()) {
  const Engine::Json json = Engine::ParseJson(save).value_or(nullptr);
  std::map<int, std::int64_t> owned;
  for (const ItemDescription& item : AllItems())
    if (const auto* type = std::get_if<ConsumableItemType>(&item.type);
        type && item.amount && *type != ConsumableItemType::Health)
      owned[static_cast<int>(*type)] = NumberIn(json, item.amount);
  double paid = 0;
  for (const auto& [id, sold] : BoughtIn(save).soldItems) paid += sold.TotalPayment;
  std::string text = Engine::Format("{0} {1} {2}", NumberIn(json, &GlobalSaveData::Level),
                                    NumberIn(json, &GlobalSaveData::TotalStartedLevelCount), paid);
  for (const auto& [type, amount] : owned) text += Engine::Format(" {0}:{1}", type, amount);
  return text;
}

/// What the player has brought it to, who left it as `left`: what the game has given or taken by itself since isn't
/// theirs. Only they begin levels and pay, and that stands before the first colon.
std::string OwnProgress(const std::string& left) {
  const std::string now = Progress();
  return now.substr(0, now.find(':')) == left.substr(0, left.find(':')) ? left : now;
}

/// What is paid for good stays the player's, whichever progress goes on.
void KeepForGood(const Bought& bought) {
  using Kept = SDK::IAPManagerSave;
  for (const auto& list : IAPSDKBinding::StoreInfo().storeItemLists)
    for (const SDK::StoreItemInfo& item : list.storeItems) {
      const std::string& id = item.iapConfig.Id();
      const auto* sold = bought.soldItems.Find(id);
      if (item.productType != SDK::ProductType::NonConsumable || !sold || Kept::soldItems.Contains(id)) continue;
      Kept::soldItems.Set(id, *sold);
      if (const auto* purchases = bought.purchases.Find(id)) Kept::purchases.Set(id, *purchases);
      if (item.premiumProvider) SDK::LumoPremium::EnablePremium(SDK::ProviderType::NonConsumable);
      SDK::SaveManager::SaveClass<Kept>();
    }
}

/// The level, or the coins where both have the same one. Where these are the same, too, the device says enough, if
/// anybody knows its name.
std::string Describe(const std::string& device, const Owned& owned, const Owned& other) {
  using Engine::Localise;
  const std::string start = device.empty() ? device : device + ": ";
  const bool isGoldSame = owned.Gold.Amount() == other.Gold.Amount();
  if (owned.Level.Amount() != other.Level.Amount() || (isGoldSame && device.empty()))
    return start + Localise("CloudSave/Level", {{"LEVEL", std::to_string(owned.Level.Amount())}});
  if (!isGoldSame)
    return start + Localise("CloudSave/Coins", {{"COINS", Engine::WithThousands(owned.Gold.Amount())}});
  return device;
}

}  // namespace

void CloudSaveKeeper::OnCreate() {
  progressAtStart = Progress();
  Listen<Engine::ApplicationFocus>([left = std::string()](bool focused) mutable {
    if (focused) return Follow(std::exchange(left, {})).Forget();
    left = Progress();
    Save().Forget();
  });
  Listen<Common::AppStateChanged>([](AppState, AppState now) {
    if ((now == AppState::Menu || now == AppState::Gameplay) && !std::exchange(CloudSaveData::Replaced, {}).empty())
      SDK::SaveManager::SaveField(&CloudSaveData::Replaced);
    if (now == AppState::Menu && std::exchange(wasRestored, false))
      Engine::Dispatch<Common::RequestInfoDialog>(Engine::Localise("CloudSave/Restored"));
  });
}

Engine::Task<bool> CloudSaveKeeper::SignIn() {
  const auto [start, started] = Engine::Pending<bool>();
  Cloud::Initialize([started = started](bool success, auto) { started(success); });
  co_await Engine::EndsWithin(start, Patience);
  co_return Cloud::IsAuthenticated();
}

Engine::Task<std::optional<CloudSaveKeeper::Entry>> CloudSaveKeeper::Load(std::string progress) {
  auto [entry, loaded] = Engine::Pending<std::optional<Entry>>();
  Cloud::LoadFromCloud(Key, [loaded = std::move(loaded), progress](const std::string& value,
                                                                   const SDK::CloudMetadata& from, auto error) {
    if (error != SDK::CloudStorageErrorCode::None) return loaded({});
    if (value.empty() || Engine::Sha256(value) == CloudSaveData::KnownEntry)
      return loaded(Entry{value, from.DeviceName});
    // Or from a copy of this device, so it proves little.
    const bool isFromHere = from.DeviceId == SDK::DeviceUtils::DeviceUniqueIdentifier();
    const auto json = Engine::ParseJson(value);
    // Of another device's progress a part may still be on its way.
    if (!json && !isFromHere) return loaded({});
    // Whoever only looks at the game there saves it anew, too. And both may have won the same.
    const Steps &here = CloudSaveHistory::Steps, others = StepsIn(value);
    const std::string &known = CloudSaveData::KnownProgress, there = Progress(value);
    const bool isFurther = progress != known || isFromHere || !HasAll(others, here);
    // An earlier version passes on what others have counted, and counts nothing itself.
    const bool hasCounted = others.Contains(from.DeviceId);
    const bool hasTheirs = there == known || there == progress || (hasCounted && HasAll(here, others));
    loaded(Entry{value, from.DeviceName, (isFurther && hasTheirs) || !json || !HasProgress(*json)});
  });
  if (!co_await Engine::EndsWithin(entry, Patience)) co_return std::nullopt;
  co_return co_await entry;
}

Engine::Task<> CloudSaveKeeper::Save() {
  if (!Cloud::IsAuthenticated()) co_return;
  const auto entry = co_await Load(Progress());
  if (!entry || !entry->isOurs) co_return;
  Remember(entry->value);
  const std::string device = SDK::DeviceUtils::DeviceUniqueIdentifier();
  if (Progress() != CloudSaveData::KnownProgress || !CloudSaveHistory::Steps.Contains(device))
    ++CloudSaveHistory::Steps[device];
  SDK::SaveManager::SaveField(&CloudSaveHistory::Steps);  // the game may end before the service answers
  const std::string value = SDK::SaveManager::Export();
  Cloud::SaveToCloud(Key, value, false, [value](bool success, auto) {
    if (success) Remember(value);
  });
}

Engine::Task<> CloudSaveKeeper::Follow(std::string left) {
  const auto isPlayed = [] { return AppManager::CurrentAppState() > AppState::Loading; };
  if (!isPlayed() || !co_await SignIn()) co_return;
  const auto entry = co_await Load(OwnProgress(left));
  if (!entry || entry->isOurs || !isPlayed()) co_return;
  // What is paid for arrives here; the next look finds the other progress, too.
  if (SDK::IAPManager::IsPaying()) co_return;
  if (MayReplace(entry->value, OwnProgress(left)))
    TakeOver(entry->value);
  else if (!AppManager::IsInGameplay())  // no question breaks off a level
    GameReloader::ReloadGameScene();
}

bool CloudSaveKeeper::MayReplace(const std::string& other, const std::string& progress) {
  if (wasTakenBack) return false;
  const bool isBehind = OwnedIn(other).Level.Amount() < GlobalSaveData::Level.Amount();
  const bool goesOn = !isBehind && HasAll(StepsIn(other), CloudSaveHistory::Steps);
  return IsNewPlayer() || (progress == CloudSaveData::KnownProgress && goesOn);
}

void CloudSaveKeeper::TakeOver(const std::string& value) {
  GameReloader::ReloadGameScene([value] {
    // In one write: else a kill between would let this device's old progress count as the newer one.
    SDK::SaveManager::SaveTogether([&] {
      const Bought given{SDK::IAPManagerSave::soldItems, SDK::IAPManagerSave::purchases};
      CloudSaveData::Replaced = SDK::SaveManager::Export();
      CloudSaveData::FailedStarts = 0;
      wasRestored = SDK::SaveManager::Restore(value);
      KeepForGood(given);
      Remember(CloudSaveData::Replaced);  // what was here has had its question
      Remember(value);
    });
    NotificationManager::ResetSaveIfNeed();
    TallybirdEventHelper::SendLogEvent("save_restored_startup");
  });
}

void CloudSaveKeeper::Remember(const std::string& value) {
  for (const auto& [device, steps] : StepsIn(value)) {
    int& known = CloudSaveHistory::Steps[device];
    known = std::max(known, steps);
  }
  CloudSaveData::KnownEntry = Engine::Sha256(value);
  CloudSaveData::KnownProgress = Progress(value);
  SDK::SaveManager::SaveField(&CloudSaveHistory::Steps);
  SDK::SaveManager::SaveClass<CloudSaveData>();
}

void CloudSaveKeeper::TakeBackUnstarted() {
  wasTakenBack = false;
  if (CloudSaveData::Replaced.empty()) return;
  // One failed start may be a player who closed the game.
  if (++CloudSaveData::FailedStarts < 2) return SDK::SaveManager::SaveField(&CloudSaveData::FailedStarts);
  wasTakenBack = true;
  Engine::Log::Warning("The game didn't start with the progress of another device. This device's own is back.");
  SDK::SaveManager::SaveTogether([] {
    SDK::SaveManager::Restore(std::exchange(CloudSaveData::Replaced, {}));
    // The other one is still theirs.
    CloudSaveData::KnownEntry.clear();
    CloudSaveData::KnownProgress.clear();
    SDK::SaveManager::SaveClass<CloudSaveData>();
  });
}

Engine::Task<> CloudSaveKeeper::WaitForReadinessAsync() {
  if (!co_await SignIn()) co_return;
  const auto entry = co_await Load(progressAtStart);
  if (!entry || entry->isOurs) co_return;
  std::optional<bool> takesOther = MayReplace(entry->value, progressAtStart);
  if (!*takesOther) takesOther = co_await WantsOther(*entry);
  if (!takesOther) co_await Engine::Until([] { return false; });  // the game ends: nothing may begin any more
  if (!*takesOther) {
    SDK::SaveManager::SaveTogether([&] {
      KeepForGood(BoughtIn(entry->value));
      Remember(entry->value);
    });
    co_return;
  }
  TakeOver(entry->value);
  co_await Engine::Until([] { return false; });  // the scene is built anew
}

Engine::Task<std::optional<bool>> CloudSaveKeeper::WantsOther(Entry other) {
  auto [answer, answered] = Engine::Pending<std::optional<bool>>();
  const Owned here{GlobalSaveData::Level, GlobalSaveData::Gold}, there = OwnedIn(other.value);
  UI::DeviceQuestion::Instance()->Ask(
      Engine::Localise("CloudSave/Words") + "\n\n" + Engine::Localise("CloudSave/Warning"),
      Describe(Engine::Localise("CloudSave/ThisDevice"), here, there),
      Describe(Engine::Escape(other.device), there, here), std::move(answered));
  const std::optional<bool> keepsThis = co_await answer;
  co_return keepsThis ? std::optional(!*keepsThis) : std::nullopt;
}

}  // namespace Game
