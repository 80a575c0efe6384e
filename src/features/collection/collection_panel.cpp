/*
 * Builds the album panel once from the manager's unlock configs and then keeps it up to date. Each
 * tab, pictures or frames, has its own container, filled section by section when the remote config
 * is there. Switching tabs points `current` at one container, rebuilds the row of section buttons
 * for it and refreshes the progress. Signals about progress, tasks and requested tabs come in
 * through listeners set in OnCreate, and until the build is done the methods that need `current`
 * return early.
 */
#include "features/collection/collection_panel.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/collection/collection_manager.h"
#include "features/collection/collection_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/custom_toggle.h"

namespace UI {

COMPONENT(SectionButton)
COMPONENT(CollectionPanel)

namespace {

const MenuTurn reward(ScreenId::CollectionRewardPopup, MenuProcessPriority::CollectionReward);
// Lives outside the panel, so it answers a request whether or not a panel exists. In app states
// other than Menu it does nothing. The panel has its own listener for the same signal, which picks
// the tab.
const Answers<Game::CollectionPanelRequested> requested([] {
  if (Game::AppManager::CurrentAppState() == Game::AppState::Menu)
    Engine::Dispatch<Common::NavigateAfterTopPanelClicked>(4, nullptr);
});

}  // namespace

using Engine::Dispatch;
using Game::CollectionManager;
using Game::CollectionSectionType;
using Game::NonConsumableItemType;

namespace {

// The order here becomes the order of the sections and of their buttons, and the first section
// that has items is the one selected when a tab is shown. A section type that isn't listed gets no
// place in the panel.
constexpr CollectionSectionType Sections[] = {CollectionSectionType::Level, CollectionSectionType::Serie,
                                              CollectionSectionType::Store, CollectionSectionType::Task};

// Gives one item for each goal, not for each config: a config with two avatar goals and one frame
// goal adds two items to the avatar tab and one to the frame tab. The result is empty when nothing
// fits, and the caller then leaves the section out.
std::vector<CollectionUIItemData> Collect(const CollectionManager& manager, CollectionSectionType section,
                                          NonConsumableItemType rewardType) {
  std::vector<CollectionUIItemData> found;
  for (const auto& config : manager.UnlockConfigs()) {
    if (!manager.IsCollectionAvailable(config.unlockType)) continue;
    if (Game::CollectionVisualConfig::Get().GetUnlockTypeVisualData(config.unlockType).sectionType != section)
      continue;
    // The progress stored here is a snapshot from the time of the build; UpdateProgress asks the
    // manager again later.
    for (const auto& reward : CollectionManager::KnownGoals(config))
      if (reward.rewardType == rewardType)
        found.push_back({config.unlockType, reward, manager.GetProgress(config.unlockType, reward)});
  }
  return found;
}

}  // namespace

// The type is stored first because the icon and the term are both looked up by it. If its name is
// "Store", the term is "Album/Section/Store". Both labels get it, since each belongs to a
// different look of the button.
void SectionButton::Init(CollectionSectionType newType) {
  type = newType;
  icon->SetSprite(Game::CollectionVisualConfig::Get().GetConfig(type).icon);
  const std::string term = "Album/Section/" + std::string(Engine::NameOf(type));
  selectedText->SetTerm(term);
  deselectedText->SetTerm(term);
}

void SectionButton::SetSelected(bool isSelected) {
  selectedContentArea->SetActive(isSelected);
  deselectedContentArea->SetActive(!isSelected);
}

void CollectionPanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  const auto listenToTab = [this](CustomToggle& tab, bool isAvatar) {
    // The bool that comes with the change is ignored: each toggle selects its own tab, whatever
    // its new value.
    Listen(tab.Changed, [this, isAvatar](bool) {
      SetTabSelected(isAvatar);
      Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), isAvatar ? "avatar_button" : "frame_button");
    });
  };
  listenToTab(*avatarProfileTabToggle, true);
  listenToTab(*frameProfileTabToggle, false);
  // Scrolling comes back through SelectSection, which repaints the buttons and doesn't scroll, so
  // the two can't set each other off in a circle.
  for (auto* container : {avatarCollectionContainer.Get(), frameCollectionContainer.Get()})
    Listen(container->SectionChanged, &CollectionPanel::SelectSection);
  Listen<Common::RemoteConfigFetched>(&CollectionPanel::InitializeCollectionContainers);
  Listen<Game::CollectionElementProgressUpdated>([this] { UpdateProgress(); });
  Listen<Game::RequestUpdateCollectionPanel>([this] { UpdateProgress(); });
  Listen<Game::CollectionTaskUnlocked>([this] {
    avatarCollectionContainer->ChangeTaskForeshadow(false);
    frameCollectionContainer->ChangeTaskForeshadow(false);
  });
  // The wish is kept in a flag because the panel may be closed when it arrives. For a closed
  // panel, a Frame request sets it to true, and the next opening takes it, shows the frames and
  // resets it, so that the opening after that starts with the pictures again. An open panel takes
  // it at once.
  Listen<Game::CollectionPanelRequested>([this](Game::CollectionTabType tab) {
    isFrameTabWanted = tab == Game::CollectionTabType::Frame;
    if (IsCanvasEnabled()) SetTabSelected(!std::exchange(isFrameTabWanted, false));
  });
  // The config may have come before this panel was created, and then the listener above would have
  // missed it.
  if (Game::AppManager::IsRemoteConfigFetched()) InitializeCollectionContainers();
}

