#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"

namespace Game {

enum class IAPFailureReason;

/// Between the game's buying signals and the store. Whoever hears of a success hands out the contents inside that
/// call: what they save is written together with the note that the purchase is done, so that a kill neither loses
/// it nor pays it twice. What was paid in an earlier run and not handed out is told again at the start.
class StoreLayer : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(StoreLayer, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  Engine::Task<> Purchase(std::string productId, std::string screen, std::string placement);
  static void HandOut(const std::string& transactionId, const std::string& productId, const std::string& screen,
                      const std::string& placement, bool fromEarlierRun);
  static void HandOutOpenPurchases();
};

}  // namespace Game
