#pragma once

#include "app/repeated_question.h"

namespace Game {

/// When a partner's offer may be shown: once from a session on, and to who said no at some levels and every few
/// days.
struct PartnerQuestion {
  int firstAskSession = 0;
  bool isShown = false, isDeclined = false;
  RepeatedQuestion again;

  /// Levels of the story that were won in this session.
  bool IsDue(int passedLevelCount) const;
};

}  // namespace Game
