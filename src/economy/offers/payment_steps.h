#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"

namespace Game {

/// One of several lists of offers: for players who have paid that much in all.
struct PaymentStep {
  /// In whole dollars; rising, and normally 0 in the first.
  int IapThreshold = 0;
  /// Who buys nothing for so many days sees the list before it; 0: never.
  int UpsellDays = 0;
  BOOST_DESCRIBE_CLASS(PaymentStep, (), (IapThreshold, UpsellDays), (), ())
};

/// Which of the lists a player sees. A purchase leads to the one that fits what was paid by then; time without one
/// leads down again, list by list.
class PaymentSteps {
 public:
  using Steps = std::vector<PaymentStep>;
  struct Change {
    int before = 0, now = 0;
    /// "Seq2"; "none" when no list was chosen before.
    std::string previous, current;
    int totalUsd = 0;
  };
  using Told = void (*)(const Change& change);

  /// `Save` is the saved class that remembers the list; it has the fields named here.
  template <class Save>
  static PaymentSteps Of(Told told) {
    return {Save::isInitialSequenceIndexSet, Save::currentSequenceIndex, Save::nextDownSellCheckDate, told};
  }

  /// Looks anew at what was paid and when. There must be a step.
  void Refresh(const Steps& steps, bool canGoDown) const;
  void OnPurchase(const Steps& steps) const;

 private:
  PaymentSteps(bool& isSet, int& index, Engine::DateTime& nextCheck, Told told)
      : isSet(isSet), index(index), nextCheck(nextCheck), told(told) {}
  void GoByPayment(const Steps& steps) const;
  void GoDownIfDue(const Steps& steps) const;
  void Keep(int newIndex, Engine::DateTime newCheck) const;
  void TellIfChanged(int before, bool isFirst) const;

  bool& isSet;
  int& index;
  Engine::DateTime& nextCheck;  // UTC
  Told told;
};

}  // namespace Game
