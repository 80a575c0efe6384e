#pragma once

namespace UI {

/// The tower shows a few faces for the whole crowd. Both go by the step, who came to it, and who was lost on it.
class WinStreakPopupHelper {
 public:
  static int GetTotalVisualUserCountToDisplayOnStep(int step, int attended, int lost);
  /// Of those that are shown.
  static int GetTotalVisualUserCountToPassGivenStep(int step, int attended, int lost);
};

}  // namespace UI
