#pragma once

#include "engine/data/named_enum.h"

namespace SDK {

/// Spent or got.
NAMED_ENUM(DiffType, Sink = 0, Source = 1)
/// What happened to a level.
NAMED_ENUM(ProgressType, Start = 0, Finish = 1, Fail = 2, Skip = 3, Retry = 4, Halt = 5)
NAMED_ENUM(UpgradeType, Bundle = 0, Career = 1, Collection = 2, Currency = 3, DetectedFromData = 4, Iap = 5)

}  // namespace SDK
