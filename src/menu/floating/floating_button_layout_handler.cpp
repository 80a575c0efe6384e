/*
 * Holds the registered buttons with their providers, ranks them and decides which are seen. The
 * priority map turns the configured lists into ranks, and the layout handler goes through a side
 * in that order and hands out places up to the side's limit. RefreshSide settles a whole side,
 * while TryPromoteNextCandidate fills a single free place and leaves the others alone. Free places
 * aren't stored but counted from the buttons' display states, so those states must be up to date
 * before each count.
 */
#include "menu/floating/floating_button_layout_handler.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "engine/core/log.h"
#include "engine/data/enum_type.h"
#include "engine/data/json.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

REMOTE_CLASS(FloatingButtonForShadowingRemoteConfig)
REMOTE_CLASS(FloatingButtonsRemoteConfig)

using Side = FloatingButtonSide;
using State = FloatingButtonDisplayState;
using Type = FloatingButtonType;

namespace {

struct Orders {
  // The names match the keys of the configured JSON and have to change together with them.
  std::vector<std::string> Left, Right;
  BOOST_DESCRIBE_CLASS(Orders, (), (Left, Right), (), ())
};

std::vector<Type> ParseList(const std::vector<std::string>& names) {
  std::vector<Type> types;
  // Unknown names are dropped and the rest close up: in a list of one known, one unknown and one
  // known name, the last gets rank 1.
  for (const std::string& name : names)
    if (const auto known = Engine::EnumNamedIgnoringCase<Type>(name)) types.push_back(*known);
  return types;
}

}  // namespace

// Who there is

FloatingButtonRegistry::Entry* FloatingButtonRegistry::Register(CustomFloatingButton& button) {
  auto provider = button.MakeDataProvider();
  const Type type = provider->ButtonType();
  // The first button of a type wins; a later one is hidden and gets no answers to its taps.
  if (Find(type)) {
    Engine::Log::Warning("[FloatingButtonRegistry] Button '" + std::string(NameOf(type)) +
                         "' is already registered. Skipping.");
    button.SetVisible(false);
    return nullptr;
  }
  AnswerTaps(button, type);
  return &entries.emplace_back(Entry{type, Engine::Ref<CustomFloatingButton>(button), std::move(provider)});
}

void FloatingButtonRegistry::AnswerTaps(CustomFloatingButton& button, Type type) {
  // The provider is looked up at each tap, so a tap after the entry was removed does nothing.
  Listen(button.OnTapped, [this, type](const std::function<void()>& click) {
    if (const auto* tapped = Find(type)) tapped->provider->OnButtonClicked(click);
  });
  Listen(button.OnLockedTapped, [this, type] {
    const auto* tapped = Find(type);
    if (!tapped) return;
    const std::string level = std::to_string(tapped->provider->GetUnlockLevel());
    Engine::Dispatch<Common::RequestInfoDialog>(
        Engine::Localise(tapped->provider->LockedMessage(), {{"0", level}}));
  });
}

FloatingButtonRegistry::Entry* FloatingButtonRegistry::Find(Type type) {
  const auto found = std::find_if(entries.begin(), entries.end(), [&](const Entry& e) { return e.type == type; });
  // An entry whose button is gone counts as not found, so callers may use the button of a found
  // entry directly.
  return found == entries.end() || !found->button ? nullptr : &*found;
}

bool FloatingButtonRegistry::Unregister(const CustomFloatingButton& button) {
  // False for a button that was never entered, such as a duplicate turned away by Register.
  return std::erase_if(entries, [&](const Entry& entry) { return entry.button == &button; }) > 0;
}

std::vector<FloatingButtonRegistry::ForeShadowData> FloatingButtonRegistry::ComingSoon() const {
  using Soon = FloatingButtonForShadowingRemoteConfig;
  std::vector<ForeShadowData> found;
  const int level = Game::GlobalSaveData::Level.Amount();
  if (!Soon::FloatingForeshadowingActive || level < Soon::FloatingForeshadowingActiveLevel) return found;
  for (const Entry& entry : entries) {
    if (!entry.button || !entry.button->CanForShadow() || entry.button->DisplayState() == State::Visible) continue;
    const int unlockLevel = entry.provider->GetUnlockLevel();
    // At level 30 with a difference of 21, unlock levels 31 to 51 pass, while 30 and 52 don't. A
    // provider without a level gives 0 or less and drops out here too.
    if (unlockLevel > level && unlockLevel - level <= Soon::FloatingForeshadowingMaxDifference &&
        entry.provider->WillBeThere())
      found.push_back({entry.button.Get(), unlockLevel});
  }
  // Nearest unlock first; equal levels keep the order of registration.
  std::stable_sort(found.begin(), found.end(),
                   [](const ForeShadowData& a, const ForeShadowData& b) { return a.unlockLevel < b.unlockLevel; });
  return found;
}

