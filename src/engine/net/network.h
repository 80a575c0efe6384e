#pragma once

#include "engine/core/signal.h"
#include "engine/core/task.h"

namespace Engine {

enum class NetworkReachability { NotReachable, CarrierData, LocalNetwork };

/// Old and new reachability.
struct NetworkReachabilityChanged : DeviceSignal<NetworkReachability, NetworkReachability> {};

/// Whether there is a network. Without one every request fails at once. It counts as there until somebody says
/// otherwise: the device in a game that is played, the test or scenario elsewhere.
class Network {
 public:
  static NetworkReachability Reachability();
  static bool IsReachable() { return Reachability() != NetworkReachability::NotReachable; }
  static void SetReachability(NetworkReachability to);
  /// Asks the device now and every few seconds, for ever.
  static Task<> WatchDevice();
};

}  // namespace Engine
