/*
 * Fetches the analytics configuration over HTTP, picks the region whose ping ends first and posts
 * batches of events to that region's stream. `Initialize` has to succeed before
 * `SendBatchedEvents`, since it is what connects the stream to a region. A batch that fails as a
 * whole gives nothing, while records refused one by one come back as a list to be sent again.
 */
#include "sdk/analytics/tallybird/transport.h"

#include <boost/json.hpp>
#include <cmath>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/net/http.h"
#include "engine/storage/files.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/utils.h"

namespace SDK {

DATA_ASSET(AnalyticsService)
RECORD(Region)
RECORD(ClientConfig)
RECORD(AnalyticsConfig)

namespace {

using Engine::Http;
using Engine::HttpResponse;
using Engine::Task;

constexpr int MostTries = 8;
constexpr float PingSeconds = 1, UploadSeconds = 30;

/// Over plain HTTP: {"stream":"…","records":[{"key":"…","data":{…}}]} is answered with {"stored":[true,false]}.
class HttpDataStream : public DataStream {
 public:
  explicit HttpDataStream(std::string url) : url(std::move(url)) {}
  void Connect(const Region& to) override {
    region = to;
    // The region may stand anywhere in it.
    address = ServiceSettings::SafeAddress("StreamUrl", Engine::Format(url, region.region));
  }

  Task<std::optional<std::vector<bool>>> PutRecords(std::vector<CachedEvent> events) override {
    Engine::HttpRequest request;
    request.method = "POST";
    request.url = address;
    request.headers.emplace_back("Content-Type", "application/json");
    request.timeout = UploadSeconds;
    request.body = R"({"stream":)" + Engine::ToJsonText(region.streamName) + R"(,"records":[)";
    for (const CachedEvent& event : events)
      request.body += Engine::Format(R"({"key":"{0}","data":{1}},)", event.uuid, event.json);
    // Each record was written with a comma behind it, and the last comma becomes the closing
    // bracket. This needs at least one event: with none, the opening bracket would be overwritten.
    request.body.back() = ']';
    request.body += '}';
    const HttpResponse answer = co_await Http::Send(std::move(request));
    // This throw and the one below end in the catch of `SendBatchedEvents`, which turns them into
    // a failed batch.
    if (!answer.Ok()) throw std::runtime_error(answer.error);
    const auto json = Engine::ParseJson(answer.body);
    const auto* stored = json && json->is_object() ? json->get_object().if_contains("stored") : nullptr;
    if (!stored || !stored->is_array() || stored->get_array().size() != events.size())
      throw std::runtime_error("the answer doesn't say for each record whether it was stored");
    std::vector<bool> result;
    // Anything but a JSON true counts as refused, so that event is sent again.
    for (const auto& one : stored->get_array()) result.push_back(one == true);
    co_return result;
  }

 private:
  const std::string url;
  std::string address;
  Region region;
};

/// Real time that grows with each failure, and a little chance, so that not all players come back at once.
float SecondsAfter(int tries) {
  static Engine::Random random(std::hash<std::string>()(Utils::GenerateUUID()));  // not the one that plays
  // Doubles with each try: 0.09 to 0.1 seconds after the first failure, about 11.5 to 12.8 after
  // the eighth.
  return std::ldexp(random.Range(0.09f, 0.1f), tries);
}

// Only a request that failed is repeated, eight times at most. An answer that arrives but can't be
// read ends the loop at once.
Task<std::optional<AnalyticsConfig>> FetchConfig(std::string url) {
  for (int tries = 0; tries < MostTries; ++tries) {
    const HttpResponse answer = co_await Http::Get(url);
    AnalyticsConfig config;
    std::string error = answer.error;
    if (answer.Ok() && Engine::FromJsonText(answer.body, config, &error)) co_return config;
    SDKLog::Warning("GetAnalyticsConfigAsync failed -> message : " + error, "GetAnalyticsConfigAsync");
    if (answer.Ok()) break;  // it won't get better by asking again
    co_await Engine::UnscaledSeconds(SecondsAfter(tries));
  }
  co_return std::nullopt;
}

Task<> Ping(std::string url) { co_await Http::Get(std::move(url), {}, PingSeconds); }

/// The region whose answer is here first, whatever it is. There is one at least.
Task<Region> FindBestRegion(std::vector<Region> regions) {
  const std::string token = Utils::GenerateUUID().substr(0, 8);
  std::vector<Task<>> pings;
  for (const Region& region : regions) pings.push_back(Ping("http://" + region.cloudPing + "/ping?m=" + token));
  // The pings were started in the order of the regions, so the index of the first to end is also
  // that of its region.
  const int first = co_await Engine::First(pings);
  for (Task<>& ping : pings) ping.Stop();
  co_return regions[first];
}

}  // namespace

// Starts from the shipped asset, or from empty addresses without one, and reads the tester's file
// over it. A file that can't be parsed only causes a warning.
AnalyticsService AnalyticsService::Find() {
  const auto* shipped = Engine::FindAsset<AnalyticsService>("analytics_service");
  AnalyticsService service = shipped ? *shipped : AnalyticsService();
  std::string error;
  if (const auto own = Engine::Files::Read("analytics_service.json");
      own && !Engine::FromJsonText(*own, service, &error))
    SDKLog::Warning("analytics_service.json: " + error, "Find");
  service.ConfigUrl = ServiceSettings::SafeAddress("ConfigUrl", service.ConfigUrl);
  return service;
}

// The parameter has been moved from by the time the stream is made, so the address is read from
// the member. That works because `service` is declared before `stream`.
Transport::Transport(AnalyticsService service, std::unique_ptr<DataStream> stream)
    : service(std::move(service)),
      stream(stream ? std::move(stream) : std::make_unique<HttpDataStream>(this->service.StreamUrl)) {}

Task<std::optional<AnalyticsConfig>> Transport::Initialize() {
  auto config = co_await FetchConfig(service.ConfigUrl);
  // A list without regions is refused here, because `FindBestRegion` picks one without checking.
  if (!config || config->regions.empty()) {
    SDKLog::Warning("Couldn't fetch AnalyticsConfig", "Client");
    co_return std::nullopt;
  }
  const Region best = co_await FindBestRegion(config->regions);
  config->bestRegion = best.region;
  stream->Connect(best);
  co_return config;
}

Task<std::optional<std::vector<CachedEvent>>> Transport::SendBatchedEvents(std::vector<CachedEvent> events) {
  std::optional<std::vector<bool>> stored;
  try {
    // The stream gets a copy, since the refused events are still needed below.
    stored = co_await stream->PutRecords(events);
  } catch (const std::exception& error) {
    SDKLog::Warning(std::string("Failed Records Sent : ") + error.what(), "PutRecords");
  }
  // Empty after an exception, and also when the stream itself reports that the request failed.
  if (!stored) co_return std::nullopt;
  std::vector<CachedEvent> failed;
  // Flags and events are paired by index: with A, B, C and true, false, true, only B comes back.
  for (std::size_t i = 0; i < events.size(); ++i)
    if (!(*stored)[i]) failed.push_back(std::move(events[i]));
  SDKLog::Info(Engine::Format("Failed Records: {0} \nSuccessful Records Sent : {1}",
                              static_cast<int>(failed.size()), static_cast<int>(events.size() - failed.size())),
               "Events");
  co_return failed;
}

}  // namespace SDK
