/*
 * Keeps which portraits and frames the player has, and stores the profile made of them and a name.
 * Each id has a status in one of two saved dictionaries: Initialize fills in the missing ones, the
 * unlock methods make one new, the notified methods mark it as seen, and TakeAway locks it again.
 * Rewards come in through TryGive, and removals through signals. Changes are written to the save
 * data before the signals that tell others of them.
 */
#include "app/profile_creation_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/avatar_manager.h"
#include "app/collection_source.h"
#include "app/item_types.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "engine/text/characters.h"
#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(ProfileCreationManager)
REMOTE_CLASS(ProfileCreationRemoteConfigs)
RECORD(UnlockStatus)
SAVED_CLASS(ProfileCreationSaveData)

using Engine::Dispatch;
using SDK::SaveManager;
using Save = ProfileCreationSaveData;
using StatusDict = Save::StatusDict;

namespace {

// The three states of an item: not owned, owned but not yet noticed by the player, owned and
// noticed.
constexpr UnlockStatus Absent{}, Fresh{true, false}, Seen{true, true};

/// Takes no room on the screen, or only empty room.
bool IsBlank(char32_t c) {
  // Unicode code points, not bytes. Besides the usual spaces and control characters these are the
  // invisible ones, such as the soft hyphen 0xAD or the zero-width marks from 0x200B on, which
  // would otherwise pass as a name.
  return c <= ' ' || (c >= 0x7F && c <= 0xA0) || c == 0xAD || c == 0x1680 || (c >= 0x2000 && c <= 0x200F) ||
         (c >= 0x2028 && c <= 0x202F) || (c >= 0x205F && c <= 0x206F) || c == 0x2800 || c == 0x3000 ||
         c == 0x3164 || c == 0xFEFF;
}

/// Without what is blank at its ends.
std::string_view Trim(std::string_view name) {
  // `from` is where the first visible character starts, `to` where the last one ends. " Al b "
  // gives 1 and 5, so "Al b": blanks inside stay. When all is blank `to` remains 0.
  std::size_t from = std::string_view::npos, to = 0;
  for (std::size_t at = 0; at < name.size();) {
    const std::size_t before = at;
    // TakeCodePoint moves `at` on, which is why the loop itself doesn't.
    if (IsBlank(Engine::TakeCodePoint(name, at))) continue;
    from = std::min(from, before);
    to = at;
  }
  return to == 0 ? std::string_view() : name.substr(from, to - from);
}

template <class T>
void AddMissing(StatusDict& status, const AvatarManager::Configs<T>& configs) {
  // Ids that are known already keep their status, so a later change of `isLocked` in the configs
  // doesn't touch them. What is free from the start counts as seen and isn't announced as new.
  for (const auto& [id, config] : configs)
    if (!status.Contains(id)) status[id] = config.isLocked ? Absent : Seen;
}

bool HasNew(const StatusDict& status) {
  return std::any_of(status.begin(), status.end(), [](const auto& entry) { return entry.second.IsNew(); });
}

// True only on the step from new to seen, so the callers report each unlock once, however often
// the item is shown.
bool Notice(StatusDict& status, int id) {
  UnlockStatus* found = status.Find(id);
  if (!found || !found->IsNew()) return false;
  *found = Seen;
  SaveManager::SaveField(&status);
  return true;
}

void MakeNew(StatusDict& status, int id, DiffItemId item, DiffInfo why) {
  status[id] = Fresh;
  SaveManager::SaveField(&status);
  // The payload's item says only that it is a portrait or a frame; the id of the very one travels
  // as the reason's step.
  why.reasonStep = id;
  Dispatch<ItemDiff>(DiffEventPayload{std::move(why), item, DiffItemType::NonConsumable, 1, 0, DiffType::Source});
}

/// Of a portrait or frame that there is.
std::optional<int> IdOf(const RewardData& reward) {
  // Expects a portrait or a frame: whatever isn't an Avatar is looked up among the frames, so
  // callers ask IsProfileItem first.
  const auto id = Engine::ParseNumber(reward.itemID.value_or(""));
  if (!id) return {};
  const bool exists = reward.Is(NonConsumableItemType::Avatar) ? AvatarManager::AvatarConfigs().Contains(*id)
                                                               : AvatarManager::IsValidFrameId(*id);
  return exists ? id : std::nullopt;
}

bool IsProfileItem(const RewardData& reward) {
  return reward.Is(NonConsumableItemType::Avatar) || reward.Is(NonConsumableItemType::Frame);
}

}  // namespace

