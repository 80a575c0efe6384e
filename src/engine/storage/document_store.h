#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

namespace Engine {

/// Texts by collection and key, in one file that a crash, a kill or a full disk can't break: what is written
/// together is there together or not at all.
///
/// A store always works. When its file can't be opened, that is said and it lives in memory; when the disk is
/// full, what finds no room waits in memory for the next write. A damaged file is set aside under another name,
/// and whatever can still be read of it is taken over.
class DocumentStore {
 public:
  struct Document {
    std::string collection, key;
    std::optional<std::string> text;  // none takes the document away
  };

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
  std::optional<std::string> Read(std::string_view collection, std::string_view key) const;
  /// In the order in which they were first written.
  std::vector<Document> ReadAll(std::string_view collection) const;

  /// Takes some milliseconds; then even a power cut loses nothing.
  void Flush();

  /// False while something of it is in memory only.
  bool IsOnDisk() const;
  /// Whether another game has the file.
  bool IsTaken() const { return taken; }

 private:
  enum class Outcome { Done, Damaged, Impossible };

  void Open();
  Outcome OpenFile(const std::string& path);
  void SetAside(const std::string& path);
  Outcome Commit(std::span<const Document> documents);
  std::string Problem() const;

  std::string path;
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> file;
  std::vector<Document> waiting;  // found no room in the file yet; the last of a key counts
  bool onDisk = false, taken = false, complained = false;
};

}  // namespace Engine
