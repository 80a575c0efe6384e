/*
 * Keeps the event's computer partners: who offers to join, who can be invited, who has been asked,
 * and when each one's points arrive. Candidates wait in saved pools; an accepted offer, or an
 * invitation whose time has come, makes one a partner through the event manager. InviteChecks and
 * CheckScores catch up on what fell due since the last call, so nothing has to run in between.
 * Hours and delays depend on the partner's type and come from the remote config, with defaults
 * beside them.
 */
#include "features/carnival_catch/carnival_catch_bots.h"

#include <algorithm>

#include "app/avatar_manager.h"
#include "app/time_manager.h"
#include "engine/core/random.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "sdk/core/bot_manager.h"
#include "ui/profile/profile_name.h"

namespace Game {

using Bots = CarnivalCatchEventBotManagementSaveData;
using Config = CarnivalCatchEventBotRemoteConfig;
using Engine::DateTime;
using Engine::Random;
using Engine::TimeSpan;
using SDK::SaveManager;
using Type = CarnivalCatchBotType;

namespace {

using Pool = std::vector<CarnivalCatchBotInviteData>;
constexpr std::size_t PoolSize = 5;

// Tops the pool up to five and leaves those already in it. The pool must be the save field itself,
// because its address goes to the SaveManager.
void Fill(Pool& pool, double onlineShare) {
  while (pool.size() < PoolSize)
    pool.push_back({CarnivalCatchBotInviteManager::GenerateBotInfo(), Random::Shared().Unit() < onlineShare});
  SaveManager::SaveField(&pool);
}

/// False when somebody else was faster, such as the same finger a moment ago.
bool TakeOut(Pool& pool, const CarnivalCatchBotInviteData& whom) {
  const auto found = std::find(pool.begin(), pool.end(), whom);
  if (found == pool.end()) return false;
  pool.erase(found);
  SaveManager::SaveField(&pool);
  return true;
}

// Starts the cool-down anew that InviteChecks measures before it fills up the offers.
void NoteAnswer() {
  Bots::BotInvitesDataLastUpdated = TimeManager::GetUtcTime();
  SaveManager::SaveField(&Bots::BotInvitesDataLastUpdated);
}

// Name and looks come from the candidate, but the type is drawn now, on joining.
CarnivalCatchCoopBotInfo AsPartner(const CarnivalCatchBotInviteData& candidate) {
  return {candidate.carnivalCatchBotInfo, CarnivalCatchBotInviteManager::SelectBotType()};
}

// Numbers by a partner's type

bool HasAllTypes(const std::vector<int>& list) {
  // One number for each type, since NumberOf uses the type as the index; 0 is allowed.
  return list.size() == 5 && std::all_of(list.begin(), list.end(), [](int number) { return number >= 0; });
}
bool AreHours(const std::vector<int>& list) {
  return HasAllTypes(list) && std::all_of(list.begin(), list.end(), [](int hour) { return hour < 24; });
}
int NumberOf(Type type, const std::string& text, std::string_view otherwise,
             bool (*fits)(const std::vector<int>&) = HasAllTypes) {
  return ReadNumbers(text, otherwise, fits)[static_cast<std::size_t>(type)];
}

}  // namespace

// Who they are

Type CarnivalCatchBotInviteManager::SelectBotType() {
  // The first draw while the flag is clear is a Grinder without any chance; the weights count from
  // the next one on.
  if (!CarnivalCatchEventSaveData::IsGrinderBotGiven) {
    CarnivalCatchEventSaveData::IsGrinderBotGiven = true;
    SaveManager::SaveField(&CarnivalCatchEventSaveData::IsGrinderBotGiven);
    return Type::Grinder;
  }
  // The default weights add up to 100, so the first type comes in 30 of 100 draws.
  const std::vector<int> weights = ReadNumbers(Config::CarnivalCatchBotTypeWeights, "30,25,20,15,10", HasAllTypes);
  const int drawn = Random::Shared().Weighted({weights.begin(), weights.end()});
  // A negative draw names no type, so Balanced takes its place.
  return drawn < 0 ? Type::Balanced : static_cast<Type>(drawn);
}

CarnivalCatchCoopBotInfo CarnivalCatchBotInviteManager::GenerateBotInfo() {
  const Type type = SelectBotType();
  int frame = 0;
  do frame = AvatarManager::GetRandomFrameConfig(BotProfileType::Rare).id;
  while (frame >= 417 && frame <= 420);  // those are earned by hand
  return {{UI::ProfileName::Shorten(SDK::BotManager::GetRandomBotName()), frame,
           AvatarManager::GetRandomAvatarConfig(BotProfileType::Rare).id},
          type};
}

void CarnivalCatchBotInviteManager::GenerateInvitingBots() { Fill(Bots::BotInvitesData, 0.5); }
void CarnivalCatchBotInviteManager::GenerateWaitingBots() { Fill(Bots::WaitingBotsData, 0.8); }

void CarnivalCatchBotInviteManager::ResetOnEventStart() {
  for (Pool* pool : {&Bots::BotInvitesData, &Bots::InvitedBotsData, &Bots::WaitingBotsData}) pool->clear();
  Bots::BotPointUpdates.clear();
  // The earliest time there is, so the cool-down counts as long over.
  Bots::BotInvitesDataLastUpdated = DateTime::Min;
  GenerateInvitingBots();
  GenerateWaitingBots();
  SaveManager::SaveClass<Bots>();
}

// What the player decides

void CarnivalCatchBotInviteManager::Invite(const CarnivalCatchBotInviteData& whom) {
  // Leaving one pool and entering the other are saved together, so no candidate is lost or doubled
  // between two writes.
  SaveManager::SaveTogether([&] {
    if (!TakeOut(Bots::WaitingBotsData, whom)) return;
    CarnivalCatchBotInviteData invited = whom;
    // Somebody online answers within 15 seconds, others within 600. InviteChecks cuts waits to 10
    // minutes, the same 600 seconds, so a longer range here needs a longer limit there.
    const int seconds = whom.isOnline ? Random::Shared().Range(1, 15) : Random::Shared().Range(15, 600);
    invited.willBeAcceptedAt = TimeManager::GetUtcTime().AddSeconds(seconds);
    Bots::InvitedBotsData.push_back(invited);
    SaveManager::SaveField(&Bots::InvitedBotsData);
  });
}

void CarnivalCatchBotInviteManager::Dismiss(const CarnivalCatchBotInviteData& whom) {
  // Nobody takes the empty place until the waiting pool is filled again.
  TakeOut(Bots::WaitingBotsData, whom);
}

void CarnivalCatchBotInviteManager::Accept(const CarnivalCatchBotInviteData& whom) {
  // Asked before the candidate is taken out, so with a full platform the offer stays in its pool.
  if (!event.HasFreePlace()) return;
  SaveManager::SaveTogether([&] {
    // A second tap no longer finds the candidate and adds no second partner.
    if (!TakeOut(Bots::BotInvitesData, whom)) return;
    NoteAnswer();
    event.AddPartner(AsPartner(whom), true);
  });
}

void CarnivalCatchBotInviteManager::Reject(const CarnivalCatchBotInviteData& whom) {
  SaveManager::SaveTogether([&] {
    if (TakeOut(Bots::BotInvitesData, whom)) NoteAnswer();
  });
}

void CarnivalCatchBotInviteManager::InviteRandom() {
  if (event.HasFreePlace()) event.AddPartner(GenerateBotInfo(), true);
}

void CarnivalCatchBotInviteManager::Refresh() {
  // Fill only tops up, so without this a full pool would keep its old faces.
  Bots::WaitingBotsData.clear();
  GenerateWaitingBots();
}

// What happens meanwhile

void CarnivalCatchBotInviteManager::InviteChecks(int freePlaces) {
  // The device's clock may have been ahead.
  TimeManager::LimitFromNow(Bots::BotInvitesDataLastUpdated);
  // Done before the answers are checked: a time saved under a clock that ran a day ahead would
  // otherwise hold the answer back for that day.
  for (CarnivalCatchBotInviteData& invited : Bots::InvitedBotsData)
    TimeManager::LimitFromNow(invited.willBeAcceptedAt, TimeSpan::Minutes(10));
  CheckInvitedBots(freePlaces);
  const TimeSpan calm = TimeSpan::Minutes(Config::CarnivalCatchBotInviteCoolDownMinutes);
  // Both must hold: five open offers stay as they are however old, and a pool of four gets its
  // fifth once the cool-down has passed.
  if (TimeManager::GetUtcTime() - Bots::BotInvitesDataLastUpdated > calm && Bots::BotInvitesData.size() < PoolSize)
    GenerateInvitingBots();
}

void CarnivalCatchBotInviteManager::CheckInvitedBots(int maxAcceptCount) {
  Pool& invited = Bots::InvitedBotsData;
  if (invited.empty()) return;
  // Puts the earliest answers in front, so those that are due form one run from the start.
  std::stable_sort(invited.begin(), invited.end(),
                   [](const auto& a, const auto& b) { return a.willBeAcceptedAt < b.willBeAcceptedAt; });
  const DateTime now = TimeManager::GetUtcTime();
  // Counts the due answers up to the free places: with three due and two places, the first two
  // join.
  int ready = 0;
  while (ready < maxAcceptCount && ready < static_cast<int>(invited.size()) &&
         invited[static_cast<std::size_t>(ready)].willBeAcceptedAt <= now)
    ++ready;
  // Also keeps a call without free places from reaching the clearing below, where 0 would equal 0.
  if (ready == 0) return;
  SaveManager::SaveTogether([&] {
    // The one who came last has the first of the places.
    for (int i = ready - 1; i >= 0; --i) event.AddPartner(AsPartner(invited[static_cast<std::size_t>(i)]), false);
    invited.erase(invited.begin(), invited.begin() + ready);
    // The last place is taken, so nobody is left to be invited and the pools are emptied.
    if (ready == maxAcceptCount) {
      for (Pool* pool : {&Bots::BotInvitesData, &Bots::InvitedBotsData, &Bots::WaitingBotsData}) pool->clear();
      Bots::BotInvitesDataLastUpdated = DateTime::Min;
    }
    SaveManager::SaveClass<Bots>();
  });
}

// Their points

DateTime CarnivalCatchBotPointManager::CalculateUpdateTimeByBotType(Type type, DateTime now) {
  const auto between = [type](const std::string& min, std::string_view minElse, const std::string& max,
                              std::string_view maxElse) {
    // The lists hold minutes: by default the first type waits between 5 and 60 of them, drawn anew
    // each time.
    return 60.0 * Random::Shared().Range(NumberOf(type, min, minElse), NumberOf(type, max, maxElse));
  };
  const DateTime due = now.AddSeconds(between(Config::CarnivalCatchBotDelaysMin, "5,60,120,15,360",
                                              Config::CarnivalCatchBotDelaysMax, "60,180,360,120,720"));
  const int start = NumberOf(type, Config::CarnivalCatchBotDailyStartTimes, "8,9,11,17,10", AreHours);
  const int end = NumberOf(type, Config::CarnivalCatchBotDailyEndTimes, "23,1,2,5,22", AreHours);
  const int hour = due.Hour();
  // An end before the start means the day runs past midnight: from 9 to 1, the hours 23 and 0 are
  // awake and 1 is not.
  const bool isOverMidnight = end < start;
  const bool isAwake = isOverMidnight ? hour >= start || hour < end : hour >= start && hour < end;
  if (isAwake) return due;
  // Asleep means waiting for the next start. From 8 to 23, a time of 23:20 moves to 8 the next
  // day; from 9 to 1, a time of 3:00 moves to 9 the same day. The gap added below is in minutes as
  // well.
  const DateTime day = due.Date().AddDays(!isOverMidnight && hour >= end ? 1 : 0);
  return day.AddSeconds(3600.0 * start + between(Config::CarnivalCatchBotCycleGapMin, "2,2,3,3,3",
                                                 Config::CarnivalCatchBotCycleGapMax, "10,10,10,15,15"));
}

void CarnivalCatchBotPointManager::RequestBotScoreUpdate(int botIndex) {
  auto& updates = Bots::BotPointUpdates;
  // One update at a time for each partner; further requests are dropped until CheckScores has
  // handled it.
  if (std::any_of(updates.begin(), updates.end(), [&](const auto& update) { return update.botIndex == botIndex; }))
    return;
  const CarnivalCatchSingleStageData& piggy = event.Piggy(botIndex);
  // Reckoned in the device's local time, because the waking hours are hours of the player's day;
  // it is stored as UTC below.
  const DateTime due = CalculateUpdateTimeByBotType(piggy.BotInfo.botType, TimeManager::GetSystemTime());
  updates.push_back({due.ToUtc(), botIndex, piggy.playerPoints});
  SaveManager::SaveField(&updates);
}

void CarnivalCatchBotPointManager::CheckScores() {
  auto& updates = Bots::BotPointUpdates;
  const DateTime now = TimeManager::GetUtcTime();
  // A clock set back can't hold points up for longer than two days.
  for (CarnivalCatchBotPointUpdateData& update : updates)
    TimeManager::LimitFromNow(update.updateTime, TimeSpan::Days(2));
  // Those still waiting go to the front and the due ones to the back, each group in its old order.
  // One due exactly now waits for the next check.
  const auto due = std::stable_partition(updates.begin(), updates.end(),
                                         [now](const auto& update) { return update.updateTime >= now; });
  if (due == updates.end()) return;
  SaveManager::SaveTogether([&] {
    // AddBotPoints must not add to this list while the loop runs, since growing it would
    // invalidate the iterators.
    for (auto update = due; update != updates.end(); ++update) event.AddBotPoints(*update);
    updates.erase(due, updates.end());
    SaveManager::SaveField(&updates);
  });
}

}  // namespace Game
