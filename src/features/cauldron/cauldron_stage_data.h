#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

namespace Game {

/// The ingredients of one guess by their ids; an empty text is an empty slot.
struct CauldronRowData {
  std::vector<std::string> items;
  BOOST_DESCRIBE_CLASS(CauldronRowData, (), (items), (), ())
};

enum class EvaluationResult { None, SameAttempt, IncorrectAttempt, StageCompleted };

/// A stage as it is saved: the hidden order, and all guesses, the oldest first. The last row is still being filled.
/// It begins with what the row before it got right, and that is paid already.
struct CauldronStageData {
  std::vector<CauldronRowData> rows;
  std::vector<std::string> correctOrder;

  explicit CauldronStageData(std::vector<std::string> order = {});

  int ItemsPerRow() const { return static_cast<int>(correctOrder.size()); }
  int LastRow() const { return static_cast<int>(rows.size()) - 1; }
  const std::string& ItemAt(int row, int slot) const;
  bool IsCorrect(int row, int slot) const;
  /// Stands in the last row since the row before it.
  bool IsCarriedOver(int slot) const { return LastRow() > 0 && IsCorrect(LastRow() - 1, slot); }
  bool IsLastRowFull() const { return EmptySlotCount() == 0; }
  int EmptySlotCount() const;
  /// -1 when the last row is full.
  int FirstEmptySlot() const;
  /// Placed in the last row, and not paid.
  int GetLastRowNotCommittedTicketCount() const;
  /// The ingredients that the last row hasn't, in no order to speak of.
  std::vector<std::string> OfferedItems() const;
  /// The newest judged row that has this ingredient in that slot; -1: it was never tried there.
  int FindTried(const std::string& id, int slot) const;

  /// Into the first empty slot of the last row.
  void Place(const std::string& id);
  void TakeBack(int slot);
  /// Judges the last row, which is full. A guess that was made before costs nothing, and its row is empty again but
  /// for what was carried over; after another wrong one there is a new row.
  EvaluationResult EvaluateLastRow();
  /// The player's very first row: its first ingredient shall be right, the next two wrong.
  void MakeFirstRight();

  BOOST_DESCRIBE_CLASS(CauldronStageData, (), (rows, correctOrder), (), ())
};

}  // namespace Game
