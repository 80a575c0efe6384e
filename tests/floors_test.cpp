/*
 * Holds the quoted includes under src against the table of folders in docs/house.md. The place in
 * the table is a file's floor, and a file may include from its own floor or one listed earlier.
 * Features are stricter: they reach each other through headers ending in _signals.h. Both paths
 * are relative, so the test has to run in the project's root folder.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace {

/// "src/engine/", "src/sdk/" …: the table of docs/house.md, from top to bottom.
std::vector<std::string> ReadFloors() {
  std::ifstream page("docs/house.md");
  std::vector<std::string> floors;
  const std::string before = "| `src/";
  for (std::string line; std::getline(page, line);)
    if (line.starts_with(before))
      floors.push_back(line.substr(before.size(), line.find('`', before.size()) - before.size()));
  return floors;
}

/// The most precise one counts: `features/mini_games/` before `features/`.
std::size_t FloorOf(const std::vector<std::string>& floors, const std::string& file) {
  // The size of the list stands for no floor at all, so the result has to be compared with it
  // before it serves as an index.
  std::size_t best = floors.size();
  for (std::size_t i = 0; i < floors.size(); ++i)
    if (file.starts_with(floors[i]) && (best == floors.size() || floors[i].size() > floors[best].size())) best = i;
  return best;
}

/// "features/race/"
std::string FolderOf(const std::string& file) { return file.substr(0, file.find('/', file.find('/') + 1) + 1); }

TEST(House, NoFloorIncludesOneBelow) {
  const std::vector<std::string> floors = ReadFloors();
  ASSERT_GT(floors.size(), 9u);
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    // Written with forward slashes on every platform, as the table and the includes are.
    const std::string file = entry.path().lexically_relative("src").generic_string();
    if (!entry.is_regular_file() || file == "main.cpp") continue;
    const std::size_t own = FloorOf(floors, file);
    EXPECT_LT(own, floors.size()) << "src/" << file << " stands on no floor of docs/house.md";
    std::ifstream source(entry.path());
    int number = 1;
    for (std::string line; std::getline(source, line); ++number) {
      const std::string before = "#include \"";
      if (!line.starts_with(before)) continue;
      const std::string included = line.substr(before.size(), line.find('"', before.size()) - before.size());
      const std::size_t other = FloorOf(floors, included);
      if (other == floors.size()) continue;  // made by the build
      EXPECT_LE(other, own) << "src/" << file << ":" << number << " includes " << included << " from a floor below";
      // The other floor is known to exist here, so comparing the two first keeps floors[own]
      // within the list.
      if (own == other && floors[own] == "features/" && !included.ends_with("_signals.h")) {
        EXPECT_EQ(FolderOf(file), FolderOf(included))
            << "src/" << file << ":" << number << " includes another feature";
      }
    }
  }
}

}  // namespace
