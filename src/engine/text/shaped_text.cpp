/*
 * Turns a text into glyphs and the letters that own them, measured at size 1. ShapedText::Of looks
 * in its cache first; otherwise Shaper does the whole work in its constructor. It decodes the text
 * to code points, splits it at line ends, finds the reading direction, cuts each paragraph into
 * runs of one font, script, direction and scale, and has HarfBuzz shape them. TakeGlyphs groups
 * the glyphs into letters. Until the end, positions count code points, the common index of
 * `codes`, `offsets` and `spanOf`; then the letters get byte offsets.
 */
#include "engine/text/shaped_text.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <unordered_map>

#include "engine/data/localisation.h"
#include "engine/text/characters.h"
#include "engine/text/font.h"
#include "engine/text/line_breaks.h"
#include "engine/text/tags.h"

namespace Engine {

namespace {

using Letter = ShapedText::Letter;

// Hebrew begins at U+0590 and no script before it runs leftwards, so texts below are spared
// FriBidi.
constexpr char32_t Ellipsis = U'…', FirstLeftwards = 0x590;

class Shaper {
 public:
  explicit Shaper(TaggedText tagged) {
    result.shown = std::move(tagged.shown);
    result.spans = std::move(tagged.spans);
    result.links = std::move(tagged.links);
    Decode(tagged.starts);
    for (std::size_t begin = 0, end; begin < codes.size(); begin = end) {
      end = std::find(codes.begin() + begin, codes.end(), U'\n') - codes.begin();
      ShapeParagraph(begin, end);
      // The line end belongs to no paragraph: in "a\nb" the paragraphs are codes 0 and 2, and code
      // 1 gets a letter of its own.
      if (end < codes.size()) AddLineEnd(end++);
    }
    AddEllipsis();
    // Until here the letters counted code points.
    for (Letter& letter : result.letters) letter.offset = static_cast<std::uint32_t>(offsets[letter.offset]);
  }
  ShapedText result;

 private:
  void Decode(const std::vector<TaggedText::Start>& starts) {
    const auto makeRoom = [most = result.shown.size() + 1](auto&... lists) { (lists.reserve(most), ...); };
    makeRoom(codes, offsets, spanOf, result.letters, result.glyphs);
    // Needs at least one start, the first at offset 0, in rising order.
    auto span = starts.begin();
    for (std::size_t at = 0; at < result.shown.size();) {
      while (std::next(span) != starts.end() && std::next(span)->offset <= at) ++span;
      offsets.push_back(at);
      spanOf.push_back(span->span);
      const char32_t c = TakeCodePoint(result.shown, at);
      codes.push_back(c == '\t' || c == '\r' ? U' ' : c);
    }
  }

  void ShapeParagraph(std::size_t begin, std::size_t end) {
    // Counted from the paragraph's beginning, unlike the other lists; odd levels run leftwards.
    levels.assign(end - begin, 0);
    leftwards = false;
    if (std::any_of(codes.begin() + begin, codes.begin() + end, [](char32_t c) { return c >= FirstLeftwards; }))
      FindLevels(begin, end);
    for (std::size_t at = begin; at < end;) at = ShapeRun(begin, at, end);
  }

  void FindLevels(std::size_t begin, std::size_t end) {
    const auto length = static_cast<FriBidiStrIndex>(end - begin);
    const auto* text = reinterpret_cast<const FriBidiChar*>(codes.data() + begin);
    std::vector<FriBidiCharType> types(length);
    std::vector<FriBidiBracketType> brackets(length);
    fribidi_get_bidi_types(text, length, types.data());
    fribidi_get_bracket_types(text, length, types.data(), brackets.data());
    // Where the language is read from the right, so is a sentence that begins with a foreign name.
    const bool isOwn =
        Language().rightToLeft && std::ranges::any_of(types, [](auto t) { return FRIBIDI_IS_RTL(t); });
    // ON lets the first letter with a direction decide; the call below writes the outcome back
    // into `direction`.
    FriBidiParType direction = isOwn ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_ON;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()))
      std::fill(levels.begin(), levels.end(), FriBidiLevel{0});
    leftwards = FRIBIDI_IS_RTL(direction);
  }

