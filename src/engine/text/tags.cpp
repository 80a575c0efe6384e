/*
 * Splits a marked-up text into the plain letters to show and a list of spans that say how each
 * stretch looks. The reader walks the text once, copies what is no tag, and keeps a list of the
 * tags still open. After an accepted tag the span is built afresh from that list, outermost first,
 * so closing a tag needs no undoing. The open tags are views into the text being read, but the
 * result owns its strings and can outlive it.
 */
#include "engine/text/tags.h"

#include <algorithm>

#include "engine/data/text_parts.h"
#include "engine/data/value_type.h"
#include "engine/text/text_style.h"

namespace Engine {

namespace {

constexpr std::string_view LessThan = "<lt>";

/// The value behind `name=`, in quotes or up to the next blank.
std::string_view ValueOf(std::string_view tag, std::string_view name) {
  const std::size_t at = tag.find(name);
  if (at == tag.npos) return {};
  std::string_view value = tag.substr(at + name.size());
  if (!value.starts_with('"')) return value.substr(0, value.find(' '));
  value.remove_prefix(1);
  return value.substr(0, value.find('"'));
}

class TagReader {
 public:
  explicit TagReader(std::string_view text) { Read(text); }
  TaggedText result;

 private:
  struct Open {
    std::string_view name, tag;
  };

  void Read(std::string_view text) {
    Enter();
    while (!text.empty()) {
      const std::size_t begin = text.find('<');
      result.shown += text.substr(0, begin);
      if (begin == text.npos) return;
      text.remove_prefix(begin);
      const std::size_t end = text.find('>');
      if (end != text.npos && Take(text.substr(1, end - 1))) {
        text.remove_prefix(end + 1);
      } else {
        // Only the bracket is used up, so a tag further on is still found: in "a < b <u>c</u>" the
        // first try is " b <u", which is refused, and the next bracket then opens the underline.
        result.shown += '<';
        text.remove_prefix(1);
      }
    }
  }

  bool Take(std::string_view tag) {
    if (tag == LessThan.substr(1, 2)) {
      result.shown += '<';
      return true;
    }
    const bool closes = tag.starts_with('/');
    if (closes) tag.remove_prefix(1);
    const std::string_view name = tag.substr(0, tag.find('='));
    if (closes) {
      // Searched from the back: the innermost tag of that name closes, and others opened after it
      // stay open. With nothing to close, a known name is swallowed and an unknown one is shown.
      const auto last = std::find_if(open.rbegin(), open.rend(), [&](const Open& o) { return o.name == name; });
      if (last == open.rend()) return IsKnown(name);
      open.erase(std::next(last).base());
    } else {
      // Tried on a span that is thrown away, since a tag with a bad value must be shown and must
      // not join the open ones.
      TextSpan trial;
      if (!Apply({name, tag}, trial)) return false;
      open.push_back({name, tag});
    }
    Enter();
    return true;
  }

  static bool IsKnown(std::string_view name) {
    constexpr std::string_view names[] = {"color", "u", "s", "b", "size", "voffset", "link", "font"};
    return std::find(std::begin(names), std::end(names), name) != std::end(names);
  }

  /// Begins a span with all that is open.
  void Enter() {
    TextSpan span;
    for (const Open& o : open) Apply(o, span);
    // Tags side by side, as in <b><u>, share one start: the later span replaces the one that got
    // no letters.
    if (!result.starts.empty() && result.starts.back().offset == result.shown.size()) {
      result.spans.back() = span;
      return;
    }
    result.starts.push_back({result.shown.size(), static_cast<std::uint16_t>(result.spans.size())});
    result.spans.push_back(span);
  }

  bool Apply(const Open& open, TextSpan& span) {
    const auto [name, tag] = open;
    if (tag == "u") return span.underline = true;
    if (tag == "s") return span.strike = true;
    if (tag == "b") return span.bold = true;
    if (tag.size() == name.size()) return false;
    if (name == "font") return ApplyFont(tag, span);
    const std::string_view value = ValueOf(tag, "=");
    if (name == "color") return ApplyColor(value, span);
    if (name == "link") return ApplyLink(value, span);
    if (name == "voffset") return ApplyNumber(value, span.raise);
    if (name == "size" && value.ends_with('%')) {
      float percent = 0;
      if (!ApplyNumber(value.substr(0, value.size() - 1), percent) || percent <= 0) return false;
      // Sizes multiply, so 50% within 80% gives 0.4, whereas an inner voffset replaces the outer
      // one.
      span.scale *= percent / 100;
      return true;
    }
    return false;
  }

  static bool ApplyColor(std::string_view value, TextSpan& span) {
    Color color;
    if (!TypeOf<Color>().ReadText(value, &color)) return false;
    span.color = color;
    return true;
  }

  static bool ApplyNumber(std::string_view value, float& to) {
    const auto number = ParseNumber<float>(value);
    if (number) to = *number;
    return number.has_value();
  }

  static bool ApplyFont(std::string_view tag, TextSpan& span) {
    const TextStyle* style = TextStyle::Find(ValueOf(tag, "material="));
    if (!style) style = TextStyle::Find(ValueOf(tag, "font="));
    if (!style) return true;  // a font that we don't have: the letters stay as they are
    span.style = style;
    // The style's colour beats a color tag opened before it and yields to one opened within.
    if (style->color) span.color = style->color;
    return true;
  }

  bool ApplyLink(std::string_view id, TextSpan& span) {
    auto& links = result.links;
    const auto known = std::find(links.begin(), links.end(), id);
    // The same id keeps the same number. Take's trial already enters the link, and Enter then
    // finds it here.
    span.link = static_cast<int>(known - links.begin());
    if (known == links.end()) links.emplace_back(id);
    return true;
  }

  std::vector<Open> open;
};

}  // namespace

std::string Escape(std::string_view text) {
  std::string safe;
  // Only '<' can open a tag, so '>' may stay.
  for (const char c : text)
    if (c == '<')
      safe += LessThan;
    else
      safe += c;
  return safe;
}

TaggedText ReadTags(std::string_view text) { return std::move(TagReader(text).result); }

}  // namespace Engine
