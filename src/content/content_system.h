#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "content/content_catalogue.h"
#include "engine/core/task.h"

namespace Game {

/// Finds content by its key: among what ships with the game, and what comes from a server and is then kept.
///
/// The catalogue of the game lies beside its other files. Where the settings name an address, the one from there
/// counts as well; what it has in common with the game isn't loaded again. A newer version of what can be played
/// already is fetched beside the game and takes its place when it is whole.
class ContentSystem {
 public:
  using Progress = std::function<void(float)>;

  ContentSystem() = default;
  ContentSystem(const ContentSystem&) = delete;
  ~ContentSystem() { updating.Stop(); }

  /// The catalogue that ships with the game; empty without one.
  static std::string OwnCatalogue();
  /// Begins anew. False when there is no catalogue at all; it may be tried again.
  Engine::Task<bool> Initialize(std::string address, std::string own = OwnCatalogue());
  /// Looks for a newer catalogue; the old one stays when there is none. False without an address.
  Engine::Task<bool> CheckForCatalogUpdates();

  const ContentEntry* Find(std::string_view key) const;
  std::vector<std::string> KeysOf(std::string_view label) const;
  /// Bytes that aren't on the device yet; nothing for an unknown key.
  std::optional<std::int64_t> DownloadSize(std::string_view key) const;
  /// For a key that nobody knows: it may have been published since the start. The server isn't asked again and
  /// again.
  Engine::Task<> AskForUnknown();
  /// Says what went wrong; an empty text when all is there.
  Engine::Task<std::string> Download(std::string key, Progress progress);
  /// The asset's own file. What was damaged on the device goes, and can be downloaded anew.
  std::optional<std::string> Read(std::string_view key) const;
  /// Deletes what was downloaded, unless another key needs it, or it is a newer version of what the game ships.
  void Clear(std::string_view key);
  void ClearAll();

 private:
  /// Also notes which files are the game's own.
  ContentCatalogue ReadOwn(std::string_view text);
  void Take(const ContentCatalogue& from, bool alsoShipped = true);
  void Take(const std::string& key, ContentEntry newer);
  void RemoveOutdated() const;
  Engine::Task<std::string> Fetch(ContentEntry entry, Progress progress);
  Engine::Task<> FetchUpdates();
  bool IsOnDevice(const ContentFile& file) const;
  bool IsOnDevice(const ContentEntry& entry) const;

  std::string address, game;  // the game by the hash of its own catalogue
  ContentCatalogue catalogue;
  /// Newer versions that aren't on the device yet, while an older one is.
  std::map<std::string, ContentEntry, std::less<>> updates;
  Engine::Task<> updating;
  /// By their hash, the files on their way. Several keys may need the same one.
  std::set<std::string> fetching;
  /// By their hash, the game's own files.
  std::map<std::string, std::string, std::less<>> shipped;
  /// When an unknown key is next worth a question.
  double nextQuestion = 0;
};

}  // namespace Game
