/*
 * Notes on the object that a part's wish for room changed.
 */
#include "engine/canvas/canvas_part.h"

namespace Engine {

void CanvasPart::RoomChanged() { Self().NoteChange(); }

}  // namespace Engine
