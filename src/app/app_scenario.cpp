/*
 * Registers the words and values a scenario can use and the entries of the debug panel, mostly at
 * file level, so they exist without anybody calling this code. Both ways share the same helpers:
 * names are looked up regardless of case, and Give hands out consumables. A word reports trouble
 * by throwing ScenarioFailure, while the buttons of the panel ignore the result. Some words go
 * through the normal rewards and payments; `set` writes an amount directly.
 */
#include <cstdlib>

#include "app/analytics/event_log.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/localization_system.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/version.h"
#include "engine/core/clock.h"
#include "engine/data/enum_type.h"
#include "engine/data/text_parts.h"
#include "engine/graphics/window.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "sdk/core/user_utils.h"
#include "sdk/core/utils.h"

// What a scenario and the debug panel give the player, and how they look at what there is.

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;
using Engine::EnumNamedIgnoringCase;
using Engine::ScenarioLine;

/// "gold", "level", "badge"
ItemBase* FindItem(std::string_view name) {
  // Consumables are tried first, then the level, then progress items, so a name that fits two of
  // them means the earlier one. An unknown name gives null, which callers must check.
  if (const auto type = EnumNamedIgnoringCase<ConsumableItemType>(name)) return GetConsumableItem(*type);
  if (Engine::SameIgnoringCase(name, "level")) return &GlobalSaveData::Level;
  if (const auto type = EnumNamedIgnoringCase<ProgressItemType>(name)) return GetProgressItem(*type);
  return nullptr;
}

// Stricter than FindItem: only consumables count, and an unknown name ends in a failure instead of
// null.
ConsumableItemType ReadItem(const std::string& name) {
  if (const auto type = EnumNamedIgnoringCase<ConsumableItemType>(name)) return *type;
  throw Engine::ScenarioFailure("the player can't own \"" + name + "\"");
}

bool Give(ConsumableItemType type, int amount, CountType count) {
  // The empty DiffInfo means that no reason is named for what is given.
  const bool given = GiveReward(ConsumableRewardData(type, amount, count), DiffInfo());
  Engine::Dispatch<InstantRunRewards>();
  return given;
}

SCENARIO_WORD(give, "ITEM AMOUNT [minutes]", "Gives the player some of it, or so many minutes of it without end.") {
  // The word itself is line[0], so a fourth part means a third argument. Its text isn't looked at:
  // `give health 30 minutes` has four parts and gives 30 as a duration, `give health 30` gives an
  // amount.
  const CountType count = line.size() > 3 ? CountType::Infinite : CountType::Amount;
  // atoi turns a text that isn't a number into 0, and Give decides what becomes of that.
  if (!Give(ReadItem(line[1]), std::atoi(line[2].c_str()), count))
    throw Engine::ScenarioFailure("nothing was given");
}

SCENARIO_WORD(language, "CODE", "Changes the game's language.") {
  if (!LocalizationSystem::SetLanguage(line[1])) throw Engine::ScenarioFailure("the game doesn't speak " + line[1]);
}

// The choices behind the panel's fields. They live as long as the program, and the button below
// reads them when it is pressed.
ConsumableItemType itemToAdd = ConsumableItemType::Gold;
int amountToAdd = 1;
CountType countToAdd = CountType::Amount;
const DebugValue itemType("4-Consumable", "ConsumableItemType", itemToAdd);
const DebugValue itemAmount("4-Consumable", "ConsumableItemAmount", amountToAdd, {.min = 1});
const DebugValue amountType("4-Consumable", "ConsumableAmountType", countToAdd);
const DebugAction addConsumable("4-Consumable", "AddConsumable", [] { Give(itemToAdd, amountToAdd, countToAdd); });
const DebugAction addGold("4-Consumable", "AddGold",
                          [] { Give(ConsumableItemType::Gold, 350, CountType::Amount); });

void RemoveAll(ConsumableItemType type) {
  ConsumableItem* item = GetConsumableItem(type);
  // Nothing is paid when the amount is zero or less. The result is dropped on purpose, since the
  // panel has nowhere to show it.
  if (item->Amount() > 0) (void)Pay(type, static_cast<int>(item->Amount()), DiffInfo());
}
const DebugAction removeGold("4-Consumable", "RemoveAllGold", [] { RemoveAll(ConsumableItemType::Gold); });
const DebugAction removeSkipIts("4-Consumable", "ClearAllSkipIts", [] { RemoveAll(ConsumableItemType::SkipIt); });
// Time without end is kept apart from the amount, so RemoveAll wouldn't end it.
const DebugAction endTimedHealth("4-Consumable", "RemoveTimedHealth",
                                 [] { GlobalSaveData::Health.ConsumeAllInfiniteDuration(); });

SCENARIO_WORD(reward, "ITEM AMOUNT [ITEM AMOUNT ...]",
              "Gives it with the popup of a reward: `reward gold 100 skipit 3`.") {
  const DiffInfo why{DiffReason::chapter, DiffReasonAction::chapter_reward_claim, {}, {}};
  RewardSignalMetas rewards;
  // Takes the parts in pairs. `reward gold 100 skipit 3` has five parts, so i is 1 and then 3; at
  // 5 it stops. A last item without an amount is passed over.
  for (std::size_t i = 1; i + 1 < line.size(); i += 2)
    rewards.emplace_back(ConsumableRewardData(ReadItem(line[i]), std::atoi(line[i + 1].c_str())));
  Engine::Dispatch<RewardGiven>("Common/WelcomeBack", GiveRewards(rewards, why, false), why);
}

