#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/document_copy.h"
#include "engine/storage/document_file.h"

namespace Engine {

/// Texts by collection and key that a crash, a kill, a full disk or a damaged file can't take away: what is written
/// together is there together or not at all, and it is there twice, in a SQLite file and in a plain copy beside it
/// ("save.db.copy"). Whichever of the two is damaged, emptied, deleted or write-protected, the other has
/// everything.
///
/// A store always works. When neither can be written, that is said and it lives in memory; when the disk is full,
/// what finds no room waits in memory for the next write. A damaged file is kept under another name.
class DocumentStore {
 public:
  using Document = Engine::Document;

  /// `name` as in `Files`.
  explicit DocumentStore(std::string_view name);
  ~DocumentStore();

  /// The one of saved classes and preferences, in the folder that `Files` has now.
  static DocumentStore& Main();
  /// Closes it; the next use opens it anew.
  static void CloseMain();

  /// From here on it is safe, however the game ends. False when it is in memory only; reading gives the new
  /// texts all the same.
  bool Write(std::span<const Document> documents);
  bool Write(std::string_view collection, std::string_view key, std::optional<std::string> text);
  /// Until the next write.
  std::optional<std::string_view> Read(std::string_view collection, std::string_view key) const;
  /// What the copy had when the store was opened and its file was newer: for a text that turns out to be spoilt.
  std::optional<std::string_view> ReadOlder(std::string_view collection, std::string_view key) const;
  /// In the order in which they were first written.
  std::vector<Document> ReadAll(std::string_view collection) const;
  const std::vector<Document>& All() const { return state.All(); }

  /// Takes some milliseconds; then even a power cut loses nothing.
  void Flush();

  /// False while something of it is in memory only.
  bool IsOnDisk() const { return isCopied || (onDisk && waiting.empty()); }
  /// Whether another game has the file.
  bool IsTaken() const { return isTaken; }
  /// Something was damaged, and perhaps not all of it could be read.
  bool HasLost() const { return hasLost; }

 private:
  void Open();
  void UseFile(DocumentFile::Outcome outcome, bool isBehind);
  bool SetAside();
  bool IsOurs() const { return !path.empty() && !isTaken; }

  std::string path;
  DocumentFile file;
  DocumentCopy copy;
  DocumentState state;            // what is read; its changes are those that the file has
  DocumentState older;            // of the copy, where it had something else
  std::vector<Document> waiting;  // found no room in the file yet; the last of a key counts
  bool onDisk = false, isCopied = false, isTaken = false, hasLost = false, hasComplained = false;
};

}  // namespace Engine
