/*
 * Breaks a shaped text into lines, picks a size that suits the box and gives each letter its
 * place. Breaking works at size 1, so the box's width is divided by the size and trying another
 * size needs no new shaping. The constructor settles the size first, then the lines, then cuts
 * what doesn't fit, and places the rest last. Line widths are for size 1 until placing multiplies
 * them, so cutting has to come before it. The queries at the end read the finished lines and
 * spots.
 */
#include "engine/text/text_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/text/font.h"

namespace Engine {

namespace {

using Letter = ShapedText::Letter;
using Line = TextLayout::Line;

// What a text measured must hold it again, whatever rounding happened on the way.
constexpr float Slack = 0.05f;
// A line may end early for a phrase, but not earlier than this share of what it could hold.
constexpr float LeastPhrase = 0.6f;

float LineHeight() { return Font::Main().Ascent() + Font::Main().Descent(); }

struct Breaking {
  std::vector<Line> lines;
  float widest = 0;
  bool splitsWord = false;
};

/// Finds the lines of a text at size 1.
class Breaker {
 public:
  Breaker(const ShapedText& text, float limit) : text(text), limit(limit) {
    const auto count = static_cast<std::uint32_t>(text.Count());
    Line line;
    float width = 0, breakWidth = 0, phraseWidth = 0;  // with the spaces at the end
    std::uint32_t breakAt = 0, phraseAt = 0;
    for (std::uint32_t i = 0; i < count; ++i) {
      // A space never starts a new line, since it may hang out at the end. The first letter of a
      // line is taken even if it is too wide, so each line gets on by at least one letter.
      if (!text.letters[i].space && i > line.first && width + text.letters[i].width > limit) {
        const bool atWord = breakAt > line.first;
        result.splitsWord |= !atWord;
        // Goes back to the last break and measures the letters after it again. If the last break
        // lies at width 9, a phrase that ends at 6 is preferred (more than 5.4), one that ends at
        // 5 is not. Without a break in this line the word is split right here.
        i = !atWord ? i : phraseAt > line.first && phraseWidth > LeastPhrase * breakWidth ? phraseAt : breakAt;
        End(line, i);
        width = 0;
      }
      width += text.letters[i].width;
      if (text.letters[i].breakAfter) breakAt = i + 1, breakWidth = width;
      if (text.letters[i].endsPhrase) phraseAt = i + 1, phraseWidth = width;
      if (text.letters[i].endsLine) End(line, i + 1), width = 0;
    }
    // Runs even when nothing is left, so there is at least one line, and a text that ends with a
    // forced break gets an empty last one.
    End(line, count);
  }
  Breaking result;

 private:
  void End(Line& line, std::uint32_t next) {
    line.next = line.end = next;
    while (line.end > line.first && text.letters[line.end - 1].space) --line.end;
    for (std::uint32_t i = line.first; i < line.end; ++i) {
      line.width += text.letters[i].width;
      // The first letter replaces the starting scale, so a line of small letters only is low as
      // well. An empty line keeps the scale that it started with.
      line.scale = std::max(i == line.first ? 0 : line.scale, text.spans[text.letters[i].span].scale);
    }
    result.widest = std::max(result.widest, line.width);
    result.lines.push_back(line);
    line = {next};
  }

