/*
 * Writes small JSON templates into an AssetFolder, builds objects from them through Template and
 * compares names, places, links and hooks with what the files say. The described types give those
 * files fields of several kinds to fill: text, colours, links, lists, owned records and a nested
 * template. The second test feeds in wrong files and compares all the mistakes that
 * CheckAllTemplates finds as one text. The folder stands before the first Load, and a World before
 * the first object.
 */
#include "engine/data/template.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/register.h"

namespace Engine {
namespace {

struct ITappable {
  virtual ~ITappable() = default;
};

class TestLabel : public Component {
 public:
  std::string text = "none";
  Color color;
  // The lists are bases, public, protected and private members. Reflection sees only what is
  // listed, so a new field has to be added here as well.
  BOOST_DESCRIBE_CLASS(TestLabel, (), (text, color), (), ())
};
COMPONENT(TestLabel)

class TestButton : public ITappable, public Component {
 public:
  Ref<TestLabel> label;
  BOOST_DESCRIBE_CLASS(TestButton, (), (label), (), ())
};
COMPONENT(TestButton)

struct TestRowData {
  int count = 1;
  Ref<Object> icon;
  BOOST_DESCRIBE_CLASS(TestRowData, (), (count, icon), (), ())
};
RECORD(TestRowData)

class TestPopup : public Component {
 public:
  // Not described below, so it is no field for a file. It stays empty where OnCreate hasn't run.
  std::string seenInCreate;
  const std::vector<Ref<ITappable>>& Buttons() const { return buttons; }

  Ref<TestLabel> title;
  Ref<TestButton> absent;
  std::vector<TestRowData> rows;
  std::shared_ptr<TestRowData> own;
  Template row;

 private:
  // Keeps the title's text as it was at the moment of the hook, so that a test can see later
  // whether links and adjusted fields were in place by then.
  void OnCreate() override { seenInCreate = title ? title->text : "no title"; }

  std::vector<Ref<ITappable>> buttons;
  BOOST_DESCRIBE_CLASS(TestPopup, (), (title, absent, rows, own, row), (), (buttons))
};
COMPONENT(TestPopup)

constexpr const char* Button = R"({
  "name": "Button", "rect": { "size": [200, 80] },
  "components": { "TestButton": { "label": "Label" } },
  "children": [
    { "name": "Label", "components": { "TestLabel": { "text": "press", "color": "#ff0000" } } }
  ]
})";

// What a user of the frame adds as children goes under the slot, Content. Close uses the button in
// turn, so popup, frame and button nest three deep.
constexpr const char* Frame = R"({
  "name": "Frame", "rect": { "anchors": [0, 0, 1, 1], "margins": [10, 20, 30, 40] },
  "children": [
    { "name": "Title", "components": { "TestLabel": { "text": "frame", "color": "#00ff00" } } },
    { "name": "Content", "slot": true },
    { "name": "Close", "use": "button" }
  ]
})";