SCENARIO_WORD(balance, "ITEM [ITEM ...]",
              "Fails unless what the player owns is all that was told of it since the first start.") {
  // The first item that doesn't match throws, so the items after it aren't compared.
  for (std::size_t i = 1; i < line.size(); ++i) {
    const ConsumableItemType type = ReadItem(line[i]);
    const std::int64_t owned = GetConsumableItem(type)->Amount();
    // Analytics write item names in snake case: SkipIt is summed under `diff/item_id=skip_it`.
    const std::int64_t told = EventLog::Sum("diff/item_id=" + SDK::Utils::ToSnakeCase(NameOf(type)), "item_amount");
    if (owned != told)
      throw Engine::ScenarioFailure(line[i] + ": " + std::to_string(owned) + " owned, " + std::to_string(told) +
                                    " told");
  }
}

SCENARIO_WORD(set, "ITEM AMOUNT", "Changes an amount without a word to anybody: `set level 40`.") {
  ItemBase* item = FindItem(line[1]);
  if (!item) throw Engine::ScenarioFailure("nothing is counted as \"" + line[1] + "\"");
  // No reward and no payment, so nothing enters the sum that `balance` compares. Using `set` on a
  // consumable can therefore make a later `balance` of it fail.
  item->SetAmount(std::atoll(line[2].c_str()));
}

ProgressItemType progressToAdd = ProgressItemType::Badge;
int progressAmountToAdd = 1;
const DebugValue progressType("5-Progressive Items", "ProgressItemType", progressToAdd);
// Unlike the amount of a consumable, this one is given no minimum.
const DebugValue progressAmount("5-Progressive Items", "ProgressAmount", progressAmountToAdd);
// Changes no amount itself: it only sends the two signals, with the same progress and the reason
// of a won level, and leaves the rest to their listeners.
const DebugAction addProgress("5-Progressive Items", "SetProgressiveForPlayer", [] {
  const ProgressSignalMeta progress{progressToAdd, progressAmountToAdd};
  const DiffInfo why{DiffReason::level_end, DiffReasonAction::level_end_success, {}, {}};
  Engine::Dispatch<ProgressEarned>(progress, why);
  Engine::Dispatch<ProgressEarnedFromSR>(progress, why);
});

// A function instead of a value, so the panel can ask for the present id, also after the button
// below has reset it.
const DebugValue userId("0-Admin Panel", "UserId", [] { return SDK::UserUtils::UserId(); });
const DebugValue version("0-Admin Panel", "AppVersion", [] { return std::string(AppVersion); });
const DebugAction resetUserId("1-Dev Tools", "ResetUserIdAndPassword",
                              [] { SDK::UserUtils::ResetUserIdAndPassword(); });
const DebugAction quitApp("1-Dev Tools", "QuitApp", [] { Engine::Window::Quit(); });

// From the first touch on the clock is the game's own, until the game ends.
void ShiftClock(Engine::TimeSpan by) { Engine::Clock::Set(Engine::Clock::UtcNow() + by); }
const DebugValue day("Time", "Day", [] { return Engine::Clock::Now().Format("ddd yyyy-MM-dd"); });
const DebugValue timeOfDay("Time", "TimeOfDay", [] { return Engine::Clock::Now().Format("HH:mm:ss"); });
// Each step starts from the clock as it stands, so steps add up: 7 days twice and then 1 hour make
// 14 days and 1 hour.
const DebugAction nextMonth("Time", "30DaysLater", [] { ShiftClock(Engine::TimeSpan::Days(30)); });
const DebugAction nextWeek("Time", "7DaysLater", [] { ShiftClock(Engine::TimeSpan::Days(7)); });
const DebugAction nextDay("Time", "1DayLater", [] { ShiftClock(Engine::TimeSpan::Days(1)); });
const DebugAction nextHour("Time", "1HourLater", [] { ShiftClock(Engine::TimeSpan::Hours(1)); });
const DebugAction nextMinute("Time", "1MinuteLater", [] { ShiftClock(Engine::TimeSpan::Minutes(1)); });
// The way back: it drops the steps taken so far, however many there were.
const DebugAction deviceTime("Time", "BackToTheDevicesTime", [] { Engine::Clock::UseDeviceTime(); });

SCENARIO_VALUE("ITEM", "How much the player has of it: gold, health, hintbooster, level, badge, …") {
  // Uses the same lookup as `set`, so what one can change the other can read. An unknown name has
  // no value, which is different from an amount of 0.
  const ItemBase* item = FindItem(name);
  if (!item) return {};
  return std::to_string(item->Amount());
}

SCENARIO_VALUE("state", "Loading, Menu or Gameplay.") {
  // Without an AppManager this is the name of AppState::None.
  return std::string(Engine::NameOf(AppManager::CurrentAppState()));
}

SCENARIO_VALUE("event:NAME", "How often analytics were told of it: `expect event:click/button_name=play 1`.") {
  // The name has the form that `balance` uses for its sums: the event, a slash, then field=value.
  return std::to_string(EventLog::Count(name));
}

}  // namespace
}  // namespace Game
