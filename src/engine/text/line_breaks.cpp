/*
 * Judges from two neighbouring code points alone where a line may end and where it ends well.
 * MayBreakBetween settles spaces first, then dashes, and then the scripts without spaces.
 * EndsPhrase is meant for places that this has allowed and doesn't check that again.
 */
#include "engine/text/line_breaks.h"

#include <hb.h>

#include <string_view>

namespace Engine {

namespace {

/// Scripts that put no spaces between words and let a line end nearly everywhere.
bool IsIdeographic(char32_t c) {
  return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF00 && c <= 0xFFEF) ||
         (c >= 0x20000 && c <= 0x3FFFF);
}

bool IsLetter(char32_t c) {
  const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
  return category >= HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER &&
         category <= HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER;
}

bool IsHiragana(char32_t c) { return c >= 0x3041 && c <= 0x3096; }
bool IsKana(char32_t c) { return c >= 0x3041 && c <= 0x30FA; }

bool Contains(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }

}  // namespace

bool IsSpace(char32_t c) {
  return c == ' ' || c == '\t' || c == '\n' || c == '\r' || c == 0x3000 || c == 0x200B || c == 0x2028 ||
         (c >= 0x2000 && c <= 0x200A && c != 0x2007);
}

bool MayBreakBetween(char32_t before, char32_t after) {
  // Of several spaces only the last allows a break, so that a line doesn't begin with one.
  if (IsSpace(after)) return false;
  if (IsSpace(before)) return true;
  if (before == 0x2013 || before == 0x2014) return true;
  // Lets "well-known" break but keeps "-5" whole.
  if (before == '-' || before == 0x2010) return IsLetter(after);
  if (!IsIdeographic(before) && !IsIdeographic(after)) return false;
  return !Contains(U"([{“‘「『（［｛〈《【〔", before) &&
         !Contains(U")]}”’」』）］｝〉》】〕、。，．：；！？!?,.:;…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ",
                   after);
}

bool EndsPhrase(char32_t before, char32_t after) {
  if (Contains(U"。！？\u3000", before) || (before == U'、' && IsKana(after))) return true;
  // Between other scripts each allowed place is good; behind a kanji or katakana none is, since
  // the hiragana of its ending may follow.
  if (!IsHiragana(before)) return !IsIdeographic(before) && !IsIdeographic(after);
  return !IsHiragana(after) || Contains(U"のを", before);
}

}  // namespace Engine
