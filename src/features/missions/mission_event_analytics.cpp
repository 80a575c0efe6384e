/*
 * Reports the whole mission period to analytics from the static save data. One pass over the
 * steps, and over the tasks within each, builds a stage per step and counts the completed
 * missions. The model and tasks must be set before the call, as both fix the size of the report.
 */
#include "features/missions/mission_event_analytics.h"

#include "app/analytics/payload_records.h"
#include "features/missions/mission_event_data.h"

namespace Game {
void SendMissionEvent(int currentStep) {
  using Save = MissionEventSaveData;
  StageData specs;
  int completed = 0;
  for (int step = 0; step < Save::StepCount(); ++step) {
    Stage& stage = specs.Stages.emplace_back(Stage{step + 1, {}});
    for (const MissionTaskData& task : Save::MissionTaskDataList) {
      // Both numbers start at one, so the second task of step 0 gets "1_2".
      const std::string id = std::to_string(step + 1) + "_" + std::to_string(stage.Missions.size() + 1);
      stage.Missions.push_back({std::string(Engine::NameOf(task.missionType)), id, task.TargetOf(step),
                                task.completedAmount, task.IsMissionRewardCollected(step)});
      completed += task.IsMissionCompleted(step);
    }
  }
  TallybirdEventHelper::SendMissionEventEvent(
      {.MissionStartTimestamp = std::to_string(Save::StartDate.UnixSeconds()),
       .MissionModel = Save::MissionsActiveModel,
       .ChallengeSetId = "set-" + std::to_string(Save::TaskSetId),
       .CurrentChallenge = currentStep + 1,
       .CompletedChallenge = completed,
       .TotalChallenge = Save::StepCount() * static_cast<int>(Save::MissionTaskDataList.size()),
       .MissionSpecs = std::move(specs)});
}

}  // namespace Game
