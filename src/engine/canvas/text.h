#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <cstdint>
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

/// Words on the screen: plain ones, or a term that follows the player's language.
/// `color` is the colour of the letters; where a template doesn't give it, it is the style's.
class Text : public Graphic {
 public:
  Text();

  /// With tags, unless `tags` is off (see `TextSpan`). Put names and the like in through `Escape`.
  void SetText(std::string_view to);
  /// "1,250", as the player's language writes it.
  void SetNumber(std::int64_t to);
  /// Off for texts from outside that stand alone: they are shown as they are.
  void SetTags(bool on);
  /// What the player reads.
  const std::string& Shown() const { return Shaped().shown; }

  /// `SetTerm("PreLevel/Title", {{"LVL", "12"}})`
  void SetTerm(std::string_view to, std::vector<std::pair<std::string, std::string>> parameters = {});
  const std::string& Term() const { return term; }
  void SetParameter(std::string_view name, std::string_view value);

  /// The style's name, or a term that names one for each language. Brings the style's colour along.
  void SetStyle(std::string_view name);
  void SetStyle(const TextStyle& to);
  const TextStyle* Style() const { return style; }
  /// Over the style's; nothing makes the style's count again.
  void SetGradient(std::optional<CornerColors> to) { gradient = std::move(to); }

  TextSetting Setting() const { return {size, minSize, align, place, wrap, ellipsis, lineSpacing}; }
  void SetFontSize(float to) { Change(size, to); }
  void SetUpperCase(bool to) { Change(upperCase, to); }
  /// Words at the left edge go to the right one, and back.
  void Mirror();

  /// The room that the text wants when no line may be wider than that.
  Vec2 PreferredSize(float width) const;
  float PreferredSize(Axis axis) const override;
  /// As it stands in the object's rectangle now.
  const TextLayout& Layout() const;

  /// What letter animations change, by the letter's place in reading order. Forgotten with the text; a letter
  /// that isn't there can be changed without effect.
  LetterLook& Letter(std::size_t index);
  std::size_t LetterCount() const { return Shaped().Count(); }
  void ResetLetters() { letters.clear(); }
  /// The first letter of a link and how many there are; {0, 0} without it.
  std::pair<std::size_t, std::size_t> LettersOfLink(std::string_view id) const;

  /// The link under a point of the object's own space, or the nearest within reach; empty when there is none.
  std::string LinkAt(Vec2 point, float reach = 12) const { return std::string(Layout().LinkAt(point, reach)); }
  /// The middle of the link that lies nearest, in the world; nothing in a text without links.
  std::optional<Vec2> NearestLink(Vec2 world) const;

  void Draw(Painter& painter, const Rect& rect) override;
  Rect DrawnRect(const Rect& rect) const override;

 protected:
  void OnAttach() override;
  /// For texts whose letters don't stand in a line: moves them, beside what animations do.
  virtual void Bend(const TextLayout&, std::vector<LetterLook>&) const {}
  /// A derived class that overrides `Bend` says so.
  bool bends = false;

 private:
  void ApplyStyle(const TextStyle& to);
  template <class T>
  void Change(T& field, const T& to) {
    if (field == to) return;
    field = to;
    Refresh();
  }
  void Refresh();
  void OnLanguageChanged();
  std::string Words() const;
  const ShapedText& Shaped() const;

  std::string text, term, prefix, suffix, styleTerm;
  std::vector<std::pair<std::string, std::string>> parameters;
  const TextStyle* style = nullptr;
  std::optional<CornerColors> gradient;
  float size = 40, minSize = 0, lineSpacing = 1;
  TextAlign align = TextAlign::Center;
  TextPlace place = TextPlace::Middle;
  bool wrap = true, ellipsis = false, tags = true, upperCase = false;

  std::vector<LetterLook> letters;
  // Made when somebody asks, from what stands above.
  mutable std::shared_ptr<const ShapedText> shaped;
  mutable TextLayout layout;
  mutable std::optional<std::pair<TextSetting, Rect>> laidOutFor;
  mutable std::pair<float, Vec2> measured[2];  // a width, and what the text needs in it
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

  BOOST_DESCRIBE_CLASS(TextLinks, (), (), (), ())
};

}  // namespace Engine
