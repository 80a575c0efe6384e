#include "ui/widgets/reading_row.h"

#include <gtest/gtest.h>

#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/text.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/localisation.h"
#include "engine/data/template.h"
#include "engine/text/font.h"

namespace UI {
namespace {

using namespace Engine;

TEST(ReadingRow, BeginsWhereOneReadsAsItsBarsDoAndKeepsNumbersBesideTheirPicture) {
  Font::Main();  // from the game's own folder
  World world;
  AssetFolder assets;
  assets.Write("texts/languages.json", R"([{ "code": "en" }, { "code": "ar", "rightToLeft": true }])");
  assets.Write("texts/en.json", "{}");
  assets.Write("texts/ar.json", "{}");
  ReloadTexts();
  assets.Write("ui/row.json",
               R"({"name": "Row", "rect": {"size": [400, 100]}, "components": {"ReadingRow": {}}, "children": [
    {"name": "Coin", "rect": {"anchors": [0, 0.5], "position": [50, 0], "size": [80, 80]}},
    {"name": "Amount", "rect": {"anchors": [0, 0.5], "pivot": [0, 0.5], "position": [100, 0], "size": [200, 60]},
     "components": {"Text": {"text": "5", "align": "Left"}}},
    {"name": "Fill", "rect": {"size": [100, 20]},
     "components": {"Image": {"fill": "Horizontal", "fillAmount": 0.5}, "ReadingRow": {"turnsPicture": true}}},
    {"name": "Shelf", "rect": {"size": [100, 50]},
     "components": {"GridLayout": {"cellSize": [50, 50], "columns": 2}, "ReadingRow": {}},
     "children": [{"name": "First"}, {"name": "Second"}]}]})");
  ForgetTemplates();
  Object& row = Template::Load("row").Build(nullptr);
  const Object& coin = *row.Children()[0];
  const Object& amount = *row.Children()[1];
  const Image& fill = *row.Children()[2]->Get<Image>();
  const Object& first = *row.Children()[3]->Children()[0];
  const auto words = [&] { return amount.Get<Text>()->Layout().Bounds(); };

  for (int again = 0; again < 2; ++again) {
    EXPECT_FLOAT_EQ(coin.Position().x, -150);
    EXPECT_FLOAT_EQ(amount.Position().x + words().x, -100);
    EXPECT_FALSE(fill.fillReversed);
    SettleLayouts();
    EXPECT_FLOAT_EQ(first.Position().x, -25);
    SetLanguage("ar");
    EXPECT_FLOAT_EQ(coin.Position().x, 150);
    EXPECT_FLOAT_EQ(amount.Position().x + words().Max().x, 100);
    EXPECT_TRUE(fill.fillReversed);
    SettleLayouts();
    EXPECT_FLOAT_EQ(first.Position().x, 25);
    SetLanguage("en");
  }
}

}  // namespace
}  // namespace UI
