#pragma once

#include <functional>
#include <string>

#include "engine/net/http.h"

namespace SDK {

/// What came of a request of the SDK.
struct OrvelleHttpClientResponse {
  Engine::HttpResult result = Engine::HttpResult::None;
  std::string error, response;
};

class OrvelleHttpClient {
 public:
  /// Runs on the main thread and belongs to nobody: the completion is always called.
  static void GetRoutineOwnerless(std::string address,
                                  std::function<void(const OrvelleHttpClientResponse&)> completion,
                                  float timeout = 10, Engine::HttpRequest::Headers headers = {});
};

}  // namespace SDK
