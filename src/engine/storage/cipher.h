#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Hides a text behind a password, which should be long and random: one line of Base64, another one each time.
std::string Encrypt(std::string_view text, std::string_view password);
/// Nothing when the line was changed or cut, or the password is another.
std::optional<std::string> Decrypt(std::string_view line, std::string_view password);

std::string ToBase64(std::string_view data);
std::optional<std::string> FromBase64(std::string_view text);
/// Lower-case hexadecimal SHA-256.
std::string Sha256(std::string_view data);

}  // namespace Engine
