#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace SDK {

/// An event on its way to the service.
struct CachedEvent {
  std::string uuid;
  std::string json;  // the whole envelope
};

/// Keeps events in hidden files until the service has them, some in each file, so that no crash, outage or refusal
/// loses one. Any thread may use it.
class FileSystemEventCacher {
 public:
  static constexpr std::string_view Folder = "TallybirdCache/Events";
  /// Two weeks of much play without a network, or 20 MB; then the oldest file goes for each new one.
  static constexpr std::size_t MostFiles = 1000;
  static constexpr int MostEventsInFile = 100;

  /// Takes over what earlier runs left.
  explicit FileSystemEventCacher(std::string password);

  void SetMaxEventCountInFile(int count);
  void CacheEvent(const std::string& envelope);
  /// All of them.
  void Forget();

  /// Files with events, oldest first. Nothing is added to these any more. `withCurrent`: also the one that isn't
  /// full.
  std::vector<std::string> GetFiles(bool withCurrent = true);
  /// Nothing when the file can't be read now. One without any readable event is removed.
  std::vector<CachedEvent> GetEvents(const std::string& file);
  /// What was sent is forgotten; only the failed ones stay.
  void OnTrackResult(const std::string& file, const std::vector<CachedEvent>& failed);

 private:
  void ChooseNewFile();
  void Remove(std::string file);
  std::string ToLine(const std::string& envelope) const;

  const std::string password;
  const std::int64_t startTime;  // stands in the names of the files
  int lastNumber = 0;
  std::mutex lock;
  std::vector<std::string> files;
  std::string currentFile;
  int eventCountInFile = 0, maxEventCountInFile = 10;
};

}  // namespace SDK
