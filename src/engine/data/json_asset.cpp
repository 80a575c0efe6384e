/*
 * Reads and parses an asset, and turns a failure into one `Mistake`.
 */
#include "engine/data/json_asset.h"

#include <boost/json/value.hpp>
#include <cstdlib>

namespace Engine {

std::optional<Json> ReadJsonAsset(const std::string& file, std::string& text, std::vector<Mistake>& mistakes) {
  // Has the form of the parser's errors, since the code below takes the number from behind "line "
  // and the message from behind the colon.
  std::string error = "line 1: the file can't be read";
  std::optional<Json> json;
  if (auto read = ReadAsset(file)) {
    text = std::move(*read);
    json = ParseJsonToRead(text, &error);
  }
  // "line 12: …"
  if (!json) mistakes.push_back({file, std::atoi(error.c_str() + 5), error.substr(error.find(": ") + 2)});
  return json;
}

}  // namespace Engine
