/*
 * Checks how terms become words in the chosen language, with parameters, fallbacks and number
 * formats. The fixture writes five languages with different gaps: some have empty text files, one
 * has none at all, and one goes by a second code. Every test starts from freshly loaded texts, and
 * the language goes back to English afterwards, since it is shared by the whole program.
 */
#include "engine/data/localisation.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/owner.h"
#include "engine/data/asset_folder.h"
#include "engine/data/number_format.h"

namespace Engine {
namespace {

/// A game that speaks three languages.
struct Speaking : testing::Test {
  AssetFolder assets;
  Speaking() {
    assets.Write("texts/languages.json", R"([
      { "code": "en", "name": "English" },
      { "code": "de", "name": "Deutsch", "thousands": ".", "decimal": "," },
      { "code": "pt-PT", "name": "Português" },
      { "code": "no", "name": "Norsk", "alsoKnownAs": ["nb"] },
      { "code": "fr", "name": "Français" } ])");
    assets.Write("texts/en.json", R"({ "Level": "Level {[LVL]}", "Left": "{0} of {1} left", "Only": "only English",
                                       "Odd": "{ {} {[X]} {[LVL] {0", "Style/Title": "Bold" })");
    assets.Write("texts/de.json", R"({ "Level": "Stufe {[LVL]}", "Left": "noch {0}, {0} von {1}" })");
    // An empty file is enough for a language to count. French gets no file and so is never
    // offered.
    assets.Write("texts/pt-PT.json", "{}");
    assets.Write("texts/no.json", "{}");
    ReloadTexts();
  }
  // Runs before the member assets is destroyed, while the folder with these languages is still
  // there.
  ~Speaking() override { SetLanguage("en"); }
};

TEST_F(Speaking, FillsParametersAndNeverLooksAtThemAgain) {
  // What is put in for LVL looks like placeholders itself, but is not filled again: otherwise {0}
  // would turn into x.
  EXPECT_EQ(Localise("Level", {{"LVL", "{0}{[LVL]}%s"}, {"0", "x"}}), "Level {0}{[LVL]}%s");
  EXPECT_EQ(Localise("Left", {{"0", "3"}, {"1", "5"}}), "3 of 5 left");
  // Placeholders that are empty, unknown or not closed stay in the text as they are.
  EXPECT_EQ(Localise("Odd", {{"LVL", "1"}, {"0", "2"}}), "{ {} {[X]} {[LVL] {0");
  // A global parameter fills in where the call gives none; one given with the call goes first.
  SetGlobalParameter("LVL", "9");
  EXPECT_EQ(Localise("Level"), "Level 9");
  EXPECT_EQ(Localise("Level", {{"LVL", "10"}}), "Level 10");
}

TEST_F(Speaking, ChangesTheLanguage) {
  struct Screen : Owner {
    int told = 0;
  } screen;
  screen.Listen<LocalizationUpdated>([&] { ++screen.told; });
  EXPECT_EQ(Languages().size(), 4u) << "a language without texts is none";
  // A language can be chosen by its name or its code. The second call changes nothing and the
  // third is refused, so the screen is told once.
  EXPECT_TRUE(SetLanguage("Deutsch"));
  EXPECT_TRUE(SetLanguage("de"));
  EXPECT_FALSE(SetLanguage("fr"));
  EXPECT_EQ(screen.told, 1);
  EXPECT_EQ(Localise("Left", {{"0", "3"}, {"1", "5"}}), "noch 3, 3 von 5");
  // Terms and styles that German lacks come from English. The separators below are those of
  // languages.json.
  EXPECT_EQ(Localise("Only"), "only English");
  EXPECT_EQ(LocalisedStyle("Style/Title"), "Bold");
  EXPECT_EQ(WithThousands(-1234567), "-1.234.567");
  EXPECT_EQ(WithDecimals(4.99, 2), "4,99");
}

TEST_F(Speaking, ShowsAndLogsATermThatIsMissing) {
  const auto count = [] {
    return std::count_if(Log::Recent().begin(), Log::Recent().end(),
                         [](const Log::Line& line) { return line.text.find("Nothing/Here") != std::string::npos; });
  };
  EXPECT_EQ(Localise("Nothing/Here"), "Nothing/Here");
  EXPECT_EQ(Localise("Nothing/Here"), "Nothing/Here");
  // A missing term is shown as its own name each time but logged only the first time.
  EXPECT_EQ(count(), 1);
  EXPECT_FALSE(HasTerm("Nothing/Here"));
}

TEST_F(Speaking, SpeaksTheDevicesLanguage) {
  // Region and encoding do not count, nor do capitals. pt_BR gets the Portuguese there is, nb is
  // found through alsoKnownAs, and French without texts ends at English.
  const std::pair<const char*, const char*> cases[] = {{"de_AT.UTF-8", "de"}, {"pt_BR", "pt-PT"}, {"nb-NO", "no"},
                                                       {"fr_FR", "en"},       {"C", "en"},        {"DE", "de"}};
  for (const auto& [device, language] : cases) EXPECT_EQ(SupportedLanguage(device), language) << device;
}

TEST_F(Speaking, ShortensAmounts) {
  // Amounts are cut, not rounded, so that none looks larger than it is: 1999 gives 1.9K, and
  // 999,999 stays 999K.
  const std::pair<std::int64_t, const char*> cases[] = {
      {0, "0"},          {999, "999"},      {1000, "1K"},          {1999, "1.9K"},
      {12'540, "12.5K"}, {999'999, "999K"}, {-2'500'000, "-2.5M"}, {3'000'000'000, "3B"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(ShortAmount(amount), text);
}

}  // namespace
}  // namespace Engine
