#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/canvas/graphic.h"
#include "engine/canvas/pointer.h"
#include "engine/text/text_drawing.h"

namespace Engine {

BOOST_DESCRIBE_ENUM(TextAlign, Start, Left, Center, Right)
BOOST_DESCRIBE_ENUM(TextPlace, Top, Middle, Bottom)
BOOST_DESCRIBE_STRUCT(CornerColors, (), (upperLeft, upperRight, lowerLeft, lowerRight))

/// Words on the screen: plain ones, or a term that follows the player's language.
/// `color` is the colour of the letters; until something sets it, it is the style's.
class Text : public Graphic {
 public:
  Text();

  /// With tags, unless `tags` is off (see `TextSpan`). Put names and the like in through `Escape`.
  void SetText(std::string_view to);
  void SetNumber(long long to);
  const std::string& Source() const { return text; }
  /// What the player reads.
  const std::string& Shown() const;
  /// Off for texts from outside that stand alone: they are shown as they are.
  void SetTags(bool on);

  /// `SetTerm("PreLevel/Title", {{"LVL", "12"}})`
  void SetTerm(std::string_view to, std::vector<std::pair<std::string, std::string>> parameters = {});
  const std::string& Term() const { return term; }
  /// Shown at once.
  void SetParameter(std::string_view name, std::string_view value);
  /// Around the translation.
  void SetPrefix(std::string_view to);
  void SetSuffix(std::string_view to);

  /// A look by its name, or a term that names one for each language. Brings the style's colour along.
  void SetStyle(std::string_view name);
  const TextStyle* Style() const { return style; }
  /// Over the style's; without one the style's counts again.
  void SetGradient(std::optional<CornerColors> to) { gradient = to; }

  TextSetting Setting() const { return {size, minSize, align, place, wrap, ellipsis, lineSpacing}; }
  void SetSetting(const TextSetting& to);
  void SetFontSize(float to);
  void SetAlign(TextAlign to);
  void SetUpperCase(bool to);

  /// The room that the text wants when no line may be wider than that.
  Vec2 PreferredSize(float width) const;
  float PreferredSize(Axis axis) const override;
  /// As it stands in the object's rectangle now.
  const TextLayout& Layout() const;

  /// What letter animations change, by the letter's place in reading order. Forgotten with the text.
  std::size_t LetterCount() const;
  LetterLook& Letter(std::size_t index);
  void ResetLetters() { letters.clear(); }
  /// The first letter of a link and how many there are; {0, 0} without it.
  std::pair<std::size_t, std::size_t> LettersOfLink(std::string_view id) const;

  /// The link under a point of the object's own space; nothing when there is none.
  std::string LinkAt(Vec2 point) const { return std::string(Layout().LinkAt(point)); }
  /// The middle of the link that lies nearest, in the world; nothing in a text without links.
  std::optional<Vec2> NearestLink(Vec2 world) const;

  void Draw(Painter& painter, const Rect& rect) override;

 protected:
  void OnCreate() override;
  /// For texts whose letters don't stand in a line: changes them after every layout.
  virtual void Bend(const TextLayout&, std::vector<LetterLook>&) const {}

 private:
  void Localise();
  void TextChanged();
  const ShapedText& Shaped() const;

  std::string text, term, prefix, suffix;
  std::vector<std::pair<std::string, std::string>> parameters;
  const TextStyle* style = nullptr;
  std::optional<CornerColors> gradient;
  float size = 40, minSize = 0, lineSpacing = 1;
  TextAlign align = TextAlign::Center;
  TextPlace place = TextPlace::Middle;
  bool wrap = true, ellipsis = false, tags = true, upperCase = false;

  std::vector<LetterLook> letters;
  mutable std::shared_ptr<const ShapedText> shaped;
  mutable TextLayout layout;
  TextDrawing drawing;
  BOOST_DESCRIBE_CLASS(Text, (Graphic), (), (),
                       (text, term, prefix, suffix, style, gradient, size, minSize, lineSpacing, align, place, wrap,
                        ellipsis, tags, upperCase))
};

/// Makes the links of the text beside it answer to taps. Taps beside them mean nothing.
class TextLinks : public Component, public IPointerClick {
 public:
  Event<std::string> Clicked;

  void OnPointerClick(const PointerEvent& event) override;

  BOOST_DESCRIBE_CLASS(TextLinks, (Component), (), (), ())
};

}  // namespace Engine
