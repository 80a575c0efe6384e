/*
 * Passes texts to the engine's cipher and turns the empty result of a failed decryption into an
 * exception, so a caller of Decrypt gets a text or a throw.
 */
#include "sdk/core/security_utils.h"

#include <stdexcept>

#include "engine/storage/cipher.h"

namespace SDK {

std::string SecurityUtils::Encrypt(std::string_view text, std::string_view password) {
  return Engine::Encrypt(text, password);
}

std::string SecurityUtils::Decrypt(std::string_view text, std::string_view password) {
  auto plain = Engine::Decrypt(text, password);
  if (!plain) throw std::runtime_error("The text can't be decrypted.");
  return std::move(*plain);
}

}  // namespace SDK
