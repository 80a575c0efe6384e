#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Engine {

/// Answers on this machine, each request with what `answer` makes of it: the whole answer, head and body.
class WebServer {
 public:
  using Answer = std::function<std::string(const std::string& request)>;

  explicit WebServer(Answer answer) : answer(std::move(answer)) {
    listener = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (::bind(listener, reinterpret_cast<sockaddr*>(&address), size) == 0 && ::listen(listener, 16) == 0)
      ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    accepting = std::thread([this] {
      isAccepting = true;
      isAccepting.notify_all();
      for (int peer; (peer = ::accept(listener, nullptr, nullptr)) >= 0;) {
        const std::lock_guard awake(rest);
        serving.emplace_back([this, peer] { Serve(peer); });
      }
    });
    isAccepting.wait(false);  // a thread that begins asks for memory as well; see `Rest`
  }
  ~WebServer() {
    ::shutdown(listener, SHUT_RDWR);
    accepting.join();
    for (std::thread& thread : serving) thread.join();
    ::close(listener);
  }

  /// Answers what is under way, and then nothing while the result is held. A process that is forked while another
  /// thread asks for memory can wait for it forever.
  std::unique_lock<std::mutex> Rest() {
    std::unique_lock resting(rest);
    for (std::thread& thread : serving) thread.join();
    serving.clear();
    return resting;
  }

  std::string url;

 private:
  void Serve(int peer) {
    std::string request;
    char part[4096];
    std::size_t whole = std::string::npos;
    while (request.size() < whole) {
      const ssize_t count = ::recv(peer, part, sizeof part, 0);
      if (count <= 0) break;
      request.append(part, count);
      const auto head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
      if (head != std::string::npos)
        whole = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
    }
    const std::string text = answer(request);
    for (std::size_t sent = 0; sent < text.size();) {
      const ssize_t count = ::send(peer, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
      if (count <= 0) break;
      sent += count;
    }
    ::close(peer);
  }

  Answer answer;
  int listener = -1;
  std::mutex rest;
  std::atomic<bool> isAccepting = false;
  std::thread accepting;
  std::vector<std::thread> serving;
};

}  // namespace Engine
