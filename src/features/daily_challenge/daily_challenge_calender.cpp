/*
 * Lays out a month of daily challenge days in a grid and keeps track of the chosen one. Fill parks
 * the old day items, takes them back or builds new ones, and then dispatches the selection, which
 * OnSelected receives like any other choice. The chosen item is lifted out of the grid into its
 * own parent and returned when the choice changes. Since the items are reused, a reference to one
 * doesn't stand for the same day after another Fill.
 */
#include "features/daily_challenge/daily_challenge_calender.h"

#include "app/localization_helper.h"
#include "app/time_manager.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "features/daily_challenge/daily_challenge_ui_level.h"

namespace UI {

COMPONENT(DailyChallengeCalender)

using Engine::DateTime;

namespace {

constexpr int DaysOfWeek = 7;

/// Weeks begin on Monday.
int PlaceInWeek(DateTime date) { return (date.DayOfWeek() + DaysOfWeek - 1) % DaysOfWeek; }

}  // namespace

void DailyChallengeCalender::OnCreate() {
  ShowWeekdays();
  Listen<Game::DailyChallengeLevelSelected>(&DailyChallengeCalender::OnSelected);
  Listen<Engine::LocalizationUpdated>([this] {
    // Title and reading direction depend on the language, so the month is filled again with its
    // chosen day. Before the first fill there is nothing to redo.
    if (!items.empty()) Fill(shownMonth, selected ? selected->LevelDate() : DateTime());
  });
}

void DailyChallengeCalender::ResetCalender() {
  const DateTime last = Game::DailyChallengeSaveData::GetLastPlayableDate();
  // Tomorrow may be in another month.
  const DateTime today = Game::TimeManager::GetSystemTime().Date();
  // The earlier of both dates decides the month. With today on 30 April and a last playable day of
  // 1 May, April is shown and none of its days is chosen.
  Fill(last > today ? today : last, last);
}

void DailyChallengeCalender::Fill(DateTime month, DateTime dayToSelect) {
  shownMonth = month.AddDays(1 - month.Day());
  ShowTitle();
  // Cleared before the items are parked; otherwise OnSelected would put the old item back into the
  // grid when the new choice arrives.
  selected = nullptr;
  for (const Item& item : std::exchange(items, {})) {
    item->Self().SetActive(false);
    item->Self().SetParent(poolParent.Get());
    parked.push_back(item);
  }
  Engine::Object& grid = gridLayoutGroup->Self();
  gridLayoutGroup->SetEnabled(true);
  // A week begins where one begins to read.
  using Grid = Engine::GridLayout;
  const auto start = Game::LocalizationHelper::IsRTL() ? Grid::Corner::UpperRight : Grid::Corner::UpperLeft;
  for (Engine::Object* rows : {weekdays.Get(), &grid}) rows->Get<Grid>()->SetStart(start, Grid::Way::Horizontal);
  const int days = DateTime::DaysInMonth(month.Year(), month.Month());
  FitWeeks(PlaceInWeek(shownMonth), days);
  Item toSelect;
  for (int i = 0; i < days; ++i) {
    DailyChallengeUILevel& item = TakeItem();
    item.Self().SetParent(&grid);
    item.Self().MoveToFront();
    item.Self().SetActive(true);
    item.Initialize(shownMonth.AddDays(i));
    items.emplace_back(item);
    if (item.LevelDate() == dayToSelect.Date()) toSelect = item;
  }
  Engine::RebuildLayout(grid);
  // From now on they stay where they are, also when one is lifted out.
  gridLayoutGroup->SetEnabled(false);
  // A locked day can't be chosen. The signal is sent all the same, with an empty item, so that
  // listeners drop the previous choice.
  if (toSelect && toSelect->State() == Game::DailyChallengeLevelState::Locked) toSelect = nullptr;
  Engine::Dispatch<Game::DailyChallengeLevelSelected>(toSelect);
}

void DailyChallengeCalender::FitWeeks(int daysBefore, int days) {
  Engine::Object& grid = gridLayoutGroup->Self();
  // Six are enough: a month that begins on Sunday has six places before it, and one that begins on
  // Monday has none.
  while (static_cast<int>(blanks.size()) < DaysOfWeek - 1) {
    Engine::Object& blank = Engine::Object::Make("Blank", &grid);
    blank.UseRect();
    blanks.emplace_back(blank);
  }
  for (int i = 0; i < static_cast<int>(blanks.size()); ++i) {
    blanks[static_cast<std::size_t>(i)]->SetActive(i < daysBefore);
    blanks[static_cast<std::size_t>(i)]->SetSiblingIndex(i);
  }
  // Rounds up to whole weeks: 31 days from a Wednesday on have 2 places before them, and (2 + 31 +
  // 6) / 7 gives 5 rows.
  const int weeks = (daysBefore + days + DaysOfWeek - 1) / DaysOfWeek;
  const float height = static_cast<float>(weeks) * (gridLayoutGroup->CellSize().y + gridLayoutGroup->Spacing().y);
  const float above = -grid.AnchoredPosition().y, below = 44;
  Self().SetSize({Self().Size().x, above + height + below});
}

DailyChallengeUILevel& DailyChallengeCalender::TakeItem() {
  if (parked.empty()) return *day.Build<DailyChallengeUILevel>(poolParent.Get(), false);
  const Item item = parked.back();
  parked.pop_back();
  return *item;
}

// The former item goes back first, so at most one is lifted out. An empty item just undoes the
// choice.
void DailyChallengeCalender::OnSelected(const Item& item) {
  if (selected) {
    selected->Self().SetParent(&gridLayoutGroup->Self(), true);
    selected->ShowState();
  }
  selected = item;
  if (!selected) return;
  selected->ShowSelected();
  selected->Self().SetParent(selectedLevelParent.Get(), true);
}

void DailyChallengeCalender::ShowWeekdays() {
  for (int day = 1; day <= DaysOfWeek; ++day)
    weekday.Build<Engine::Text>(weekdays.Get())->SetTerm("DateFormat/Abbr/Day" + std::to_string(day));
}

void DailyChallengeCalender::ShowTitle() {
  monthText->SetTerm("Daily/Month",
                     {{"MONTH", Game::TimeManagerHelper::GetCurrentMonthAsString(shownMonth.Month())},
                      {"YEAR", std::to_string(shownMonth.Year())}});
}

}  // namespace UI
