/*
 * Turns asset names into paths below one root folder, and checks, reads and lists the files there.
 * The root is looked for at first use and then kept; all lookups by name go through AssetPath,
 * which refuses names that lead out.
 */
#include "engine/data/assets.h"

#include <sys/stat.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/storage/files.h"

namespace Engine {
namespace {

namespace fs = std::filesystem;

std::string& Root() {
  static std::string root;
  return root;
}

std::string FindRoot() {
  if (const char* chosen = std::getenv("GAME_ASSETS"); chosen && *chosen) return chosen;
  std::error_code ignored;
  for (fs::path folder = fs::read_symlink("/proc/self/exe", ignored).parent_path(); !folder.empty();
       folder = folder.parent_path()) {
    if (fs::is_directory(folder / "assets", ignored)) return folder / "assets";
    // The topmost folder is its own parent, so without this the climb would never end.
    if (folder == folder.root_path()) break;
  }
  return "assets";
}

// Compares whole path parts: "a..b" passes, "ui/../x" does not.
bool LeadsOut(std::string_view name) {
  if (name.starts_with('/')) return true;
  if (name.find("..") == std::string_view::npos) return false;
  const fs::path path(name);
  return std::find(path.begin(), path.end(), "..") != path.end();
}

}  // namespace

const std::string& AssetRoot() {
  if (Root().empty()) Root() = FindRoot();
  return Root();
}

void SetAssetRoot(std::string_view path) { Root() = path; }

std::string AssetPath(std::string_view name) {
  std::string path;
  path.reserve(AssetRoot().size() + 1 + name.size());
  // A refused name leaves just the root folder, which HasAsset turns down because it is no regular
  // file.
  path.append(AssetRoot()).append("/").append(LeadsOut(name) ? "" : name);
  return path;
}

bool HasAsset(std::string_view name) {
  struct stat about {};
  return ::stat(AssetPath(name).c_str(), &about) == 0 && S_ISREG(about.st_mode);
}

std::optional<std::string> ReadAsset(std::string_view name) { return Files::ReadOutside(AssetPath(name)); }

std::vector<std::string> AssetNames(std::string_view folder, std::string_view ending) {
  std::vector<std::string> names;
  std::error_code ignored;
  for (const auto& entry : fs::recursive_directory_iterator(AssetPath(folder), ignored)) {
    std::string_view name = entry.path().native();
    if (!name.ends_with(ending) || !entry.is_regular_file(ignored)) continue;
    name.remove_suffix(ending.size());
    // With the root "/g/assets", "/g/assets/ui/row.json" has lost its ending already and now loses
    // ten characters in front, which leaves "ui/row".
    names.emplace_back(name.substr(AssetRoot().size() + 1));
  }
  std::sort(names.begin(), names.end());
  return names;
}

std::string Mistake::ToText() const { return "assets/" + file + ":" + std::to_string(line) + ": " + text; }

}  // namespace Engine
