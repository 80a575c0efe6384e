#include "engine/core/clock.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <optional>

namespace Engine {
namespace {

/// What the clock shows while it isn't the computer's.
std::optional<DateTime> ownTime;

/// The zone that the computer had before the first `SetZone`; "" is the one it is set up with.
std::optional<std::string> deviceZone;

void UseZone(const std::string& name) {
  if (name.empty())
    unsetenv("TZ");
  else
    setenv("TZ", name.c_str(), 1);
  tzset();
}

}  // namespace

DateTime Clock::UtcNow() {
  if (ownTime) return *ownTime;
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::PerSecond>>;
  const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
  return DateTime::FromUnixSeconds(0) + TimeSpan{std::chrono::duration_cast<Ticks>(sinceUnix).count()};
}

DateTime Clock::Now() { return UtcNow().ToLocal(); }
void Clock::Set(DateTime utc) { ownTime = utc.WithKind(DateTime::Kind::Utc); }
void Clock::Advance(double seconds) {
  if (ownTime) ownTime = ownTime->AddSeconds(seconds);
}
bool Clock::IsSet() { return ownTime.has_value(); }

void Clock::UseDeviceTime() {
  ownTime.reset();
  if (deviceZone) UseZone(*deviceZone);
}

bool Clock::SetZone(std::string_view name) {
  const bool plain =
      !name.empty() && name[0] != '/' && name.find("..") == name.npos && name.find('\0') == name.npos;
  std::error_code error;
  if (!plain || !std::filesystem::is_regular_file("/usr/share/zoneinfo/" + std::string(name), error)) return false;
  if (!deviceZone) {
    const char* now = std::getenv("TZ");
    deviceZone = now ? now : "";
  }
  UseZone(std::string(name));
  return true;
}

int Clock::OffsetAtUtc(DateTime utc) {
  const std::time_t moment = utc.UnixSeconds();
  std::tm local{};
  return localtime_r(&moment, &local) ? static_cast<int>(local.tm_gmtoff) : 0;
}

// The hour that comes twice in autumn means its second coming; the one that is left out in spring is counted on
// from the time before it. Both are what the clock would show had it not been changed that day.
int Clock::OffsetAtLocal(DateTime local) {
  const int before = OffsetAtUtc(local.AddDays(-1)), after = OffsetAtUtc(local.AddDays(1));
  if (before == after) return before;
  return OffsetAtUtc(local.AddSeconds(-after)) == after ? after : before;
}

}  // namespace Engine
