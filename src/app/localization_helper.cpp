/*
 * Builds localisation terms out of prefixes, enum names and level ids, and writes time spans for
 * display. Some functions look the term up and return the text, while the booster and question
 * terms are returned as keys for the caller to look up. Lists of units all come from WriteUnits;
 * ToTimerText uses it from one day on and writes clock digits below that.
 */
#include "app/localization_helper.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/avatar_manager.h"
#include "app/game_types.h"
#include "engine/canvas/text.h"
#include "engine/core/log.h"

namespace Game {
namespace {

struct Unit {
  std::int64_t seconds;
  const char *shortTerm, *term;
};
// Must stay sorted from largest to smallest: WriteUnits hands the remainder of one entry to the
// next and takes the first entry for the day.
constexpr std::array Units{Unit{86400, "Common/DayShortSuffix", "Common/DaySuffix"},
                           Unit{3600, "Common/HourShortSuffix", "Common/HourSuffix"},
                           Unit{60, "Common/MinuteShortSuffix", "Common/MinuteSuffix"},
                           Unit{1, "Common/SecondShortSuffix", "Common/SecondSuffix"}};

// Negative spans count as 0 and fractions of a second are dropped. 93784 seconds with two units
// give 1 day, leaving 7384, then 2 hours, leaving 184; the 3 minutes meet a used-up allowance and
// end the loop.
std::string WriteUnits(Engine::TimeSpan span, int units, const char* Unit::*suffix) {
  std::int64_t left = std::max<std::int64_t>(0, span.ticks / Engine::TimeSpan::PerSecond);
  // Settled before the loop reduces `left`, so that it depends on the whole span: units are spaced
  // from one day on and joined below it.
  const bool spaced = left >= Units[0].seconds;
  std::string text;
  for (const Unit& unit : Units) {
    const std::int64_t count = left / unit.seconds;
    left %= unit.seconds;
    // Units of 0 are skipped without using up the allowance. Seconds are still written when the
    // text is empty, so a span of 0 shows as 0 seconds instead of nothing.
    if (count == 0 && !(text.empty() && unit.seconds == 1)) continue;
    if (units-- <= 0) break;
    if (spaced && !text.empty()) text += ' ';
    text += std::to_string(count) + Engine::Localise(unit.*suffix);
  }
  return text;
}

}  // namespace

std::string LocalizationHelper::GetBoosterTranslation(std::string_view term) {
  return Engine::Localise(std::string(BoosterPrefix) + std::string(term));
}

std::string LocalizationHelper::GetChapterTranslation(std::string_view term) {
  return Engine::Localise("Chapter/" + std::string(term));
}

std::string LocalizationHelper::GetNotificationTranslation(std::string_view term) {
  return Engine::Localise("Notification/" + std::string(term));
}

std::string LocalizationHelper::GetProfileLockMessage(LockType type) {
  return Engine::Localise(Engine::Format("ProfileInfo/{0}LockInfo", Engine::NameOf(type)));
}

// The enumerator's name becomes part of the key, so renaming a BoosterType value needs the same
// change in the texts.
std::string LocalizationHelper::BoosterTerm(BoosterType type, std::string_view what) {
  return Engine::Format("{0}{1}{2}", BoosterPrefix, Engine::NameOf(type), what);
}

std::string LocalizationHelper::GetQuestionTerm(std::string_view levelId, int questionIndex) {
  return Engine::Format("LevelQuestions/Level{0}/Question{1}", levelId, questionIndex);
}

std::string LocalizationHelper::GetTimeAsString(Engine::TimeSpan span, int units) {
  return WriteUnits(span, units, &Unit::shortTerm);
}

void ShowWinsToGo(Engine::Text& text, std::string_view term, std::string parameter, int wins) {
  // Here `term` and `parameter` are ignored: the fixed term takes its number under the name "0".
  if (wins == 1) return text.SetTerm("Missions/WinLevel", {{"0", "1"}});
  text.SetTerm(term, {{std::move(parameter), std::to_string(wins)}});
}

std::string ToTimerText(Engine::TimeSpan span) {
  // A countdown that has run out stays at "00:00".
  if (span.ticks < 0) span.ticks = 0;
  if (span.TotalDays() >= 1) return LocalizationHelper::GetTimeAsString(span, 2);
  if (span.TotalHours() < 1) return Engine::Format("{0:D2}:{1:D2}", span.MinutesPart(), span.SecondsPart());
  return Engine::Format("{0:D2}:{1:D2}:{2:D2}", span.HoursPart(), span.MinutesPart(), span.SecondsPart());
}

std::string ToDisplayTimeWithDay(Engine::TimeSpan span, int steps) { return WriteUnits(span, steps, &Unit::term); }

std::string ToDisplayTimeWithMaximumHour(Engine::TimeSpan span) {
  // Scaling by 10 around the rounding keeps one decimal: 100 minutes are 1.667 hours, 16.67 rounds
  // to 17, and 1.7 is shown.
  return Engine::ToText(std::round(span.TotalHours() * 10) / 10) + Engine::Localise("Common/HourSuffix");
}

}  // namespace Game
