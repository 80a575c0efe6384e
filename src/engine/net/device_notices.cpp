/*
 * Keeps the device's notices in one JSON file and shows those that are due. `Device` holds the
 * contents in memory, and whatever changes them calls `Save` afterwards. `Schedule` adds to one
 * list; `ShowDue` moves notices from there to the shown ones, or sets them to their next time when
 * they repeat. `Open` marks one as the notice the game was opened from, and `TakeOpened` hands it
 * over once.
 */
#include "engine/net/device_notices.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "engine/storage/files.h"

extern char** environ;

namespace Engine {
namespace {

constexpr const char* FileName = "notices.json";

struct NoticeFile {
  NoticePermission permission = NoticePermission::NotAsked;
  std::vector<DeviceNotice> scheduled, shown;
  std::optional<DeviceNotice> opened;
  BOOST_DESCRIBE_CLASS(NoticeFile, (), (permission, scheduled, shown, opened), (), ())
};

/// As it stands in the folder that `Files` has now.
NoticeFile& Device() {
  static NoticeFile file;
  static std::string folder;
  // Another folder means another file. The old contents are cleared first, so nothing of them
  // stays when the new folder has no file.
  if (folder != Files::Folder()) {
    folder = Files::Folder();
    file = {};
    if (const auto text = Files::Read(FileName)) FromJsonText(*text, file);
  }
  return file;
}

void Save() {
  if (!Files::Write(FileName, ToJsonText(Device(), 2))) Log::Warning("Notices can't be kept.");
}

/// Since it was last due; below 0: it isn't yet.
double SecondsLate(const DeviceNotice& notice) {
  const double late = (Clock::UtcNow() - notice.time.ToUtc()).TotalSeconds();
  // For one that repeats, whole rounds don't count: 9000 seconds late with a repeat of 3600 is
  // 1800.
  return late > 0 && notice.repeat > 0 ? std::fmod(late, notice.repeat) : late;
}

template <class Matches>
void Remove(std::vector<DeviceNotice>& from, const Matches& matches) {
  if (std::erase_if(from, matches) > 0) Save();
}

/// As a notice of the desktop, where there is one. No shell sees the words.
void ShowOnDesktop(const DeviceNotice& notice) {
  static pid_t last = 0;
  // Collects the process of the notice before, if it has ended, without waiting for it; else it
  // would stay in the system's table.
  if (last > 0) waitpid(last, nullptr, WNOHANG);
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  // After "--" nothing is read as an option, even a title that begins with a dash.
  std::string words[] = {"notify-send", "--hint=string:sound-file:" + AssetPath("sounds/effects/notification.ogg"),
                         "--", notice.title, notice.text};
  char* arguments[] = {words[0].data(), words[1].data(), words[2].data(),
                       words[3].data(), words[4].data(), nullptr};
  if (posix_spawnp(&last, arguments[0], nullptr, nullptr, arguments, environ) != 0) last = 0;
}

}  // namespace

RECORD(DeviceNotice)
RECORD(NoticeFile)

NoticePermission DeviceNotices::Permission() { return Device().permission; }

void DeviceNotices::SetPermission(NoticePermission to) {
  if (Device().permission == to) return;
  Device().permission = to;
  Save();
}

void DeviceNotices::Schedule(const std::vector<DeviceNotice>& notices) {
  if (Permission() != NoticePermission::Allowed || notices.empty()) return;
  auto& scheduled = Device().scheduled;
  scheduled.insert(scheduled.end(), notices.begin(), notices.end());
  Save();
}

const std::vector<DeviceNotice>& DeviceNotices::Scheduled() { return Device().scheduled; }
const std::vector<DeviceNotice>& DeviceNotices::Shown() { return Device().shown; }

void DeviceNotices::CancelScheduled(std::optional<int> id) {
  // Without an id all of them go.
  Remove(Device().scheduled, [&](const DeviceNotice& notice) { return !id || notice.id == *id; });
}

void DeviceNotices::Dismiss(std::optional<int> id) {
  Remove(Device().shown, [&](const DeviceNotice& notice) { return !id || notice.id == *id; });
}

void DeviceNotices::ShowDue() {
  auto& [permission, scheduled, shown, opened] = Device();
  const DateTime now = Clock::UtcNow();
  const std::size_t before = shown.size();
  // A computer may have slept for days. Then only the last of them comes.
  double least = std::numeric_limits<double>::infinity();
  for (const DeviceNotice& notice : scheduled)
    if (const double late = SecondsLate(notice); late >= 0) least = std::min(least, late);
  // Shown is what came due within a minute of the latest one: of notices 100, 130 and 5000 seconds
  // late, the first two. When nothing is due, `least` stays infinite, and every notice is skipped
  // by the first check.
  for (DeviceNotice& notice : scheduled) {
    if (notice.time.ToUtc() > now) continue;
    if (SecondsLate(notice) < least + 60) {
      ShowOnDesktop(notice);
      shown.push_back(notice);
    }
    if (!(notice.repeat > 0)) continue;
    // Those that were missed meanwhile don't come any more.
    const double late = (now - notice.time.ToUtc()).TotalSeconds();
    // Goes to the first time after now: 9000 seconds late with a repeat of 3600, it moves on by 3
    // * 3600 = 10800, which is 1800 seconds ahead.
    notice.time = notice.time.AddSeconds(notice.repeat * (std::floor(late / notice.repeat) + 1));
  }
  // The latest of those due is always shown, so an unchanged count means that none was due and
  // there is nothing to save.
  if (shown.size() == before) return;
  // Those that repeat lie in the future by now, so only the single ones go.
  std::erase_if(scheduled, [&](const DeviceNotice& notice) { return notice.time.ToUtc() <= now; });
  Save();
}

// Places count through the shown ones first, then the scheduled: with 2 shown, place 2 is the
// first scheduled one.
bool DeviceNotices::Open(int place) {
  auto all = Device().shown;
  all.insert(all.end(), Device().scheduled.begin(), Device().scheduled.end());
  if (place < 0 || place >= static_cast<int>(all.size())) return false;
  Device().opened = all[static_cast<std::size_t>(place)];
  Save();
  return true;
}

std::optional<DeviceNotice> DeviceNotices::TakeOpened() {
  const auto opened = std::exchange(Device().opened, std::nullopt);
  // Saved at once, so the next start of the game doesn't find it again.
  if (opened) Save();
  return opened;
}

}  // namespace Engine
