#include "features/cauldron/cauldron_stage_data.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Game {

RECORD(CauldronRowData)
RECORD(CauldronStageData)

namespace {

std::size_t Index(int of) { return static_cast<std::size_t>(of); }

}  // namespace

CauldronStageData::CauldronStageData(std::vector<std::string> order)
    : rows{{std::vector<std::string>(order.size())}}, correctOrder(std::move(order)) {}

const std::string& CauldronStageData::ItemAt(int row, int slot) const {
  return rows[Index(row)].items[Index(slot)];
}

bool CauldronStageData::IsCorrect(int row, int slot) const {
  return ItemAt(row, slot) == correctOrder[Index(slot)];
}

int CauldronStageData::EmptySlotCount() const {
  const auto& items = rows.back().items;
  return static_cast<int>(std::count(items.begin(), items.end(), ""));
}

int CauldronStageData::FirstEmptySlot() const {
  const auto& items = rows.back().items;
  const auto empty = std::find(items.begin(), items.end(), "");
  return empty == items.end() ? -1 : static_cast<int>(empty - items.begin());
}

int CauldronStageData::GetLastRowNotCommittedTicketCount() const {
  int count = 0;
  for (int slot = 0; slot < ItemsPerRow(); ++slot)
    count += !ItemAt(LastRow(), slot).empty() && !IsCarriedOver(slot);
  return count;
}

std::vector<std::string> CauldronStageData::OfferedItems() const {
  std::vector<std::string> offered;
  const auto& placed = rows.back().items;
  for (const std::string& id : correctOrder)
    if (std::find(placed.begin(), placed.end(), id) == placed.end()) offered.push_back(id);
  return offered;
}

int CauldronStageData::FindTried(const std::string& id, int slot) const {
  int row = LastRow() - 1;
  while (row >= 0 && ItemAt(row, slot) != id) --row;
  return row;
}

void CauldronStageData::Place(const std::string& id) { rows.back().items[Index(FirstEmptySlot())] = id; }

void CauldronStageData::TakeBack(int slot) { rows.back().items[Index(slot)].clear(); }

EvaluationResult CauldronStageData::EvaluateLastRow() {
  const bool isRepeated = std::any_of(
      rows.begin(), rows.end() - 1, [this](const CauldronRowData& row) { return row.items == rows.back().items; });
  if (isRepeated) {
    for (int slot = 0; slot < ItemsPerRow(); ++slot)
      if (!IsCarriedOver(slot)) TakeBack(slot);
    return EvaluationResult::SameAttempt;
  }
  if (rows.back().items == correctOrder) return EvaluationResult::StageCompleted;
  CauldronRowData next = rows.back();
  for (int slot = 0; slot < ItemsPerRow(); ++slot)
    if (!IsCorrect(LastRow(), slot)) next.items[Index(slot)].clear();
  rows.push_back(std::move(next));
  return EvaluationResult::IncorrectAttempt;
}

void CauldronStageData::MakeFirstRight() {
  correctOrder = rows.back().items;
  if (ItemsPerRow() > 2) std::swap(correctOrder[1], correctOrder[2]);
}

}  // namespace Game
