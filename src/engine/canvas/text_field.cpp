/*
 * Lets the player edit one line of text, with at most one field at a time holding the keyboard
 * through the shared `focused`. Each frame the focused field takes typed text first, then keys,
 * then touches that may end the typing. Edits by the player go through Replace, which redraws and
 * then sends Changed, while SetValue redraws without telling anybody. The cursor is an offset into
 * `value`, not a count of letters, so it is moved with the character functions or taken from the
 * offsets of the label's letters.
 */
#include "engine/canvas/text_field.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/text.h"
#include "engine/core/application.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "engine/text/characters.h"

namespace Engine {

COMPONENT(TextField)

namespace {

constexpr double BlinkSeconds = 1;

/// The one that hears the keyboard.
Ref<TextField> focused;

}  // namespace

// The label shows typed text as it is, so a typed tag stays visible. The value that came with the
// template goes through the same filter and limit as any other.
void TextField::OnCreate() {
  if (label) label->SetTags(false);
  SetValue(std::string(value));
}

// Submitted goes out from here too. The component no longer counts as running at this point, so a
// handler can't give the focus back to it.
void TextField::OnDisable() { Unfocus(); }

void TextField::SetValue(std::string_view to) {
  value = Fitting(to, Limit());
  cursor = value.size();
  Show();
}

void TextField::SetLimit(int units) {
  limit = units;
  SetValue(std::string(value));
}

bool TextField::HasFocus() const { return focused == this; }
bool TextField::IsAnyFocused() { return static_cast<bool>(focused); }

void TextField::Focus() {
  if (HasFocus() || !IsRunning()) return;
  // The other field gives up the keyboard first, and its Submitted is sent before this one takes
  // over; the other way round, its Unfocus would do nothing.
  if (TextField* other = focused.Get()) other->Unfocus();
  focused = this;
  Input::SetTyping(true);
  cursor = value.size();
  touchedAt = Time::UnscaledNow();
  ShowCaret();
}

void TextField::Unfocus() {
  if (!HasFocus()) return;
  // Cleared before Submitted is sent, so a handler that calls Unfocus again doesn't cause a second
  // one.
  focused = nullptr;
  Input::SetTyping(false);
  ShowCaret();
  Submitted(value);
}

void TextField::OnPointerClick(const PointerEvent& event) {
  Focus();
  if (!label) return;
  // The nearest gap between two letters.
  const TextLayout& layout = label->Layout();
  const float x = event.PositionIn(label->Self()).x;
  cursor = value.size();
  for (std::size_t i = 0; i < layout.Text().Count(); ++i) {
    const Rect letter = layout.LetterRect(i);
    // The first letter whose middle lies right of the tap gets the cursor before it: with middles
    // at 5 and 15, a tap at 12 lands before the second letter. Without such a letter the cursor
    // stays at the end.
    if (x >= letter.Center().x) continue;
    cursor = layout.Text().letters[i].offset;
    break;
  }
  touchedAt = Time::UnscaledNow();
  ShowCaret();
}

void TextField::OnUpdate() {
  if (!HasFocus()) return;
  if (!Input::Text().empty()) Type(Input::Text());
  // The focus is asked for again before each key, since Enter or Escape ends the typing and the
  // keys after it must not edit.
  for (const Key key : Input::Keys())
    if (HasFocus()) Press(key);
  for (const Touch& touch : Input::Touches())
    if (touch.phase == Touch::Phase::Began && HasFocus()) {
      const Hit hit = Pointer::HitAt(touch.position);
      if (!hit || !hit.object->IsInside(Self())) Unfocus();
    }
  ShowCaret();
}

void TextField::Type(std::string_view letters) {
  const std::size_t used = CountUnits(value);
  // The inner minimum keeps the subtraction from wrapping around: with a limit of 10 and 12 units
  // used, the room is 0, not a huge number.
  Replace(cursor, cursor, Fitting(letters, Limit() - std::min(Limit(), used)));
}

void TextField::Press(Key key) {
  touchedAt = Time::UnscaledNow();
  switch (key) {
    case Key::Left:
      cursor = PreviousCharacter(value, cursor);
      break;
    case Key::Right:
      cursor = NextCharacter(value, cursor);
      break;
    case Key::Home:
      cursor = 0;
      break;
    case Key::End:
      cursor = value.size();
      break;
    case Key::Backspace:
      Replace(PreviousCharacter(value, cursor), cursor, {});
      break;
    case Key::Delete:
      Replace(cursor, NextCharacter(value, cursor), {});
      break;
    case Key::Enter:
    case Key::Escape:
      Unfocus();
      break;
    default:
      break;
  }
}

void TextField::Replace(std::size_t from, std::size_t to, std::string_view with) {
  // When Fitting has left nothing of the typed letters, there is no change to tell of.
  if (from == to && with.empty()) return;
  value.replace(from, to - from, with);
  cursor = from + with.size();
  touchedAt = Time::UnscaledNow();
  Show();
  Changed(value);
}

std::string TextField::Fitting(std::string_view letters, std::size_t room) const {
  std::string fitting;
  for (std::size_t at = 0, next; at < letters.size(); at = next) {
    next = NextCharacter(letters, at);
    const std::string_view character = letters.substr(at, next - at);
    // Control characters such as line breaks are dropped. The cast matters where char is signed:
    // the bytes of letters outside ASCII would be negative and be dropped too.
    if (static_cast<unsigned char>(character[0]) < ' ') continue;
    if (!allowed.empty() && allowed.find(character) == std::string::npos) continue;
    const std::size_t units = CountUnits(character);
    // Ends at the first character that doesn't fit, rather than skipping it for a smaller one
    // behind it.
    if (units > room) break;
    fitting += character;
    room -= units;
  }
  return fitting;
}

void TextField::Show() {
  if (label) label->SetText(value);
  ShowCaret();
}

void TextField::ShowCaret() {
  if (hint) hint->SetActive(value.empty() && !HasFocus());
  if (!caret) return;
  const double since = Time::UnscaledNow() - touchedAt;
  // Seen in the first half of each blink. Every action sets `touchedAt` anew, so the caret shows
  // at once while the player types or moves.
  caret->SetActive(HasFocus() && std::fmod(since, BlinkSeconds) < BlinkSeconds / 2);
  if (!HasFocus() || !label) return;
  const TextLayout& layout = label->Layout();
  const auto& letters = layout.Text().letters;
  // The last entry isn't tested; it is the result when no letter before it starts at or after the
  // cursor.
  const auto next =
      std::find_if(letters.begin(), letters.end() - 1, [&](const auto& l) { return l.offset >= cursor; });
  float x = layout.Bounds().x;
  if (next != letters.begin()) {
    const Rect before = layout.LetterRect(next - letters.begin() - 1);
    // An odd level means a letter that runs from right to left, so the place after it is its left
    // edge.
    x = std::prev(next)->level & 1 ? before.x : before.Max().x;
  }
  const Rect box = label->Self().LocalRect();
  caret->SetAnchoredPosition({x - box.Center().x, 0});
}

}  // namespace Engine
