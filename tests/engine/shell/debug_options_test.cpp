/*
 * Steps and writes debug options and checks that the variables behind them stay within their
 * limits. Defining a value at file scope is enough to make it findable by name, and it changes the
 * variable it was given.
 */
#include "engine/shell/debug_options.h"

#include <gtest/gtest.h>

#include <boost/describe/enum.hpp>
#include <set>

namespace Engine {
namespace {

enum class Mood { Calm, Merry, Wild };
// Gives the enumeration names that can be read and shown.
BOOST_DESCRIBE_ENUM(Mood, Calm, Merry, Wild)

int mice = 3;
bool cheese = false;
Mood mood = Mood::Calm;
const DebugValue mouseCount("Test", "TestMice", mice, {.min = 1, .max = 20, .step = 2});
const DebugValue hasCheese("Test", "TestCheese", cheese);
const DebugValue mouseMood("Test", "TestMood", mood);

TEST(DebugOptions, ATouchStaysWithinWhatAValueCanBe) {
  const DebugOption &count = *SROptions::Find("TestMice"), &flag = *SROptions::Find("TestCheese"),
                    &list = *SROptions::Find("TestMood");
  count.Step(1);
  EXPECT_EQ(mice, 5);
  // Ten steps of 2 would give 25, so it stops at 20.
  count.Step(10);
  EXPECT_EQ(mice, 20);
  count.Step(-10);
  EXPECT_EQ(mice, 1);
  flag.Step(1);
  EXPECT_TRUE(cheese);
  list.Step(-1);
  // A list wraps round: before the first comes the last.
  EXPECT_EQ(list.read(), "Wild");
  list.Step(1);
  EXPECT_EQ(mood, Mood::Calm);
  EXPECT_FALSE(count.write("many"));
  // A refused text leaves the value alone.
  EXPECT_EQ(mice, 1);
}

// Scenarios know a line by its name alone.
TEST(DebugOptions, EachLineHasANameOfItsOwn) {
  std::set<std::string> names;
  for (const DebugOption& option : SROptions::All())
    EXPECT_TRUE(names.insert(option.name).second) << option.category << ": " << option.name;
}

}  // namespace
}  // namespace Engine
