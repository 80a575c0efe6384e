/*
 * Sends a GET request without blocking the caller: it runs as a coroutine that nobody holds, and
 * result, error and body reach the completion as one response.
 */
#include "sdk/core/orvelle_http_client.h"

namespace SDK {
namespace {

// Takes its arguments by value, since the coroutine outlives the call that started it.
Engine::Task<> Run(std::string address, std::function<void(const OrvelleHttpClientResponse&)> completion,
                   float timeout, Engine::HttpRequest::Headers headers) {
  Engine::HttpResponse answer = co_await Engine::Http::Get(std::move(address), std::move(headers), timeout);
  completion({answer.result, std::move(answer.error), std::move(answer.body)});
}

}  // namespace

void OrvelleHttpClient::GetRoutineOwnerless(std::string address,
                                            std::function<void(const OrvelleHttpClientResponse&)> completion,
                                            float timeout, Engine::HttpRequest::Headers headers) {
  Run(std::move(address), std::move(completion), timeout, std::move(headers)).Forget();
}

}  // namespace SDK
