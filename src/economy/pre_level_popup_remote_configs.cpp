/*
 * Registers the pre-level popup's settings, so that they can be set remotely.
 */
#include "economy/pre_level_popup_remote_configs.h"

#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(PreLevelPopupRemoteConfigs)

}  // namespace Game
