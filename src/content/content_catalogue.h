#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/ordered_map.h"

namespace Game {

/// A file that content is made of. On the device it is called by its hash, never by its path.
struct ContentFile {
  std::string path, sha256;
  std::int64_t size = 0;
  BOOST_DESCRIBE_CLASS(ContentFile, (), (path, sha256, size), (), ())
};

/// What stands behind one key. The first file is the asset, the others are what it needs.
struct ContentEntry {
  std::string type;
  std::vector<std::string> labels;
  std::vector<ContentFile> files;
  bool isShipped = false;  // with the game, perhaps as an older version
  BOOST_DESCRIBE_CLASS(ContentEntry, (), (type, labels, files), (), ())
};

struct ContentCatalogue {
  Engine::OrderedMap<std::string, ContentEntry> entries;
  BOOST_DESCRIBE_CLASS(ContentCatalogue, (), (entries), (), ())
};

/// Without the entries that could reach beyond their place. None when the text is no catalogue.
std::unique_ptr<ContentCatalogue> ReadCatalogue(std::string_view json);

}  // namespace Game
