/*
 * Plays a light and a list of moving parts in one sequence with a shared delay. Initialize has to
 * run once before the first animation, since each run begins by putting the parts back where it
 * found them.
 */
#include "menu/classic/icon_parts_animation.h"

#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

RECORD(IconPartMove)
COMPONENT(IconPartsAnimation)

using Engine::Ease;

void IconPartsAnimation::Initialize() {
  // Rests and moves share their indices, which Reset relies on.
  for (const IconPartMove& move : moves) rests.push_back({move.part->LocalPosition(), move.part->Rotation()});
}

void IconPartsAnimation::AnimateWithParams(const std::vector<float>& parameters) {
  Reset();
  Engine::Sequence steps;
  const float delay = parameters.empty() ? 0 : parameters[0];
  steps.Insert(delay, Engine::Animate(*shine, shine->look.shine, 1, 1).From(0));
  for (const IconPartMove& move : moves) {
    // A part's own delay counts from the shared one: 0.5 and 0.25 start it at 0.75 seconds.
    const float start = delay + move.delay;
    if (move.swings > 0)
      steps.Insert(start, RotateTo(*move.part, move.turn, move.duration)
                              .SetEase(Ease::InOutSine)
                              .SetLoops(move.swings, Engine::Loop::Yoyo));
    else if (move.turn != 0)
      steps.Insert(start, PunchRotation(*move.part, move.turn, move.duration, move.vibrato));
    // Independent of the turn above, so a part can swing and shift at the same time.
    if (move.way != Engine::Vec2())
      steps.Insert(start, PunchPosition(*move.part, Engine::Vec3(move.way), move.duration, move.vibrato));
  }
  steps.OnComplete([this] { SendComplete(); }).SetOwner(*this);
  sequence = steps;
}

void IconPartsAnimation::Reset() {
  // Stopped first, or the running sequence would move the parts away again.
  Stop();
  shine->look.shine = -1;
  for (std::size_t i = 0; i < rests.size(); ++i) {
    moves[i].part->SetLocalPosition(rests[i].position);
    moves[i].part->SetRotation(rests[i].rotation);
  }
}

}  // namespace UI
