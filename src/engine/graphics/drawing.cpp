/*
 * Splits the text of an SVG at each '>' into pieces, works out how far each plain path can reach,
 * and puts together smaller SVGs from the pieces that touch a wanted box. The constructor reads
 * the frame from the root tag and hands what follows it to `TakeApart`, which fills `pieces`;
 * `Cut` only reads them. The pieces are views into the drawing's own `svg` string, so that string
 * must neither change nor move while they are in use. Whatever isn't understood counts as
 * `Everywhere` and stays in each cut.
 */
#include "engine/graphics/drawing.h"

#include <algorithm>
#include <charconv>

namespace Engine {
namespace {

/// Where the tag of the whole drawing stands.
std::string_view RootTag(std::string_view svg) {
  const std::size_t from = svg.find("<svg"), to = svg.find('>', from);
  return to == svg.npos ? std::string_view() : svg.substr(from, to + 1 - from);
}

std::string_view Attribute(std::string_view tag, std::string_view name) {
  // The space in front keeps "width" from being found inside "stroke-width". An attribute that is
  // missing and one that is empty both give an empty view.
  for (std::size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
    const std::size_t value = at + name.size() + 2;
    if (tag[at - 1] == ' ' && tag.substr(at + name.size()).starts_with("=\""))
      return tag.substr(value, tag.find('"', value) - value);
  }
  return {};
}

/// Reads the numbers that follow each other, up to something that is none.
std::optional<float> NextNumber(std::string_view& text) {
  while (!text.empty() && (text.front() == ' ' || text.front() == ',' || text.front() == '\n'))
    text.remove_prefix(1);
  float number;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // By now the separators are gone but the rest is untouched, so callers can look at what stopped
  // the reading: `MoveOf` expects the closing bracket there, `BoundsOf` the next command. Numbers
  // need no separator: "10-5" gives 10, then -5.
  if (error != std::errc()) return {};
  text.remove_prefix(end - text.data());
  return number;
}

float NumberOf(std::string_view tag, std::string_view name) {
  std::string_view text = Attribute(tag, name);
  return NextNumber(text).value_or(0);
}

/// How far a group moves what is in it; nothing when it does more than that.
std::optional<Vec2> MoveOf(std::string_view tag) {
  // Paths inside would inherit these, while `BoundsOf` looks only at a path's own tag.
  for (const char* name : {"style", "class", "stroke", "stroke-width"})
    if (!Attribute(tag, name).empty()) return {};
  std::string_view text = Attribute(tag, "transform");
  if (text.empty()) return Vec2{};
  constexpr std::string_view Start = "translate(";
  if (!text.starts_with(Start)) return {};
  text.remove_prefix(Start.size());
  // "translate(5)" gives 5 and 0, "translate(5, 7)" gives 5 and 7. In "translate(5) scale(2)" more
  // than the bracket is left, so the move counts as unknown.
  const auto x = NextNumber(text), y = NextNumber(text);
  if (!x || text != ")") return {};
  return Vec2{*x, y.value_or(0)};
}

}  // namespace

std::optional<Drawing::Frame> Drawing::FrameOf(std::string_view svg) {
  const std::string_view tag = RootTag(svg);
  Frame frame;
  frame.size = {NumberOf(tag, "width"), NumberOf(tag, "height")};
  std::string_view box = Attribute(tag, "viewBox");
  for (float* value : {&frame.x, &frame.y, &frame.width, &frame.height}) *value = NextNumber(box).value_or(0);
  // Size and view box stand in for each other: a width of 200 and a height of 100 without a view
  // box show 0, 0, 200, 100. With neither, the size stays 0 and is turned down below.
  if (frame.width <= 0 || frame.height <= 0) frame = {0, 0, frame.size.x, frame.size.y, frame.size};
  if (frame.size.x <= 0 || frame.size.y <= 0) frame.size = {frame.width, frame.height};
  const auto isGood = [](float f) { return f >= 1 && f <= LargestSide; };
  if (!isGood(frame.size.x) || !isGood(frame.size.y)) return {};
  return frame;
}

std::optional<Vec2> Drawing::Size(std::string_view start) {
  const auto frame = FrameOf(start);
  return frame ? std::optional(frame->size) : std::nullopt;
}

Drawing::Drawing(std::string text) : svg(std::move(text)) {
  // Without a usable root tag the frame keeps its size of 0, which is what `IsEmpty` asks for, and
  // there are no pieces.
  const auto found = FrameOf(svg);
  if (!found) return;
  frame = *found;
  const std::string_view root = RootTag(svg), all = svg;
  TakeApart(all.substr(root.data() + root.size() - all.data()));
}

/// Only plain paths are known well enough to be left out.
Drawing::Bounds Drawing::BoundsOf(std::string_view tag, Vec2 move) {
  if (!tag.starts_with("<path ") || !tag.ends_with("/>")) return Everywhere;
  for (const char* name : {"style", "class", "transform"})
    if (!Attribute(tag, name).empty()) return Everywhere;
  // A curve stays between its points.
  Bounds bounds{Endless, Endless, -Endless, -Endless};
  // The bounds start inside out, so a path without points keeps them and meets no box in `Cut`.
  for (std::string_view text = Attribute(tag, "d"); !text.empty();) {
    // These commands take nothing but absolute pairs of x and y. Others, such as H with its single
    // number, A with its radii or the relative small letters, would be misread as points.
    if (std::string_view("MLCQZ \n").find(text.front()) == text.npos) return Everywhere;
    text.remove_prefix(1);
    while (const auto x = NextNumber(text)) {
      const auto y = NextNumber(text);
      if (!y) return Everywhere;
      bounds = {std::min(bounds.left, *x), std::min(bounds.top, *y), std::max(bounds.right, *x),
                std::max(bounds.bottom, *y)};
    }
  }
  // A missing stroke width reads as 0 and is raised to 1, so each path gets at least 2 units
  // around it; a width of 3 gives 6.
  const float reach = 2 * std::max(NumberOf(tag, "stroke-width"), 1.f);  // of the sharpest corner
  return {bounds.left + move.x - reach, bounds.top + move.y - reach, bounds.right + move.x + reach,
          bounds.bottom + move.y + reach};
}

void Drawing::TakeApart(std::string_view inside) {
  std::vector<std::optional<Vec2>> moves{Vec2{}};  // of the groups that are open
  while (!inside.empty()) {
    // A rest without '>' becomes the last piece, so the loop moves on in any case.
    const std::size_t end = std::min(inside.find('>'), inside.size() - 1) + 1;
    const std::string_view text = inside.substr(0, end);
    inside.remove_prefix(end);
    const std::string_view tag = text.substr(std::min(text.find('<'), text.size()));
    Bounds bounds = Everywhere;
    if (tag == "</g>") {
      // The first entry stays even when there are more closing tags than groups, as `moves.back()`
      // needs one.
      if (moves.size() > 1) moves.pop_back();
    } else if (tag.starts_with("<g ") || tag == "<g>") {
      // Moves add up: (10, 0) inside (5, 5) gives (15, 5). One unknown move makes all that is
      // nested in it unknown. The group tags themselves keep `Everywhere`, so that opening and
      // closing ones still match in a cut.
      const auto move = MoveOf(tag);
      if (!tag.ends_with("/>"))
        moves.push_back(move && moves.back() ? std::optional(*move + *moves.back()) : std::nullopt);
    } else if (moves.back()) {
      bounds = BoundsOf(tag, *moves.back());
    }
    pieces.push_back({text, bounds});
  }
}

std::string Drawing::Cut(int width, int height, const PixelBox& box) const {
  // Drawing units for one pixel: 100 units on 400 pixels give 0.25. A box that ends at pixel 200
  // then gets a view box 50 units wide, which is the same scale as in the whole. Width and height
  // must be above 0.
  const float column = frame.width / width, row = frame.height / height;
  const float left = frame.x + box.left * column, top = frame.y + box.top * row;
  const float right = frame.x + box.right * column, bottom = top + box.Height() * row;
  const auto text = [](float f) { return std::to_string(f); };
  std::string cut = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(box.right) +
                    "\" height=\"" + std::to_string(box.Height()) + "\" preserveAspectRatio=\"none\" viewBox=\"" +
                    text(frame.x) + " " + text(top) + " " + text(frame.width * box.right / width) + " " +
                    text(box.Height() * row) + "\">";
  // One pixel more on each side, so that forms which only just touch the box stay.
  for (const auto& [piece, at] : pieces)
    if (at.right >= left - column && at.left <= right + column && at.bottom >= top - row && at.top <= bottom + row)
      cut += piece;
  return cut;
}

}  // namespace Engine
