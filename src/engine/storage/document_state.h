#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {

/// A text under its key.
struct Document {
  std::string collection, key;
  std::optional<std::string> text;  // none takes the document away
  bool operator==(const Document&) const = default;
};

/// All documents of a store, and how many changes led to them: of two states the one with more is the newer.
class DocumentState {
 public:
  std::int64_t changes = 0;

  /// In the order in which they were first written.
  const std::vector<Document>& All() const { return documents; }
  const Document* Find(std::string_view collection, std::string_view key) const;
  void Put(Document document);

  bool operator==(const DocumentState& other) const {
    return changes == other.changes && documents == other.documents;
  }

 private:
  using Places = std::unordered_multimap<std::size_t, std::size_t>;
  Places::const_iterator Place(std::string_view collection, std::string_view key) const;

  std::vector<Document> documents;
  Places places;  // by the hash of their names
};

}  // namespace Engine