void ProfileCreationManager::OnCreate() {
  Listen<RemoteConfigFetched>(&ProfileCreationManager::OnRemoteConfigFetched);
  Listen<NonConsumableRemoved>(&ProfileCreationManager::OnRemoved);
  // The signal may come before Initialize has filled the dictionaries. It is then only remembered,
  // and Initialize catches up on it.
  Listen<BrightDataIsDisabledWhenAccepted>([this] {
    if (initialized)
      RemoveBrightDataProfileItems();
    else
      shouldRemoveBrightDataProfileItems = true;
  });
}

void ProfileCreationManager::OnRemoteConfigLoaded() { Dispatch<AddUnlockable>(this); }

void ProfileCreationManager::Initialize() {
  // Must come before GetPlayerName is read below, so that a new player already has the default
  // profile.
  if (SDK::MarketingSDK::IsFirstSession()) ProfileSaveData::SetDefaults();
  AddMissing(Save::AvatarUnlockStatusDict, AvatarManager::AvatarConfigs());
  AddMissing(Save::FrameUnlockStatusDict, AvatarManager::FrameConfigs());
  SDK::Tallybird::SetUsername(ProfileSaveData::GetPlayerName());
  initialized = true;
  // Last, when every configured item has a status that can be locked. The exchange clears the
  // request, so it is carried out once.
  if (std::exchange(shouldRemoveBrightDataProfileItems, false)) RemoveBrightDataProfileItems();
}

void ProfileCreationManager::OnRemoteConfigFetched() {
  Listen<CollectionElementItemsUnlocked>([] { Dispatch<RequestProfilePopupSort>(); });
  // What no partner gives away nobody else can have either.
  if (!ICollectionSource::Find(CollectionElementUnlockType::BrightData))
    AvatarManager::RemoveProfileConfigs(LockType::BrightData);
  else if (!ICollectionSource::Find(CollectionElementUnlockType::Almedia))
    AvatarManager::RemoveProfileConfigs(LockType::Almedia);
}

// Parses the JSON at each call, so it follows the present remote value.
UnlockConditionsToBeOrd ProfileCreationManager::UnlockConditions() const {
  return UnlockConditionsToBeOrd::FromJson(ProfileCreationRemoteConfigs::ProfileCreationUnlockConditionsJson);
}

void ProfileCreationManager::SetUnlocked(bool to) {
  Save::Unlocked = to;
  SaveManager::MarkChanged<Save>();
  Dispatch<LockChanged>(this);
}

// The profile

void ProfileCreationManager::SaveProfile(int avatarId, int frameId, std::string_view name) {
  using Profile = ProfileSaveData;
  // A copy of its own is needed: TakeAway passes a view of Profile::playerName, the very string
  // that is overwritten below.
  std::string wanted(Trim(name));
  // A name of nothing but blanks keeps the player's present one.
  if (wanted.empty()) wanted = Profile::GetPlayerName();
  const bool nameChanged = wanted != Profile::playerName;
  // Compared before the new values are stored, since afterwards there would be no difference left
  // to see.
  const bool changed = nameChanged || avatarId != Profile::playerSpriteId || frameId != Profile::playerFrameId;
  // Both classes are written in one go, so that the profile and the mark that it was created
  // belong together. This happens even when nothing changed: confirming the defaults also creates
  // the profile.
  SaveManager::SaveTogether([&] {
    Profile::isProfileCreated = Save::IsProfileCreationActivated = true;
    Profile::playerName = wanted;
    Profile::playerSpriteId = avatarId;
    Profile::playerFrameId = frameId;
    SaveManager::SaveClass<Profile>();
    SaveManager::SaveClass<Save>();
  });
  if (changed) {
    TallybirdEventHelper::SendProfileUpdateEvent(nameChanged, avatarId, frameId);
    SDK::Tallybird::SetUsername(wanted);
  }
  // Sent in any case, while the analytics above hear only of real changes.
  Dispatch<ProfileSaved>();
}

