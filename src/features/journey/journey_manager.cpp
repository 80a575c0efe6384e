/*
 * Keeps the saved state of the journey in step with the story level and the league, and decides
 * which place is chosen. The start builds the list, repairs the save and then boots the pictures;
 * later, signals for a won level, a league or the menu change the save and tell the content
 * controller what to load or show. A newly reached place waits in the save as the animatable one
 * until it has been shown, and is chosen then. Without a valid list `Available` is false and the
 * handlers return early.
 */
#include "features/journey/journey_manager.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "features/journey/journey_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(JourneyManager)

using Engine::Dispatch;
using Engine::Task;
using Remote = JourneyRemoteConfig;
using Save = JourneySaveData;
using SDK::SaveManager;
using Status = JourneyItemStatus;

namespace {

int StoryLevel() { return static_cast<int>(GlobalSaveData::Level.Amount()); }

/// The tutorial is a level that the queue doesn't have.
int LastStoryLevel() {
  const auto* story = AppManager::GetManager<StoryBasedLevelManager>();
  return story ? story->TotalLevelCount() + 1 : 0;
}

/// Whether it came true in time.
Task<bool> HoldsWithin(std::function<bool()> condition, float seconds) {
  const double end = Engine::Time::UnscaledNow() + seconds;
  // The condition is a parameter, so it lives in the coroutine's frame for the whole wait and the
  // lambda can point to it instead of copying it. It is asked again at the end because the wait
  // also stops at the deadline.
  const auto* holds = &condition;
  co_await Engine::Until([holds, end] { return (*holds)() || Engine::Time::UnscaledNow() >= end; });
  co_return condition();
}

/// Ends with whoever waits for it.
template <class T>
struct Owned {
  Task<T> task;
  ~Owned() { task.Stop(); }
};

}  // namespace

// The start

void JourneyManager::OnCreate() {
  content = Self().Get<JourneyAddressableController>();
  // Not `ProgressEarned`: then the level doesn't count yet.
  Listen<Common::ProgressEarnedGiven>([this](const ProgressSignalMeta& progress) {
    if (progress.progressItemType == ProgressItemType::StoryLevel) OnStoryLevel();
  });
  Listen<SeatLeagueStarted>(&JourneyManager::OnSeatLeagueStarted);
  Listen<SeatLeagueEnded>(&JourneyManager::OnSeatLeagueEnded);
  Listen<Common::DisplayMenu>([this] { StartTask(OnDisplayMenu()); });
}

void JourneyManager::BuildItems() {
  if (!Remote::JourneyAvailable || !defaultsSO) return;
  const auto remote = NullableJsonParser<std::vector<JourneyItemInfoData>>::Parse(Remote::JourneyItemsJson);
  const bool isRemote = remote && !remote->empty();
  // A missing or empty remote list gives way to the defaults in silence, a rejected one with an
  // error. A failed build has emptied the list, so the defaults start from nothing.
  if (isRemote && items.Build(*remote, LastStoryLevel())) return;
  if (isRemote) Engine::Log::Error("[Journey] Places without or with the same name: JourneyItemsJson isn't used");
  if (!items.Build(defaultsSO->items, LastStoryLevel())) Engine::Log::Error("[Journey] There are no places");
}

void JourneyManager::Initialize() {
  BuildItems();
  if (!Available()) return;
  SaveManager::SaveTogether([this] {
    ValidateAndMigrateSaveData();
    // `SelectDefault` reads this index, so it has to be stored before. The selection is also
    // settled before `Boot`.
    Save::Set(Save::currentItemIndex, items.IndexAt(StoryLevel()));
    UnlockEligibleItems();
    if (Save::_currentSelectedItemId.empty()) SelectDefault();
    // A league may have begun or ended while the game was closed.
    if (SeatLeagueSaveData::Status == LeagueStatus::Started)
      OnSeatLeagueStarted();
    else
      OnSeatLeagueEnded();
  });
  content->Boot(*defaultsSO, items);
}

/// A place that the list lacks is passed over and stays the player's: it stands behind the menu again as soon as
/// the list has it.
void JourneyManager::ValidateAndMigrateSaveData() {
  if (!defaultsSO->itemVisualDataDict.Contains(Save::_currentlyAnimatableUnlockedItemId))
    Save::Set(Save::_currentlyAnimatableUnlockedItemId, "");
  const auto& recent = Save::recentSelectedItemIds;
  // The first entry that is known and not locked wins over the saved selection. If none fits and
  // the selected place is unknown, the selection is emptied, and `Initialize` then picks a
  // default.
  const auto last = std::find_if(recent.begin(), recent.end(), [this](const std::string& id) {
    return IsKnown(id) && Save::GetItemStatus(id) != Status::Locked;
  });
  if (last != recent.end())
    SetSelected(*last);
  else if (!IsKnown(Save::_currentSelectedItemId))
    Save::Set(Save::_currentSelectedItemId, "");
}

