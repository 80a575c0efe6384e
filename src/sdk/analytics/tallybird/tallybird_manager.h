#pragma once

#include <memory>
#include <string_view>

#include "sdk/core/manager_base.h"

namespace SDK {

class Tallybird;

/// Starts the client of the maker's analytics where the settings want it, and tells it what happens to the
/// application.
class TallybirdManager : public ManagerBase {
 public:
  TallybirdManager(MarketingSDK& monoHandler, const SDK::Settings& settings);
  ~TallybirdManager() override;

 private:
  std::unique_ptr<Tallybird> client;
};

}  // namespace SDK
