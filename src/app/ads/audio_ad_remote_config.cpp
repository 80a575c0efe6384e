/*
 * Registers the audio ad settings as a class of remote values.
 */
#include "app/ads/audio_ad_remote_config.h"

#include "engine/data/register.h"

namespace Game {
REMOTE_CLASS(AudioAdRemoteConfig)
}