void JourneyManager::SelectDefault() {
  const int index = Save::currentItemIndex;
  // Below 0 the story is over, and the last place is taken.
  SetSelected(items.All()[static_cast<std::size_t>(index < 0 ? items.Count() - 1 : index)].id);
}

Task<> JourneyManager::WaitForReadinessAsync() {
  if (!Available()) co_return;
  // The scene may end meanwhile.
  const Engine::Ref<JourneyAddressableController> pictures = content;
  co_await pictures->PrimaryReadyTask();
  // Ready means that no fallback stands in for the chosen picture and that a waiting unlock has
  // its picture loaded. If the controller is gone there is nothing to wait for. The outcome isn't
  // used: when the time is up the start goes on anyway.
  const std::function<bool()> isComplete = [pictures] {
    const std::string& unlocked = Save::_currentlyAnimatableUnlockedItemId;
    return !pictures || (!pictures->FallbackUsed() && (unlocked.empty() || pictures->IsLoaded(unlocked)));
  };
  co_await HoldsWithin(isComplete, Remote::JourneyDownloadWaitSeconds);
}

// Places

const JourneyItemData* JourneyManager::CurrentItem() const { return items.At(StoryLevel()); }

void JourneyManager::SetItemStatus(const std::string& id, Status status) {
  Save::itemStatusDict.Set(id, status);
  SaveManager::SaveField(&Save::itemStatusDict);
  Dispatch<JourneyItemStatusChanged>(id, status);
}

void JourneyManager::OnStoryLevel() {
  if (!Available()) return;
  SaveManager::SaveTogether([this] {
    const int index = items.IndexAt(StoryLevel());
    if (index >= 0 && index != Save::currentItemIndex) {
      Save::Set(Save::currentItemIndex, index);
      content->SyncStorage();
    }
    // A copy, because the next call may overwrite the saved id; a change means that a new place
    // was reached and its picture is needed.
    const std::string before = Save::_currentlyAnimatableUnlockedItemId;
    UnlockEligibleItems();
    if (Save::_currentlyAnimatableUnlockedItemId != before) content->PrepareUnlocked(true);
  });
}

// Several places may open at once, but just the last of them is presented: with unlock levels 1,
// 20 and 45, all locked, level 50 unlocks three and makes the third animatable. Places already
// unlocked or selected are passed over, so a repeated call at the same level changes nothing.
void JourneyManager::UnlockEligibleItems() {
  const JourneyItemData* last = nullptr;
  for (const JourneyItemData& item : items.All()) {
    if (Save::GetItemStatus(item.id) != Status::Locked || item.firstLevel > StoryLevel()) continue;
    SetItemStatus(item.id, Status::Unlocked);
    last = &item;
  }
  // The first one is where everybody begins.
  if (last && last->index > 0) SetAnimatable(last->id);
}

void JourneyManager::SetAnimatable(const std::string& id) {
  content->ResetUnlockDispatchGuard();
  Save::Set(Save::_currentlyAnimatableUnlockedItemId, id);
}

void JourneyManager::ConsumeAnimatableUnlock() {
  // Copied, because the field is emptied before the id is used.
  const std::string id = Save::_currentlyAnimatableUnlockedItemId;
  if (id.empty()) return;
  SaveManager::SaveTogether([&] {
    Save::Set(Save::_currentlyAnimatableUnlockedItemId, "");
    SelectItemById(id);
  });
}

// The chosen one

void JourneyManager::CommitSelection(const std::string& id) {
  SaveManager::SaveTogether([&] {
    SetSelected(id);
    Save::AddRecentSelectedItemId(id);
  });
}

void JourneyManager::SetSelected(const std::string& id) {
  const std::string before = Save::_currentSelectedItemId;
  if (id == before) return;
  SaveManager::SaveTogether([&] {
    // A place goes back to unlocked if it is still marked as selected; one that was locked
    // meanwhile stays locked.
    if (Save::GetItemStatus(before) == Status::Selected) SetItemStatus(before, Status::Unlocked);
    SetItemStatus(id, Status::Selected);
    Save::Set(Save::_currentSelectedItemId, id);
  });
  Dispatch<JourneyItemSelected>(id);
}

void JourneyManager::SelectItemById(const std::string& id) {
  if (id.empty() || id == Save::_currentSelectedItemId) return;
  CommitSelection(id);
  if (!content->PrimaryReadyTask().State()) return;  // the start shows what is chosen
  content->ShowSelected();
  content->SyncStorage();
}

