#include "features/missions/mission_event_analytics.h"

#include "app/analytics/tallybird_event_helper.h"
#include "engine/data/record.h"
#include "engine/data/register.h"
#include "features/missions/mission_event_data.h"

namespace Game {
namespace {

struct MissionInfo {
  std::string type, id;
  int target = 0, current = 0;
  bool isCollected = false;
  BOOST_DESCRIBE_CLASS(MissionInfo, (), (type, id, target, current, isCollected), (), ())
};
struct Stage {
  int stageId = 0;
  Engine::OrderedMap<std::string, MissionInfo> missions;
  BOOST_DESCRIBE_CLASS(Stage, (), (stageId, missions), (), ())
};
struct StageData {
  Engine::OrderedMap<std::string, Stage> stages;
  BOOST_DESCRIBE_CLASS(StageData, (), (stages), (), ())
};
RECORD(MissionInfo)
RECORD(Stage)
RECORD(StageData)

}  // namespace

void SendMissionEvent(int currentStep) {
  using Data = MissionEventSaveData;
  StageData specs;
  int completed = 0;
  for (int step = 0; step < Data::StepCount(); ++step) {
    const std::string number = std::to_string(step + 1);
    Stage& stage = specs.stages["stage_" + number];
    stage.stageId = step + 1;
    for (const MissionTaskData& task : Data::MissionTaskDataList) {
      const std::string mission = std::to_string(stage.missions.Size() + 1);
      stage.missions["mission_" + mission] = {std::string(Engine::NameOf(task.missionType)), number + "_" + mission,
                                              task.TargetOf(step), task.completedAmount,
                                              task.IsMissionRewardCollected(step)};
      completed += task.IsMissionCompleted(step);
    }
  }
  TallybirdEventHelper::SendMissionEventEvent(
      {.missionStartTimestamp = std::to_string(Data::StartDate.UnixSeconds()),
       .missionModel = Data::MissionsActiveModel,
       .challengeSetId = "set-" + std::to_string(Data::TaskSetId),
       .currentChallenge = currentStep + 1,
       .completedChallenge = completed,
       .totalChallenge = Data::StepCount() * static_cast<int>(Data::MissionTaskDataList.size()),
       .missionSpecs = Engine::ToJsonText(specs)});
}

}  // namespace Game
