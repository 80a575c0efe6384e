/*
 * Builds one item for each panel and lays out the bar from two sources: the scroll value moves the
 * plate continuously, while the selected index changes the items' widths at once. Both use the
 * same unit, so the plate lies exactly under the selected item when the row rests there. The
 * listeners are added after the items exist, and Initialize does its work only once.
 */
#include "menu/navigation_panel.h"

#include "app/localization_helper.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "menu/menu_signals.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(NavigationPanel)

void NavigationPanel::Initialize(const std::vector<NavigationMenuItemMeta>& metas, int startIndex) {
  if (!items.empty()) return;
  for (const NavigationMenuItemMeta& meta : metas) {
    Engine::Object& object = itemTemplate.Build(itemParent.Get());
    object.SetName(Engine::NameOf(meta.panel));
    items.emplace_back(object.Get<NavigationMenuItem>());
    items.back()->Init(meta, Count() - 1);
  }
  // The index becomes a position from 0 to 1: the third of five panels gives 2 / 4 = 0.5. A single
  // panel would divide by zero.
  MoveHighlight(Count() > 1 ? static_cast<float>(startIndex) / static_cast<float>(Count() - 1) : 0);
  SelectedIndexChanged(startIndex);

  Listen<MainMenuScrollValueChangedSignal>(&NavigationPanel::MoveHighlight);
  Listen<MainMenuSelectedIndexChangedSignal>(&NavigationPanel::SelectedIndexChanged);
  Listen<Engine::LocalizationUpdated>([this] { SetItemAnchors(lastSelectedIndex); });
  const auto isItem = [this](int index) { return index >= 0 && index < Count(); };
  Listen<NotifyNavigationItem>([this, isItem](int index, bool notify) {
    if (isItem(index)) items[static_cast<std::size_t>(index)]->SetNotify(notify);
  });
  Listen<HighlightNavigationItem>([this, isItem](int index, bool on) {
    if (isItem(index)) items[static_cast<std::size_t>(index)]->SetHighlight(on);
  });
  Listen<LockNavigationItem>([this, isItem](int index, bool locked) {
    if (isItem(index)) items[static_cast<std::size_t>(index)]->SetLocked(locked);
  });
  // Sent last, so that answers to it find both the items and the listeners.
  Engine::Dispatch<CheckNavigationItemNotifications>();
}

void NavigationPanel::MoveHighlight(float position) {
  // One unit more than there are items, as the selected one takes two. With five items and
  // position 0.5 the plate starts at 4/6 * 0.5 = 1/3 and ends at 2/3, just where SetItemAnchors
  // puts the third item.
  const float unit = 1 / static_cast<float>(Count() + 1);
  const float left = unit * static_cast<float>(Count() - 1) * Game::LocalizationHelper::InReadingOrder(position);
  scrollHighlight->SetAnchors({left, 0}, {left + 2 * unit, 1});
}

void NavigationPanel::Select(int index, bool withAnimation) {
  const float scale = index == Count() / 2 ? middleIconScaleMult : sideIconScaleMult;
  items[static_cast<std::size_t>(index)]->SetSelected(scale, menuItemMoveYPosition, withAnimation);
}

void NavigationPanel::SelectedIndexChanged(int index) {
  if (index < 0 || index >= Count() || index == lastSelectedIndex) return;
  if (lastSelectedIndex >= 0) items[static_cast<std::size_t>(lastSelectedIndex)]->SetDeselected();
  // The first selection has no predecessor and appears without a movement.
  Select(index, lastSelectedIndex >= 0);
  SetItemAnchors(index);
  lastSelectedIndex = index;
}

void NavigationPanel::SetItemAnchors(int selected) {
  const float unit = 1 / static_cast<float>(Count() + 1);
  float x = 0;
  for (int i = 0; i < Count(); ++i) {
    const float width = i == selected ? 2 * unit : unit;
    // From right to left the same widths are laid out from the other edge: the first of five,
    // unselected, goes from 5/6 to 1.
    const float left = Game::LocalizationHelper::IsRTL() ? 1 - x - width : x;
    items[static_cast<std::size_t>(i)]->Self().SetAnchors({left, 0}, {left + width, 1});
    x += width;
  }
}

}  // namespace UI
