#include "engine/net/network.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

namespace Engine {
namespace {

NetworkReachability reachability = NetworkReachability::LocalNetwork;

constexpr float SecondsBetweenLooks = 3;

/// Nothing is sent: a datagram's socket only looks for the way. Who can't look doesn't count as cut off.
template <class Address>
bool HasNoWay(const Address& to) {
  const auto& address = reinterpret_cast<const sockaddr&>(to);
  const int asking = ::socket(address.sa_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
  if (asking < 0) return errno == EAFNOSUPPORT;
  const bool isFound = ::connect(asking, &address, sizeof to) == 0;
  const int error = errno;
  ::close(asking);
  return !isFound && (error == ENETUNREACH || error == EHOSTUNREACH || error == ENETDOWN || error == EADDRNOTAVAIL);
}

/// By addresses of the web that belong to nobody.
bool IsCutOff() {
  sockaddr_in four{.sin_family = AF_INET, .sin_port = htons(443)};
  ::inet_pton(AF_INET, "192.0.2.1", &four.sin_addr);
  sockaddr_in6 six{.sin6_family = AF_INET6, .sin6_port = htons(443)};
  ::inet_pton(AF_INET6, "2001:db8::1", &six.sin6_addr);
  return HasNoWay(four) && HasNoWay(six);
}

}  // namespace

NetworkReachability Network::Reachability() { return reachability; }

void Network::SetReachability(NetworkReachability to) {
  if (reachability == to) return;
  const NetworkReachability before = std::exchange(reachability, to);
  Dispatch<NetworkReachabilityChanged>(before, to);
}

Task<> Network::WatchDevice() {
  while (true) {
    SetReachability(IsCutOff() ? NetworkReachability::NotReachable : NetworkReachability::LocalNetwork);
    co_await UnscaledSeconds(SecondsBetweenLooks);
  }
}

}  // namespace Engine