void CollectionPanel::InitializeCollectionContainers() {
  const auto* manager = Game::AppManager::GetManager<CollectionManager>();
  // The manager is checked before the flag is set, so a call without a manager leaves the panel
  // unbuilt and a later one can still build it. After a build, further config signals end here and
  // add no second set of sections.
  if (!manager || std::exchange(isBuilt, true)) return;
  const auto fill = [&](CollectionContainer& container, NonConsumableItemType type) {
    for (const SectionType section : Sections)
      if (const auto items = Collect(*manager, section, type); !items.empty()) container.AddSection(section, items);
    container.ChangeTaskForeshadow(!CollectionManager::IsTaskUnlocked());
  };
  fill(*avatarCollectionContainer, NonConsumableItemType::Avatar);
  fill(*frameCollectionContainer, NonConsumableItemType::Frame);
  // Must come after isBuilt is set, as SetTabSelected returns early without it. This is also where
  // `current` gets its first value.
  SetTabSelected(true);
}

void CollectionPanel::OnChangeCanvasStateChanged(bool drawn, const OpeningParameters&) {
  // Stops the pending report on closing as well as on a new opening: a visit that ends after one
  // second is not reported, one of two seconds is.
  visit.Stop();
  if (!drawn) return;
  visit = StartRoutine(TellVisit());
  // It is opened at its first page, unless somebody leads to another one.
  SetTabSelected(!std::exchange(isFrameTabWanted, false));
}

Engine::Task<> CollectionPanel::TellVisit() {
  // Who only passes by hasn't opened it.
  co_await Engine::Seconds(1.5f);
  Game::TallybirdEventHelper::SendScreenEvent(Engine::NameOf(GetScreenId()), Game::ScreenActionType::open);
}

// Refreshes both containers, so the hidden tab is up to date too, while the counter below is about
// the current one.
void CollectionPanel::UpdateProgress() {
  auto* manager = Game::AppManager::GetManager<CollectionManager>();
  if (!manager || !isBuilt) return;
  for (auto* container : {avatarCollectionContainer.Get(), frameCollectionContainer.Get()})
    for (const auto& section : container->Sections())
      for (const auto& item : section->Items()) {
        const CollectionUIItemData& shown = item->Data();
        item->SetProgress(manager->GetProgress(shown.unlockType, shown.rewardConfig));
        // Goals whose turn comes later are hidden rather than left out of the build, so they can
        // appear without building the panel again.
        item->Self().SetActive(manager->IsGoalShown(shown.unlockType, shown.rewardConfig));
      }
  // Three collected out of twenty reads "3/20".
  collectionProgressText->SetText(std::to_string(current->GetCollectedCollectionCount()) + "/" +
                                  std::to_string(current->GetTotalCollectionCount()));
}

// Tabs and sections

void CollectionPanel::SetTabSelected(bool isAvatar) {
  if (!isBuilt) return;
  avatarProfileTabToggle->SetOnSilently(isAvatar);
  frameProfileTabToggle->SetOnSilently(!isAvatar);
  avatarCollectionContainer->Self().SetActive(isAvatar);
  frameCollectionContainer->Self().SetActive(!isAvatar);
  // Has to be set before the two calls below, which both read it.
  current = isAvatar ? avatarCollectionContainer : frameCollectionContainer;
  ShowSectionButtons();
  UpdateProgress();
}

void CollectionPanel::ShowSectionButtons() {
  // The old objects are destroyed before the list is cleared, as the list is the way to reach
  // them. Clearing it keeps SelectSection from touching buttons that are gone.
  for (const auto& button : sectionButtons) button->Self().Destroy();
  sectionButtons.clear();
  for (const auto& section : current->Sections()) {
    auto* made = sectionButton.Build<SectionButton>(sectionButtonRow.Get());
    const SectionType type = section->SectionType();
    made->Self().SetName(std::string(Engine::NameOf(type)) + "Button");
    made->Init(type);
    // The type is captured by value because the local variable ends with this pass of the loop,
    // long before a click.
    Listen(made->Button().Clicked, [this, type] { OnSectionButtonClicked(type); });
    sectionButtons.emplace_back(made);
  }
  // A tab without sections has no first button, and front() on an empty vector is undefined.
  if (sectionButtons.empty()) return;
  SelectSection(sectionButtons.front()->SectionType());
  current->ScrollToCollectionSection(sectionButtons.front()->SectionType(), true);
}

// A type that has no button in the row leaves all of them deselected.
void CollectionPanel::SelectSection(SectionType type) {
  for (const auto& button : sectionButtons) button->SetSelected(button->SectionType() == type);
}

void CollectionPanel::OnSectionButtonClicked(SectionType type) {
  SelectSection(type);
  current->ScrollToCollectionSection(type, false);
  // The tab is part of the reported name, so the same section can be told apart in both:
  // "Avatar_Level_button" and "Frame_Level_button".
  const bool isAvatar = current == avatarCollectionContainer;
  Dispatch<Common::ClickAnalyticsSignal>(
      GetScreenId(), std::string(isAvatar ? "Avatar_" : "Frame_") + std::string(Engine::NameOf(type)) + "_button");
}

}  // namespace UI
