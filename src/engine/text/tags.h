#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/shaped_text.h"

namespace Engine {

/// A text without its tags, and what they said.
struct TaggedText {
  struct Start {
    std::size_t offset;  // in `shown`
    std::uint16_t span;
  };
  std::string shown;
  std::vector<TextSpan> spans;
  /// Where each span begins; at least one.
  std::vector<Start> starts;
  std::vector<std::string> links;
};

TaggedText ReadTags(std::string_view text);

}  // namespace Engine
