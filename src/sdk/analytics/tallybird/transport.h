#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/task.h"
#include "sdk/analytics/tallybird/event_cache.h"

namespace SDK {

/// Where the maker's services answer: the data asset "analytics_service", or for a tester the file
/// "analytics_service.json" beside the saved data. Nothing is ever sent without addresses.
struct AnalyticsService {
  static AnalyticsService Find();
  std::string ConfigUrl;
  /// Takes events; {0} stands for the region.
  std::string StreamUrl;
  BOOST_DESCRIBE_CLASS(AnalyticsService, (), (ConfigUrl, StreamUrl), (), ())
};

/// A place that takes events.
struct Region {
  std::string cloudPing, region, poolId, streamName;
  BOOST_DESCRIBE_CLASS(Region, (), (cloudPing, region, poolId, streamName), (), ())
};
struct ClientConfig {
  int sessionIdleTimeout = 60;  // seconds
  int batchSize = 10, batchTimeoutMs = 2000;
  BOOST_DESCRIBE_CLASS(ClientConfig, (), (sessionIdleTimeout, batchSize, batchTimeoutMs), (), ())
};
/// What the service tells each client at its start.
struct AnalyticsConfig {
  std::string bestRegion;
  std::vector<Region> regions;
  std::string requestIp;
  ClientConfig config;
  BOOST_DESCRIBE_CLASS(AnalyticsConfig, (), (regions, requestIp, config), (), ())
};

/// The service that stores events. A vendor's stands behind the same calls.
class DataStream {
 public:
  virtual ~DataStream() = default;
  virtual void Connect(const Region& region) = 0;
  /// For each event, in their order, whether it was stored; nothing when the request as a whole failed.
  virtual Engine::Task<std::optional<std::vector<bool>>> PutRecords(std::vector<CachedEvent> events) = 0;
};

/// The network's side of the maker's analytics.
class Transport {
 public:
  explicit Transport(AnalyticsService service, std::unique_ptr<DataStream> stream = nullptr);

  /// Fetches the configuration and chooses the region that answers first. Some attempts, then nothing.
  Engine::Task<std::optional<AnalyticsConfig>> Initialize();
  /// Gives those that were refused and have to be sent again; nothing when the service can't be reached.
  Engine::Task<std::optional<std::vector<CachedEvent>>> SendBatchedEvents(std::vector<CachedEvent> events);

 private:
  const AnalyticsService service;
  const std::unique_ptr<DataStream> stream;
};

}  // namespace SDK
