/*
 * Reads and writes files by name below one folder, which is chosen at the first use unless
 * `SetFolder` was called before. Names pass `IsName` on their way to a path, and a bad one is
 * logged and becomes an empty path, which the methods treat as a failure. Whole files are replaced
 * through a draft and a rename, while `Append` writes in place and cuts off what it couldn't
 * finish. `ReadOutside` and `WriteOutside` take paths as they are.
 */
#include "engine/storage/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/core/work_line.h"

namespace Engine {
namespace fs = std::filesystem;
namespace {

constexpr const char* GameFolder = "seats";

std::string& TheFolder() {
  static auto* folder = new std::string;
  return *folder;
}

std::string UsualFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  // A relative path is ignored, as the XDG rules want it. With only HOME=/home/me the folder is
  // /home/me/.local/share/seats.
  if (data && *data == '/') return std::string(data) + "/" + GameFolder;
  const char* home = std::getenv("HOME");
  return std::string(home && *home ? home : ".") + "/.local/share/" + GameFolder;
}

constexpr mode_t OwnFolder = 0700, OwnFile = 0600;

/// For nobody but the player.
void MakeFolder(const fs::path& folder) {
  std::error_code error;
  // A folder that is already there keeps its rights. Of those made below, only the last gets its
  // rights set here, not its parents.
  if (fs::exists(folder, error)) return;
  fs::create_directories(folder, error);
  if (error) return Log::Warning(Format("The folder {0} can't be made: {1}.", folder.string(), error.message()));
  ::chmod(folder.c_str(), OwnFolder);
}

/// The usual folder is the game's alone; versions before this one left it open to everybody on the device.
void CloseToOthers(const std::string& folder) {
  ::chmod(folder.c_str(), OwnFolder);
  // `List` asks for the folder again, which is set by now, so `Folder` doesn't come back here.
  // Files in folders below aren't reached.
  for (const std::string& name : Files::List("")) ::chmod((folder + "/" + name).c_str(), OwnFile);
}

/// Empty for a bad name.
std::string Place(std::string_view name) {
  if (Files::IsName(name)) return Files::Folder() + "/" + std::string(name);
  Log::Error(Format("\"{0}\" is no name for a file.", name));
  return {};
}

// Gives false, so that callers can return it directly. The error is handed over as a number
// because later calls may change errno.
bool Complain(std::string_view name, int error) {
  Log::Error(Format("{0} can't be written: {1}.", name, std::strerror(error)));
  return false;
}

/// Writes everything and waits for the device; errno tells what went wrong.
bool WriteAll(int file, std::string_view data, bool sync) {
  // The system may take only a part of the data at once, so it goes on with the rest; a signal in
  // between is no failure.
  while (!data.empty()) {
    const ssize_t written = ::write(file, data.data(), data.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    data.remove_prefix(written);
  }
  return !sync || ::fsync(file) == 0;
}

/// The draft is on the device before it takes the old file's place, so that even a power cut leaves one of the two.
bool Replace(const std::string& path, std::string_view data, mode_t rights) {
  // It lies beside the target, since a rename can't cross file systems. `IsName` refuses "~", so a
  // draft never meets a named file and `List` leaves it out.
  const std::string draft = path + "~";
  // A draft left by an interrupted run is emptied and used again. The target gets the draft's
  // rights, not those of the file it replaces.
  const int file = ::open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights);
  if (file < 0) return Complain(path, errno);
  bool written = WriteAll(file, data, true);
  // Kept before `close` and `unlink`, which may set errno themselves.
  int error = errno;
  ::close(file);
  if (written && ::rename(draft.c_str(), path.c_str()) != 0) {
    written = false;
    error = errno;
  }
  if (written) return true;
  ::unlink(draft.c_str());
  return Complain(path, error);
}

}  // namespace

const std::string& Files::Folder() {
  if (TheFolder().empty()) {
    SetFolder(UsualFolder());
    CloseToOthers(TheFolder());
  }
  return TheFolder();
}

void Files::SetFolder(std::string path) {
  WorkLine::Writes().Finish();  // what belongs into the old one
  // The next `Folder` call then chooses the usual folder again.
  if (path.empty()) return TheFolder().clear();
  std::error_code error;
  // Made absolute now, so that a later change of the working directory doesn't move the folder.
  const fs::path whole = fs::absolute(path, error);
  TheFolder() = error ? std::move(path) : whole.lexically_normal().string();
  MakeFolder(TheFolder());
}

