/*
 * Joins the fixed names of an event with the figures of one step and hands both to
 * `TallybirdEventHelper`.
 */
#include "events/framework/event_analytics.h"

namespace Game {

// The text of `step.status` is copied here, so it need only last until the call returns.
void EventAnalytics::Send(std::int64_t eventId, const Step& step) const {
  TallybirdEventHelper::SendGameEventEvent({.eventId = eventId,
                                            .eventType = std::string(eventType),
                                            .joinType = joinType,
                                            .missionId = step.mission,
                                            .missionType = std::string(missionType),
                                            .claimedMissions = step.claimed,
                                            .totalMissions = step.total,
                                            .missionStatus = std::string(step.status),
                                            .joinCount = step.joinCount});
}

// Sends `how` as given; the struct's own `joinType` plays no part here.
void EventAnalytics::SendJoin(std::int64_t eventId, EventJoinType how) const {
  TallybirdEventHelper::SendGameEventJoinEvent(eventId, how, eventType);
}

}  // namespace Game
