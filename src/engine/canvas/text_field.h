#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/canvas/pointer.h"

namespace Engine {

class Text;

/// One line that the player types. A tap sets the cursor; Enter or a tap elsewhere ends the typing.
class TextField : public Component, public IPointerClick {
 public:
  /// After every change by the player.
  Event<std::string> Changed;
  /// The player is done. Comes once for each time that the field had the keyboard.
  Event<std::string> Submitted;

  const std::string& Value() const { return value; }
  /// Tells nobody. Cut to the limit.
  void SetValue(std::string_view to);
  /// In characters, as a reader counts them. 0: no limit.
  void SetLimit(int characters);

  /// Typing goes here from now on, and nowhere else.
  void Focus();
  void Unfocus();
  bool HasFocus() const;

  /// What typing does; for scenarios too. Line breaks and characters that aren't allowed are left out.
  void Type(std::string_view letters);
  enum class Key { Left, Right, Home, End, Backspace, Delete, Enter, Escape };
  void Press(Key key);

  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void OnUpdate() override;
  void Show();
  void Change(std::size_t from, std::size_t to, std::string_view with);

  Ref<Text> label;
  /// Seen while the field is empty.
  Ref<Object> hint;
  /// Stands where the next letter comes.
  Ref<Object> caret;
  int limit = 0;
  /// All that may be typed; empty: everything.
  std::string allowed;
  std::string value;
  std::size_t cursor = 0;
  double shownSince = 0;
  BOOST_DESCRIBE_CLASS(TextField, (), (), (), (label, hint, caret, limit, allowed, value))
};

}  // namespace Engine
