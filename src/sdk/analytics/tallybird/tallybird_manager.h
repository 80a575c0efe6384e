#pragma once

#include <memory>

#include "sdk/core/manager_base.h"

namespace SDK {

class Tallybird;
class TallybirdAdapter;

/// Has the client of the maker's analytics where the settings want it, and tells it what happens to the
/// application. Events go to `Tallybird` itself.
class TallybirdManager : public ManagerBase {
 public:
  TallybirdManager(MarketingSDK& monoHandler, const SDK::Settings& settings);
  ~TallybirdManager() override;

  void OnRemoteConfigLoaded() override;
  void ApplicationPauseChanged(bool paused, bool fromSdk) override;

 private:
  std::unique_ptr<Tallybird> client;
  std::unique_ptr<TallybirdAdapter> adapter;
};

}  // namespace SDK
