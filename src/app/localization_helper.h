#pragma once

#include <string>
#include <string_view>

#include "engine/core/date_time.h"
#include "engine/data/localisation.h"

namespace Engine {
class Text;
}

namespace Game {

enum class BoosterType;
enum class LockType;

/// Texts of the game in the player's language. Texts that run from right to left need nothing special: they are
/// kept in the order of reading, and turned when they are drawn.
class LocalizationHelper {
 public:
  static constexpr std::string_view CommonPrefix = "Common/", BoosterPrefix = "Booster/";

  static bool IsRTL() { return Engine::Language().rightToLeft; }
  /// From a place between 0, on the left, and 1 to one that is counted from where one begins to read; or back.
  static float InReadingOrder(float place) { return IsRTL() ? 1 - place : place; }
  static std::string GetTranslation(std::string_view term) { return Engine::Localise(term); }
  static std::string GetBoosterTranslation(std::string_view term);
  static std::string GetChapterTranslation(std::string_view term);
  static std::string GetNotificationTranslation(std::string_view term);
  /// How a portrait or frame is obtained.
  static std::string GetProfileLockMessage(LockType type);

  static std::string GetBoosterNameTerm(BoosterType type) { return BoosterTerm(type, "Name"); }
  static std::string GetBoosterDescTerm(BoosterType type) { return BoosterTerm(type, "Desc"); }
  static std::string GetBoosterBuyDescTerm(BoosterType type) { return BoosterTerm(type, "BuyDesc"); }
  static std::string GetBoosterUnlockDescTerm(BoosterType type) { return BoosterTerm(type, "UnlockDesc"); }
  static std::string GetQuestionTerm(std::string_view levelId, int questionIndex);

  /// "2d 5h", "1h30m": at most so many units, from the largest that isn't 0; those that are 0 are left out.
  static std::string GetTimeAsString(Engine::TimeSpan span, int units);

 private:
  static std::string BoosterTerm(BoosterType type, std::string_view what);
};

/// "Win 5 levels in a row": `term`, with the number in place of `parameter`. A single one isn't won in a row.
void ShowWinsToGo(Engine::Text& text, std::string_view term, std::string parameter, int wins);

/// "04:59", "2:03:10", and "2d 5h" from a day on: what a countdown shows.
std::string ToTimerText(Engine::TimeSpan span);
/// The largest unit alone for one step: "2d", "3h".
std::string ToDisplayTimeWithDay(Engine::TimeSpan span, int steps = 2);
/// All of it in hours: "1.5h".
std::string ToDisplayTimeWithMaximumHour(Engine::TimeSpan span);

}  // namespace Game
