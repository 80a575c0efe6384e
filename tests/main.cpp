#include <gtest/gtest.h>

#include <cstdlib>

#include "sdk/core/marketing_sdk.h"

int main(int argc, char** argv) {
  // A test that saves makes itself an `OwnFolder`; one that forgot it must not write into the player's.
  setenv("XDG_DATA_HOME", "/dev/null", 1);
  // Read once in a program's life, so not while a test has assets of its own.
  SDK::MarketingSDK::Settings();
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