  const ShapedText& text;
  float limit;
};

Breaking Break(const ShapedText& text, const TextSetting& setting, float size, float width) {
  return Breaker(text, setting.wrap ? (width + Slack) / size : TextLayout::NoLimit).result;
}

/// Where the last line would hold a lonely word, the others give it company if they can.
Breaking BreakEvenly(const ShapedText& text, const TextSetting& setting, float size, float width) {
  Breaking wide = Break(text, setting, size, width);
  const auto isLonely = [](const Breaking& broken) { return broken.lines.back().width < broken.widest / 4; };
  const std::size_t count = wide.lines.size();
  // A short last line after a forced break is meant to stand alone and stays.
  if (count < 2 || !isLonely(wide) || text.letters[wide.lines.back().first - 1].endsLine) return wide;
  // With a widest line of 20, a last line of 3 is lonely, being under 5. Limits of 19, 18.05 and
  // so on are tried while above 10, and the first that helps wins. A split word or an extra line
  // ends the search, so evening out never costs height in lines.
  for (float limit = wide.widest * 0.95f; limit > wide.widest / 2; limit *= 0.95f) {
    Breaking narrow = Break(text, setting, size, limit * size);
    if (narrow.splitsWord || narrow.lines.size() > count) break;
    if (!isLonely(narrow)) return narrow;
  }
  return wide;
}

/// From the upper edge of the first line to the lower one of the last, at size 1.
float HeightOf(const std::vector<Line>& lines, float spacing) {
  float height = 0;
  // The first line counts in full and only the others take the spacing: three plain lines at 1.2
  // make 3.4 line heights.
  for (const Line& line : lines) height += line.scale * (height == 0 ? 1 : spacing);
  return height * LineHeight();
}

/// Letters rarely fill their line. A box that holds them is high enough, even if the line is higher.
float NeededHeight(const std::vector<Line>& lines, float spacing) { return HeightOf(lines, spacing) - 0.25f; }

/// The tails of our letters may leave a low box by so much, at size 1.
constexpr float Tail = 0.1f;

/// Other scripts reach further. How far up a line goes to be seen whole, where the box has room for it.
float WayIntoBox(const ShapedText& text, float baseline, float size, const Rect& box) {
  // How far the letters stick out at the bottom and at the top; negative means room to spare.
  // Their sum is what the text is higher than the box, and if that is positive beyond the slack,
  // moving can't help. With 3 below and -5 above, the line goes up by 3.
  const float below = box.y - baseline + text.bottom * size, above = baseline + text.top * size - box.Max().y;
  const bool isSeen = below <= Tail * size && above <= 0;
  return isSeen || below + above > Slack ? 0 : below > above ? below : -above;
}

}  // namespace

TextLayout::TextLayout(std::shared_ptr<const ShapedText> of, const TextSetting& setting, const Rect& box)
    : text(std::move(of)), size(FittingSize(setting, box)) {
  // The size was tested with plain breaking. Even breaking adds no lines and splits no words, so
  // the result still holds.
  lines = BreakEvenly(*text, setting, size, box.width).lines;
  spots.resize(text->letters.size());
  if (setting.ellipsis) Cut(setting, box);
  PlaceLines(setting, box);
}

Vec2 TextLayout::Measure(const ShapedText& text, const TextSetting& setting, float width) {
  // An empty text still takes the height of one line, so a field doesn't collapse when it is
  // cleared.
  if (text.Count() == 0) return {0, LineHeight() * setting.size};
  const Breaking broken = BreakEvenly(text, setting, setting.size, width);
  return Vec2{broken.widest, HeightOf(broken.lines, setting.lineSpacing)} * setting.size;
}

float TextLayout::FittingSize(const TextSetting& setting, const Rect& box) const {
  if (setting.minSize <= 0 || setting.minSize >= setting.size || box.width <= 0 || box.height <= 0)
    return setting.size;
  const auto fits = [&](float size) {
    const Breaking broken = Break(*text, setting, size, box.width);
    // A single line must also hold the full reach of its letters, which in some scripts is more
    // than the line height.
    return !broken.splitsWord && broken.widest * size <= box.width + Slack &&
           NeededHeight(broken.lines, setting.lineSpacing) * size <= box.height + Slack &&
           (broken.lines.size() > 1 || (text->top + text->bottom) * size <= box.height + Slack);
  };
  if (fits(setting.size)) return setting.size;
  // In whole steps, so that texts beside each other end up alike more often.
  int tooLarge = 0, steps = static_cast<int>(std::ceil(setting.size - setting.minSize));
  // Halves the range between a step known to be too large and one taken as small enough. From 20
  // down to 13.5 there are 7 steps: 17 is tried first and, if it fits, 19. The smallest size is
  // returned without a test, and the maximum below keeps the last step from falling under it.
  while (steps - tooLarge > 1) {
    const int middle = (tooLarge + steps) / 2;
    (fits(setting.size - static_cast<float>(middle)) ? steps : tooLarge) = middle;
  }
  return std::max(setting.minSize, setting.size - static_cast<float>(steps));
}

void TextLayout::Cut(const TextSetting& setting, const Rect& box) {
  const auto tooHigh = [&] {
    return lines.size() > 1 && NeededHeight(lines, setting.lineSpacing) * size > box.height + Slack;
  };
  while (tooHigh()) lines.pop_back(), cut = true;
  Line& line = lines.back();
  // Only the last line is checked for width, and only if no line was dropped; after a drop it
  // always gets the "…".
  if (!cut && line.width * size <= box.width + Slack) return;
  cut = true;
  // Room is kept for the "…" before letters are taken off. Spaces go too, so that it follows a
  // letter directly. If nothing else fits, it stands alone.
  const float room = (box.width + Slack) / size - text->letters.back().width;
  while (line.end > line.first && (line.width > room || text->letters[line.end - 1].space))
    line.width -= text->letters[--line.end].width;
  line.next = line.end;
  line.width += text->letters.back().width;
}

void TextLayout::PlaceLines(const TextSetting& setting, const Rect& box) {
  const float unit = LineHeight() * size;
  // Negative when the text is higher than its box: it then sticks out equally on both sides in the
  // middle, and over the top when placed at the bottom.
  const float free = box.height - HeightOf(lines, setting.lineSpacing) * size;
  const float above = setting.place == TextPlace::Top ? 0 : setting.place == TextPlace::Middle ? free / 2 : free;
  float y = box.y + box.height - above;
  for (std::size_t i = 0; i < lines.size(); ++i) {
    Line& line = lines[i];
    y -= unit * line.scale * (i == 0 ? 1 : setting.lineSpacing);
    line.baseline = y + Font::Main().Descent() * size * line.scale;
    if (lines.size() == 1) line.baseline += WayIntoBox(*text, line.baseline, size, box);
    line.width *= size;
    TextAlign align = setting.align;
    // An empty last line begins at Count(), where the "…" is, so this read stays within the
    // letters.
    if (align == TextAlign::Start) align = text->letters[line.first].leftwards ? TextAlign::Right : TextAlign::Left;
    const float room = box.width - line.width;
    line.left = box.x + (align == TextAlign::Left ? 0 : align == TextAlign::Center ? room / 2 : room);
    PlaceLetters(static_cast<int>(i));
  }
}

void TextLayout::PlaceLetters(int number) {
  const Line& line = lines[number];
  const auto& letters = text->letters;
  std::vector<std::uint32_t> order;
  for (std::uint32_t i = line.first; i < line.end; ++i) order.push_back(i);
  const bool leftwards = letters[line.first].leftwards,
             cutHere = cut && number + 1 == static_cast<int>(lines.size());
  // The "…" has no level of its own in the line and takes the paragraph's direction, so it lands
  // at the end where reading stops.
  const auto levelOf = [&](std::uint32_t i) { return i < text->Count() ? letters[i].level : leftwards; };
  if (cutHere) order.push_back(static_cast<std::uint32_t>(text->Count()));

  // Stretches of each level are turned round, from the innermost to the outermost.
  int highest = 0;
  for (const std::uint32_t i : order) highest = std::max<int>(highest, levelOf(i));
  for (int level = highest; level > 0; --level)
    for (auto begin = order.begin(); begin != order.end();) {
      // With levels 1 1 2 2 1, as for a number within a right-to-left text, letters 0 1 2 3 4
      // become 0 1 3 2 4 at level 2 and 4 2 3 1 0 at level 1. The number was turned twice and
      // reads forwards again.
      begin = std::find_if(begin, order.end(), [&](std::uint32_t i) { return levelOf(i) >= level; });
      const auto end = std::find_if(begin, order.end(), [&](std::uint32_t i) { return levelOf(i) < level; });
      std::reverse(begin, end);
      begin = end;
    }

  float x = line.left;
  const auto put = [&](std::uint32_t i) {
    // The raise is in layout units and doesn't grow with the size.
    spots[i] = {x, line.baseline + text->spans[letters[i].span].raise, number};
    x += letters[i].width * size;
  };
  for (const std::uint32_t i : order) put(i);
  // The spaces at the end hang out, on the side where the next word would come.
  if (!leftwards) {
    for (std::uint32_t i = line.end; i < line.next; ++i) put(i);
    return;
  }
  float end = line.left;
  // Each space is put to the left of the one before. The step that put makes to the right is
  // overwritten in the next round.
  for (std::uint32_t i = line.end; i < line.next; ++i) x = end -= letters[i].width * size, put(i);
}

Rect TextLayout::LetterRect(std::size_t letter) const {
  const Spot& spot = spots[letter];
  const float scale = text->spans[text->letters[letter].span].scale * size;
  return {spot.x, spot.y - Font::Main().Descent() * scale, text->letters[letter].width * size,
          LineHeight() * scale};
}

Rect TextLayout::Bounds() const {
  if (lines.empty()) return {};
  float left = lines[0].left, right = left;
  for (const Line& line : lines) {
    left = std::min(left, line.left);
    right = std::max(right, line.left + line.width);
  }
  const float bottom = lines.back().baseline - Font::Main().Descent() * size * lines.back().scale;
  const float top = lines[0].baseline + Font::Main().Ascent() * size * lines[0].scale;
  return {left, bottom, right - left, top - bottom};
}

std::vector<TextLayout::Stretch> TextLayout::Stretches() const {
  std::vector<Stretch> all;
  for (std::size_t i = 0; i < spots.size(); ++i) {
    const Spot& spot = spots[i];
    // Leaves out hanging spaces, so underlines stop at the last letter. The "…" lies past every
    // line's end by its index and has to be let through.
    if (spot.line < 0 || (i >= lines[spot.line].end && i < text->Count())) continue;
    const std::uint16_t span = text->letters[i].span;
    const float left = spot.x, right = spot.x + text->letters[i].width * size;
    if (!all.empty() && all.back().line == spot.line && all.back().span == span) {
      Stretch& last = all.back();
      // Letters come in reading order, so the next one may touch on either side. Where mixed
      // directions pull a span apart, it yields several stretches on one line.
      if (std::abs(last.right - left) < Slack || std::abs(last.left - right) < Slack) {
        last.left = std::min(last.left, left);
        last.right = std::max(last.right, right);
        continue;
      }
    }
    all.push_back({spot.line, span, left, right});
  }
  return all;
}

Rect TextLayout::RectOf(const Stretch& stretch) const {
  const Line& line = lines[stretch.line];
  // The height is the whole line's, not the span's, so small letters in a tall line can be hit as
  // easily.
  const float scale = size * line.scale;
  return {stretch.left, line.baseline - Font::Main().Descent() * scale, stretch.right - stretch.left,
          LineHeight() * scale};
}

std::string_view TextLayout::LinkAt(Vec2 point, float reach) const {
  std::string_view nearest;
  for (const Stretch& stretch : Stretches()) {
    const int link = text->spans[stretch.span].link;
    if (link < 0) continue;
    const Rect rect = RectOf(stretch);
    const Vec2 inside{std::clamp(point.x, rect.x, rect.Max().x), std::clamp(point.y, rect.y, rect.Max().y)};
    const float distance = (point - inside).Length();
    if (distance > reach) continue;
    // The reach shrinks to the best distance so far, so only a stretch as near or nearer can take
    // over; a tie goes to the later one. The returned view points into the shaped text and must
    // not outlive it.
    reach = distance;
    nearest = text->links[link];
  }
  return nearest;
}

}  // namespace Engine
