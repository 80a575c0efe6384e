#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// A length of time in ticks of 100 ns.
struct TimeSpan {
  std::int64_t ticks = 0;

  static constexpr std::int64_t PerSecond = 10'000'000;
  /// To the nearest tick; what no count can hold becomes the largest.
  static constexpr TimeSpan Seconds(double s) {
    const double count = s * PerSecond + (s < 0 ? -0.5 : 0.5), most = 9.2e18;
    return {static_cast<std::int64_t>(count > most ? most : count > -most ? count : -most)};
  }
  static constexpr TimeSpan Minutes(double m) { return Seconds(m * 60); }
  static constexpr TimeSpan Hours(double h) { return Seconds(h * 3600); }
  static constexpr TimeSpan Days(double d) { return Seconds(d * 86400); }
  constexpr double TotalSeconds() const { return static_cast<double>(ticks) / PerSecond; }
  constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
  constexpr double TotalHours() const { return TotalSeconds() / 3600; }
  constexpr double TotalDays() const { return TotalSeconds() / 86400; }
  /// Whole days, cut towards zero; so are the parts below.
  constexpr int WholeDays() const { return static_cast<int>(ticks / (PerSecond * 86400)); }
  constexpr int HoursPart() const { return static_cast<int>(ticks / (PerSecond * 3600) % 24); }
  constexpr int MinutesPart() const { return static_cast<int>(ticks / (PerSecond * 60) % 60); }
  constexpr int SecondsPart() const { return static_cast<int>(ticks / PerSecond % 60); }
  constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
  constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
  constexpr TimeSpan operator-() const { return {-ticks}; }
  constexpr auto operator<=>(const TimeSpan&) const = default;
};

/// A moment in ticks of 100 ns since the start of year 1, and whose clock it was read from.
/// `Unset`, `Min` and `Max` survive every conversion between clocks; sums stop at the ends.
/// Comparing looks at the ticks alone: convert first where the clocks differ.
class DateTime {
 public:
  enum class Kind : std::uint8_t { Unspecified, Utc, Local };

  constexpr DateTime() = default;
  constexpr explicit DateTime(std::int64_t ticks, Kind kind = Kind::Unspecified) : ticks(ticks), kind(kind) {}
  /// Days beyond a month's end run on into the next.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           Kind kind = Kind::Unspecified);

  static const DateTime Min, Max;
  /// What "never set" is saved as: 9 March 1992, 01:00.
  static const DateTime Unset;

  std::int64_t Ticks() const { return ticks; }
  Kind GetKind() const { return kind; }
  DateTime WithKind(Kind to) const { return DateTime(ticks, to); }
  bool IsSet() const { return ticks != Unset.ticks && ticks != 0; }

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  /// Sunday is 0.
  int DayOfWeek() const;
  int DayOfYear() const;
  DateTime Date() const { return DateTime(ticks - ticks % (TimeSpan::PerSecond * 86400), kind); }
  TimeSpan TimeOfDay() const { return {ticks % (TimeSpan::PerSecond * 86400)}; }
  static int DaysInMonth(int year, int month);

  DateTime operator+(TimeSpan by) const;
  DateTime operator-(TimeSpan by) const { return *this + -by; }
  TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
  DateTime AddDays(double days) const { return *this + TimeSpan::Days(days); }
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::Seconds(seconds); }
  DateTime AddMonths(int months) const;
  std::strong_ordering operator<=>(const DateTime& o) const { return ticks <=> o.ticks; }
  bool operator==(const DateTime& o) const { return ticks == o.ticks; }

  /// Between the device's local time and UTC, as the clock's zone has it. An unspecified kind counts as local
  /// for `ToUtc` and as UTC for `ToLocal`.
  DateTime ToUtc() const;
  DateTime ToLocal() const;

  std::int64_t UnixSeconds() const;
  static DateTime FromUnixSeconds(std::int64_t seconds);

  /// "2026-03-02T09:30:00.1234567" with "Z" for UTC and the offset for local times; reads back exactly.
  std::string ToIso() const;
  static std::optional<DateTime> FromIso(std::string_view text);
  /// Parts: yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s tt; the rest stands as it is.
  std::string Format(std::string_view pattern) const;
  /// The whole text by exactly this pattern, or nothing.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);

 private:
  std::int64_t ticks = 0;
  Kind kind = Kind::Unspecified;
};

}  // namespace Engine
