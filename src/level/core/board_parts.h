#pragma once

// Everything that a level's template names; for the files that register levels.

#include "engine/graphics/camera.h"
#include "engine/graphics/post_processing.h"
#include "level/core/camera_zoom_controller.h"
#include "level/core/drag_controller.h"
#include "level/core/level_character.h"
#include "level/core/level_environment.h"
#include "level/core/level_prop.h"
#include "level/core/level_seat.h"
#include "level/core/level_vfx.h"
