/*
 * Turns one set of colours into the look of the screen. A set is looked up by difficulty or taken
 * from the daily challenge asset, and Apply then spreads it over lists of images, each list bound
 * to one colour or sprite. Missing data leads to an empty set instead of a failure.
 */
#include "level/gameplay/ui_item_coloring_controller.h"

#include "engine/canvas/image.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

RECORD(ColoringParameters)
DATA_ASSET(StoryLevelBasedDifficultyColoringSo)
DATA_ASSET(DailyChallengeColoringSo)
COMPONENT(UIItemColoringController)

namespace {
// Lives as long as the program, so the lookups can return a reference to it.
const ColoringParameters none;
}

const ColoringParameters& UIItemColoringController::ColoringFor(Game::LevelDifficulty difficulty) const {
  const auto* found = difficultyColoringSo ? difficultyColoringSo->difficultyColoring.Find(difficulty) : nullptr;
  if (found) return *found;
  // Reached both without an asset and without an entry for the difficulty. DailyColoring falls
  // back without a message.
  Engine::Log::Error("no colours for the difficulty " + std::string(Engine::NameOf(difficulty)));
  return none;
}

const ColoringParameters& UIItemColoringController::DailyColoring() const {
  return dailyChallengeColoringSo ? dailyChallengeColoringSo->dailyChallengeGameplayColoring : none;
}

void UIItemColoringController::Apply(const ColoringParameters& colors) const {
  const auto paint = [](const Images& images, const Engine::Color& color) {
    for (const auto& image : images)
      if (image) image->color = color;
  };
  const auto dress = [](const Images& images, Engine::SpriteRef sprite) {
    for (const auto& image : images) {
      if (!image) continue;
      image->SetSprite(sprite);
      // A set without a sprite hides the image, and a later set that has one brings it back.
      image->SetEnabled(sprite != nullptr);
    }
  };
  paint(softColorApplication, colors.softColor);
  paint(midColorApplication, colors.mediumColor);
  paint(darkColorApplication, colors.darkColor);
  paint(alphaColorApplication, colors.alphaColor);
  dress(spriteColorApplication, colors.hintBannerColorSprite);
  dress(circleSpriteApplication, colors.circleColorSprite);
  if (boosterHeaderIconBg) boosterHeaderIconBg->color = colors.boosterHeaderIconBG;
  if (boosterHeaderIconBorder) boosterHeaderIconBorder->color = colors.boosterHeaderIconBGOutline;
}

}  // namespace UI