TEST(Template, BuildsWhatFilesAddToEachOther) {
  const AssetFolder assets;
  assets.Write("ui/button.json", Button);
  assets.Write("ui/frame.json", Frame);
  // Names in fields reach across the files: Title and Close come from the frame, Yes from the
  // children written further down, and "Yes/Label" is a path into the button's own piece.
  assets.Write("ui/popup.json", R"({
    "name": "Popup", "use": "frame",
    "components": { "TestPopup": {
      "title": "Title", "buttons": ["Yes", "Close"], "rows": [{ "icon": "Yes/Label" }, { "count": 7 }],
      "own": { "icon": "Title" },
      "row": { "name": "Row", "children": [{ "name": "Inner", "position": [1, 2, 3] }] }
    } },
    "adjust": { "Title": { "components": { "TestLabel": { "text": "popup" } } }, "Close": { "active": false } },
    "children": [
      { "name": "Yes", "use": "button", "rect": { "position": [5, 6] },
        "components": { "TestLabel": { "text": "own" } } }
    ]
  })");
  EXPECT_TRUE(CheckAllTemplates().empty());

  World world;
  Object& screen = Object::Make("screen");
  screen.SetSizeDelta({1000, 2000});
  const Template popups = Template::Load("popup");
  TestPopup& popup = *popups.Build<TestPopup>(&screen);
  Object& root = popup.Self();
  EXPECT_EQ(root.Name(), "Popup");
  // The margins are left, top, right and bottom: 1000 - 10 - 30 = 960 and 2000 - 20 - 40 = 1940.
  EXPECT_EQ(root.Size(), Vec2(960, 1940));
  // The middle moves by half the difference of opposite margins: (10 - 30) / 2 = -10 and, with y
  // up, (40 - 20) / 2 = 10.
  EXPECT_EQ(root.AnchoredPosition(), Vec2(-10, 10));
  EXPECT_EQ(popup.seenInCreate, "popup") << "fields stand before the first hook";
  EXPECT_EQ(popup.title->color, (Color{0, 1, 0, 1})) << "an adjusted component keeps its other fields";

  Object* yes = root.Find("Yes");
  // Stops here if something is missing, for the lines below go through yes and index both lists.
  ASSERT_TRUE(yes && popup.Buttons().size() == 2 && popup.rows.size() == 2);
  EXPECT_EQ(yes->Parent()->Name(), "Content");
  EXPECT_EQ(yes->Size(), Vec2(200, 80));
  EXPECT_EQ(yes->AnchoredPosition(), Vec2(5, 6));
  // Yes carries a TestLabel of its own with "own", yet the button's link has to lead to the child
  // Label.
  EXPECT_EQ(yes->Get<TestButton>()->label->text, "press") << "names in a shared piece mean its own objects";
  EXPECT_EQ(popup.Buttons()[0].Get(), yes->Get<TestButton>());
  EXPECT_EQ(popup.rows[0].icon, yes->Find("Label"));
  EXPECT_FALSE(popup.rows[1].icon || popup.absent);
  EXPECT_FALSE(root.Find("Close")->IsActive());

  Object& row = popup.row.Build(&root);
  EXPECT_EQ(row.Find("Inner")->Position().z, 3);
  const TestPopup& second = *popups.Build<TestPopup>(&screen, false);
  EXPECT_NE(second.title, popup.title);
  ASSERT_TRUE(popup.own && second.own);
  popup.own->count = 8;
  EXPECT_EQ(second.own->count, 1) << "each copy has its own record";
  EXPECT_EQ(second.own->icon, second.Self().Find("Title"));
  EXPECT_EQ(second.seenInCreate, "") << "no hook of what isn't active";
}

TEST(Template, NamesFileAndLineOfEveryMistake) {
  const AssetFolder assets;
  assets.Write("ui/good.json", Button);
  assets.Write("ui/broken.json", "{\n \"name\": \"A\",\n \"children\": [ { ] }");
  assets.Write("ui/circle.json", "{ \"use\": \"circle\" }");
  assets.Write("ui/wrong.json", R"({
    "use": "nowhere",
    "colour": 3,
    "rect": { "anchors": [1] },
    "adjust": { "Label": {} },
    "children": [
      { "name": "Inner", "use": "good", "adjust": { "Title": {} } },
      { "components": {
        "Label": {},
        "TestLabel": { "text": "still works", "txet": "", "color": 5 },
        "TestPopup": { "title": "Inner",
          "absent": "Nobody", "rows": [{ "cuont": 1 }],
          "row": "nowhere" }
      } }
    ]
  })");
  std::string all;
  for (const Mistake& mistake : CheckAllTemplates()) all += mistake.ToText() + "\n";
  EXPECT_EQ(all, R"(assets/ui/broken.json:3: a member's name was expected
assets/ui/circle.json:1: the template uses itself
assets/ui/wrong.json:2: there is no template "nowhere"
assets/ui/wrong.json:3: an object has no "colour"
assets/ui/wrong.json:4: anchors are a point of 2 numbers or a span of 4
assets/ui/wrong.json:5: only what an object uses can be adjusted
assets/ui/wrong.json:7: there is no object "Title" to adjust
assets/ui/wrong.json:9: there is no component "Label"
assets/ui/wrong.json:10: TestLabel has no "txet"
assets/ui/wrong.json:10: a colour like "#ff8800" was expected instead of 5
assets/ui/wrong.json:11: "Inner" has no component of the right class
assets/ui/wrong.json:12: TestRowData has no "cuont"
assets/ui/wrong.json:12: there is no object "Nobody"
assets/ui/wrong.json:13: there is no template "nowhere"
)");

  World world;
  Object& built = Template::Load("wrong").Build(nullptr);
  // A file with mistakes still builds what it can: "txet" and the colour 5 are passed over, and
  // the text beside them is kept.
  EXPECT_EQ(built.GetInChildren<TestPopup>()->Self().Get<TestLabel>()->text, "still works");
  Template::Load("broken").Build(&built);
  Template::Load("missing").Build(&built);
  EXPECT_FALSE(Template::Load("missing"));
}

// Makes no AssetFolder of its own. Each mistake is a separate failure, so one run names them all.
TEST(Template, AllFilesOfTheGameAreRight) {
  for (const Mistake& mistake : CheckAllTemplates()) ADD_FAILURE() << mistake.ToText();
}

}  // namespace
}  // namespace Engine
