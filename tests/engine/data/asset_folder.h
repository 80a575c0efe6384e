/*
 * Moves the asset root to an empty temporary folder for as long as the object lives, then restores
 * the old root.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/data/assets.h"
#include "engine/data/localisation.h"
#include "engine/data/template.h"

namespace Engine {

/// Assets that exist for one test.
class AssetFolder {
 public:
  AssetFolder() : real(AssetRoot()) {
    std::filesystem::remove_all(path);
    SetAssetRoot(path.string());
    ForgetTemplates();
  }
  ~AssetFolder() {
    // The root must be back before the texts are reloaded, as they are read from it.
    SetAssetRoot(real);
    ForgetTemplates();
    ReloadTexts();
    std::filesystem::remove_all(path);
  }
  void Write(const std::string& name, const std::string& text) const {
    std::filesystem::create_directories((path / name).parent_path());
    std::ofstream(path / name) << text;
  }

 private:
  std::string real;
  // The process id keeps test programs that run side by side apart.
  std::filesystem::path path = std::filesystem::temp_directory_path() / ("assets-" + std::to_string(::getpid()));
};

}  // namespace Engine
