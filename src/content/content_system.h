#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "content/content_catalogue.h"
#include "engine/core/task.h"

namespace Game {

/// Finds content by its key: among what ships with the game, and what comes from a server and is then kept.
///
/// The catalogue of the game lies beside its other files. Where the settings name an address, the one from there
/// counts as well; what it has in common with the game isn't loaded again.
class ContentSystem {
 public:
  using Progress = std::function<void(float)>;

  /// False when there is no catalogue at all; it may be tried again.
  Engine::Task<bool> Initialize(std::string address);
  /// Looks for a newer catalogue; the old one stays when there is none. False without an address.
  Engine::Task<bool> CheckForCatalogUpdates();

  const ContentEntry* Find(std::string_view key) const;
  std::vector<std::string> KeysOf(std::string_view label) const;
  /// Bytes that aren't on the device yet; nothing for an unknown key.
  std::optional<std::int64_t> DownloadSize(std::string_view key) const;
  /// Says what went wrong; an empty text when all is there. A key that nobody knows may have been published since
  /// the start: the server is asked once more.
  Engine::Task<std::string> Download(std::string key, Progress progress);
  /// The asset's own file. What was damaged on the device goes, and can be downloaded anew.
  std::optional<std::string> Read(std::string_view key) const;
  /// Deletes what was downloaded, unless another key needs it.
  void Clear(std::string_view key);
  void ClearAll();

 private:
  void Take(ContentCatalogue&& catalogue);
  Engine::Task<> AskForUnknown();
  bool IsOnDevice(const ContentFile& file) const;

  std::string address;
  ContentCatalogue catalogue;
  /// By their hash, the game's own files.
  std::map<std::string, std::string, std::less<>> shipped;
  /// When an unknown key is next worth a question.
  double nextQuestion = 0;
};

}  // namespace Game
