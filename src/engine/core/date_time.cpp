/*
 * Turns moments, kept as ticks since the start of year 1, into calendar dates and texts, and back.
 * The calendar rests on the pair DaysTo and CivilOf, which undo each other, while zone offsets
 * come from Clock. Arithmetic that would leave the range ends at Min or Max instead of wrapping
 * around. Format and Parse cut their patterns with the same NextPart, so they agree on what a
 * pattern means; ToIso builds on Format, and FromIso shares the Scanner with Parse.
 */
#include "engine/core/date_time.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "engine/core/clock.h"

namespace Engine {
namespace {

constexpr std::int64_t PerSecond = TimeSpan::PerSecond, PerDay = PerSecond * 86400;

constexpr std::array<std::string_view, 12> MonthNames = {"January",   "February", "March",    "April",
                                                         "May",       "June",     "July",     "August",
                                                         "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> DayNames = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                      "Thursday", "Friday", "Saturday"};

struct Civil {
  int year, month, day;
};

// Years are counted from March here, so that the day that comes and goes is the last one.

/// Days since 1 January of year 1.
constexpr std::int64_t DaysTo(std::int64_t year, int month, std::int64_t day) {
  const std::int64_t y = month <= 2 ? year - 1 : year, century = y / 100;
  // The term with 153 gives the days before a month counted from March: 0, 31, 61, 92 and so on.
  // The 306 days from March to the end of December are taken off so that 1 January of year 1 is
  // day 0. For 1 March of year 1 this gives 365 + 0 - 306 = 59.
  return 365 * y + y / 4 - century + century / 4 + (153 * ((month + 9) % 12) + 2) / 5 + day - 1 - 306;
}

constexpr Civil CivilOf(std::int64_t days) {
  // Moves the start to 1 March of year 0, from where every 400 years have 146097 days. Day 59
  // becomes 365, which is year 1, day 0 of it, and so 1 March. Expects days that aren't negative.
  days += 306;
  const std::int64_t era = days / 146097, ofEra = days % 146097;
  // Takes out the leap days passed so far, so that dividing by 365 doesn't reach the next year too
  // early.
  const std::int64_t yearOfEra = (ofEra - ofEra / 1460 + ofEra / 36524 - ofEra / 146096) / 365;
  const int ofYear = static_cast<int>(ofEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100));
  const int month = (5 * ofYear + 2) / 153;
  // January and February are months 10 and 11 here and belong to the next calendar year.
  return {static_cast<int>(yearOfEra + era * 400 + (month >= 10)), (month + 2) % 12 + 1,
          ofYear - (153 * month + 2) / 5 + 1};
}

constexpr std::int64_t MaxTicks = DaysTo(10000, 1, 1) * PerDay - 1;
constexpr std::int64_t UnsetTicks = DaysTo(1992, 3, 9) * PerDay + 3600 * PerSecond;
constexpr std::int64_t UnixTicks = DaysTo(1970, 1, 1) * PerDay;

std::int64_t Kept(std::int64_t ticks) { return std::clamp<std::int64_t>(ticks, 0, MaxTicks); }
// Values that stand for something other than a moment. Zone changes leave their ticks alone, so
// they still compare equal afterwards.
bool IsMark(std::int64_t ticks) { return ticks == 0 || ticks == MaxTicks || ticks == UnsetTicks; }

std::string Padded(std::int64_t number, int digits) {
  std::string text = std::to_string(number);
  return text.size() < static_cast<std::size_t>(digits) ? std::string(digits - text.size(), '0') + text : text;
}

/// Reads from the front of a text.
struct Scanner {
  std::string_view rest;

  bool Take(char c) {
    if (rest.empty() || rest[0] != c) return false;
    rest.remove_prefix(1);
    return true;
  }
  // Takes at most `most` digits and leaves the rest: with 1 and 2, "123" gives 12 and leaves "3".
  // The digits are gone even when there are too few of them.
  bool Number(int& to, int least, int most) {
    int digits = 0, value = 0;
    while (digits < most && digits < static_cast<int>(rest.size()) && rest[digits] >= '0' && rest[digits] <= '9')
      value = value * 10 + (rest[digits++] - '0');
    rest.remove_prefix(digits);
    to = value;
    return digits >= least;
  }
  /// The number of the name that stands here, or -1. `length` 0 takes the whole names.
  template <std::size_t N>
  int Name(const std::array<std::string_view, N>& names, std::size_t length = 0) {
    for (std::size_t i = 0; i < N; ++i) {
      const std::string_view name = length ? names[i].substr(0, length) : names[i];
      if (!rest.starts_with(name)) continue;
      rest.remove_prefix(name.size());
      return static_cast<int>(i);
    }
    return -1;
  }
};

struct Fields {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;

