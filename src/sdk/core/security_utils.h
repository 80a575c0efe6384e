#pragma once

#include <string>
#include <string_view>

namespace SDK {

/// Hides texts in files of the SDK.
class SecurityUtils {
 public:
  /// One line of Base64.
  static std::string Encrypt(std::string_view text, std::string_view password);
  /// Throws when the line isn't whole, or hidden with another password.
  static std::string Decrypt(std::string_view text, std::string_view password);
};

}  // namespace SDK
