/*
 * Enters the ziri-za fields among the classes that are saved.
 */
#include "economy/skip_it_save_data.h"

#include "engine/data/register.h"

namespace Game {

SAVED_CLASS(SkipItSaveData)

}  // namespace Game
