#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Game {

/// Says whether a player may be offered a product now. Whoever sells one on terms of its own names them, beside the
/// class that knows them; anything else may be offered whenever it can be bought.
///
///   const OfferTerms terms({"seat_pass_golden"}, [](const std::string&) { return CanBuyPass(); });
class OfferTerms {
 public:
  using Question = std::function<bool(const std::string& productId)>;
  OfferTerms(std::initializer_list<std::string_view> products, Question mayBeOffered);

  static bool Allow(const std::string& productId);
  /// The first of a list with commas that may be offered and isn't among `except`; empty when none is. `also` may
  /// be offered whatever its terms say. Of a pack that comes in two forms it is the one that the player can buy.
  static std::string First(const std::string& list, const std::vector<std::string>& except = {},
                           const std::string& also = {});
  static std::vector<std::string> Split(const std::string& list);
};

}  // namespace Game
