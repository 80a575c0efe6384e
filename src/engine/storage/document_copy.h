#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <utility>

#include "engine/storage/document_state.h"

namespace Engine {

/// The second copy of a store: a plain file with one state of it and every write since. Each part has its
/// checksum, so what is read is right, and ends at worst where the file was damaged.
class DocumentCopy {
 public:
  /// `name` as in `Files`.
  explicit DocumentCopy(std::string name) : name(std::move(name)) {}

  /// Nothing without a file, or when its beginning is damaged.
  std::optional<DocumentState> Read();
  /// In the place of all that was there; the old file stays when this can't be written.
  bool Replace(const DocumentState& state);
  /// A write that led from so many changes to so many.
  bool Add(std::int64_t from, std::int64_t to, std::span<const Document> documents);
  /// Whether a write can be added: nothing before it is damaged.
  bool IsWhole() const { return isWhole; }
  /// Whether it is there, and one state without writes behind it.
  bool IsShort() const;

 private:
  std::string name;
  int parts = 0;
  bool isWhole = false;
};

}  // namespace Engine
