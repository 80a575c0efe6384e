/*
 * Checks how described classes are read from JSON or plain text and written back, field by field.
 * Some classes are used as ordinary values, while others hold only static members, which are found
 * through the registry or by a member's address. Reading is lenient: what fits is taken, what
 * doesn't is reported and leaves a usable value. Since static members outlive a test, those that
 * change TestSaveData put its starting values back.
 */
#include "engine/data/record.h"

#include <gtest/gtest.h>

#include <boost/json/value.hpp>

#include "engine/core/clock.h"
#include "engine/core/date_time.h"
#include "engine/core/geometry.h"
#include "engine/core/log.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"
#include "engine/data/register.h"

namespace Engine {
namespace {

// Frame leaves a gap, so that a value's number and its position in the list can't be confused.
enum class Kind { Plain, Chest, Frame = 7 };
BOOST_DESCRIBE_ENUM(Kind, Plain, Chest, Frame)

struct Gift {
  virtual ~Gift() = default;
  Kind kind = Kind::Plain;
  int amount = 1;
  // Only members listed here are read and written, in this order.
  BOOST_DESCRIBE_CLASS(Gift, (), (kind, amount), (), ())
};
struct ChestGift : Gift {
  // A new ChestGift carries the kind that leads back to its class when it is read again.
  ChestGift() { kind = Kind::Chest; }
  std::string chest = "wood";
  BOOST_DESCRIBE_CLASS(ChestGift, (Gift), (chest), (), ())
};
// Together with the next line this lets kind choose the class: a gift read with Chest becomes a
// ChestGift, others stay a Gift.
RECORD(Gift)
RECORD_KIND(ChestGift, Gift, kind, Kind::Chest)

struct Everything {
  // Many of the fields begin with something other than zero, so a test can tell a field left alone
  // from one that was cleared.
  bool flag = true;
  int number = 5;
  std::int64_t large = 1;
  float real = 0.5f;
  double exact = 0.1;
  std::string text = "old";
  Kind kind = Kind::Chest;
  DateTime date = DateTime::Unset;
  TimeSpan span;
  Vec2 place;
  Color color;
  std::vector<int> list{1, 2};
  std::vector<bool> flags;
  OrderedMap<std::string, int> names;
  OrderedMap<Kind, std::vector<std::string>> byKind;
  std::optional<int> maybe;
  std::shared_ptr<Gift> gift;
  std::vector<std::shared_ptr<Gift>> gifts;

