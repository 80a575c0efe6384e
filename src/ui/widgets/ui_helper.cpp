/*
 * Turns a price and a currency code into text, with a small table of formats and a fallback for
 * other codes.
 */
#include "ui/widgets/ui_helper.h"

#include "engine/core/log.h"

namespace UI {

std::string UIHelper::GetPriceDisplayString(float price, std::string_view currencyCode) {
  const std::string_view format = ConvertCurrencyCodeToSymbol(currencyCode);
  // The table's formats use only {0}, so the code shows in the fallback alone.
  return Engine::Format(format.empty() ? "{0} {1}" : format, price, currencyCode);
}

std::string_view UIHelper::ConvertCurrencyCodeToSymbol(std::string_view currencyCode) {
  constexpr std::pair<std::string_view, std::string_view> formats[] = {
      {"USD", "${0}"}, {"EUR", "€{0}"}, {"GBP", "£{0}"}, {"JPY", "¥{0}"}};
  for (const auto& [code, format] : formats)
    if (code == currencyCode) return format;
  return {};
}

}  // namespace UI
