#include "engine/net/network.h"

#include <utility>

namespace Engine {
namespace {
NetworkReachability reachability = NetworkReachability::LocalNetwork;
}

NetworkReachability Network::Reachability() { return reachability; }

void Network::SetReachability(NetworkReachability to) {
  if (reachability == to) return;
  const NetworkReachability before = std::exchange(reachability, to);
  Dispatch<NetworkReachabilityChanged>(before, to);
}

}  // namespace Engine
