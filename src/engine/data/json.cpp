/*
 * Parses JSON text into values, writes values back as text, merges them, and finds where a value
 * stands. `Parser` goes down through the text by recursion, with one position `at` moving forward,
 * and puts finished values on a stack, from which lists and objects take their parts. `Writer`
 * recurses through a value and appends to one string. `LineOf` ties the two sides together: `Walk`
 * numbers the values in the same order in which `Parser` notes where they began, so a number found
 * by one serves in the other.
 */
#include "engine/data/json.h"

#include <algorithm>
#include <boost/json/monotonic_resource.hpp>
#include <boost/json/value.hpp>
#include <boost/json/value_stack.hpp>
#include <charconv>
#include <cmath>
#include <vector>

#include "engine/data/json_asset.h"
#include "engine/text/characters.h"

namespace Engine {
namespace {

// Each level costs several nested calls, so a text of endless brackets must fail before the call
// stack runs out. The outermost value has level 0.
constexpr int DeepestLevel = 200;

/// Reads numbers exactly, and knows where each value began.
class Parser {
 public:
  /// `starts` gets the place of each value, in the order in which they begin.
  explicit Parser(std::string_view text, std::vector<std::size_t>* starts = nullptr) : text(text), starts(starts) {}

  // Good for one call on each `Parser`, as `at` and `error` aren't set back. `release` needs
  // exactly one finished value on the stack, which is certain only after success.
  std::optional<Json> Parse(boost::json::storage_ptr memory = {}) {
    values.reset(std::move(memory));
    const bool good = Value(0) && (Skip() == text.size() || Fail("nothing more was expected"));
    return good ? std::optional(values.release()) : std::nullopt;
  }
  std::string Error() const { return "line " + std::to_string(LineAt(at)) + ": " + error; }
  int LineAt(std::size_t place) const {
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(place), '\n'));
  }

 private:
  bool Fail(const char* what) {
    if (error.empty()) error = what;
    return false;
  }
  std::size_t Skip() {
    while (at < text.size() && (text[at] == ' ' || text[at] == '\n' || text[at] == '\r' || text[at] == '\t')) ++at;
    return at;
  }
  char Next() const { return at < text.size() ? text[at] : '\0'; }
  bool Take(char c) {
    Skip();
    if (Next() != c) return false;
    ++at;
    return true;
  }
  bool Word(std::string_view word) {
    if (text.substr(at, word.size()) != word) return false;
    at += word.size();
    return true;
  }

  bool Value(int level) {
    Skip();
    // Noted before anything inside is read, so an outer value comes before its parts; names of
    // members aren't noted. `Walk` counts the same way.
    if (starts) starts->push_back(at);
    if (level > DeepestLevel) return Fail("nested too deeply");
    switch (Next()) {
      case '{':
        return Object(level);
      case '[':
        return Array(level);
      case '"': {
        std::string_view string;
        if (!String(string)) return false;
        values.push_string(string);
        return true;
      }
      case 't':
        // Pushed before the word is checked; when the check fails, the whole parse fails and
        // nothing on the stack is used.
        values.push_bool(true);
        return Word("true") || Fail("a value was expected");
      case 'f':
        values.push_bool(false);
        return Word("false") || Fail("a value was expected");
      case 'n':
        values.push_null();
        return Word("null") || Fail("a value was expected");
      default:
        return Number();
    }
  }

  bool Object(int level) {
    const auto size = List('}', "',' or '}' was expected", [&] { return Member(level + 1); });
    // Takes the last `size` names and values off the stack: {"a":1,"b":2} has pushed a, 1, b, 2,
    // and they become one object.
    if (size) values.push_object(*size);
    return size.has_value();
  }
  bool Member(int level) {
    std::string_view name;
    if (Skip(), Next() != '"') return Fail("a member's name was expected");
    if (!String(name)) return false;
    values.push_key(name);
    return (Take(':') || Fail("':' was expected")) && Value(level);
  }
  bool Array(int level) {
    const auto size = List(']', "',' or ']' was expected", [&] { return Value(level + 1); });
    if (size) values.push_array(*size);
    return size.has_value();
  }
  /// How many there are between two brackets; nothing when one can't be read.
  template <class Item>
  std::optional<std::size_t> List(char end, const char* wanted, const Item& item) {
    std::size_t size = 0;
    // Steps over the opening bracket. [] then ends at once with 0, while an item must follow each
    // comma, so [1,] fails in `item`.
    ++at;
    if (Take(end)) return size;
    do {
      if (!item()) return {};
      ++size;
    } while (Take(','));
    return Take(end) || Fail(wanted) ? std::optional(size) : std::nullopt;
  }

