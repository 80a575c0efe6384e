/*
 * Runs text components and an editable field in a world of their own, with fonts and styles from
 * the game but words from a temporary folder. The fixture writes two small languages and reloads
 * the texts, and each test then changes a component and reads back what it shows, measures or
 * holds. Setters take effect without a frame in between. Only the field test drives the world,
 * because typed letters and keys reach a field through a frame.
 */
#include "engine/canvas/text.h"

#include <gtest/gtest.h>

#include "engine/canvas/text_field.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/localisation.h"
#include "engine/input/input.h"
#include "engine/text/font.h"

namespace Engine {
namespace {

class TextTest : public testing::Test {
 protected:
  TextTest() {
    // The game's own fonts and styles, but languages of our own.
    Font::Main();
    TextStyle::Find("Default");
    // Has to follow the font and style lookups above: from here on the asset root is a temporary
    // folder that holds only what the tests write.
    assets.emplace();
    assets->Write("texts/languages.json",
                  R"([{"code": "en", "name": "English"}, {"code": "de", "name": "Deutsch"}])");
    assets->Write("texts/en.json", R"({"Level": "Level {[LVL]}", "Style/Tab": "Title"})");
    assets->Write("texts/de.json", R"({"Level": "Stufe {[LVL]}", "Style/Tab": "ButtonGreen"})");
    ReloadTexts();
  }
  Text& Make(std::string_view words = {}) {
    Text& text = Object::Make("Text").Add<Text>();
    text.Self().SetSize({400, 100});
    text.SetText(words);
    return text;
  }

