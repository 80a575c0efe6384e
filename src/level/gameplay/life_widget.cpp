/*
 * Shows one heart as full or empty and plays its loss. SetItemActivity sets the whole state at
 * once and ends a running loss; Animate shrinks the full image and then sets off the burst.
 */
#include "level/gameplay/life_widget.h"

#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(LifeWidget)

void LifeWidget::SetItemActivity(bool isFull, LifeKind kind) {
  // Otherwise an unfinished loss would go on shrinking the image and switch it off after this.
  losing.Kill();
  activeImage->Self().SetActive(isFull);
  activeImage->Self().SetLocalScale({1, 1, 1});
  activeImage->SetSprite(kind == LifeKind::Extra    ? specialLifeSprite
                         : kind == LifeKind::PlayOn ? playOnAdditionalLifeSprite
                                                    : lifeSprite);
  if (shinyEffect) shinyEffect->SetActive(kind == LifeKind::Extra || kind == LifeKind::Bonus);
  SetVisibility(true);
}

void LifeWidget::SetVisibility(bool visible) {
  // Only drawing is switched, so whether the heart is full survives being hidden.
  activeImage->SetEnabled(visible);
  inactiveImage->SetEnabled(visible);
}

void LifeWidget::Animate(Engine::ParticleEmitter* burst) {
  const Engine::Ref<Engine::ParticleEmitter> lost = burst;
  losing.Kill();
  losing = Engine::ScaleTo(activeImage->Self(), 0, 0.25f).SetEase(Engine::Ease::InBack);
  losing.SetOwner(*this).OnComplete([this, lost] {
    activeImage->Self().SetActive(false);
    if (!lost) return;
    lost->Self().SetPosition(Self().Position());
    lost->Play();
  });
}

}  // namespace UI
