#pragma once

#include <initializer_list>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/storage/document_state.h"

struct sqlite3;

namespace Engine {

/// Documents in one SQLite file.
class DocumentFile {
 public:
  enum class Outcome { Done, Damaged, Impossible };

  DocumentFile();
  ~DocumentFile();

  /// Makes the file when there is none. What doesn't end with `Done` can't be written.
  Outcome Open(const std::string& path);
  void Close();
  /// What went wrong last.
  const std::string& Problem() const { return problem; }
  /// Another game has it.
  bool IsTaken() const { return isTaken; }

  DocumentState ReadState() const;

  /// All of them or none; `changes` are those of the file from then on.
  Outcome Write(std::span<const Document> documents, std::int64_t changes);
  /// In the place of everything.
  Outcome Replace(const DocumentState& state);
  /// Brings what was written into the file itself.
  void Settle();

  /// Whatever can be read of a file that is damaged or write-protected; leaves it as it is.
  static DocumentState Salvage(const std::string& path);

 private:
  class Statement;

  int Run(std::string_view sql, std::initializer_list<std::string_view> values = {});
  Outcome Answer(int code);
  Outcome InOneWrite(bool anew, std::span<const Document> documents, std::int64_t changes);

  std::unique_ptr<sqlite3, int (*)(sqlite3*)> file;
  std::map<std::string_view, std::unique_ptr<Statement>> kept;  // what every write runs, ready to run again
  std::string problem;
  bool isTaken = false;
};

}  // namespace Engine
