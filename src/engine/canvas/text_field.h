#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/canvas/canvas_part.h"
#include "engine/canvas/pointer.h"

namespace Engine {

enum class Key;
class Text;

/// One line that the player types. A tap sets the cursor; Enter or a tap elsewhere ends the typing.
class TextField : public CanvasPart, public IPointerClick {
 public:
  TextField() : CanvasPart(Reaches) {}

  /// After every change by the player.
  Event<std::string> Changed;
  /// The player is done; comes once for each time that the field had the keyboard.
  Event<std::string> Submitted;

  const std::string& Value() const { return value; }
  /// Tells nobody. Cut to the limit.
  void SetValue(std::string_view to);
  /// As `CountUnits` counts. 0: no limit.
  void SetLimit(int units);

  /// Typing goes here from now on, and nowhere else.
  void Focus();
  void Unfocus();
  bool HasFocus() const;
  static bool IsAnyFocused();

  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void OnUpdate() override;
  void Type(std::string_view letters);
  void Press(Key key);
  /// Puts `with` in the place of what stands between two points.
  void Replace(std::size_t from, std::size_t to, std::string_view with);
  /// Without what may not be typed, and no longer than the limit lets it be.
  std::string Fitting(std::string_view letters, std::size_t room) const;
  std::size_t Limit() const { return limit > 0 ? static_cast<std::size_t>(limit) : std::string::npos; }
  void Show();
  void ShowCaret();

  Ref<Text> label;
  /// Seen while the field is empty and nobody types: the caret would stand in its middle.
  Ref<Object> hint;
  /// Stands where the next letter comes; a child of the label, anchored to its middle.
  Ref<Object> caret;
  int limit = 0;
  /// All that may be typed; empty: everything.
  std::string allowed;
  std::string value;
  std::size_t cursor = 0;
  double touchedAt = 0;
  BOOST_DESCRIBE_CLASS(TextField, (), (), (), (label, hint, caret, limit, allowed, value))
};

}  // namespace Engine
