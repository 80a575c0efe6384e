#pragma once

#include <memory>

#include "engine/core/task.h"
#include "sdk/analytics/tallybird/transport.h"

namespace SDK {

/// Brings the cached events to the service, one file after another, for as long as it lives. Reading and hiding
/// happen beside the game.
class AmazonEventTracker {
 public:
  AmazonEventTracker(std::shared_ptr<FileSystemEventCacher> cacher, Transport& transport, float secondsBetween);
  ~AmazonEventTracker() { flushing.Stop(); }

 private:
  Engine::Task<> FlushEvents(float secondsBetween);
  /// False when the service can't be reached, or takes none of it.
  Engine::Task<bool> SendFile(std::string file);

  const std::shared_ptr<FileSystemEventCacher> cacher;
  Transport& transport;
  Engine::Routine flushing;
};

/// The player lets events leave the device, and there is a network.
bool MaySendEvents();
/// What they do from then on isn't even kept, so that a later yes can't send it.
bool HasPlayerDeclined();

}  // namespace SDK
