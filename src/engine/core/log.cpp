/*
 * Collects log lines, prints those that reach their threshold and hands each to a reader; it also
 * turns caught exceptions into such lines and fills values into texts. Lines of other threads wait
 * in a locked list until the main thread writes its next one, so `recent`, the thresholds and the
 * reader are touched by `Write` on the main thread alone. `ReportException` has to be called while
 * an exception is being handled.
 */
#include "engine/core/log.h"

#include <cxxabi.h>

#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/core/exception_reader.h"
#include "engine/core/guard.h"

namespace Engine {
namespace {

constexpr std::size_t Remembered = 1000;

struct State {
  std::vector<Log::Line> recent;
  std::map<std::string, LogLevel, std::less<>> thresholds;
  LogLevel threshold = LogLevel::Warning;
  std::function<void(const Log::Line&)> reader;

  // The thread that first asks for the state counts as the main one, so the first use of the log
  // decides it.
  const std::thread::id mainThread = std::this_thread::get_id();
  // Guards `others` and nothing else; the rest of the state has no lock.
  std::mutex othersLock;
  std::vector<Log::Line> others;  // of other threads; they come with the next line of the main one
};

State& TheState() {
  static auto* state = new State;
  return *state;
}

std::string Readable(std::string_view place) {
  int status = 0;
  // The demangler wants a terminated string, which a view needn't be, and gives back memory from
  // `malloc`, hence `std::free`. A place that is no mangled name fails and is used as it stands.
  const std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(std::string(place).c_str(), nullptr, nullptr, &status), std::free);
  return status == 0 ? name.get() : std::string(place);
}

/// As people write it: 100000, not 1e+05. Only the very large and the very small have an exponent.
template <class T>
std::string Number(T value) {
  const T size = std::abs(value);
  // NaN and infinity fail these comparisons and take the general form.
  const bool isUsual = size == 0 || (size >= T(1e-5) && size < T(1e15));
  char buffer[64];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value,
                                isUsual ? std::chars_format::fixed : std::chars_format::general)
                      .ptr};
}

/// The form after the colon: F and a number of decimals, D and a number of digits.
std::string Shaped(const std::string& value, std::string_view form) {
  if (form.size() < 2) return value;
  const int digits = std::atoi(std::string(form.substr(1)).c_str());
  char* end = nullptr;
  // `end` stops at the first character that isn't part of a number; if that isn't the end of the
  // text, the value stays as it was.
  const double number = std::strtod(value.c_str(), &end);
  if (value.empty() || *end || digits > 30) return value;
  // Room for the longest case: 309 digits before the point, 30 after it, the point, a sign and the
  // closing zero.
  char buffer[400];
  if (form[0] == 'F')
    std::snprintf(buffer, sizeof buffer, "%.*f", digits, number);
  else if (form[0] == 'D')
    std::snprintf(buffer, sizeof buffer, "%0*lld", digits, static_cast<long long>(number));
  else
    return value;
  return buffer;
}

void Take(State& state, Log::Line taken) {
  // Half goes at once, so the costly shift to the front comes once in about 500 lines. After it,
  // 500 old lines and the new one are left.
  if (state.recent.size() >= Remembered)
    state.recent.erase(state.recent.begin(), state.recent.begin() + Remembered / 2);
  const Log::Line& line = state.recent.emplace_back(std::move(taken));
  // An area's own threshold replaces the general one, whether it is higher or lower.
  const auto own = state.thresholds.find(line.area);
  if (line.level >= (own == state.thresholds.end() ? state.threshold : own->second)) {
    static constexpr const char* names[] = {"debug", "info", "warning", "error", "exception"};
    std::fprintf(stderr, "[%s] %s: %s\n", line.area.c_str(), names[static_cast<int>(line.level)],
                 line.text.c_str());
  }
  if (state.reader) state.reader(Log::Line(line));  // it may log, too
}

}  // namespace

void Log::Write(LogLevel level, std::string_view area, std::string_view text) {
  State& state = TheState();
  Line line{level, std::string(area), std::string(text)};
  std::vector<Line> before;
  {
    const std::lock_guard lock(state.othersLock);
    // Swapped out under the lock but handled after it: a reader that logs comes back into `Write`,
    // and would block on a mutex its own thread holds.
    if (std::this_thread::get_id() != state.mainThread) return state.others.push_back(std::move(line));
    before.swap(state.others);
  }
  for (Line& other : before) Take(state, std::move(other));
  Take(state, std::move(line));
}

void Log::SetThreshold(LogLevel level, std::string_view area) {
  if (area.empty())
    TheState().threshold = level;
  else
    TheState().thresholds.insert_or_assign(std::string(area), level);
}

const std::vector<Log::Line>& Log::Recent() { return TheState().recent; }
void Log::SetReader(std::function<void(const Line&)> reader) { TheState().reader = std::move(reader); }

void ReportException(std::string_view place) noexcept {
  // Whatever fails in here, the reader included, is swallowed; leaving a `noexcept` function by an
  // exception would end the program.
  try {
    std::string what = "unknown";
    try {
      // Throws the current exception again, only to learn its type. What isn't a `std::exception`
      // stays "unknown".
      throw;
    } catch (const std::exception& e) {
      what = e.what();
    } catch (...) {
    }
    Log::Write(LogLevel::Exception, "engine", Readable(place) + ": " + what);
    if (ExceptionReader) ExceptionReader(Readable(place), what);
  } catch (...) {
  }
}

std::string Format(std::string_view text, const std::vector<std::string>& values) {
  std::string out;
  for (std::size_t i = 0; i < text.size();) {
    const std::size_t end = text[i] == '{' ? text.find('}', i) : std::string_view::npos;
    std::size_t index = 0;
    // Without a closing brace the range is empty, and the brace is copied as plain text.
    const char *first = text.data() + i + 1, *last = text.data() + (end == std::string_view::npos ? i + 1 : end);
    const auto [stop, error] = std::from_chars(first, last, index);
    if (first < last && error == std::errc() && index < values.size() && (stop == last || *stop == ':')) {
      out += Shaped(values[index], stop == last ? std::string_view() : std::string_view(stop + 1, last));
      i = end + 1;
    } else {
      // Just one character is copied, so a later brace gets its own chance: "{{0}" with "a" gives
      // "{a".
      out += text[i++];
    }
  }
  return out;
}

std::string ToText(std::string_view text) { return std::string(text); }
// Without this overload a literal would turn into `bool` sooner than into a `string_view`, and
// print as "True".
std::string ToText(const char* text) { return text ? text : ""; }
std::string ToText(bool value) { return value ? "True" : "False"; }
std::string ToText(int value) { return std::to_string(value); }
std::string ToText(long value) { return std::to_string(value); }
std::string ToText(long long value) { return std::to_string(value); }
std::string ToText(unsigned value) { return std::to_string(value); }
std::string ToText(unsigned long value) { return std::to_string(value); }
std::string ToText(float value) { return Number(value); }
std::string ToText(double value) { return Number(value); }

}  // namespace Engine
