/*
 * Gives live events their common behaviour: it passes level signals on while the event is
 * unlocked, locks it when it is unavailable, and asks the queue manager about its group.
 * OnRemoteConfigLoaded has to come before Initialize, so that a lock set in the one leads to the
 * request for unlocking in the other.
 */
#include "events/framework/base_event_manager.h"

#include "app/app_log.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/core/log.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/game_event_id.h"

namespace Game {

void BaseEventManager::OnCreate() {
  // Locked() is asked at each signal and not once here, so a later lock or unlock counts from then
  // on.
  Listen<Common::GameIsClosedOrCrashedOnGameplay>([this] {
    if (!Locked()) OnGameIsClosedOrCrashedOnGameplay();
  });
  Listen<Common::GameplayFinishedCompletely>([this](const LevelResultDataContainer& result) {
    if (!Locked()) OnGameplayFinishedCompletely(result);
  });
}

void BaseEventManager::Initialize() {
  isInitialized = true;
  if (Locked()) Engine::Dispatch<Common::AddUnlockable>(this);
}

void BaseEventManager::OnRemoteConfigLoaded() {
  if (!Available() && !Locked()) Lock();
}

bool BaseEventManager::IsEventCompletedForThisCycle() const {
  return CurrentEventEndTime() > TimeManager::GetUtcTime() && IsCurrentEventCompleted();
}

bool BaseEventManager::IsEventActiveInQueue() {
  const auto* queue = AppManager::GetManager<EventQueueManager>();
  // Without a queue manager nothing holds the event back.
  if (!queue) return true;
  auto answer = queue->IsEventActive(GameEventID(), TimeManager::GetUtcTime());
  // Replaced even when the answer is no.
  gameEventHashIDInGroup = std::move(answer.eventHashId);
  AppLog::Debug(Engine::Format("Checking if event {0} is active in queue. Result: {1}",
                               Engine::NameOf(GameEventID()), answer.isActive),
                "IsEventActiveInQueue");
  return answer.isActive;
}

bool BaseEventManager::ShouldCheckEvent(bool checkingBackup) const {
  const auto* queue = AppManager::GetManager<EventQueueManager>();
  const ActiveEvents today =
      queue ? queue->GetActiveEventForGroup(GameEventID(), TimeManager::GetUtcTime()) : ActiveEvents();
  // An event that is main and backup at once counts as main, and so does one that is neither: it
  // acts in the pass with `checkingBackup` false, and in that one alone.
  const bool isBackup = today.backup == GameEventID() && today.main != GameEventID();
  return isBackup == checkingBackup;
}

void BaseEventManager::ApplyLastChanceConditions() {
  AppLog::Debug(Engine::Format("LastChance called for event: {0}", Engine::NameOf(GameEventID())), "Event");
}

void BaseEventManager::FinishCurrentEvent() {
  AppLog::Debug(Engine::Format("PlayALittle called for event: {0}", Engine::NameOf(GameEventID())), "Event");
}

void BaseEventManager::ClearAllSave() {
  AppLog::Debug(Engine::Format("PassTutorial called for event: {0}", Engine::NameOf(GameEventID())), "Event");
}

}  // namespace Game
