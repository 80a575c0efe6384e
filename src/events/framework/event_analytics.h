#pragma once

#include <cstdint>
#include <string_view>

#include "app/analytics/tallybird_event_helper.h"

namespace Game {

/// What is the same in everything that analytics hear of an event.
///
///   constexpr EventAnalytics Analytics{"weekly_leaderboard", "leaderboard", EventJoinType::auto_};
///   Analytics.Send(EventId(), {.mission = rank, .claimed = score, .status = "claimed"});
struct EventAnalytics {
  std::string_view eventType, missionType;
  EventJoinType joinType = EventJoinType::auto_;

  struct Step {
    std::int64_t mission = 0;
    int claimed = 0, total = 0;
    std::string_view status;
    int joinCount = 0;
  };
  void Send(std::int64_t eventId, const Step& step) const;
  void SendJoin(std::int64_t eventId, EventJoinType how = EventJoinType::auto_) const;
};

}  // namespace Game
