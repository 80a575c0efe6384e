/*
 * Holds plain text or a localised term and turns it into shaped, laid out letters when these are
 * asked for. A change of words leads to Refresh, which drops the shaped text; Shaped,
 * PreferredSize and Layout then rebuild on demand and remember their results. Shaping is kept
 * apart from layout, so a new size lays the letters out again without shaping them anew.
 */
#include "engine/canvas/text.h"

#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "engine/text/characters.h"

namespace Engine {

COMPONENT(Text)
COMPONENT(TextLinks)

namespace {

// A red below zero marks a colour that nobody has set. OnAttach replaces it by the style's colour
// but keeps the alpha, which may have been set before.
constexpr Color ByStyle{-1, -1, -1, 1};

/// Leaves tags as they are.
std::string ToUpperAround(std::string_view text) {
  std::string upper;
  // Each round raises the words up to the next tag and copies that tag. A tag that is never closed
  // is copied with all the rest, which ends the loop.
  while (!text.empty()) {
    const std::size_t tag = text.find('<');
    upper += ToUpper(text.substr(0, tag), Language().code);
    if (tag == text.npos) break;
    const std::size_t end = text.find('>', tag);
    upper += text.substr(tag, end == text.npos ? end : end + 1 - tag);
    text.remove_prefix(end == text.npos ? text.size() : end + 1);
  }
  return upper;
}

}  // namespace

Text::Text() { color = ByStyle; }

void Text::OnAttach() {
  if (!term.empty() || upperCase) Listen<LocalizationUpdated>(&Text::OnLanguageChanged);
  if (!style && styleTerm.empty()) style = TextStyle::Find("Default");
  if (color.r < 0) color = (style && style->color ? *style->color : Color()).WithAlpha(color.a);
}

void Text::SetText(std::string_view to) {
  // While a term is shown, even an equal text has to go on, since the term must give way to it.
  if (term.empty() && text == to) return;
  term.clear();
  text = to;
  Refresh();
}

void Text::SetNumber(std::int64_t to) { SetText(WithThousands(to)); }

void Text::SetTags(bool on) { Change(tags, on); }

void Text::SetTerm(std::string_view to, std::vector<std::pair<std::string, std::string>> with) {
  if (term == to && parameters == with) return;
  term = to;
  parameters = std::move(with);
  Listen<LocalizationUpdated>(&Text::OnLanguageChanged);
  Refresh();
}

void Text::SetParameter(std::string_view name, std::string_view value) {
  for (auto& [known, old] : parameters)
    if (known == name) return Change(old, std::string(value));
  parameters.emplace_back(name, value);
  Refresh();
}

void Text::SetStyle(std::string_view name) {
  const std::string own = LocalisedStyle(name);
  // The name is kept only if the language has a style of its own for it, as only then must a
  // change of language look it up again. Otherwise the name is that of the style itself.
  styleTerm = own.empty() ? "" : name;
  if (!styleTerm.empty()) Listen<LocalizationUpdated>(&Text::OnLanguageChanged);
  const TextStyle* to = TextStyle::Find(own.empty() ? name : own);
  if (!to) Log::Warning(Format("There is no text style {0}", name));
  if (to) ApplyStyle(*to);
}

void Text::SetStyle(const TextStyle& to) {
  styleTerm.clear();
  ApplyStyle(to);
}

void Text::ApplyStyle(const TextStyle& to) {
  if (&to == style) return;
  style = &to;
  // The text's own alpha stays, so a faded text remains faded in its new style.
  if (style->color) color = style->color->WithAlpha(color.a);
}

void Text::Mirror() {
  if (align == TextAlign::Left)
    Change(align, TextAlign::Right);
  else if (align == TextAlign::Right)
    Change(align, TextAlign::Left);
}

void Text::OnLanguageChanged() {
  // SetStyle assigns `styleTerm` and still reads its argument afterwards, so it gets a copy.
  if (!styleTerm.empty()) SetStyle(std::string(styleTerm));
  if (!term.empty() || upperCase) Refresh();
}

void Text::Refresh() {
  shaped = nullptr;
  // The looks belong to letters of the old words, whose number may differ.
  letters.clear();
  RoomChanged();
}

std::string Text::Words() const {
  std::string words = text;
  // A term replaces the plain text altogether; prefix and suffix surround only localised words.
  if (!term.empty()) words = prefix + Localise(term, {parameters.begin(), parameters.end()}) + suffix;
  return !upperCase ? words : tags ? ToUpperAround(words) : ToUpper(words, Language().code);
}

const ShapedText& Text::Shaped() const {
  if (!shaped) {
    shaped = term.empty() && !upperCase ? ShapedText::Of(text, tags) : ShapedText::Of(Words(), tags);
    // Layout and measurements were made for the old words. A width of -1 marks a size not yet
    // measured.
    laidOutFor.reset();
    measured[0] = measured[1] = {-1, {}};
  }
  return *shaped;
}

Vec2 Text::PreferredSize(float width) const {
  Shaped();
  const auto remembered = [&](auto& known) {
    if (known.first != width) known = {width, TextLayout::Measure(*shaped, Setting(), width)};
    return known.second;
  };
  // One slot is for the unlimited width and one for the last limited width, so asking for the
  // preferred width and height in turn doesn't measure again each time.
  return remembered(measured[width == TextLayout::NoLimit]);
}

float Text::PreferredSize(Axis axis) const {
  return axis == Axis::X ? PreferredSize(TextLayout::NoLimit).x : PreferredSize(Self().Size().x).y;
}

const TextLayout& Text::Layout() const {
  Shaped();
  const std::pair now{Setting(), Self().LocalRect()};
  if (laidOutFor != now) {
    layout = TextLayout(shaped, now.first, now.second);
    laidOutFor = now;
  }
  return layout;
}

LetterLook& Text::Letter(std::size_t index) {
  static LetterLook nowhere;
  // Looks are made on first request, so texts without animated letters carry none. An index past
  // the end gets a shared spare that is reset on every such call, so writes to it don't last.
  if (letters.empty()) letters.resize(LetterCount());
  return index < letters.size() ? letters[index] : nowhere = {};
}

std::pair<std::size_t, std::size_t> Text::LettersOfLink(std::string_view id) const {
  // Gives the first letter and the count: for a link on letters 5 to 8 that is 5 and 4. The
  // stretch runs from the first match to the last, including anything between, and a count of 0
  // means that the link wasn't found.
  const ShapedText& its = Shaped();
  std::pair<std::size_t, std::size_t> found;
  for (std::size_t i = 0; i < its.Count(); ++i) {
    const int link = its.spans[its.letters[i].span].link;
    if (link < 0 || its.links[link] != id) continue;
    if (found.second == 0) found.first = i;
    found.second = i + 1 - found.first;
  }
  return found;
}

std::optional<Vec2> Text::NearestLink(Vec2 world) const {
  const Transform2D toWorld = Self().ToWorld();
  std::optional<Vec2> nearest;
  for (const auto& stretch : Layout().Stretches()) {
    // `layout` is the member that the call to Layout in the loop's head has just brought up to
    // date.
    if (layout.Text().spans[stretch.span].link < 0) continue;
    const Vec2 middle = toWorld.Apply(layout.RectOf(stretch).Center());
    if (!nearest || (middle - world).Length() < (*nearest - world).Length()) nearest = middle;
  }
  return nearest;
}

void Text::Draw(Painter& painter, const Rect&) {
  const TextLayout& now = Layout();
  TextPaint paint{color, style, gradient, letters.empty() ? nullptr : &letters};
  std::vector<LetterLook> bent;
  if (bends) {
    // Bend gets a copy, so what it does to the looks doesn't pile up from one drawing to the next.
    // The resize provides looks where none were requested.
    bent = letters;
    bent.resize(LetterCount());
    Bend(now, bent);
    paint.letters = &bent;
  }
  drawing.Draw(painter, now, paint);
}

Rect Text::DrawnRect(const Rect& rect) const {
  // Shadows, outlines and tails reach beyond the lines; animated letters go anywhere near.
  const float beyond = letters.empty() && !bends ? size * 0.3f : size * 3;
  // Lines may run out of the rect, so the result covers both. At size 20 it grows by 6 on each
  // side, or by 60 with animated or bent letters.
  const Rect lines = Layout().Bounds();
  const Vec2 min{std::min(rect.x, lines.x) - beyond, std::min(rect.y, lines.y) - beyond};
  const Vec2 max{std::max(rect.Max().x, lines.Max().x) + beyond, std::max(rect.Max().y, lines.Max().y) + beyond};
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void TextLinks::OnPointerClick(const PointerEvent& event) {
  const Text* text = Self().Get<Text>();
  if (!text) return;
  const std::string id = text->LinkAt(event.PositionIn(Self()));
  if (!id.empty()) Clicked(id);
}

}  // namespace Engine
