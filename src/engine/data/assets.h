#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The game's own files: templates, data, pictures, sounds, texts. Names are relative to the folder `assets` and
// never lead out of it.

/// The folder itself: what `SetAssetRoot` said, else the environment's GAME_ASSETS, else the first `assets` beside
/// the program or above it.
const std::string& AssetRoot();
void SetAssetRoot(std::string_view path);

std::string AssetPath(std::string_view name);
bool HasAsset(std::string_view name);
std::optional<std::string> ReadAsset(std::string_view name);
/// All files below a folder with that ending, sorted: "ui/popups/pre_level" for ("ui", ".json"), without it.
std::vector<std::string> AssetNames(std::string_view folder, std::string_view ending);

/// Something wrong in a file.
struct Mistake {
  std::string file;
  int line = 0;
  std::string text;
  /// "assets/ui/row.json:12: …"
  std::string ToText() const;
};

}  // namespace Engine