  /// Holds until the next text is read.
  bool String(std::string_view& out) {
    unescaped.clear();
    // Goes from backslash to backslash. In "a\tb" the first round keeps "a" and lets `Escape` add
    // the tab, the second adds "b" and ends at the quote. A text without backslashes ends in the
    // first round as a view into `text`, without a copy.
    for (++at;;) {
      std::size_t end = at;
      while (end < text.size() && text[end] != '"' && text[end] != '\\') ++end;
      if (end == text.size()) return Fail("a text has no end");
      out = text.substr(at, end - at);
      at = end + 1;
      if (text[end] == '"' && unescaped.empty()) return true;  // as it stands in the file: nearly all
      unescaped += out;
      out = unescaped;
      if (text[end] == '"') return true;
      if (!Escape(unescaped)) return Fail("an unknown character after '\\'");
    }
  }

  bool Escape(std::string& out) {
    if (at == text.size()) return false;
    const char c = text[at++];
    static constexpr std::string_view names = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    if (const std::size_t known = names.find(c); known != std::string_view::npos) {
      out += meanings[known];
      return true;
    }
    std::uint32_t code = 0, second = 0;
    if (c != 'u' || !Hex(code)) return false;
    // Characters above 0xFFFF come as two halves: D83D and DE00 give 0x10000 + (0x3D << 10) +
    // 0x200 = 0x1F600.
    if (code >= 0xD800 && code < 0xDC00 && Word("\\u")) {
      if (!Hex(second)) return false;
      code = second >= 0xDC00 && second < 0xE000 ? 0x10000 + ((code - 0xD800) << 10) + (second - 0xDC00) : 0xFFFD;
    }
    // A half on its own is no character and becomes the replacement character.
    if (code >= 0xD800 && code < 0xE000) code = 0xFFFD;
    AppendCodePoint(out, code);
    return true;
  }
  bool Hex(std::uint32_t& code) {
    const std::string_view digits = text.substr(at, 4);
    const auto [end, wrong] = std::from_chars(digits.data(), digits.data() + digits.size(), code, 16);
    at += digits.size();
    // Exactly four digits: fewer may be left at the end of the text, and `from_chars` stops early
    // at anything else.
    return wrong == std::errc() && digits.size() == 4 && end == digits.data() + 4;
  }

  bool Number() {
    const std::size_t end = std::min(text.find_first_not_of("+-.0123456789eE", at), text.size());
    const std::string_view number = text.substr(at, end - at);
    const bool whole = number.find_first_of(".eE") == std::string_view::npos;
    std::int64_t integer = 0;
    std::uint64_t large = 0;
    double real = 0;
    // The first kind that fits wins: 5 and -5 are signed, 9223372036854775808 only fits unsigned,
    // and 1e3, 2.0 or a whole number too large for both becomes a double.
    if (whole && Whole(number, integer))
      values.push_int64(integer);
    else if (whole && Whole(number, large))
      values.push_uint64(large);
    else if (Whole(number, real))
      values.push_double(real);
    else
      return Fail(number.empty() ? "a value was expected" : "a number that can't be read");
    at = end;
    return true;
  }
  template <class T>
  static bool Whole(std::string_view text, T& value) {
    const auto [end, wrong] = std::from_chars(text.data(), text.data() + text.size(), value);
    return wrong == std::errc() && end == text.data() + text.size() && !text.empty();
  }

  std::string_view text;
  std::vector<std::size_t>* starts;
  std::size_t at = 0;
  /// What was read and isn't inside a list or an object yet; there is room enough for most files.
  alignas(Json) unsigned char room[200 * sizeof(Json)];
  boost::json::value_stack values{{}, room, sizeof room};
  std::string unescaped, error;
};

std::optional<Json> Parse(std::string_view text, std::string* error, boost::json::storage_ptr memory) {
  Parser parser(text);
  std::optional<Json> json = parser.Parse(std::move(memory));
  if (!json && error) *error = parser.Error();
  return json;
}

void WriteString(std::string_view text, std::string& out) {
  out += '"';
  for (const char c : text) {
    static constexpr std::string_view special = "\"\\\n\r\t", names = "\"\\nrt";
    if (const std::size_t known = special.find(c); known != std::string_view::npos) {
      out += '\\';
      out += names[known];
    } else if (static_cast<unsigned char>(c) < 0x20) {
      static constexpr char digits[] = "0123456789abcdef";
      out += "\\u00";
      out += digits[c >> 4];
      out += digits[c & 15];
    } else {
      out += c;
    }
  }
  out += '"';
}

template <class T>
void WriteNumber(T number, std::string& out) {
  // Enough for the longest number of 64 bits. The shortest form that reads back equal is written,
  // so 2.0 becomes 2 and is read again as a whole number.
  char buffer[32];
  out.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr);
}

class Writer {
 public:
  Writer(std::string& out, int indent) : out(out), indent(indent) {}