  bool IsReal() const {
    // The month is checked before the day, whose limit depends on it. Hours, minutes and seconds
    // need no lower bound, since they are read from digits without a sign.
    return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 &&
           day <= DateTime::DaysInMonth(year, month) && hour < 24 && minute < 60 && second < 60;
  }
  DateTime Moment() const { return {year, month, day, hour, minute, second}; }
};

/// The part of a pattern that stands at its front: as many of the same letter as mean something together.
std::string_view NextPart(std::string_view pattern) {
  const char c = pattern[0];
  // A letter that means nothing stands alone. "HHmm" gives "HH" and "mm", while five y give "yyyy"
  // and a single "y". The pattern must not be empty.
  const std::size_t most = c == 'M' || c == 'd' || c == 'y' ? 4 : std::string_view("Hhmst").find(c) < 5 ? 2 : 1;
  std::size_t length = 1;
  while (length < most && length < pattern.size() && pattern[length] == c) ++length;
  return pattern.substr(0, length);
}

}  // namespace

// Set at compile time, so other static objects can use them while they are being built, in
// whatever order that happens.
constinit const DateTime DateTime::Min(0);
constinit const DateTime DateTime::Max(MaxTicks);
constinit const DateTime DateTime::Unset(UnsetTicks);

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind) : kind(kind) {
  // Months beyond the year run on into the next: month 14 of 2023 is February 2024. Days do the
  // same, so 31 April is 1 May. The year is clamped first to keep the product small, and nothing
  // starts before January of year 1.
  const int months = std::clamp(year, 0, 10000) * 12 + month - 1;
  const std::int64_t days = DaysTo(std::max(months, 12) / 12, std::max(months, 12) % 12 + 1, day);
  ticks = Kept(days * PerDay + (hour * 3600ll + minute * 60ll + second) * PerSecond);
}

int DateTime::Year() const { return CivilOf(ticks / PerDay).year; }
int DateTime::Month() const { return CivilOf(ticks / PerDay).month; }
int DateTime::Day() const { return CivilOf(ticks / PerDay).day; }
int DateTime::Hour() const { return TimeOfDay().HoursPart(); }
int DateTime::Minute() const { return TimeOfDay().MinutesPart(); }
int DateTime::Second() const { return TimeOfDay().SecondsPart(); }
// Day 0 was a Monday, and Sunday counts as 0.
int DateTime::DayOfWeek() const { return static_cast<int>((ticks / PerDay + 1) % 7); }
int DateTime::DayOfYear() const { return static_cast<int>(ticks / PerDay - DaysTo(Year(), 1, 1)) + 1; }

int DateTime::DaysInMonth(int year, int month) {
  if (month < 1 || month > 12) return 0;
  // The distance between the first days of two months, so leap years need no case of their own.
  // December looks to January of the next year.
  return static_cast<int>(DaysTo(month == 12 ? year + 1 : year, month % 12 + 1, 1) - DaysTo(year, month, 1));
}

DateTime DateTime::operator+(TimeSpan by) const {
  std::int64_t sum;
  // On overflow the sum goes to the end of the range that `by` points to.
  if (__builtin_add_overflow(ticks, by.ticks, &sum)) sum = by.ticks < 0 ? 0 : MaxTicks;
  return DateTime(Kept(sum), kind);
}

DateTime DateTime::AddMonths(int months) const {
  const Civil date = CivilOf(ticks / PerDay);
  const std::int64_t all = date.year * 12ll + date.month - 1 + months;
  // 12 is January of year 1 and 120000 is January of year 10000, the first month past the range.
  if (all < 12) return DateTime(0, kind);
  if (all >= 120000) return DateTime(MaxTicks, kind);
  const int year = static_cast<int>(all / 12), month = static_cast<int>(all % 12) + 1;
  // The day is cut to the month's length, so 31 January plus one month is the last day of
  // February; the constructor alone would run on into March. The time of day is added back
  // afterwards.
  return DateTime(year, month, std::min(date.day, DaysInMonth(year, month)), 0, 0, 0, kind) + TimeOfDay();
}