// Starting as if behind a slash refuses an empty name and one that begins with "/" or ".". So
// "save.db" and "a/b.txt" are names, while "../a", "a//b", "a/.b" and "a/" are not, and no part of
// a name can lead upwards.
bool Files::IsName(std::string_view name) {
  constexpr std::string_view extra = "-_+=@.";
  char before = '/';
  for (const char c : name) {
    const bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
    if (!letter && c != '/' && extra.find(c) == std::string_view::npos) return false;
    if (before == '/' && (c == '/' || c == '.')) return false;
    before = c;
  }
  return before != '/';
}

std::string Files::Path(std::string_view name) {
  std::string path = Place(name);
  // Only a name with a slash needs a folder of its own; `SetFolder` has seen to the main one.
  if (name.find('/') != std::string_view::npos && !path.empty()) MakeFolder(fs::path(path).parent_path());
  return path;
}

std::optional<std::string> Files::Read(std::string_view name, std::size_t most) {
  const std::string path = Place(name);
  return path.empty() ? std::nullopt : ReadOutside(path, most);
}

std::optional<std::string> Files::ReadOutside(const std::string& path, std::size_t most) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return {};
  struct stat about {};
  ::fstat(file, &about);
  // One more than it should have, to see its end at once; a file that grows has more.
  std::string data(std::min(static_cast<std::size_t>(about.st_size) + 1, most), '\0');
  std::size_t size = 0;
  ssize_t count;
  // A file of 100 bytes gets a buffer of 101: the first read fills 100, the second finds the end.
  // A full buffer doubles up to `most`; there the next read asks for 0 bytes and ends the loop, so
  // a longer file is cut.
  while ((count = ::read(file, data.data() + size, data.size() - size)) > 0 || (count < 0 && errno == EINTR))
    if (count > 0 && (size += static_cast<std::size_t>(count)) == data.size())
      data.resize(std::min(2 * size, most));
  ::close(file);
  data.resize(size);
  // An error in the middle gives nothing, not the part read so far.
  return count < 0 ? std::nullopt : std::optional(std::move(data));
}

bool Files::Write(std::string_view name, std::string_view data) {
  const std::string path = Path(name);
  return !path.empty() && Replace(path, data, OwnFile);
}

// The user's umask narrows these rights, as is usual for files meant for others too. The folder
// must exist.
bool Files::WriteOutside(const std::string& path, std::string_view data) { return Replace(path, data, 0666); }

bool Files::Append(std::string_view name, std::string_view data) {
  const std::string path = Path(name);
  if (path.empty()) return false;
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, OwnFile);
  if (file < 0) return Complain(name, errno);
  // Where the file ended before, to cut it back to when the disk fills up in the middle.
  const off_t before = ::lseek(file, 0, SEEK_END);
  // Doesn't wait for the device, unlike `Write`, so a power cut may still take what was appended.
  const bool written = WriteAll(file, data, false);
  const int error = errno;
  // Half a line would spoil the next one as well.
  if (!written && ::ftruncate(file, before) != 0) Log::Warning(Format("{0} has a broken end.", name));
  ::close(file);
  return written || Complain(name, error);
}

bool Files::Rename(std::string_view name, std::string_view to) {
  // Only the target's folder is made; a file that already has the new name is replaced.
  const std::string from = Place(name), path = Path(to);
  if (from.empty() || path.empty()) return false;
  return ::rename(from.c_str(), path.c_str()) == 0 || Complain(to, errno);
}

bool Files::Remove(std::string_view name) {
  const std::string path = Place(name);
  std::error_code error;
  // Takes a folder with all that is in it. Where nothing was there the count is 0, and the answer
  // is false without a warning.
  const auto count = path.empty() ? 0 : fs::remove_all(path, error);
  if (error) Log::Warning(Format("{0} can't be removed: {1}.", name, error.message()));
  return !error && count > 0;
}

bool Files::Exists(std::string_view name) {
  std::error_code error;
  return fs::exists(Place(name), error);
}

std::int64_t Files::Size(std::string_view name) {
  std::error_code error;
  const auto size = fs::file_size(Place(name), error);
  // A missing file and an empty one both give 0.
  return error ? 0 : static_cast<std::int64_t>(size);
}

std::vector<std::string> Files::List(std::string_view folder) {
  std::vector<std::string> names;
  const std::string path = folder.empty() ? Folder() : Place(folder);
  std::error_code error;
  // An error ends the loop with the names found so far, so a missing folder gives an empty list.
  for (fs::directory_iterator it(path, error), end; !error && it != end; it.increment(error))
    if (std::string name = it->path().filename().string(); IsName(name) && it->is_regular_file(error))
      names.push_back(std::move(name));
  // A directory has no fixed order, so sorting makes the result the same each time.
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace Engine
