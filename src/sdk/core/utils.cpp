/*
 * Small helpers that reshape texts and turn a float into the double that people would expect.
 */
#include "sdk/core/utils.h"

#include <charconv>

namespace SDK {
namespace {

bool IsSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool IsCapital(char c) { return c >= 'A' && c <= 'Z'; }

}  // namespace

std::string Utils::ToSnakeCase(std::string_view text) {
  std::string snake;
  bool wordStarts = true;
  for (char c : text) {
    // Made a capital so that the step below puts an underscore before it: "auto seat" becomes
    // "_auto_seat", and the end strips the first underscore. Every capital gets one, so "HTTPCode"
    // gives "h_t_t_p_code".
    if (wordStarts && c >= 'a' && c <= 'z') c -= 'a' - 'A';
    wordStarts = c == ' ';
    if (IsSpace(c)) continue;
    if (IsCapital(c)) {
      snake += '_';
      c += 'a' - 'A';
    }
    snake += c;
  }
  return snake.starts_with('_') ? snake.substr(1) : snake;
}

double Utils::ToDouble(float number) {
  char text[32];
  // Without a precision, to_chars writes the shortest text that reads back as the same float:
  // "19.99", which is then read as a double.
  const auto end = std::to_chars(text, text + sizeof text, number).ptr;
  double same = number;
  std::from_chars(text, end, same);
  return same;
}

std::string GenericUtilities::RemoveWhitespace(std::string_view text) {
  std::string left(text);
  std::erase_if(left, IsSpace);
  return left;
}

}  // namespace SDK
