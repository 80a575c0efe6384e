#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// The files that the game keeps for its player, all below one folder. A file is called by its name from
/// there, with "/" between folders: "cache/levels/0012.json". Names are made of letters, digits and "-_+=@.";
/// anything else, and whatever could lead out of the folder, is refused, so a text from outside can't reach
/// other files.
class Files {
 public:
  /// The folder as a whole path; made when it is first asked for. Without another choice it is "seats" in
  /// the user's data folder. Nobody else on the device can read what is in it.
  static const std::string& Folder();
  static void SetFolder(std::string path);

  static bool IsName(std::string_view name);
  /// Where the file lies, for libraries that open it themselves; its folders are made. Empty for a bad name.
  static std::string Path(std::string_view name);

  /// At most so many bytes from its beginning.
  static std::optional<std::string> Read(std::string_view name, std::size_t most = std::string::npos);
  /// The old content or the new one, never a part: also when the game is killed, the power fails or the disk is
  /// full.
  [[nodiscard]] static bool Write(std::string_view name, std::string_view data);
  /// The same for files that aren't the game's own, by their whole path. They get the usual rights.
  static std::optional<std::string> ReadOutside(const std::string& path, std::size_t most = std::string::npos);
  [[nodiscard]] static bool WriteOutside(const std::string& path, std::string_view data);
  [[nodiscard]] static bool Append(std::string_view name, std::string_view data);
  /// Replaces a file of the new name.
  [[nodiscard]] static bool Rename(std::string_view name, std::string_view to);
  /// A file, or a folder with everything in it. False when there was nothing.
  static bool Remove(std::string_view name);
  static bool Exists(std::string_view name);
  /// Bytes; 0 without a file.
  static std::int64_t Size(std::string_view name);
  /// The names of the files in a folder, sorted; "" is the game's folder itself.
  static std::vector<std::string> List(std::string_view folder);
};

}  // namespace Engine
