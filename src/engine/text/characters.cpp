/*
 * Walks through UTF-8 text by code points and by whole characters. TakeCodePoint decodes one code
 * point and moves its position on; NextCharacter calls it until a character ends, and the
 * functions that count characters, cut or step back are loops over NextCharacter. CountUnits and
 * ToUpper go by code points instead. Positions are byte offsets and have to stand at the beginning
 * of a code point, or the bytes there read as broken.
 */
#include "engine/text/characters.h"

#include <hb.h>
#include <locale.h>
#include <wctype.h>

namespace Engine {

namespace {

constexpr char32_t Broken = 0xFFFD, Joiner = 0x200D;

bool IsFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }

/// Belongs to whatever stands before it.
bool IsAddition(char32_t c) {
  if (c < 0x300) return false;
  if (c == Joiner || c == 0x200C || (c >= 0x1160 && c <= 0x11FF)) return true;        // Korean parts of a syllable
  if ((c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c <= 0xE007F)) return true;  // parts of emoji
  const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
  return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
         category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
         category == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK;
}

}  // namespace

char32_t TakeCodePoint(std::string_view text, std::size_t& at) {
  const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
  // Needs `at` inside the text. Whatever fails below returns with just this byte taken, so
  // decoding goes on at the next one and loops still move forward.
  const unsigned char first = byte(at++);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC2 || first > 0xF4 || at + more > text.size()) return Broken;
  // Keeps the payload of the first byte: for E2 82 AC two more bytes follow, the mask is 0x0F, and
  // 2, 02 and 2C join to U+20AC.
  char32_t c = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    if ((byte(at + i) & 0xC0) != 0x80) return Broken;
    c = c << 6 | (byte(at + i) & 0x3F);
  }
  const char32_t least = more == 3 ? 0x10000 : more == 2 ? 0x800 : 0x80;
  if (c < least || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return Broken;
  at += more;
  return c;
}

void AppendCodePoint(std::string& text, char32_t c) {
  if (c < 0x80) {
    text += static_cast<char>(c);
    return;
  }
  const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
  text += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | c >> 6 * more);
  for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (c >> 6 * i & 0x3F));
}

std::size_t NextCharacter(std::string_view text, std::size_t at) {
  if (at >= text.size()) return text.size();
  char32_t last = TakeCodePoint(text, at);
  bool flag = IsFlagLetter(last);
  while (at < text.size()) {
    std::size_t next = at;
    const char32_t c = TakeCodePoint(text, next);
    // Behind a joiner, code points from U+2190 on are tied to the character, as in emoji of
    // several parts; an Arabic or Hindi letter begins its own.
    const bool joined = last == Joiner && c >= 0x2190;
    if (!joined && !IsAddition(c) && !(flag && IsFlagLetter(c)) && !(last == '\r' && c == '\n')) break;
    // A flag has two letters, so four in a row make two flags.
    flag = false;
    last = c;
    at = next;
  }
  return at;
}

// Searches from the beginning, since what stands just before `at` may belong to a longer
// character. `at` may be text.size() at most, the furthest that NextCharacter goes.
std::size_t PreviousCharacter(std::string_view text, std::size_t at) {
  std::size_t begin = 0;
  for (std::size_t end = 0; (end = NextCharacter(text, begin)) < at;) begin = end;
  return begin;
}

std::size_t CountCharacters(std::string_view text) {
  std::size_t count = 0;
  for (std::size_t at = 0; at < text.size(); at = NextCharacter(text, at)) ++count;
  return count;
}

std::size_t CountUnits(std::string_view text) {
  std::size_t count = 0;
  for (std::size_t at = 0; at < text.size();) count += TakeCodePoint(text, at) > 0xFFFF ? 2 : 1;
  return count;
}

std::string_view FirstCharacters(std::string_view text, std::size_t count) {
  std::size_t at = 0;
  while (count-- > 0 && at < text.size()) at = NextCharacter(text, at);
  return text.substr(0, at);
}

std::string ToUpper(std::string_view text, std::string_view language) {
  // Null where the system lacks this locale; then the process's own one decides.
  static const locale_t everyScript = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  const bool dotted = language.starts_with("tr") || language.starts_with("az");
  std::string upper;
  upper.reserve(text.size());
  for (std::size_t at = 0; at < text.size();) {
    const char32_t c = TakeCodePoint(text, at);
    if (c == U'ß')
      upper += "SS";
    else if (c == 'i' && dotted)
      upper += "İ";
    else
      AppendCodePoint(upper, everyScript ? towupper_l(c, everyScript) : towupper(c));
  }
  return upper;
}

}  // namespace Engine
