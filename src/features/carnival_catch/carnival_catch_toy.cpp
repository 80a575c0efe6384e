/*
 * Shows one egg: its sprite, and on it a word or a number of points, all chosen by the type of
 * toy. Setting the properties also makes the text visible, so whoever wants it hidden must hide it
 * afterwards.
 */
#include "features/carnival_catch/carnival_catch_toy.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/tween.h"

namespace Game {

COMPONENT(CarnivalCatchToy)

void CarnivalCatchToy::ShowValue(ToyTypes toy, int multiplier) {
  // The table of points begins with `Low1`, which is 2, hence the subtraction: `Medium1` is 4 and
  // reads entry 2, times the multiplier.
  if (toy == ToyTypes::Free)
    valueText->SetTerm("CarnivalCatch/EggFree");
  else if (toy == ToyTypes::Bonus)
    valueText->SetTerm("CarnivalCatch/EggSuper");
  else
    valueText->SetNumber(CarnivalCatchEventSaveData::ToyPoints()[static_cast<std::size_t>(toy) - 2] * multiplier);
  valueText->color = visuals->toyTextColor.Get(toy);
  valueText->Self().SetActive(true);
}

void CarnivalCatchToy::SetToyProperties(ToyTypes toy, int multiplier, bool isNoticed) {
  toySpriteRenderer->sprite = visuals->toyVisuals.Get(toy);
  ShowValue(toy, multiplier);
  // Ends a swelling that still runs, so that the next one takes its quarter from the resting
  // scale.
  Engine::CompleteTweens(valueText->Self());
  if (isNoticed) Engine::PunchScale(valueText->Self(), valueText->Self().LocalScale() * 0.25f, 0.3f, 4);
}

void CarnivalCatchToy::SetOrder(int order) { toySpriteRenderer->order = order; }
void CarnivalCatchToy::SetValueVisible(bool to) { valueText->Self().SetActive(to); }

}  // namespace Game