  static hb_script_t ScriptOf(char32_t c) { return hb_unicode_script(hb_unicode_funcs_get_default(), c); }
  /// Where words may end, where they may not, what runs which way: nothing to see.
  static bool IsInvisible(char32_t c) {
    return (c >= 0x200B && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x2069);
  }
  /// Spaces, digits, accents: they go with what stands before them.
  static bool IsShared(hb_script_t script) {
    return script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN;
  }

  /// What one font draws in one go. Returns where it ends.
  std::size_t ShapeRun(std::size_t paragraph, std::size_t begin, std::size_t end) {
    // Stays common until a letter with a script of its own comes, so an opening bracket can join
    // the word behind it.
    hb_script_t script = HB_SCRIPT_COMMON;
    std::uint16_t font = 0;
    std::size_t at = begin;
    for (; at < end; ++at) {
      const char32_t c = codes[at];
      const hb_script_t its = ScriptOf(c);
      const bool shared = IsShared(its), goesOn = at > begin && (shared || its == script);
      // An accent stays with its letter even if this font lacks it, as only glyphs shaped together
      // can be placed on each other.
      const bool fitsAny = IsInvisible(c) || (goesOn && its == HB_SCRIPT_INHERITED);
      // Spaces and digits stay in the run's font if it has them; a new script starts again from
      // the main font.
      const std::uint16_t itsFont = fitsAny ? font : Font::For(c, goesOn ? font : 0);
      if (at == begin) {
        font = itsFont;
      } else if (itsFont != font || levels[at - paragraph] != levels[begin - paragraph] ||
                 result.spans[spanOf[at]].scale != result.spans[spanOf[begin]].scale) {
        // HarfBuzz takes one font and direction for a call, and TakeGlyphs one scale. Spans that
        // differ otherwise don't end a run.
        break;
      }
      if (shared) continue;
      if (!IsShared(script) && its != script) break;
      script = its;
    }
    Shape(begin, at, font, script, levels[begin - paragraph]);
    return at;
  }

