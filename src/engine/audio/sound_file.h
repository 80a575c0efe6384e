#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// What is known of a sound without hearing it.
struct SoundFile {
  /// Paths; one of them is played, each time another.
  std::vector<std::string> takes;
  /// In seconds, of the first take.
  float length = 0;

  /// By its name below `folder`; kept. One without takes when there is no such file.
  static const SoundFile& Find(std::string_view folder, std::string_view name);
};

}  // namespace Engine
