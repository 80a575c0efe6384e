/*
 * Hides text with a password through libsodium and opens it again, with Base64 and SHA-256 beside
 * it. Encrypt puts the salt and the nonce openly in front of the sealed text, so Decrypt needs
 * only the line and the password. Both get their key from FindKey, which keeps what it has
 * derived. Failure shows as an empty string from Encrypt and as no value from Decrypt.
 */
#include "engine/storage/cipher.h"

#include <sodium.h>

#include <algorithm>
#include <array>
#include <map>
#include <mutex>
#include <utility>

namespace Engine {
namespace {

// A line holds: the salt of its key, the nonce, the hidden text with its seal.
using Salt = std::array<char, crypto_pwhash_SALTBYTES>;
using Key = std::array<unsigned char, crypto_secretbox_KEYBYTES>;
constexpr std::size_t Ahead = sizeof(Salt) + crypto_secretbox_NONCEBYTES;

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

bool Ready() {
  static const bool ready = sodium_init() >= 0;
  return ready;
}

/// Each is kept. A password is one that the game drew itself, long and random: nobody guesses it, so there is no
/// need for a derivation that is slow on purpose, which every start would wait for.
std::optional<Key> FindKey(std::string_view password, const Salt& salt) {
  // Never deleted, so they can still be used while other statics are destroyed at exit.
  static auto* keys = new std::map<std::pair<std::string, Salt>, Key>;
  static auto* lock = new std::mutex;
  const std::pair name(std::string(password), salt);
  {
    const std::lock_guard guard(*lock);
    if (const auto known = keys->find(name); known != keys->end()) return known->second;
  }
  Key key;
  constexpr unsigned long long turns = 1;
  constexpr std::size_t memory = 64 << 10;
  if (crypto_pwhash(key.data(), key.size(), password.data(), password.size(),
                    reinterpret_cast<const unsigned char*>(salt.data()), turns, memory,
                    crypto_pwhash_ALG_ARGON2ID13) != 0)
    return {};
  // The lock is free during the derivation, so two threads may derive the same key; `emplace`
  // keeps the first, and both are equal.
  const std::lock_guard guard(*lock);
  return keys->emplace(name, key).first->second;
}

// One salt for the whole run: a password needs one derivation for all that is written, and the
// nonce is what differs from line to line.
const Salt& OwnSalt() {
  static const Salt salt = [] {
    Salt made;
    randombytes_buf(made.data(), made.size());
    return made;
  }();
  return salt;
}

}  // namespace

std::string Encrypt(std::string_view text, std::string_view password) {
  const auto key = Ready() ? FindKey(password, OwnSalt()) : std::nullopt;
  if (!key) return {};
  // With 16 bytes of salt, 24 of nonce and 16 of seal, a text of 5 bytes makes 61, which is 84
  // characters of Base64.
  std::string line(Ahead + crypto_secretbox_MACBYTES + text.size(), '\0');
  std::copy(OwnSalt().begin(), OwnSalt().end(), line.begin());
  randombytes_buf(line.data() + sizeof(Salt), crypto_secretbox_NONCEBYTES);
  crypto_secretbox_easy(Bytes(line) + Ahead, Bytes(text), text.size(), Bytes(line) + sizeof(Salt), key->data());
  return ToBase64(line);
}

std::optional<std::string> Decrypt(std::string_view line, std::string_view password) {
  const auto data = FromBase64(line);
  // Shorter data would make the subtraction below wrap round; an empty text has exactly this least
  // length and passes.
  if (!Ready() || !data || data->size() < Ahead + crypto_secretbox_MACBYTES) return {};
  Salt salt;
  std::copy_n(data->begin(), salt.size(), salt.begin());
  const auto key = FindKey(password, salt);
  std::string text(data->size() - Ahead - crypto_secretbox_MACBYTES, '\0');
  if (!key || crypto_secretbox_open_easy(Bytes(text), Bytes(*data) + Ahead, data->size() - Ahead,
                                         Bytes(*data) + sizeof(Salt), key->data()) != 0)
    return {};
  return text;
}

std::string ToBase64(std::string_view data) {
  std::string text(sodium_base64_encoded_len(data.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
  sodium_bin2base64(text.data(), text.size(), Bytes(data), data.size(), sodium_base64_VARIANT_ORIGINAL);
  text.pop_back();  // its final zero
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  // Room to spare: 84 characters reserve 66 bytes, and `size` then says how many were filled.
  std::string data(text.size() / 4 * 3 + 3, '\0');
  std::size_t size = 0;
  if (sodium_base642bin(Bytes(data), data.size(), text.data(), text.size(), nullptr, &size, nullptr,
                        sodium_base64_VARIANT_ORIGINAL) != 0)
    return {};
  data.resize(size);
  return data;
}

std::string Sha256(std::string_view data) {
  unsigned char hash[crypto_hash_sha256_BYTES];
  crypto_hash_sha256(hash, Bytes(data), data.size());
  // Two hex digits a byte, and the final zero.
  char text[sizeof hash * 2 + 1];
  return sodium_bin2hex(text, sizeof text, hash, sizeof hash);
}

}  // namespace Engine
