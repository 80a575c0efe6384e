#pragma once

#include <string>
#include <string_view>

namespace Game {

/// A feature that has promotions of its own.
class IPromotionReceiver {
 public:
  virtual ~IPromotionReceiver() = default;
  /// False when it isn't for this feature.
  virtual bool TakePromotion(std::string_view key, const std::string& value) = 0;
};

}  // namespace Game
