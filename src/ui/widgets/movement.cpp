/*
 * Adds the vector times the frame's seconds to the position, so the pace doesn't depend on the
 * frame rate.
 */
#include "ui/widgets/movement.h"

#include "engine/core/object.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(Movement)

void Movement::OnUpdate() { Self().SetPosition(Self().Position() + movementVector * Engine::Time::Delta()); }

}  // namespace UI
