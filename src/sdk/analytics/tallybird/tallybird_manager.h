#pragma once

#include <string>
#include <string_view>

#include "sdk/core/manager_base.h"

namespace SDK {

/// One record for the maker's own analytics.
class IAnalyticData {
 public:
  virtual ~IAnalyticData() = default;
  virtual std::string ToText() const = 0;
};

/// The maker's own analytics. The client is not built in, so records end in the log.
class TallybirdManager : public ManagerBase {
 public:
  TallybirdManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  void SendEvent(const IAnalyticData& data);
  void SetUsername(std::string_view name);
};

}  // namespace SDK
