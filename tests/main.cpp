#include <gtest/gtest.h>

#include <cstdlib>

int main(int argc, char** argv) {
  // A test that saves makes itself an `OwnFolder`; one that forgot it must not write into the player's.
  setenv("XDG_DATA_HOME", "/dev/null", 1);
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
