#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A text under its key.
struct Document {
  std::string collection, key;
  std::optional<std::string> text;  // none takes the document away
  bool operator==(const Document&) const = default;
};

/// All documents of a store, and how many changes led to them: of two states the one with more is the newer.
struct DocumentState {
  std::int64_t changes = 0;
  std::vector<Document> documents;
  bool operator==(const DocumentState&) const = default;
};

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