  BOOST_DESCRIBE_CLASS(Everything, (),
                       (flag, number, large, real, exact, text, kind, date, span, place, color, list, flags, names,
                        byKind, maybe, gift, gifts),
                       (), ())
};
RECORD(Everything)

struct Slot {
  std::int64_t testId = 0;
  std::string testName;
  BOOST_DESCRIBE_CLASS(Slot, (), (testId, testName), (), ())
};
// The names used in JSON, in the order in which the members are described.
JSON_NAMES(Slot, "test_id", "test_name")
RECORD(Slot)

NAMED_ENUM(Screen, None, Menu = 3, Shop = 1211)

struct TestSaveData {
  // There is no object of this class: the static members are the data, and their initial values
  // are what a reset returns to.
  static inline int health = 5;
  static inline DateTime refill = DateTime::Unset;
  // Starts with one gift, so that a reset has to bring back an element and not just empty the
  // list.
  static inline std::vector<Gift> gifts{Gift()};
  static inline std::vector<bool> flags;
  static inline std::vector<float> steps;
  static inline Screen screen = Screen::Menu;
  static inline std::string name = "nobody";
  static inline bool enabled = false;
  BOOST_DESCRIBE_CLASS(TestSaveData, (), (health, refill, gifts, flags, steps, screen, name, enabled), (), ())
};
// Registers the class among the saved ones, with Local as the option that a test reads back.
SAVED_CLASS(TestSaveData, Local)

TEST(Record, ReadsWhatFitsAndKeepsTheRest) {
  struct Case {
    const char *json, *member;
    const char* result;  // of that member alone
    // False where reading must report a misfit, even if part of the value was taken.
    bool clean = true;
  };
  // Numbers may come as text, and names in any case. 3.0 is a whole number but 3.5 is not,
  // 3000000000 is too large for an int, and null leaves the default. 9007199254740993 is 2^53 + 1,
  // which a double can't hold, so it must not pass through one. A list drops the entry that
  // doesn't fit and keeps the rest, while a value of the wrong kind leaves the field as it was.
  // The colour's last byte, 0x80, is 128 / 255 = 0.5019608.
  const Case cases[] = {
      {R"({})", "number", "5"},
      {R"({"number": "12"})", "number", "12"},
      {R"({"NUMBER": 3.0})", "number", "3"},
      {R"({"number": 3.5})", "number", "5", false},
      {R"({"number": 3000000000})", "number", "5", false},
      {R"({"number": null, "unknown": {"a": []}})", "number", "5"},
      {R"({"large": 9007199254740993})", "large", "9007199254740993"},
      {R"({"real": "0.25"})", "real", "0.25"},
      {R"({"real": 12.1})", "real", "12.1"},
      {R"({"exact": 0.37060545027006253})", "exact", "0.37060545027006253"},
      {R"({"flag": 0})", "flag", "false"},
      {R"({"text": 7})", "text", R"("7")"},
      {R"({"text": ["a"]})", "text", R"("old")", false},
      {R"({"kind": "frame"})", "kind", "7"},
      {R"({"kind": "0"})", "kind", "0"},
      {R"({"kind": "nothing"})", "kind", "1", false},
      {R"({"span": "1.02:03:04.5"})", "span", R"("1.02:03:04.5000000")"},
      {R"({"place": [1, 2.5]})", "place", "[1,2.5]"},
      {R"({"place": {"y": 3}})", "place", "[0,3]"},
      {R"({"color": "#ff000080"})", "color", "[1,0,0,0.5019608]"},
      {R"({"color": "red"})", "color", "[1,1,1,1]", false},
      {R"({"list": [4, "x", 6]})", "list", "[4,6]", false},
      {R"({"list": 4})", "list", "[1,2]", false},
      {R"({"names": {"z": 1, "a": 2, "m": 3}})", "names", R"({"z":1,"a":2,"m":3})"},
      {R"({"byKind": {"Chest": ["a"], "7": []}})", "byKind", R"({"1":["a"],"7":[]})"},
      {R"({"maybe": 3})", "maybe", "3"},
      {R"({"gift": {"kind": "1", "chest": "gold"}})", "gift", R"({"kind":1,"amount":1,"chest":"gold"})"},
      {R"({"gifts": [{"amount": 2}, null, {"kind": 1}]})", "gifts",
       R"([{"kind":0,"amount":2},null,{"kind":1,"amount":1,"chest":"wood"}])"},
  };
  for (const Case& test : cases) {
    // New for each case, so that every field not named in the JSON has its default.
    Everything value;
    EXPECT_EQ(FromJsonText(test.json, value), test.clean) << test.json;
    const Field& field = *RecordOf<Everything>().Find(test.member);
    EXPECT_EQ(WriteValueText(*field.type, field.In(&value), 0), test.result) << test.json;
  }
}

TEST(Record, WritesExactlyAndReadsItBack) {
  Clock::SetZone("Europe/Berlin");
  Everything value;
  // The last 7 ticks are less than a microsecond and must survive the way through text.
  value.date = DateTime(637'000'000'000'000'007, DateTime::Kind::Local);
  value.span = {-1};
  // Written with the digits a float needs: 0.1, and not the longer number it becomes as a double.
  value.real = 0.1f;
  value.names["ü\"\n"] = 1;
  value.flags = {true, false};
  value.gift = std::make_shared<ChestGift>();
  const std::string text = ToJsonText(value);
  EXPECT_NE(text.find(R"("real":0.1,"exact":0.1,)"), std::string::npos) << text;
  EXPECT_EQ(text.find("maybe"), std::string::npos) << "what is absent is no null";

  Everything again;
  ASSERT_TRUE(FromJsonText(text, again));
  EXPECT_EQ(ToJsonText(again), text);
  EXPECT_EQ(again.date.Ticks(), value.date.Ticks());
  EXPECT_EQ(again.date.GetKind(), DateTime::Kind::Local);
  // The class itself is not written. It is found again through kind, which the constructor of
  // ChestGift has set.
  EXPECT_NE(dynamic_cast<ChestGift*>(again.gift.get()), nullptr);
  EXPECT_EQ(ToJsonText(Slot{3, "new"}), R"({"test_id":3,"test_name":"new"})");
}

TEST(Record, LogsWhereSomethingIsWrong) {
  // The faulty amount spoils neither its gift's place nor the second element, so both are in the
  // list. The path in the log counts from 0.
  std::vector<Everything> all;
  EXPECT_FALSE(FromJsonText(R"([{}, {"gifts": [{}, {"amount": "many"}]}])", all));
  EXPECT_EQ(all.size(), 2u);
  EXPECT_EQ(Log::Recent().back().text,
            "a list[1].gifts[1].amount: a whole number was expected instead of \"many\"");
}

TEST(Record, StaticMembersAreWalkedSetAndReset) {
  const Registered* saved = Registered::Find(Registered::Saved, "TestSaveData");
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->option, "Local");
  TestSaveData::health = 2;
  TestSaveData::gifts.clear();
  // The address of a static member is enough to find its field.
  EXPECT_EQ(FindField(&TestSaveData::health).field->name, "health");
  // Members are written in the order described, and an unset date as the moment that stands for
  // it.
  EXPECT_EQ(WriteJson(saved->record().GetStatics()),
            R"({"health":2,"refill":"1992-03-09T01:00:00","gifts":[],"flags":[],"steps":[],"screen":3,)"
            R"("name":"nobody","enabled":false})");
  TestSaveData::screen = Screen::Shop;
  // No Screen has the number 1212. The refused value also takes away the Shop set just before: the
  // member falls back to its starting value, Menu.
  EXPECT_FALSE(FindField(&TestSaveData::screen).field->Set(1212));
  EXPECT_EQ(TestSaveData::screen, Screen::Menu);
  saved->record().ResetStatics();
  EXPECT_EQ(TestSaveData::health, 5);
  EXPECT_EQ(TestSaveData::gifts.size(), 1u);
}

struct RangedRemoteConfig {
  static inline int stages = 7, plain = 3;
  // The range belongs to the member named in it. For the list of chances it holds for every
  // element.
  IN_RANGE(stages, 1, 50)
  static inline std::vector<float> chances{0.5f};
  IN_RANGE(chances, 0, 1)
  BOOST_DESCRIBE_CLASS(RangedRemoteConfig, (), (stages, plain, chances), (), ())
};
REMOTE_CLASS(RangedRemoteConfig)

TEST(Record, NumbersFromOutsideStayInTheirRange) {
  using Config = RangedRemoteConfig;
  // Finds the field by the member's address and sets it from text. A number out of range is moved
  // to the nearer end, so only the value is checked.
  const auto read = [](const void* member, std::string_view text) { FindField(member).field->SetText(text); };
  const std::pair<const char*, int> stages[] = {{"8", 8}, {"-1", 1}, {"0", 1}, {"1000000000", 50}};
  for (const auto& [text, expected] : stages) {
    read(&Config::stages, text);
    EXPECT_EQ(Config::stages, expected) << text;
  }
  // Values that don't come as text are held to the range too.
  FindField(&Config::stages).field->Set(-5);
  EXPECT_EQ(Config::stages, 1);
  read(&Config::plain, "1000000000");
  // Without a range of its own a number still stops at a million, but may be negative.
  EXPECT_EQ(Config::plain, 1'000'000);
  read(&Config::plain, "-1");
  EXPECT_EQ(Config::plain, -1);
  // Underscores part the elements. 7 comes down to 1, -3 up to 0, and nan, which lies in no range,
  // becomes 0.
  read(&Config::chances, "0.25_7_-3_nan");
  EXPECT_EQ(Config::chances, (std::vector<float>{0.25f, 1, 0, 0}));
}

TEST(Record, PlainTextsAreReadByTheFieldsType) {
  struct Case {
    const char *field, *text, *result;  // no result: refused
  };
  // Spaces round a number are ignored but belong to a text. 2147483648 is one more than an int
  // holds. Among the flags 1 is true, 0 and 2 are false. One bad element refuses the whole list,
  // empty text is an empty list, and a list of records can't be set from plain text at all.
  const Case cases[] = {
      {"health", " 7 ", "7"},
      {"health", "2147483648", nullptr},
      {"health", "1.5", nullptr},
      {"enabled", "True", "true"},
      {"enabled", "maybe", nullptr},
      {"name", "a_b ", R"("a_b ")"},
      {"flags", "1_0_ 2", "[true,false,false]"},
      {"steps", "0.5_2", "[0.5,2]"},
      {"steps", "0.5_x", nullptr},
      {"steps", "", "[]"},
      {"screen", "1211", "1211"},
      {"screen", "shop", "1211"},
      {"screen", "Shops", nullptr},
      {"gifts", "[]", nullptr},
  };
  for (const Case& test : cases) {
    RecordOf<TestSaveData>().ResetStatics();
    const Field& field = *RecordOf<TestSaveData>().Find(test.field);
    // Taken right after the reset, so a refused text is expected to leave the starting value.
    const std::string before = WriteJson(field.Get());
    std::string error;
    EXPECT_EQ(field.SetText(test.text, &error), test.result != nullptr) << test.field << " " << test.text;
    EXPECT_EQ(WriteJson(field.Get()), test.result ? test.result : before) << test.field << " " << test.text;
    // An error must be given exactly when the text is refused.
    EXPECT_EQ(error.empty(), test.result != nullptr);
  }
  RecordOf<TestSaveData>().ResetStatics();
}

TEST(Record, ClassesOfOneRoleHaveTheirOwnNames) {
  for (int role = 0; role < Registered::RoleCount; ++role) {
    const auto& all = Registered::All(static_cast<Registered::Role>(role));
    // Compares neighbours only, so a doubled name shows up where equal names stand next to each
    // other. A role with no class or just one passes.
    for (std::size_t i = 1; i < all.size(); ++i) EXPECT_NE(all[i - 1].name, all[i].name) << "role " << role;
  }
}

}  // namespace
}  // namespace Engine
