/*
 * Checks the JSON reader and writer, the merging of values, the map that keeps its order, and data
 * assets read from files. The JSON tests compare whole texts, so order, digits and escapes all
 * count. The first asset test writes files of its own, faulty ones among them, into a temporary
 * folder, while the last one goes over the files of the game itself.
 */
#include "engine/data/json.h"

#include <gtest/gtest.h>

#include <boost/json/value.hpp>

#include "engine/core/log.h"
#include "engine/data/asset_folder.h"
#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"
#include "engine/data/register.h"

namespace Engine {
namespace {

TEST(Json, ComesBackAsItWas) {
  // The texts are already in the writer's own form and must come back character for character:
  // members unsorted, whole numbers up to both ends of 64 bits, fractions with no more digits than
  // they need.
  for (const char* text :
       {"{\"b\":1,\"a\":[true,false,null,{}],\"\":[]}", "-9223372036854775808", "18446744073709551615", "0.1",
        "1e+300", "0.37060545027006253", R"("a\"\\\n\t\u0001ü")"}) {
    std::string error;
    const auto json = ParseJson(text, &error);
    ASSERT_TRUE(json) << text << error;
    EXPECT_EQ(WriteJson(*json), text);
  }
  // Two surrogates that belong together become one character, a single half becomes U+FFFD, and
  // the escaped slash is written plainly.
  EXPECT_EQ(WriteJson(*ParseJson(R"("\ud83d\ude00\ud83d \/")")), "\"😀\uFFFD /\"");
  EXPECT_EQ(WriteJson(*ParseJson("{\"a\":[1,{}]}"), 2), "{\n  \"a\": [\n    1,\n    {}\n  ]\n}");
}

TEST(Json, OfTwoMembersWithOneNameTheLastCounts) {
  for (const int others : {0, 100}) {  // large objects find their members in another way
    std::string text = R"({"a":"a text that is long enough","b":1,"a":[2])";
    for (int i = 0; i < others; ++i) text += Format(R"(,"{0}":0,"{0}":1)", i);
    const auto json = ParseJson(text + "}");
    ASSERT_TRUE(json);
    // Only a, b and one member for each repeated name remain. The last value of a stands where the
    // first one stood.
    EXPECT_EQ(json->get_object().size(), 2u + others);
    EXPECT_EQ(WriteJson(*json).substr(0, 12), R"({"a":[2],"b")");
  }
}

TEST(Json, SaysInWhichLineItIsBroken) {
  const std::pair<std::string, const char*> cases[] = {
      {"", "line 1: a value was expected"},
      {"{\n\"a\": 1,\n}", "line 3: a member's name was expected"},
      {"{\n\"a\" 1}", "line 2: ':' was expected"},
      {"[1\n2]", "line 2: ',' or ']' was expected"},
      {"[1]\n\n]", "line 3: nothing more was expected"},
      {"\"abc", "line 1: a text has no end"},
      {"\"\\x\"", "line 1: an unknown character after '\\'"},
      {"\"\\u12", "line 1: an unknown character after '\\'"},
      {"\"\\u", "line 1: an unknown character after '\\'"},
      {"\"\\", "line 1: an unknown character after '\\'"},
      {"\n\"\\ud800\\u", "line 2: an unknown character after '\\'"},
      {"1.5.2", "line 1: a number that can't be read"},
      {"nul", "line 1: a value was expected"},
      {std::string(100'000, '['), "line 1: nested too deeply"},
  };
  for (const auto& [text, expected] : cases) {
    std::string error;
    const std::vector<char> exact(text.begin(), text.end());  // so that a sanitizer sees who reads on behind it
    EXPECT_FALSE(ParseJson({exact.data(), exact.size()}, &error));
    EXPECT_EQ(error, expected) << text.substr(0, 20);
  }
}

TEST(Json, MergesWithoutNulls) {
  Json into = *ParseJson(R"({"a":{"x":1,"y":2},"b":[1,2,3],"c":4})");
  // Objects merge by name and lists by position. A null changes nothing: y stays 2, the second
  // list entry stays, and e is not added. Where the kinds differ, as with c, the new value
  // replaces the old.
  MergeJson(into, *ParseJson(R"({"a":{"y":null,"z":5},"b":[9,null],"c":{"d":1},"e":null})"));
  EXPECT_EQ(WriteJson(into), R"({"a":{"x":1,"y":2,"z":5},"b":[9,2,3],"c":{"d":1}})");
}

TEST(OrderedMap, KeepsItsOrderWhateverItsSize) {
  OrderedMap<std::string, int> map;
  // 7919 and 1000 have no common factor, so every key from 0 to 999 comes up once, in scattered
  // order. Key "919" belongs to i = 1.
  for (int i = 0; i < 1000; ++i) map[std::to_string(i * 7919 % 1000)] = i;
  const int* const kept = map.Find("919");
  // Removes every even i. The 500 odd ones remain, and with "new" the copy has 501 entries.
  for (int i = 0; i < 1000; i += 2) EXPECT_TRUE(map.Erase(std::to_string(i * 7919 % 1000)));
  map.Set("new", -1);
  EXPECT_EQ(map.Find("919"), kept) << "references hold";
  OrderedMap<std::string, int> copy = map;
  map.Clear();
  EXPECT_FALSE(map.Contains("new"));
  EXPECT_EQ(copy.Size(), 501u);
  int expected = 1;
  for (const auto& [key, value] : copy) {
    EXPECT_EQ(copy.Get(key), value);
    // "new" was added last, so the walk ends here after the odd values have come by in their old
    // order.
    if (key == "new") break;
    EXPECT_EQ(value, expected);
    expected += 2;
  }
  // Key "0" belonged to i = 0 and is gone, so the value passed along is returned.
  EXPECT_EQ(copy.Get("0", 5), 5);
  EXPECT_FALSE(copy.Erase("0"));
}

struct TestPerson {
  std::string name;
  // Files name friends by path. The pointers lead to the one shared asset, as the comparison with
  // FindAsset shows, and not to copies.
  std::vector<const TestPerson*> friends;
  BOOST_DESCRIBE_CLASS(TestPerson, (), (name, friends), (), ())
};
DATA_ASSET(TestPerson)

TEST(DataAsset, IsSharedAndNamesOthers) {
  const AssetFolder assets;
  assets.Write("data/people/ann.json", R"({ "class": "TestPerson", "name": "Ann", "friends": ["people/bob"] })");
  assets.Write("data/people/bob.json", R"({ "class": "TestPerson", "name": "Bob",
    "friends": ["people/nobody"], "age": 3 })");
  assets.Write("data/other.json", R"({ "class": "Nothing" })");
  const TestPerson* ann = FindAsset<TestPerson>("people/ann");
  ASSERT_TRUE(ann && ann->friends.size() == 1);
  EXPECT_EQ(ann->friends[0], FindAsset<TestPerson>("people/bob"));
  EXPECT_EQ(ann->friends[0]->name, "Bob");
  // A file of an unknown class gives null, and so does a name that leads out of the data folder.
  EXPECT_FALSE(FindAsset<TestPerson>("other") || FindAsset<TestPerson>("../secret"));

  std::string all;
  // Goes through every file, whether a test has asked for it or not. Both faults of bob.json are
  // in its second line, which is the line reported.
  for (const Mistake& mistake : CheckAllDataAssets()) all += mistake.ToText() + "\n";
  EXPECT_EQ(all, R"(assets/data/other.json:1: there is no data asset "Nothing"
assets/data/people/bob.json:2: TestPerson has no "age"
assets/data/people/bob.json:2: there is no data asset "people/nobody"
)");
}

TEST(DataAsset, AllFilesOfTheGameAreRight) {
  // No AssetFolder is made here, so the real asset root is read. Each mistake becomes a failure of
  // its own.
  for (const Mistake& mistake : CheckAllDataAssets()) ADD_FAILURE() << mistake.ToText();
}

}  // namespace
}  // namespace Engine