// What the player has

void ProfileCreationManager::UnlockAvatar(int id, DiffInfo why) {
  MakeNew(Save::AvatarUnlockStatusDict, id, DiffItemId::avatar, std::move(why));
  OnAvatarUnlocked(id);
}

void ProfileCreationManager::UnlockFrame(int id, DiffInfo why) {
  MakeNew(Save::FrameUnlockStatusDict, id, DiffItemId::frame, std::move(why));
  OnFrameUnlocked(id);
}

void ProfileCreationManager::SetAvatarUnlockNotified(int id) {
  // A second call for the same id does nothing, since Notice is then false.
  if (Notice(Save::AvatarUnlockStatusDict, id)) OnAvatarUnlockNotified(id);
}

void ProfileCreationManager::SetFrameUnlockNotified(int id) {
  if (Notice(Save::FrameUnlockStatusDict, id)) OnFrameUnlockNotified(id);
}

bool ProfileCreationManager::AnyAvatarUnlockedButNotNotified() { return HasNew(Save::AvatarUnlockStatusDict); }
bool ProfileCreationManager::AnyFrameUnlockedButNotNotified() { return HasNew(Save::FrameUnlockStatusDict); }

// None: the reward is no portrait or frame, and another has to deal with it. False: it is one, but
// its id is unknown, which is logged. True: it has been unlocked.
std::optional<bool> ProfileCreationManager::TryGive(const RewardData& reward, const DiffInfo& why) {
  if (!IsProfileItem(reward)) return {};
  const std::optional<int> id = IdOf(reward);
  if (!id) {
    AppLog::Error("No such portrait or frame: " + reward.itemID.value_or(""), "OnNonConsumableEarned");
    return false;
  }
  if (reward.Is(NonConsumableItemType::Avatar))
    UnlockAvatar(*id, why);
  else
    UnlockFrame(*id, why);
  return true;
}

void ProfileCreationManager::OnRemoved(const RewardData& reward) {
  if (!IsProfileItem(reward)) return;
  // An id that the configs don't have is passed over without a log entry.
  if (const std::optional<int> id = IdOf(reward)) TakeAway(reward.NonConsumableType(), *id);
}

void ProfileCreationManager::TakeAway(NonConsumableItemType type, int id) {
  using Profile = ProfileSaveData;
  const bool isAvatar = type == NonConsumableItemType::Avatar;
  // Without an entry there is nothing to lock and no signal, but the profile below is still
  // checked.
  if (UnlockStatus* status = (isAvatar ? Save::AvatarUnlockStatusDict : Save::FrameUnlockStatusDict).Find(id)) {
    *status = Absent;
    SaveManager::MarkChanged<Save>();
    if (isAvatar)
      Dispatch<RequestLockAvatarProfileItem>(id);
    else
      Dispatch<RequestLockFrameProfileItem>(id);
  }
  // The player is wearing what was taken, so item 0 takes its place. SaveProfile keeps the name
  // and the other item and sends its usual signals; the one after it tells that the change didn't
  // come from the player's own editing.
  if (isAvatar && id == Profile::playerSpriteId) {
    SaveProfile(0, Profile::playerFrameId, Profile::playerName);
    Dispatch<ProfileAvatarSavedFromOutside>();
  } else if (!isAvatar && id == Profile::playerFrameId) {
    SaveProfile(Profile::playerSpriteId, 0, Profile::playerName);
    Dispatch<ProfileFrameSavedFromOutside>();
  }
}

void ProfileCreationManager::RemoveBrightDataProfileItems() {
  // Goes over all items with this lock type, owned or not, so TakeAway also sends its lock signal
  // for those the player never had.
  for (const auto& [id, config] : AvatarManager::AvatarConfigs())
    if (config.lockInfo.lockType == LockType::BrightData) TakeAway(NonConsumableItemType::Avatar, id);
  for (const auto& [id, config] : AvatarManager::FrameConfigs())
    if (config.lockInfo.lockType == LockType::BrightData) TakeAway(NonConsumableItemType::Frame, id);
}

}  // namespace Game
