#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/document_copy.h"

struct sqlite3;

namespace Engine {

/// Documents in one SQLite file, or in memory.
class DocumentFile {
 public:
  enum class Outcome { Done, Damaged, Impossible };

  DocumentFile();
  ~DocumentFile();

  /// Makes the file when there is none. What doesn't end with `Done` can't be written.
  Outcome Open(const std::string& path);
  void OpenInMemory();
  void Close();
  /// What went wrong last.
  const std::string& Problem() const { return problem; }
  /// Another game has it.
  bool IsTaken() const { return isTaken; }

  std::optional<std::string> Read(std::string_view collection, std::string_view key) const;
  /// In the order in which they were first written.
  std::vector<Document> ReadAll(std::string_view collection) const;
  DocumentState ReadState() const;
  std::int64_t Changes() const;

  /// All of them or none.
  Outcome Write(std::span<const Document> documents);
  /// In the place of everything.
  Outcome Replace(const DocumentState& state);
  /// Brings what was written into the file itself.
  void Settle();

  /// Whatever can be read of a file that is damaged or write-protected; leaves it as it is.
  static DocumentState Salvage(const std::string& path);

 private:
  int Run(const char* sql) const;
  int SetUp() const;
  Outcome Answer(int code);
  int PutAll(std::span<const Document> documents);
  Outcome InOneWrite(bool anew, std::span<const Document> documents, std::int64_t changes);

  std::unique_ptr<sqlite3, int (*)(sqlite3*)> file;
  std::string problem;
  bool isTaken = false;
};

}  // namespace Engine