Task<bool> JourneyManager::TrySelectItemAsync(std::string id) {
  if (!Available() || Save::GetItemStatus(id) == Status::Locked) co_return false;
  // A chosen place that is shown with a fallback goes on to load, so another call can still bring
  // its own picture.
  if (id == Save::_currentSelectedItemId && !content->FallbackUsed()) co_return true;
  const Owned<JourneyPicture> loading{content->TryLoadItemSprite(id)};
  // A limit of 0 or less is replaced by 3600 seconds, which is practically none.
  const float limit = Remote::SelectLoadTimeoutSeconds;
  const bool inTime = co_await Engine::EndsWithin(loading.task, limit > 0 ? limit : 3600);
  const JourneyPicture picture = inTime ? loading.task.Result().value_or(JourneyPicture()) : JourneyPicture();
  // A league may end during the load and lock its place, so the status is checked again before
  // anything is saved.
  if (!picture || Save::GetItemStatus(id) == Status::Locked) co_return false;
  CommitSelection(id);
  content->SetPrimary(picture);
  content->SyncStorage();
  co_return true;
}

// The league

void JourneyManager::OnSeatLeagueStarted() {
  const std::string league = LeagueItemId();
  // The start calls this as well, so a league place that is no longer locked must be left alone;
  // otherwise a running league would be presented again with each launch.
  if (!Available() || league.empty() || Save::GetItemStatus(league) != Status::Locked) return;
  SaveManager::SaveTogether([&] {
    if (Save::_currentSelectedItemId != league)
      Save::Set(Save::_preLeagueSelectedItemId, Save::_currentSelectedItemId);
    SetItemStatus(league, Status::Unlocked);
    SetAnimatable(league);
  });
  if (content->PrimaryReadyTask().State()) content->PrepareUnlocked(true);
}

void JourneyManager::OnSeatLeagueEnded() {
  const std::string league = LeagueItemId();
  if (!Available() || Save::GetItemStatus(league) == Status::Locked) return;
  SaveManager::SaveTogether([&] {
    if (Save::_currentlyAnimatableUnlockedItemId == league) Save::Set(Save::_currentlyAnimatableUnlockedItemId, "");
    // The resolver reads the id from before the league, so that field is emptied after this call.
    SelectItemById(ResolvePostLeagueSelectionId());
    SetItemStatus(league, Status::Locked);
    Save::Set(Save::_preLeagueSelectedItemId, "");
  });
}

// The league isn't in the list, so if it is chosen now the first lookup fails and the place from
// before it is used. A story place chosen during the league stays. After that come the place of
// the stored index, the highest one that isn't locked, and the first.
std::string JourneyManager::ResolvePostLeagueSelectionId() const {
  for (const std::string& id : {Save::_currentSelectedItemId, Save::_preLeagueSelectedItemId})
    if (items.Find(id)) return id;
  const auto& all = items.All();
  if (Save::currentItemIndex >= 0 && Save::currentItemIndex < items.Count())
    return all[static_cast<std::size_t>(Save::currentItemIndex)].id;
  const auto highest = std::find_if(
      all.rbegin(), all.rend(), [](const auto& item) { return Save::GetItemStatus(item.id) != Status::Locked; });
  return highest == all.rend() ? all.front().id : highest->id;
}

// The menu

Task<> JourneyManager::OnDisplayMenu() {
  if (!Available() || !content->PrimaryReadyTask().IsDone()) co_return;
  content->SyncThumbnails();  // the connection may have come back
  const std::string unlocked = Save::_currentlyAnimatableUnlockedItemId;
  if (content->FallbackUsed()) {
    const bool isBack = co_await content->TrySwapPrimaryToSelectedAsync();
    if (!isBack) content->ShowSelected();
  }
  // A loaded picture can be announced at once; otherwise it is prepared, unless that is already
  // under way.
  if (content->IsLoaded(unlocked))
    content->TryDispatchUnlockSignal(unlocked);
  else if (!content->IsPreparingUnlocked())
    content->PrepareUnlocked(false);
}

bool JourneyManager::IsReadyForPopup() const {
  return Available() && content->AreThumbnailsReady() &&
         content->Storage().IsBgAvailable(Save::_currentSelectedItemId);
}

Task<bool> JourneyManager::TryPlayUnlockInsteadOfPopupAsync() {
  const std::string id = Save::_currentlyAnimatableUnlockedItemId;
  // The swap is tried even if no unlock is waiting, and its result has no part in the answer.
  co_await content->TrySwapPrimaryToSelectedAsync();
  if (id.empty()) co_return false;
  const std::function<bool()> isLoaded = [this, id] { return content->IsLoaded(id); };
  const bool isThere = co_await HoldsWithin(isLoaded, Remote::SelectedLoadTimeoutSeconds);
  if (!isThere) co_return false;
  content->ResetUnlockDispatchGuard();
  content->TryDispatchUnlockSignal(id);
  co_return true;
}

}  // namespace Game