void FloatingButtonPriorityMap::SetOrderFromJson(std::string_view json) {
  Orders orders;
  // Text that can't be read empties both orders, so nothing half read is used and each type
  // becomes `Unlisted`.
  if (!Engine::FromJsonText(json, orders)) orders = {};
  leftOrder = ParseList(orders.Left);
  rightOrder = ParseList(orders.Right);
}

int FloatingButtonPriorityMap::GetOrder(Type type, Side side) const {
  const auto& order = side == Side::Left ? leftOrder : rightOrder;
  const auto found = std::find(order.begin(), order.end(), type);
  return found == order.end() ? Unlisted : static_cast<int>(found - order.begin());
}

// Where they stand

void FloatingButtonLayoutHandler::ApplySideAssignments(Engine::Object& left, Engine::Object& right) {
  for (Entry& entry : registry.Entries())
    for (const Side side : {Side::Left, Side::Right}) {
      // Left is tried first and the loop ends at the first match, so a type allowed on both sides
      // goes left. One allowed on neither stays where it was found.
      if (!entry.button || !priorities.IsAllowed(entry.type, side)) continue;
      entry.button->SetSide(side);
      Engine::Object& column = side == Side::Left ? left : right;
      if (entry.button->Self().Parent() != &column) entry.button->Self().SetParent(&column);
      break;
    }
}

std::vector<FloatingButtonRegistry::Entry*> FloatingButtonLayoutHandler::ByPriority(Side side) {
  std::vector<Entry*> found;
  for (Entry& entry : registry.Entries())
    if (entry.button && entry.button->Side() == side) found.push_back(&entry);
  // Buttons of equal rank, such as several unlisted ones, keep the order of registration and don't
  // swap places between refreshes.
  std::stable_sort(found.begin(), found.end(), [&](const Entry* a, const Entry* b) {
    return priorities.GetOrder(a->type, side) < priorities.GetOrder(b->type, side);
  });
  return found;
}

std::optional<FloatingButtonData> FloatingButtonLayoutHandler::Evaluate(const Entry& entry) {
  // Asked first, so a provider isn't made to describe a feature that isn't there.
  if (!entry.provider->CheckCanShow()) return {};
  FloatingButtonData data = entry.provider->EvaluateFloatingData();
  if (!data.IsAvailable) return {};
  return data;
}

void FloatingButtonLayoutHandler::UpdateVisibility(CustomFloatingButton& button, bool visible) {
  if (visible && button.DisplayState() == State::Foreshadow) button.ResetForeshadow();
  // Set only on a change, so a refresh doesn't show a visible button again. `None` differs from
  // both targets, so the first layout always sets a state.
  if (button.DisplayState() != (visible ? State::Visible : State::Hidden)) button.SetVisible(visible);
}

void FloatingButtonLayoutHandler::RefreshSide(Side side) {
  int room = side == Side::Left ? FloatingButtonsRemoteConfig::LeftMaxVisible
                                : FloatingButtonsRemoteConfig::RightMaxVisible;
  for (Entry* entry : ByPriority(side)) {
    const auto data = Evaluate(*entry);
    // A button without data takes no place: with room for two and the second of four having none,
    // the first and third are shown. The loop runs on after the room is gone, to hide the rest.
    const bool isShown = data && room > 0;
    UpdateVisibility(*entry->button, isShown);
    if (!isShown) continue;
    entry->button->UpdateView(*data);
    --room;
  }
}

void FloatingButtonLayoutHandler::TryPromoteNextCandidate(Side side) {
  if (GetRemainingSlots(side) <= 0) return;
  for (Entry* entry : ByPriority(side)) {
    // Only the best ranked button that isn't visible and has data moves up. It may be an announced
    // one, whose announcement UpdateVisibility withdraws.
    if (entry->button->DisplayState() == State::Visible) continue;
    const auto data = Evaluate(*entry);
    if (!data) continue;
    UpdateVisibility(*entry->button, true);
    entry->button->UpdateView(*data);
    return;
  }
}

int FloatingButtonLayoutHandler::GetRemainingSlots(Side side) const {
  const int most = side == Side::Left ? FloatingButtonsRemoteConfig::LeftMaxVisible
                                      : FloatingButtonsRemoteConfig::RightMaxVisible;
  // Announced buttons don't count as taken. The result is negative when the limit was lowered
  // below what is shown, 4 - 6 = -2, so callers must test for less than one and not for zero.
  return most - static_cast<int>(
                    std::count_if(registry.Entries().begin(), registry.Entries().end(), [&](const Entry& entry) {
                      return entry.button && entry.button->Side() == side &&
                             entry.button->DisplayState() == State::Visible;
                    }));
}

}  // namespace UI
