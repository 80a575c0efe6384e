#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"

namespace Game {

struct PaidContinueSaveData {
  /// Being paid now, as the store calls it.
  static inline std::string startedProduct;
  static inline bool isOwed = false;
  static inline bool isDear = false;
  BOOST_DESCRIBE_CLASS(PaidContinueSaveData, (), (startedProduct, isOwed, isDear), (), ())
};

/// A pack that is bought under a lost level also buys more hearts for it. When the game dies between the payment
/// and the hand-out, the level has them when it comes back.
class PaidContinue : public Engine::Component {
 public:
  /// Where such packs are sold.
  static constexpr const char *BannerPlacement = "finish_fail_banner_offer",
                              *PassPlacement = "banner_offer_clicked";

  /// Such a pack brings more after a first fail.
  static bool IsDear(const std::string& productId);

  /// Whether the level that comes back gets hearts for it. They are given once.
  static bool Take();
  /// Another level begins.
  static void Forget() { Take(); }

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(PaidContinue, (), (), (), ())
};

}  // namespace Game