// Clocks

DateTime DateTime::ToUtc() const {
  // A time of no stated kind is taken as local here, but as UTC in ToLocal.
  if (kind == Kind::Utc || IsMark(ticks)) return WithKind(Kind::Utc);
  return (*this - TimeSpan::Seconds(Clock::OffsetAtLocal(*this))).WithKind(Kind::Utc);
}

DateTime DateTime::ToLocal() const {
  if (kind == Kind::Local || IsMark(ticks)) return WithKind(Kind::Local);
  return (*this + TimeSpan::Seconds(Clock::OffsetAtUtc(*this))).WithKind(Kind::Local);
}

// Divides before subtracting, so times before 1970 round down as well: half a second before it is
// -1, not 0.
std::int64_t DateTime::UnixSeconds() const { return ticks / PerSecond - UnixTicks / PerSecond; }

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
  const std::int64_t least = -UnixTicks / PerSecond, most = (MaxTicks - UnixTicks) / PerSecond;
  // Clamped before the multiplication, which could overflow otherwise.
  return DateTime(std::clamp(seconds, least, most) * PerSecond + UnixTicks, Kind::Utc);
}

// Texts

std::string DateTime::ToIso() const {
  std::string text = Format("yyyy-MM-ddTHH:mm:ss");
  if (const std::int64_t rest = ticks % PerSecond) {
    text += '.' + Padded(rest, 7);
    // A rest of 2500000 becomes ".25". The rest isn't 0 here, so the trimming stops within the
    // fraction and can't reach the seconds.
    text.erase(text.find_last_not_of('0') + 1);
  }
  if (kind == Kind::Utc) text += 'Z';
  if (kind == Kind::Local) {
    const int minutes = Clock::OffsetAtLocal(*this) / 60;
    // The sign is written apart from the digits, so -210 minutes gives "-03:30".
    text += (minutes < 0 ? '-' : '+') + Padded(std::abs(minutes) / 60, 2) + ':' + Padded(std::abs(minutes) % 60, 2);
  }
  return text;
}

std::optional<DateTime> DateTime::FromIso(std::string_view text) {
  Scanner scan{text};
  Fields f;
  if (!scan.Number(f.year, 4, 4) || !scan.Take('-') || !scan.Number(f.month, 2, 2) || !scan.Take('-') ||
      !scan.Number(f.day, 2, 2))
    return {};
  std::int64_t fraction = 0;
  // The time may be left out, and so may its seconds; what is missing stays 0.
  if (scan.Take('T') || scan.Take(' ')) {
    if (!scan.Number(f.hour, 2, 2) || !scan.Take(':') || !scan.Number(f.minute, 2, 2)) return {};
    if (scan.Take(':') && !scan.Number(f.second, 2, 2)) return {};
    if (scan.Take('.')) {
      std::int64_t unit = PerSecond / 10;
      // Each digit is worth a tenth of the one before it. Once `unit` has come down to 0, further
      // digits are read but add nothing.
      for (int digit; scan.Number(digit, 1, 1); unit /= 10) fraction += digit * unit;
    }
  }
  if (!f.IsReal()) return {};
  const DateTime moment(f.Moment().ticks + fraction);
  // Without a zone the time is returned as written and is not converted.
  if (scan.rest.empty()) return moment;
  if (scan.rest == "Z") return moment.WithKind(Kind::Utc);

  const bool behind = scan.Take('-');
  int hours = 0, minutes = 0;
  if ((!behind && !scan.Take('+')) || !scan.Number(hours, 2, 2)) return {};
  // The colon is optional: "+0200" and "+02:00" mean the same.
  scan.Take(':');
  if (!scan.Number(minutes, 2, 2) || !scan.rest.empty()) return {};
  const int offset = (hours * 60 + minutes) * (behind ? -1 : 1);
  // What this device wrote comes back as it was, even an hour that the clock leaves out in spring.
  if (IsMark(moment.ticks) || Clock::OffsetAtLocal(moment) / 60 == offset) return moment.WithKind(Kind::Local);
  // An offset of another zone is taken off first: 12:00+05:30 is 06:30 UTC, which then becomes
  // this device's local time.
  return (moment - TimeSpan::Minutes(offset)).WithKind(Kind::Utc).ToLocal();
}