  void Shape(std::size_t begin, std::size_t end, std::uint16_t number, hb_script_t script, FriBidiLevel level) {
    // Reused for each run, so two threads mustn't shape at once.
    static hb_buffer_t* const buffer = hb_buffer_create();
    // Otherwise a font could draw "fi" as one glyph, and the two would become one letter.
    static const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)};
    hb_buffer_reset(buffer);
    // Hands over all codes, not just the run, so that Arabic letters take their joined forms at
    // its edges; clusters are thus places in `codes`.
    hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(codes.data()),
                             static_cast<int>(codes.size()), static_cast<unsigned>(begin),
                             static_cast<int>(end - begin));
    hb_buffer_set_direction(buffer, level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, IsShared(script) ? HB_SCRIPT_LATIN : script);
    const Font& font = Font::At(number);
    hb_shape(font.Shaper(), buffer, &noLigatures, 1);
    TakeGlyphs(buffer, end, number, result.spans[spanOf[begin]].scale * font.Unit(), level);
  }

  /// The glyphs come from left to right; letters are kept in reading order.
  void TakeGlyphs(hb_buffer_t* buffer, std::size_t end, std::uint16_t font, float scale, FriBidiLevel level) {
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const std::size_t first = result.letters.size();
    for (unsigned i = 0; i < count;) {
      Letter letter = LetterAt(infos[i].cluster, level);
      const auto cluster = infos[i].cluster;
      for (; i < count && infos[i].cluster == cluster; ++i) {
        // Places count from the letter's left edge: after a base 0.6 wide, an accent shifted by
        // -0.4 lies at 0.2.
        result.glyphs.push_back(
            {infos[i].codepoint, font, letter.width + places[i].x_offset * scale, places[i].y_offset * scale});
        letter.width += places[i].x_advance * scale;
        ++letter.glyphs;
        hb_glyph_extents_t ink;
        if (!hb_font_get_glyph_extents(Font::At(font).Shaper(), infos[i].codepoint, &ink)) continue;
        const float up = (places[i].y_offset + ink.y_bearing) * scale;
        result.top = std::max(result.top, up);
        // The ink's height is negative: up 0.7 and a scaled height of -0.9 reach 0.2 below the
        // baseline.
        result.bottom = std::max(result.bottom, -up - ink.height * scale);
      }
      result.letters.push_back(letter);
    }
    // Only the letters turn round; they find their glyphs by number, and those stay from left to
    // right.
    if (level & 1) std::reverse(result.letters.begin() + first, result.letters.end());
    if (first < result.letters.size()) NoteBreaks(first, end);
  }

  Letter LetterAt(std::size_t code, FriBidiLevel level) const {
    Letter letter;
    letter.firstGlyph = static_cast<std::uint32_t>(result.glyphs.size());
    letter.offset = static_cast<std::uint32_t>(code);
    letter.span = spanOf[code];
    letter.level = static_cast<std::uint8_t>(level);
    letter.leftwards = leftwards;
    letter.space = IsSpace(codes[code]);
    return letter;
  }

  void NoteBreaks(std::size_t first, std::size_t end) {
    for (std::size_t i = first; i < result.letters.size(); ++i) {
      // A letter may span several codes, so the pair is its last code and the next letter's first.
      // Behind the run's last letter stands the next run's first code, so breaks between runs are
      // found too.
      const std::size_t next = i + 1 < result.letters.size() ? result.letters[i + 1].offset : end;
      Letter& letter = result.letters[i];
      letter.breakAfter = next < codes.size() && MayBreakBetween(codes[next - 1], codes[next]);
      letter.endsPhrase = letter.breakAfter && EndsPhrase(codes[next - 1], codes[next]);
    }
  }

  void AddLineEnd(std::size_t code) {
    // Takes the paragraph's own direction as level: 1 if leftwards, else 0.
    Letter letter = LetterAt(code, leftwards);
    letter.endsLine = true;
    result.letters.push_back(letter);
  }

  // Comes after all paragraphs, so that the last letter is this one, even for an empty text. It
  // lies behind the shown text and has a plain span of its own.
  void AddEllipsis() {
    leftwards = false;
    codes.push_back(Ellipsis);
    offsets.push_back(result.shown.size());
    spanOf.push_back(static_cast<std::uint16_t>(result.spans.size()));
    result.spans.emplace_back();
    Shape(codes.size() - 1, codes.size(), Font::For(Ellipsis), HB_SCRIPT_LATIN, 0);
  }

  std::vector<char32_t> codes;
  std::vector<std::size_t> offsets;
  std::vector<std::uint16_t> spanOf;
  std::vector<FriBidiLevel> levels;
  bool leftwards = false;
};

TaggedText WithoutTags(std::string_view text) {
  TaggedText plain;
  plain.shown = text;
  plain.spans.emplace_back();
  plain.starts.push_back({0, 0});
  return plain;
}

}  // namespace

std::shared_ptr<const ShapedText> ShapedText::Of(std::string_view text, bool tags) {
  constexpr std::size_t Most = 2048;
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  static std::unordered_map<std::string, std::shared_ptr<const ShapedText>, Hash, std::equal_to<>> withTags,
      without;
  static std::string font;
  // Shaped texts hold font numbers and glyphs that were chosen by the language's font.
  if (font != Language().font) withTags.clear(), without.clear(), font = Language().font;
  auto& known = tags ? withTags : without;
  if (const auto found = known.find(text); found != known.end()) return found->second;
  if (known.size() >= Most) {
    // A count of 1 means that nobody but the cache holds it.
    std::erase_if(known, [](const auto& entry) { return entry.second.use_count() == 1; });
    // What is left is in use elsewhere: forgetting it only ends the sharing, since its holders
    // keep it alive.
    if (known.size() >= Most) known.clear();
  }
  auto shaped = std::make_shared<const ShapedText>(Shaper(tags ? ReadTags(text) : WithoutTags(text)).result);
  known.emplace(text, shaped);
  return shaped;
}

}  // namespace Engine
