/*
 * Registers the saved A/B test data and gives access to the active tests by id.
 */
#include "sdk/core/remote_config_manager_save_data.h"

#include <limits>
#include <stdexcept>

#include "engine/data/register.h"

namespace SDK {

RECORD(UserABConfigData)
SAVED_CLASS(RemoteConfigManagerSaveData)

std::vector<int> RemoteConfigManagerSaveData::GetActiveAbTestIds() {
  std::vector<int> ids;
  for (const auto& [id, test] : activeAbTests) ids.push_back(id);
  return ids;
}

void RemoteConfigManagerSaveData::AddActiveAbTest(const UserABConfigData& test) {
  using Limits = std::numeric_limits<int>;
  // The map's keys are int but testId has 64 bits: 2147483648 would turn into -2147483648 in the
  // cast below, so it throws before the map changes.
  if (test.testId < Limits::min() || test.testId > Limits::max())
    throw std::overflow_error("The test id is too large.");
  activeAbTests.Set(static_cast<int>(test.testId), test);
}

}  // namespace SDK