std::string DateTime::Format(std::string_view pattern) const {
  const Civil date = CivilOf(ticks / PerDay);
  // Hours 0 and 12 both show as 12, and 13 shows as 1.
  const int hour = Hour(), half = hour % 12 == 0 ? 12 : hour % 12;
  std::string text;
  while (!pattern.empty()) {
    const std::string_view part = NextPart(pattern);
    pattern.remove_prefix(part.size());
    const int width = static_cast<int>(part.size());
    // Whole parts are compared before first letters, or the names of months and days would come
    // out as numbers. What matches nothing, even a single "t", is copied as it is.
    if (part == "yyyy")
      text += Padded(date.year, 4);
    else if (part == "yy")
      text += Padded(date.year % 100, 2);
    else if (part == "MMMM" || part == "MMM")
      text += MonthNames[date.month - 1].substr(0, width == 3 ? 3 : std::string_view::npos);
    else if (part == "dddd" || part == "ddd")
      text += DayNames[DayOfWeek()].substr(0, width == 3 ? 3 : std::string_view::npos);
    else if (part == "tt")
      text += hour < 12 ? "AM" : "PM";
    else if (part[0] == 'M')
      text += Padded(date.month, width);
    else if (part[0] == 'd')
      text += Padded(date.day, width);
    else if (part[0] == 'H')
      text += Padded(hour, width);
    else if (part[0] == 'h')
      text += Padded(half, width);
    else if (part[0] == 'm')
      text += Padded(Minute(), width);
    else if (part[0] == 's')
      text += Padded(Second(), width);
    else
      text += part;
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  Scanner scan{text};
  Fields f;
  bool halfDay = false, afternoon = false;
  while (!pattern.empty()) {
    const std::string_view part = NextPart(pattern);
    pattern.remove_prefix(part.size());
    const int width = static_cast<int>(part.size());
    bool fits = true;
    if (part == "yyyy") {
      fits = scan.Number(f.year, 4, 4);
    } else if (part == "yy") {
      fits = scan.Number(f.year, 2, 2);
      // Two digits mean 1950 to 2049: 49 is 2049, 50 is 1950.
      f.year += f.year < 50 ? 2000 : 1900;
    } else if (part == "MMMM" || part == "MMM") {
      // An unknown name gives month 0, which IsReal turns down at the end.
      f.month = scan.Name(MonthNames, width == 3 ? 3 : 0) + 1;
    } else if (part == "dddd" || part == "ddd") {
      // The weekday must be a known name, but isn't compared with the date.
      fits = scan.Name(DayNames, width == 3 ? 3 : 0) >= 0;
    } else if (part == "tt") {
      afternoon = scan.rest.starts_with("PM");
      fits = afternoon || scan.rest.starts_with("AM");
      scan.rest.remove_prefix(fits ? 2 : 0);
    } else if (std::string_view("MdHhms").find(part[0]) != std::string_view::npos) {
      int& field = part[0] == 'M'   ? f.month
                   : part[0] == 'd' ? f.day
                   : part[0] == 'm' ? f.minute
                   : part[0] == 's' ? f.second
                                    : f.hour;
      // The width is the least number of digits: "M" takes "3" or "12", "MM" needs two.
      fits = scan.Number(field, width, 2);
      if (part[0] == 'h') {
        halfDay = true;
        fits = fits && f.hour <= 12;
      }
    } else {
      for (const char c : part) fits = fits && scan.Take(c);
    }
    if (!fits) return {};
  }
  // Done after the loop because "tt" may stand before or after the hour. 12 AM becomes 0, 12 PM
  // stays 12 and 3 PM becomes 15; without "tt" it counts as morning.
  if (halfDay) f.hour = f.hour % 12 + (afternoon ? 12 : 0);
  // Text left over after the pattern is a failure too.
  if (!scan.rest.empty() || !f.IsReal()) return {};
  return f.Moment();
}

}  // namespace Engine
