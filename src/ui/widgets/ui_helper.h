#pragma once

#include <string>
#include <string_view>

namespace UI {

class UIHelper {
 public:
  /// "$4.99", "4.99 CHF": as few decimals as the price has.
  static std::string GetPriceDisplayString(float price, std::string_view currencyCode);
  /// "${0}"; empty for a currency without a sign of its own here.
  static std::string_view ConvertCurrencyCodeToSymbol(std::string_view currencyCode);
};

}  // namespace UI
