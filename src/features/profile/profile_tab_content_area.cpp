#include "features/profile/profile_tab_content_area.h"

#include <algorithm>

#include "app/avatar_manager.h"
#include "app/collection_source.h"
#include "app/localization_helper.h"
#include "app/profile_creation_manager.h"
#include "app/profile_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/data/register.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(AvatarProfileTabContentArea)
COMPONENT(FrameProfileTabContentArea)

using Game::AvatarManager;
using Game::LockType;
using Game::ProfileSaveData;
using Save = Game::ProfileCreationSaveData;

namespace {

using Goal = Game::CollectionElementUnlockType;

/// What the album calls the way to them, where that may be open or not.
Goal GoalOf(LockType type) {
  return type == LockType::SeatPass ? Goal::SeatPass : type == LockType::BrightData ? Goal::BrightData : Goal::None;
}

}  // namespace

bool AProfileTabContentArea::IsShownLocked(LockType type) const {
  return type == LockType::Store || type == LockType::Christmas ||
         (type == LockType::BrightData && Game::ICollectionSource::Find(Goal::BrightData));
}

Engine::Object* AProfileTabContentArea::ContentParent() const { return list->Content(); }

void AProfileTabContentArea::Initialize() {
  CreateItems();
  SortItems();
  SetPlayerItem();
  Listen<Common::RequestProfilePopupSort>(&AProfileTabContentArea::SortItems);
}

template <class Configs, class StatusDict>
void AProfileTabContentArea::CreateItems(const Configs& configs, const StatusDict& owned) {
  for (const auto& [id, config] : configs) {
    const Game::UnlockStatus status = config.isLocked ? owned.Get(id) : Game::UnlockStatus{true, true};
    if (status.unlocked)
      CreateItem(id, status.IsNew() ? Status::Unlocked : Status::Unselected);
    else if (IsShownLocked(config.lockInfo.lockType))
      CreateItem(id, Status::Locked);
  }
}

void AProfileTabContentArea::AddItem(AProfileTabContentItem& added) {
  items.emplace_back(added);
  Listen(added.ItemClicked, &AProfileTabContentArea::OnItemClicked);
}

void AProfileTabContentArea::OnItemClicked(int id) {
  if (GetItem(id)->GetStatus() != Status::Locked) return SetSelectedItem(id);
  const LockType lock = ConfigOf(id).lockInfo.lockType;
  if (const auto offer = Game::ICollectionSource::FindOffer(GoalOf(lock)))
    OpenScreen(*offer);
  else
    Engine::Dispatch<Common::RequestInfoDialog>(Game::LocalizationHelper::GetProfileLockMessage(lock));
}

void AProfileTabContentArea::Show() {
  Self().SetActive(true);
  ResetScroll();
}

void AProfileTabContentArea::UnlockOrCreateItem(int id) {
  if (auto* known = GetItem(id)) return known->SetStatus(Status::Unlocked);
  CreateItem(id, Status::Unlocked);
  SortItems();
}

AProfileTabContentItem* AProfileTabContentArea::GetItem(int id) const {
  const auto found = std::find_if(items.begin(), items.end(), [id](const auto& i) { return i->Id() == id; });
  return found == items.end() ? nullptr : found->Get();
}

void AProfileTabContentArea::SetSelectedItem(int id) {
  auto* chosen = GetItem(id);
  if (!chosen || chosen->GetStatus() == Status::Locked) return;
  const bool isNew = chosen->GetStatus() == Status::Unlocked;
  if (selectedItem && selectedItem != chosen) selectedItem->SetStatus(Status::Unselected);
  selectedItem = chosen;
  chosen->SetStatus(Status::Selected);
  if (isNew) ItemUnlockNotified(id);
  ItemSelected(id);
}

void AProfileTabContentArea::SetPlayerItem() {
  playerItem = GetItem(SavedId());
  if (!playerItem) playerItem = GetItem(0);
}

void AProfileTabContentArea::SetPlayerItemAsSelected() {
  if (!playerItem) SetPlayerItem();
  if (playerItem) SetSelectedItem(playerItem->Id());
}

void AProfileTabContentArea::OnSavedFromOutside() {
  SetPlayerItem();
  SetPlayerItemAsSelected();
}

void AProfileTabContentArea::OnRequestLock(int id) {
  auto* lost = GetItem(id);
  if (!lost) return;
  lost->Lock();
  if (selectedItem == lost) SetPlayerItemAsSelected();
}

void AProfileTabContentArea::SortItems() {
  std::stable_sort(items.begin(), items.end(),
                   [](const auto& a, const auto& b) { return a->RenderOrder() < b->RenderOrder(); });
  for (int place = 0; const auto& sorted : items) sorted->Self().SetSiblingIndex(place++);
}

void AProfileTabContentArea::ResetScroll() {
  Engine::RebuildLayout(Self());
  if (playerItem) list->ScrollTo(playerItem->Self());
}

// Portraits

void AvatarProfileTabContentArea::OnAttach() {
  Listen<Common::ProfileAvatarSavedFromOutside>(&AvatarProfileTabContentArea::OnSavedFromOutside);
  Listen<Common::RequestLockAvatarProfileItem>(&AvatarProfileTabContentArea::OnRequestLock);
}

void AvatarProfileTabContentArea::CreateItems() {
  AProfileTabContentArea::CreateItems(AvatarManager::AvatarConfigs(), Save::AvatarUnlockStatusDict);
}

void AvatarProfileTabContentArea::CreateItem(int id, Status status) {
  auto* made = ItemTemplate().Build<ProfileAvatarContentItem>(ContentParent());
  made->Self().SetName("Avatar " + std::to_string(id));
  made->SetUp(id, AvatarManager::GetAvatarConfig(id), status);
  AddItem(*made);
}

const Game::ProfileConfig& AvatarProfileTabContentArea::ConfigOf(int id) const {
  return AvatarManager::GetAvatarConfig(id);
}

int AvatarProfileTabContentArea::SavedId() const { return ProfileSaveData::playerSpriteId; }

// Frames

void FrameProfileTabContentArea::OnAttach() {
  Listen<Common::ProfileFrameSavedFromOutside>(&FrameProfileTabContentArea::OnSavedFromOutside);
  Listen<Common::RequestLockFrameProfileItem>(&FrameProfileTabContentArea::OnRequestLock);
}

void FrameProfileTabContentArea::CreateItems() {
  AProfileTabContentArea::CreateItems(AvatarManager::FrameConfigs(), Save::FrameUnlockStatusDict);
}

void FrameProfileTabContentArea::CreateItem(int id, Status status) {
  auto* made = ItemTemplate().Build<ProfileFrameContentItem>(ContentParent());
  made->Self().SetName("Frame " + std::to_string(id));
  made->SetUp(id, AvatarManager::GetFrameConfig(id), status);
  AddItem(*made);
}

const Game::ProfileConfig& FrameProfileTabContentArea::ConfigOf(int id) const {
  return AvatarManager::GetFrameConfig(id);
}

bool FrameProfileTabContentArea::IsShownLocked(LockType type) const {
  return AProfileTabContentArea::IsShownLocked(type) ||
         (type == LockType::SeatPass && Game::ICollectionSource::Find(Goal::SeatPass));
}

int FrameProfileTabContentArea::SavedId() const { return ProfileSaveData::playerFrameId; }

}  // namespace UI
