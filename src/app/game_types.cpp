/*
 * Registers the records for differences and rewards and the two classes of remote values with the
 * engine's data layer.
 */
#include "app/chest_type.h"
#include "app/diff_info.h"
#include "app/diff_reason.h"
#include "app/player_health_remote_configs.h"
#include "app/remote_config.h"
#include "app/reward_data.h"
#include "engine/data/register.h"

namespace Game {

RECORD(DiffInfo)
RECORD(RewardData)
RECORD(RewardRemoteData)
REMOTE_CLASS(PlayerHealthRemoteConfigs)
REMOTE_CLASS(RemoteConfig)

}  // namespace Game