  void Write(const Json& json, int level) {
    switch (json.kind()) {
      case boost::json::kind::null:
        out += "null";
        break;
      case boost::json::kind::bool_:
        out += json.get_bool() ? "true" : "false";
        break;
      case boost::json::kind::int64:
        WriteNumber(json.get_int64(), out);
        break;
      case boost::json::kind::uint64:
        WriteNumber(json.get_uint64(), out);
        break;
      case boost::json::kind::double_:
        // JSON has no way to write infinity or NaN.
        if (std::isfinite(json.get_double()))
          WriteNumber(json.get_double(), out);
        else
          out += "null";
        break;
      case boost::json::kind::string:
        WriteString(json.get_string(), out);
        break;
      case boost::json::kind::array:
        WriteAll(json.get_array(), "[]", level);
        break;
      case boost::json::kind::object:
        WriteAll(json.get_object(), "{}", level);
        break;
    }
  }

 private:
  template <class All>
  void WriteAll(const All& all, const char* brackets, int level) {
    out += brackets[0];
    bool first = true;
    for (const auto& item : all) {
      if (!std::exchange(first, false)) out += ',';
      NewLine(level + 1);
      WriteItem(item, level + 1);
    }
    // Something was written, so the closing bracket gets a line of its own; an empty list stays
    // [].
    if (!first) NewLine(level);
    out += brackets[1];
  }
  void WriteItem(const Json& item, int level) { Write(item, level); }
  void WriteItem(const boost::json::key_value_pair& member, int level) {
    WriteString(member.key(), out);
    out += indent ? ": " : ":";
    Write(member.value(), level);
  }
  void NewLine(int level) {
    if (indent) out.append(1, '\n').append(static_cast<std::size_t>(level * indent), ' ');
  }

  std::string& out;
  int indent;
};

/// Walks all values in the order in which they begin, until one is the wanted.
bool Walk(const Json& json, const Json& wanted, std::size_t& index, std::string& path) {
  // Compares addresses, not contents, so `wanted` must lie inside `json` and not be a copy. In
  // {"a":[1,2],"b":3} the root is 0, the list 1, its numbers 2 and 3, and the value of b is 4.
  if (&json == &wanted) return true;
  ++index;
  const std::size_t length = path.size();
  if (const auto* array = json.if_array()) {
    for (std::size_t i = 0; i < array->size(); ++i) {
      path += "[" + std::to_string(i) + "]";
      if (Walk((*array)[i], wanted, index, path)) return true;
      // Cuts off this step before the next one; on success it stays, and `path` is complete.
      path.resize(length);
    }
  } else if (const auto* object = json.if_object()) {
    for (const auto& member : *object) {
      if (length) path += '.';
      path += std::string_view(member.key());
      if (Walk(member.value(), wanted, index, path)) return true;
      path.resize(length);
    }
  }
  return false;
}

}  // namespace

std::optional<Json> ParseJson(std::string_view text, std::string* error) { return Parse(text, error, {}); }

std::optional<Json> ParseJsonToRead(std::string_view text, std::string* error) {
  // The values share the memory and free it with the last of them. Twice the length of the text is
  // only the first block; more follow when needed.
  return Parse(text, error, boost::json::make_shared_resource<boost::json::monotonic_resource>(2 * text.size()));
}

std::string WriteJson(const Json& json, int indent) {
  std::string out;
  Writer(out, indent).Write(json, 0);
  return out;
}

void MergeJson(Json& into, const Json& from) {
  if (from.is_null()) return;
  // A member that `into` lacks is made as a null by the brackets and then filled by the last
  // branch.
  if (const auto* members = from.if_object(); members && into.is_object()) {
    for (const auto& member : *members)
      if (!member.value().is_null()) MergeJson(into.get_object()[member.key()], member.value());
  } else if (const auto* items = from.if_array(); items && into.is_array()) {
    auto& old = into.get_array();
    // Grows but never shrinks: [9, null] merged into [1, 2, 3] gives [9, 2, 3]. New places are
    // null until something is merged into them.
    if (old.size() < items->size()) old.resize(items->size());
    for (std::size_t i = 0; i < items->size(); ++i) MergeJson(old[i], (*items)[i]);
  } else {
    into = from;
  }
}

// Parses again to learn the places, so `text` must be the one that `root` came from, and `root`
// unchanged since. Gives 1 for a value outside `root`.
int LineOf(std::string_view text, const Json& root, const Json& value) {
  std::size_t index = 0;
  std::string path;
  std::vector<std::size_t> starts;
  Parser parser(text, &starts);
  const bool found = Walk(root, value, index, path);
  parser.Parse();
  return found && index < starts.size() ? parser.LineAt(starts[index]) : 1;
}

std::string PathOf(const Json& root, const Json& value) {
  std::size_t index = 0;
  std::string path;
  // The path stays empty for `root` itself and for a value not inside it.
  Walk(root, value, index, path);
  return path;
}

}  // namespace Engine