  World world;
  // Optional so that the constructor body chooses when the asset root changes. Declared after
  // world, it is destroyed first, so the real root is back before the world ends.
  std::optional<AssetFolder> assets;
};

TEST_F(TextTest, FollowsTheLanguage) {
  Text& text = Make();
  text.SetTerm("Level", {{"LVL", "12"}});
  text.SetStyle("Style/Tab");
  EXPECT_EQ(text.Shown(), "Level 12");
  EXPECT_EQ(text.Style(), TextStyle::Find("Title"));

  // An inactive object must not miss the change of language, nor the parameter and capitals set
  // afterwards: "Stufe {[LVL]}" with 13 becomes "STUFE 13".
  text.Self().SetActive(false);
  SetLanguage("de");
  text.SetParameter("LVL", "13");
  text.SetUpperCase(true);
  EXPECT_EQ(text.Shown(), "STUFE 13");
  EXPECT_EQ(text.Style(), TextStyle::Find("ButtonGreen"));

  // Tags are not part of what is shown, and the capitals chosen above still hold, for ë as well.
  // Words set this way replace the term, so going back to English leaves them alone.
  text.SetText("<u>Zoë</u>");
  EXPECT_EQ(text.Shown(), "ZOË");
  SetLanguage("en");
  EXPECT_EQ(text.Shown(), "ZOË");
}

TEST_F(TextTest, TakesItsColourFromTheStyleWhereItHasNone) {
  // Every call writes the same template name, so templates kept from the call before must be
  // forgotten or the old fields would answer.
  const auto colorOf = [&](const std::string& fields) {
    assets->Write("ui/label.json", R"({"components": {"Text": )" + fields + "}}");
    ForgetTemplates();
    // A component of another object may ask before the text was ever shown.
    return Template::Load("label").Build(nullptr, false).Get<Text>()->color;
  };
  EXPECT_EQ(colorOf(R"({})"), *TextStyle::Find("Default")->color);
  EXPECT_EQ(colorOf(R"({"style": "Title"})"), (Color{1, 1, 1, 1}));
  EXPECT_EQ(colorOf(R"({"style": "Title", "color": "#FF0000"})"), (Color{1, 0, 0, 1}));

  Text& text = Make("Play");
  // The style gives red, green and blue, but the alpha of 0.5 set before it stays.
  text.color.a = 0.5f;
  text.SetStyle("Title");
  EXPECT_EQ(text.color, (Color{1, 1, 1, 0.5f}));
}

TEST_F(TextTest, AsksForTheRoomOfItsWords) {
  Text& text = Make("Finn sits beside the man with a beard.");
  // The width asked for is that of all words in one line, and line is the height at that width. In
  // the box of 400 the words break into two lines, hence twice the height until the box is wide
  // enough.
  const float width = text.PreferredSize(Axis::X), line = text.PreferredSize(width).y;
  EXPECT_FLOAT_EQ(text.PreferredSize(Axis::Y), 2 * line);
  text.Self().SetSize({width, 100});
  EXPECT_FLOAT_EQ(text.PreferredSize(Axis::Y), line);
  text.SetFontSize(80);
  EXPECT_FLOAT_EQ(text.PreferredSize(Axis::X), 2 * width);
  text.SetText("Finn");
  EXPECT_LT(text.PreferredSize(Axis::X), width);
}

TEST_F(TextTest, LetsLettersOfANameMove) {
  Text& text = Make("<link=4>Finn</link> sits by <link=7>Zoë</link>");
  // The pair is first letter and count, without tags: "Finn sits by " has 13 letters, so Zoë
  // begins at index 13 and has 3, though ë takes two bytes.
  EXPECT_EQ(text.LettersOfLink("7"), (std::pair(std::size_t{13}, std::size_t{3})));
  EXPECT_EQ(text.LettersOfLink("9").second, 0u);
  text.Letter(13).scale = {1.3f, 1.3f};
  // There is no letter 999. Writing to it must do no harm and leave nothing behind, so the next
  // call gives a scale of 1 again.
  text.Letter(999).scale = {5, 5};
  EXPECT_EQ(text.Letter(13).scale.x, 1.3f);
  EXPECT_EQ(text.Letter(999).scale.x, 1);
  text.SetText("Zo");
  EXPECT_EQ(text.Letter(1).scale.x, 1);
}

TEST_F(TextTest, FieldTakesWhatIsTyped) {
  Object& object = Object::Make("Name", nullptr, false);
  TextField& field = object.Add<TextField>();
  field.SetLimit(10);
  object.SetActive(true);
  std::vector<std::string> changes, submitted;
  world.Run(0);
  struct Listener : Owner {
  } listener;
  listener.Listen(field.Changed, [&](const std::string& value) { changes.push_back(value); });
  listener.Listen(field.Submitted, [&](const std::string& value) { submitted.push_back(value); });

  // Queues letters and keys, then lets a single frame deal with both, letters before keys.
  const auto frame = [&](std::string_view letters, std::vector<Key> keys = {}) {
    Input::Type(letters);
    for (const Key key : keys) Input::PressKey(key);
    world.RunFrame(0.02f);
  };
  // Without focus the letters are dropped, not kept for later: the value below begins with "Zo".
  frame("lost");
  EXPECT_EQ(field.Value(), "");
  field.Focus();
  // The line break is left out. The limit of 10 works out in UTF-16 units: Z, o, e and its accent
  // make 4, the joined emoji 2 + 1 + 2 = 5, and x is the tenth, so y and z are refused.
  frame("Zo\ne\u0308");
  frame("👩‍👧xyz");
  EXPECT_EQ(field.Value(), "Zoe\u0308👩‍👧x");
  // Left steps before the x. Each Backspace then takes a whole visible letter: first the joined
  // emoji, then the e with its accent.
  frame("", {Key::Left, Key::Backspace, Key::Backspace});
  EXPECT_EQ(field.Value(), "Zox");
  // Delete removes the Z, Enter submits and gives up the focus, and so the second Delete no longer
  // reaches the o.
  frame("", {Key::Home, Key::Delete, Key::Enter, Key::Delete});
  EXPECT_EQ(field.Value(), "ox");
  EXPECT_FALSE(field.HasFocus());
  EXPECT_EQ(submitted, std::vector<std::string>{"ox"});
  // One change for each of the two typed frames, two for the Backspaces and one for the Delete
  // that counted.
  EXPECT_EQ(changes.size(), 5u);
}

}  // namespace
}  // namespace Engine
