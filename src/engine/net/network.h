#pragma once

#include "engine/core/signal.h"

namespace Engine {

enum class NetworkReachability { NotReachable, CarrierData, LocalNetwork };

/// Old and new reachability.
struct NetworkReachabilityChanged : DeviceSignal<NetworkReachability, NetworkReachability> {};

/// Whether there is a network. All that the game needs lies on the device, so a real line is never asked
/// for: it counts as there until a player, a test or a debug option says otherwise, and then every request
/// fails as it would without one.
class Network {
 public:
  static NetworkReachability Reachability();
  static bool IsReachable() { return Reachability() != NetworkReachability::NotReachable; }
  static void SetReachability(NetworkReachability to);
};

}  // namespace Engine
