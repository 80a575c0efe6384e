#include <gtest/gtest.h>

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/clock.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/localisation.h"
#include "engine/text/font.h"
#include "sdk/core/store_info.h"
#include "ui/widgets/animated_text_widget.h"
#include "ui/widgets/countdown_clock_timer.h"
#include "ui/widgets/countdown_text_widget.h"
#include "ui/widgets/countdown_time_format_widget.h"
#include "ui/widgets/curved_text.h"
#include "ui/widgets/timer_text.h"
#include "ui/widgets/ui_helper.h"

namespace UI {
namespace {

using namespace Engine;

class TextWidgets : public testing::Test {
 protected:
  /// A template of one object called "Text", with a text and what else it says.
  Object& Build(const std::string& components, const std::string& text = "") {
    assets.Write("ui/widget.json",
                 R"({"name": "Text", "components": {"Text": {"text": ")" + text + R"("}, )" + components + "}}");
    ForgetTemplates();
    return Template::Load("widget").Build(nullptr);
  }
  struct Ears : Owner {
    int heard = 0;
    explicit Ears(Event<>& event) {
      Listen(event, [this] { ++heard; });
    }
  };

  const Font& loadedFirst = Font::Main();
  const TextStyle* loadedToo = TextStyle::Find("Default");
  World world;
  AssetFolder assets;
};

TEST_F(TextWidgets, TypewriterShowsOneCharacterAfterAnother) {
  Object& object = Build(R"("AnimatedTextWidget": {"loop": false})", "Zë");
  const Text& text = *object.Get<Text>();
  Ears ears(object.Get<AnimatedTextWidget>()->OnAnimationFinished);
  std::string seen;
  for (int i = 0; i < 8; ++i) {
    world.RunFrame(0.05f);
    seen += text.Shown() + "|";
  }
  EXPECT_EQ(seen, "|Z|Z|Zë|Zë|Zë|Zë|Zë|");
  EXPECT_EQ(ears.heard, 1);
  world.Run(1);
  EXPECT_EQ(ears.heard, 1);

  Object& silent = Build(R"("AnimatedTextWidget": {"startOnEnable": false})", "Zoë");
  world.Run(1);
  EXPECT_EQ(silent.Get<Text>()->Shown(), "");
}

TEST_F(TextWidgets, CountdownCountsBegunSecondsInEveryFormat) {
  const struct {
    const char* format;
    std::string at65, at1;
  } cases[] = {{"SecondMinDigit", "65", "1"},
               {"SecondTwoDigit", "65", "01"},
               {"SecondThreeDigit", "065", "001"},
               {"MinuteMinDigitSecondTwoDigit", "1:05", "0:01"},
               {"MinuteTwoDigitSecondTwoDigit", "01:05", "00:01"}};
  for (const auto& c : cases) {
    Object& object = Build(R"("CountdownTextWidget": {"timerFormat": ")" + std::string(c.format) + "\"}");
    auto& countdown = *object.Get<CountdownTextWidget>();
    Ears ears(countdown.OnCountdownFinished);
    countdown.StartCountdown(65);
    world.RunFrame(0.25f);
    EXPECT_EQ(object.Get<Text>()->Shown(), c.at65);
    world.Run(64);
    EXPECT_EQ(object.Get<Text>()->Shown(), c.at1);
    EXPECT_EQ(ears.heard, 0);
    world.Run(3);
    EXPECT_EQ(ears.heard, 1);
    EXPECT_FALSE(countdown.IsCountdownActive());
  }
}

TEST_F(TextWidgets, WarningPulsesOnceASecond) {
  const std::string warning = R"("useWarning": true, "warningDuration": 3, "warningColor": "#FF0000")";
  Object& number = Build("\"CountdownTextWidget\": {" + warning + "}");
  Object& clock = Build("\"Image\": {\"color\": \"#00FF00\"}, \"CountdownClockTimer\": {" + warning +
                        R"(, "timerText": "Text", "fillImage": "Text"})");
  const Color red{1, 0, 0, 1}, ink = number.Get<Text>()->color, green{0, 1, 0, 1};
  number.Get<CountdownTextWidget>()->StartCountdown(4);
  clock.Get<CountdownClockTimer>()->StartCountdown(4);
  const struct {
    float left;
    Color text, fill;
    float scale;
  } cases[] = {{3.5f, ink, green, 1}, {2.5f, red, red, 1.4f}, {2, ink, green, 1}, {0, red, red, 1}};
  float left = 4;
  for (const auto& c : cases) {
    world.RunFrame(left - c.left);
    left = c.left;
    const auto near = [](Color a, Color b) { return std::abs(a.r - b.r) + std::abs(a.g - b.g) < 0.01f; };
    EXPECT_TRUE(near(number.Get<Text>()->color, c.text)) << left;
    EXPECT_TRUE(near(clock.Get<Text>()->color, c.text)) << left;
    EXPECT_TRUE(near(clock.Get<Image>()->color, c.fill)) << left;
    EXPECT_NEAR(number.LocalScale().x, c.scale, 0.01f) << left;
    EXPECT_NEAR(clock.Get<Image>()->fillAmount, left / 4, 0.01f);
  }
}

TEST(CountdownTimeFormatWidget, BeginsWithTheLargestUnitOfItsPeriod) {
  using SDK::RepeatType;
  const struct {
    double days;
    double seconds;
    RepeatType unit;
    std::string text;
  } cases[] = {
      {0, 3605, RepeatType::None, ""},           {0, 59, RepeatType::Hourly, "00:59"},
      {0, 3605, RepeatType::Hourly, "01:00:05"}, {1, 7200, RepeatType::Hourly, "26:00:00"},
      {0, 86399, RepeatType::Daily, "23:59:59"}, {1, 5, RepeatType::Daily, "01:00:00:05"},
      {9, 0, RepeatType::Daily, "09:00:00:00"},  {8, 10800, RepeatType::Weekly, "01:01:03:00:00"},
      {7, 5, RepeatType::Weekly, "01:00:00:05"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(CountdownTimeFormatWidget::BuildCountDownString(TimeSpan::Days(c.days) + TimeSpan::Seconds(c.seconds),
                                                              c.unit),
              c.text);
}

TEST(UIHelper, WritesPricesAsTheyAre) {
  const struct {
    float price;
    const char *currency, *text;
  } cases[] = {{0.99f, "USD", "$0.99"},      {5, "EUR", "€5"},           {120, "JPY", "¥120"},
               {4.99f, "TRY", "4.99 TRY"},   {0.99f, "usd", "0.99 usd"}, {1234.5f, "GBP", "£1234.5"},
               {200000, "VND", "200000 VND"}};
  for (const auto& c : cases) EXPECT_EQ(UIHelper::GetPriceDisplayString(c.price, c.currency), c.text);
}

TEST_F(TextWidgets, TimerShowsTheTimeLeftAndCompletesOnce) {
  assets.Write("texts/en.json", R"({"Common/Over": "Time is up!"})");
  ReloadTexts();
  Clock::Set(DateTime(2026, 3, 2, 9));
  Clock::SetZone("Europe/Berlin");
  Object& object =
      Build(R"("TimerText": {"timerCompleteText": "Common/Over"}, "TimerWidget": {"timerText": "Text"})");
  auto& timer = *object.Get<TimerText>();
  auto& widget = *object.Get<TimerWidget>();
  Ears ticks(widget.OnTimerTick), ends(widget.OnTimerEnd);
  const auto shown = [&] { return object.Get<Text>()->Shown(); };

  widget.SetWaitUntil(Clock::Now() + TimeSpan::Seconds(3599.9));
  EXPECT_EQ(shown(), "59:59");
  widget.UseUTC();
  widget.SetWaitUntil(Clock::UtcNow() + TimeSpan::Hours(1));
  EXPECT_EQ(shown(), "01:00:00");
  EXPECT_EQ(ticks.heard, 2);

  Clock::Advance(3590);
  world.Run(1.1f);
  EXPECT_EQ(shown(), "00:10");
  object.SetActive(false);
  Clock::Advance(20);
  world.Run(2);
  EXPECT_EQ(ends.heard, 0);
  object.SetActive(true);
  EXPECT_EQ(shown(), "Time is up!");
  world.Run(3);
  EXPECT_EQ(ends.heard, 1);
  EXPECT_TRUE(timer.IsTimeUp());
  Clock::UseDeviceTime();
}

TEST_F(TextWidgets, CurveLiftsAndTurnsLetters) {
  struct Probe : CurvedText {
    std::vector<LetterLook> Looks() const {
      std::vector<LetterLook> looks(LetterCount());
      Bend(Layout(), looks);
      return looks;
    }
  };
  Probe& text = Object::Make("Curved").Add<Probe>();
  text.Self().SetSize({400, 100});
  text.SetText("MMMMMMMMM");
  // The middle letter stands at a height of 0, its neighbours higher and leaning away from it.
  text.CurveScale = 20;
  const auto curved = text.Looks();
  EXPECT_NEAR(curved[4].offset.y, -20, 0.1f);
  EXPECT_GT(curved[5].offset.y, -15);
  EXPECT_GT(curved[5].rotation, 5);
  EXPECT_NEAR(curved[3].rotation, -curved[5].rotation, 0.1f);

  text.VertexCurve = AnimationCurve::Level(1);
  for (const LetterLook& look : text.Looks()) {
    EXPECT_EQ(look.offset, Vec2());
    EXPECT_EQ(look.rotation, 0);
  }
}

}  // namespace
}  // namespace UI
