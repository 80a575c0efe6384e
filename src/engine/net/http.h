#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/task.h"

namespace Engine {

struct HttpRequest {
  using Headers = std::vector<std::pair<std::string, std::string>>;

  std::string url;
  std::string method = "GET";
  Headers headers;
  std::string body;
  /// Seconds for the whole request; a download to a file instead ends when nothing came for so long.
  float timeout = 30;
  /// A larger answer fails.
  std::int64_t maxBytes = 16 << 20;
  /// A name as in `Files`: the answer goes there instead of into `body`, whole or not at all. What an
  /// interrupted download already had is kept and continued by the next one.
  std::string file;
  /// Bytes so far and in all; 0 in all while unknown.
  std::function<void(std::int64_t, std::int64_t)> progress;
};

enum class HttpResult {
  None,
  Success,
  ConnectionError,      // no answer in time, or none at all
  ProtocolError,        // answered with a status of 400 and more; the body is there
  DataProcessingError,  // too large, cut short, or the file couldn't be written
  Canceled,
  Unknown,
};

struct HttpResponse {
  HttpResult result = HttpResult::Canceled;
  int status = 0;
  std::string body;
  HttpRequest::Headers headers;  // names in lower case
  std::string error;

  bool Ok() const { return result == HttpResult::Success; }
  /// The first header of that name, in lower case; empty without one.
  std::string_view Header(std::string_view name) const;
};

struct WebAddress {
  std::string scheme, host;
  bool hasLogin = false;  // "https://name:password@host/"
};

/// Requests run beside the frame, many at a time. Stopping the task ends its request.
///   const HttpResponse answer = co_await Http::Get("https://…");
class Http {
 public:
  static Task<HttpResponse> Send(HttpRequest request);
  static Task<HttpResponse> Get(std::string url, HttpRequest::Headers headers = {}, float timeout = 30);
  static Task<HttpResponse> Post(std::string url, std::string body, HttpRequest::Headers headers = {},
                                 float timeout = 30);
  static Task<HttpResponse> Download(std::string url, std::string file,
                                     std::function<void(std::int64_t, std::int64_t)> progress = {});
  /// A text as it may stand in an address.
  static std::string Escape(std::string_view text);
  /// Where a request to this address would go; nothing for one that can't be asked.
  static std::optional<WebAddress> TakeApart(const std::string& url);
};

}  // namespace Engine
