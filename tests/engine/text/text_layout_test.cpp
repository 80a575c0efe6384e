/*
 * Checks how text becomes lines on the screen: tags are read and letters shaped by ShapedText::Of,
 * then TextLayout breaks, orders, places, shrinks or cuts them within a box. Most tests go through
 * Set, which does both steps, and through Seen, which turns the placed letters back into readable
 * lines. The language is shared state, so a test that changes it has to put it back. The last test
 * covers the character functions that keep a cut from splitting a letter.
 */
#include "engine/text/text_layout.h"

#include <gtest/gtest.h>

#include "engine/data/asset_folder.h"
#include "engine/data/localisation.h"
#include "engine/text/characters.h"
#include "engine/text/font.h"

namespace Engine {
namespace {

const Rect Box{0, 0, 400, 200};

TextLayout Set(std::string_view text, TextSetting setting = {}, Rect box = Box) {
  return {ShapedText::Of(text), setting, box};
}

/// The lines as a reader sees them, letter by letter from the left.
std::vector<std::string> Seen(const TextLayout& layout) {
  // One entry for each line, so that a line without letters still shows up as an empty string.
  std::vector<std::string> lines(layout.Lines().size());
  std::vector<std::pair<float, std::size_t>> order;
  // A spot with a negative line is shown nowhere, as with letters that were cut off.
  for (std::size_t i = 0; i < layout.Spots().size(); ++i)
    if (layout.Spots()[i].line >= 0) order.emplace_back(layout.Spots()[i].x, i);
  // Pairs compare by x and then by index, so letters at the same x keep their order in the text.
  // Sorting all lines together does no harm, since each letter is added to its own line.
  std::stable_sort(order.begin(), order.end());
  const ShapedText& text = layout.Text();
  for (const auto& [x, i] : order) {
    const std::size_t from = text.letters[i].offset;
    // The spot after the last letter belongs to the ellipsis, which has no offset in the text.
    lines[layout.Spots()[i].line] +=
        i == text.Count() ? "…" : text.shown.substr(from, NextCharacter(text.shown, from) - from);
  }
  return lines;
}

using Lines = std::vector<std::string>;

TEST(Text, EndsLinesBetweenWords) {
  const TextSetting size40{.size = 40};
  const auto widthOf = [&](std::string_view text) { return Set(text, size40, {0, 0, 900, 400}).Bounds().width; };
  // Japanese widths are given in signs, with a fraction to spare for rounding: 4.2f * sign has
  // room for four.
  const float sign = widthOf("窓");
  const struct {
    std::string_view text;
    float width;
    Lines lines;
  } cases[] = {
      {"Finn sits beside the man", 240, {"Finn sits ", "beside the ", "man"}},
      {"Zola\n\nMira", 400, {"Zola\n", "\n", "Mira"}},
      {"Donaudampfschiff", 200, {"Donauda", "mpfschiff"}},
      {"well-known e-mail", 130, {"well-", "known ", "e-mail"}},
      {"No. 4 of 5 pieces", 160, {"No. 4 of ", "5 pieces"}},  // a no-break space holds
      {"窓のそばに座る。", 4.2f * sign, {"窓のそば", "に座る。"}},
      {"ゾラは猫のとなりに座る。", 7.2f * sign, {"ゾラは猫の", "となりに座る。"}},
      {"ゾラはもう、こわくない。", 8.2f * sign, {"ゾラはもう、", "こわくない。"}},
      {"มีรา\u200Bนั่ง\u200Bที่นี่", widthOf("มีรานั่งที่") + 1, {"มีรา\u200Bนั่ง\u200B", "ที่นี่"}},
      {"", 100, {""}},
  };
  // Spaces, line ends and zero-width spaces stay at the end of the line they close. A long word
  // without a place to break is split between letters. In the Japanese case with room for seven
  // signs the first line ends after five, which keeps となり whole.
  for (const auto& c : cases) EXPECT_EQ(Seen(Set(c.text, size40, {0, 0, c.width, 400})), c.lines) << c.text;
}

TEST(Text, LeavesNoWordAloneUnderTheOthers) {
  const Rect box{0, 0, 420, 200};
  // "Finn sits beside the" would fit into 420, as the next check shows, but "the" moves down to
  // keep "man" company. A line end written in the text is left as it is.
  EXPECT_EQ(Seen(Set("Finn sits beside the man", {.size = 40}, box)), (Lines{"Finn sits beside ", "the man"}));
  EXPECT_EQ(Seen(Set("Finn sits beside the\nman", {.size = 40}, box)), (Lines{"Finn sits beside the\n", "man"}));
}

TEST(Text, ReadsFromTheRightWhereTheScriptDoes) {
  const TextSetting start{.size = 40, .align = TextAlign::Start};
  // The letters run from the right, while the digits of 24 keep their order.
  EXPECT_EQ(Seen(Set("שלום 24 לך", start)), Lines{"ךל 24 םולש"});
  // The Hebrew word reads the same both ways, so this checks the order of the words, not of the
  // letters. The first letter is Latin, and the line therefore runs from the left.
  EXPECT_EQ(Seen(Set("Mira אמא ok", start)), Lines{"Mira אמא ok"});
  EXPECT_FLOAT_EQ(Set("שלום", start).Bounds().Max().x, 400);
  EXPECT_FLOAT_EQ(Set("Mira", start).Bounds().x, 0);

  AssetFolder assets;
  assets.Write("texts/languages.json",
               R"([{ "code": "en" }, { "code": "ur", "font": "Urdu", "rightToLeft": true }])");
  assets.Write("texts/ur.json", "{}");
  assets.Write("texts/en.json", "{}");
  // The files must be written before this, and "ur" must be known before it can be selected.
  ReloadTexts();
  SetLanguage("ur");
  // The same text as above now starts at the right, because the language does. A text with no
  // right-to-left letter, as in the next check, stays at the left even so.
  EXPECT_EQ(Seen(Set("Mira אמא ok", start)), Lines{"ok אמא Mira"});
  EXPECT_FLOAT_EQ(Set("Mira ok", start).Bounds().x, 0);
  // The language outlives this test; the others expect one that runs from the left.
  SetLanguage("en");
}

TEST(Text, HoldsAgainWhatItMeasured) {
  const TextSetting setting{.size = 38};
  for (const std::string_view words :
       {"Finn sits beside the man with a beard.", "Play", "Zola\nMira", "שלום לך", "大なべをはなれますか？"}) {
    const auto text = ShapedText::Of(words);
    for (const float limit : {TextLayout::NoLimit, 300.f, 260.f, 120.f}) {
      const Vec2 needed = TextLayout::Measure(*text, setting, limit);
      // The box is exactly as large as measured, so a rounding error could push a word into an
      // extra line. The offset of 7 and 9 shows that the size doesn't depend on where the box
      // lies.
      const TextLayout layout(text, setting, {7, 9, needed.x, needed.y});
      EXPECT_EQ(layout.Lines().size(), TextLayout(text, setting, {0, 0, limit, 0}).Lines().size()) << words;
      EXPECT_NEAR(layout.Bounds().width, needed.x, 0.01);
      EXPECT_NEAR(layout.Bounds().height, needed.y, 0.01);
      EXPECT_NEAR(layout.Bounds().y, 9, 0.01);
    }
  }
}

TEST(Text, ShowsWhatReachesFarUpAndDownWholeInALowPlate) {
  const TextSetting name{.size = 40, .minSize = 20, .wrap = false};
  const Rect plate{0, 0, 400, 44};
  // The y axis points up: a smaller baseline means a lower line.
  const auto baseline = [](const TextLayout& layout) { return layout.Lines()[0].baseline; };
  const float usual = baseline(Set("Zola", name, plate));
  // The tail of the "y" doesn't move the line, so names side by side stay level. The tall accents
  // in the next check do push it down.
  EXPECT_EQ(baseline(Set("Priya", name, plate)), usual);
  EXPECT_LT(baseline(Set("Ễ", name, plate)), usual);
  const TextLayout high = Set("Ễy", name, plate);
  // This one reaches far both ways, so moving is not enough and it has to shrink.
  EXPECT_LT(high.Size(), 40);
  EXPECT_LE(baseline(high) + high.Text().top * high.Size(), 44.1);
  // `top` and `bottom` are for size 1 and get multiplied by the size. Below the plate a tenth of
  // the size may stick out.
  EXPECT_GE(baseline(high) - high.Text().bottom * high.Size(), -high.Size() / 10);
}

TEST(Text, ShrinksUntilItFitsAndCutsTheRest) {
  const TextSetting label{.size = 76, .minSize = 30, .wrap = false, .ellipsis = true};
  const Rect button{0, 0, 400, 90};
  EXPECT_EQ(Set("Play", label, button).Size(), 76);

  const TextLayout smaller = Set("Weiterspielen", label, button);
  EXPECT_LT(smaller.Size(), 76);
  EXPECT_LE(smaller.Bounds().width, 400.1);
  // Shrinking has to stop close to the largest size that fits, not at just any smaller one.
  EXPECT_GT(smaller.Bounds().width, 380);
  EXPECT_FALSE(smaller.IsCut());

  const TextLayout cut = Set("Donaudampfschifffahrtsgesellschaft", label, button);
  // Even at the smallest size the word is too wide, and only then is it cut.
  EXPECT_EQ(cut.Size(), 30);
  EXPECT_TRUE(cut.IsCut());
  EXPECT_LE(cut.Bounds().width, 400.1);
  EXPECT_TRUE(Seen(cut)[0].ends_with("…"));

  const TextSetting lines{.size = 40, .ellipsis = true};
  // The height of 90 leaves room for two of the three lines, so the ellipsis takes the place of
  // "man" and of the space before it.
  EXPECT_EQ(Seen(Set("Finn sits beside the man", lines, {0, 0, 240, 90})), (Lines{"Finn sits ", "beside the…"}));
  // A word is never split to stay large.
  EXPECT_LE(Set("Weiterspielen", {.size = 76, .minSize = 30}, {0, 0, 400, 300}).Bounds().width, 400.1);
}

TEST(Text, ReadsTagsAndShowsTheRest) {
  const struct {
    std::string_view text, shown;
  } cases[] = {
      {"<color=#C8403A><u>Finn</u></color> sits", "Finn sits"},
      {"a < b > c <3 <unknown> </u>", "a < b > c <3 <unknown> "},
      {"<color=red>x</color>", "<color=red>x"},
      {"<size=0%>x", "<size=0%>x"},
      {"<u", "<u"},
      {"<font=\"Face/A B\" material=\"None\">Mira</font>", "Mira"},
  };
  // A tag with an unknown name or a value that can't be read stays visible. Its closing tag
  // vanishes all the same, hence "<color=red>x".
  for (const auto& c : cases) EXPECT_EQ(ShapedText::Of(c.text)->shown, c.shown);
  for (const std::string name : {"<u>Bob</u>", "<lt>", "<<", "a\\b<link=1>"})
    EXPECT_EQ(ShapedText::Of("<b>" + Escape(name) + "</b>")->shown, name);
  EXPECT_EQ(ShapedText::Of("<u>Bob</u>", false)->shown, "<u>Bob</u>");

  // The tags overlap instead of nesting: closing the colour must leave the underline on. Letters
  // count from 0, so "b" is red and underlined, "c" underlined and "d" neither.
  const auto text = ShapedText::Of("<color=#FF0000>a<u>b</color>c</u>d");
  const auto spanOf = [&](int letter) { return text->spans[text->letters[letter].span]; };
  EXPECT_TRUE(spanOf(1).underline && spanOf(1).color == (Color{1, 0, 0, 1}));
  EXPECT_TRUE(spanOf(2).underline && !spanOf(2).color);
  EXPECT_FALSE(spanOf(3).underline);
}

TEST(Text, FindsLinksUnderAFinger) {
  const TextLayout layout = Set("The woman with <link=7>Anna Maria</link> sits by <link=\"b c\">Bo</link>.",
                                {.size = 40, .align = TextAlign::Left, .place = TextPlace::Top}, {0, 0, 460, 200});
  std::vector<std::string> found;
  for (const auto& stretch : layout.Stretches()) {
    const Rect rect = layout.RectOf(stretch);
    found.emplace_back(layout.LinkAt(rect.Center(), 0));
  }
  // The first name goes on in the second line.
  EXPECT_EQ(found, (Lines{"", "7", "7", "", "b c", ""}));
  EXPECT_EQ(layout.LinkAt({5, 190}), "");
  EXPECT_EQ(layout.LinkAt({-500, -500}), "");
}

TEST(Text, NeverCutsACharacter) {
  const struct {
    std::string_view text;
    std::size_t count;
    std::string_view firstTwo;
  } cases[] = {
      {"Zoë", 3, "Zo"},
      {"e\u0301a\u0308o", 3, "e\u0301a\u0308"},
      {"👩‍👩‍👧🇩🇪🇫🇷👍🏽", 4, "👩‍👩‍👧🇩🇪"},
      {"\xC3(\xFF", 3, "\xC3("},
      {"", 0, ""},
  };
  for (const auto& c : cases) {
    // Characters are counted as a reader does: a letter with its combining accent, a family joined
    // from three people and a flag made of two code points are one each. A byte that isn't valid
    // UTF-8 counts as one, too.
    EXPECT_EQ(CountCharacters(c.text), c.count) << c.text;
    EXPECT_EQ(FirstCharacters(c.text, 2), c.firstTwo);
    // Going back from the end of the second character must land on the end of the first.
    EXPECT_EQ(PreviousCharacter(c.text, FirstCharacters(c.text, 2).size()), FirstCharacters(c.text, 1).size());
  }
  // Upper case can be longer than the original: "ß" becomes two letters.
  EXPECT_EQ(ToUpper("groß, über, i"), "GROSS, ÜBER, I");
  EXPECT_EQ(ToUpper("ilk жизнь", "tr"), "İLK ЖИЗНЬ");
}

}  // namespace
}  // namespace Engine
