/*
 * Turns crowd sizes into the few faces the tower can hold, and says how many of them go on. Raw
 * figures come from a table by step, and the public methods clamp them so that faces never
 * outnumber real climbers. Shown minus passing is the number that falls.
 */
#include "features/win_streak/win_streak_popup_helper.h"

#include <algorithm>

namespace UI {

namespace {

/// Below this many nobody is left out.
constexpr int FewLost = 3;

int Shown(int step, int attended, int lost) {
  const int left = attended - lost;
  // Leaves room for three to fall: 4 left gives 7 faces, 5 or more give 8.
  const int several = left < 5 ? left + 3 : 8;
  if (step <= 1) return 13;
  if (step == 2) return 11;
  if (step == 3) return attended > 19 ? 11 : 10;
  if (step == 4) return std::min(attended, 10);
  if (step == 5) {
    if (attended >= 8) return lost < FewLost ? 8 : several;
    // Can't exceed attended, since at least three were lost: 7 came and 4 fell, so 3 + 3 = 6 are
    // shown.
    return lost < FewLost ? attended : left + 3;
  }
  if (attended < 7) return attended;
  return lost < FewLost ? 7 : several;
}

int Passing(int step, int attended, int lost) {
  const int left = attended - lost;
  // Small losses are shown exactly: 11 faces with 2 lost let 9 pass.
  const auto of = [&](int shown, int otherwise) { return lost < FewLost ? shown - lost : otherwise; };
  if (step <= 1) return 10;
  if (step == 2) return of(11, 8);
  if (step == 3) return attended < 20 ? of(10, 7) : of(11, 8);
  if (step == 4) return attended < 10 ? left : of(10, 7);
  const int most = step == 5 ? 8 : 7;
  return attended < most ? left : of(most, std::min(left, 5));
}

}  // namespace

int WinStreakPopupHelper::GetTotalVisualUserCountToDisplayOnStep(int step, int attended, int lost) {
  return std::clamp(Shown(step, attended, lost), 0, std::max(attended, 0));
}

int WinStreakPopupHelper::GetTotalVisualUserCountToPassGivenStep(int step, int attended, int lost) {
  const int shown = GetTotalVisualUserCountToDisplayOnStep(step, attended, lost);
  // Example: on step 3 with 9 climbers and 4 lost, the raw 10 and 7 become 9 shown and 5 passing.
  return std::clamp(Passing(step, attended, lost), 0, std::min(shown, std::max(attended - lost, 0)));
}

}  // namespace UI
