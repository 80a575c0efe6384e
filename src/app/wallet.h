/*
 * Declares the component that listens for grants, spends and progress; it keeps no state of its
 * own, so the handlers work on items looked up at each signal.
 */
#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/task.h"

namespace Game {

// Declared only, since the signatures below take them by reference.
struct DiffInfo;
struct ProgressSignalMeta;
struct RewardData;
struct RewardSignalMeta;

/// Does what the signals of grants and spends ask for.
class Wallet : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(Wallet, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  static bool Give(const RewardData& reward, const DiffInfo& why);
  void OnEarned(const RewardSignalMeta& reward, const DiffInfo& why, const Engine::Completion<bool>& given);
  void OnConsumed(const RewardSignalMeta& reward, const DiffInfo& why);
  void OnProgress(const ProgressSignalMeta& progress, const DiffInfo& why);
};

}  // namespace Game
