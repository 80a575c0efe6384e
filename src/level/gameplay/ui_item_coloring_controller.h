/*
 * Declares the colour sets, the two assets that hold them and the component that applies them. The
 * story asset keeps one set per difficulty, the daily challenge asset a single one. Prepare and
 * PrepareForDailyChallenge look up a set and apply it in one step, while the lookups can also be
 * used alone, without repainting anything.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"

namespace Engine {
class Image;
}

namespace UI {

/// The colours of the screen around a level.
struct ColoringParameters {
  Engine::Color softColor, mediumColor, darkColor, alphaColor;
  /// Of names in clues.
  Engine::Color textColor;
  // Null is a valid value: the images meant for that sprite are then switched off.
  Engine::SpriteRef hintBannerColorSprite = nullptr, circleColorSprite = nullptr;
  Engine::Color boosterHeaderIconBG, boosterHeaderIconBGOutline;
  BOOST_DESCRIBE_CLASS(ColoringParameters, (),
                       (softColor, mediumColor, darkColor, alphaColor, textColor, hintBannerColorSprite,
                        circleColorSprite, boosterHeaderIconBG, boosterHeaderIconBGOutline),
                       (), ())
};

struct StoryLevelBasedDifficultyColoringSo {
  Engine::OrderedMap<Game::LevelDifficulty, ColoringParameters> difficultyColoring;
  BOOST_DESCRIBE_CLASS(StoryLevelBasedDifficultyColoringSo, (), (difficultyColoring), (), ())
};

struct DailyChallengeColoringSo {
  ColoringParameters dailyChallengeGameplayColoring;
  BOOST_DESCRIBE_CLASS(DailyChallengeColoringSo, (), (dailyChallengeGameplayColoring), (), ())
};

/// Gives the screen the colours of the level.
class UIItemColoringController : public Engine::Component {
 public:
  // Can be called again for another level, since every call overwrites the colours of the one
  // before.
  void Prepare(Game::LevelDifficulty difficulty) { Apply(ColoringFor(difficulty)); }
  void PrepareForDailyChallenge() { Apply(DailyColoring()); }
  // Returns a reference into the asset, or to an empty shared set, and never fails. It also gives
  // access to textColor, which Apply does not use.
  const ColoringParameters& ColoringFor(Game::LevelDifficulty difficulty) const;
  const ColoringParameters& DailyColoring() const;

 private:
  using Images = std::vector<Engine::Ref<Engine::Image>>;
  void Apply(const ColoringParameters& colors) const;

  // Both assets may be null, and the lookups check for that.
  const StoryLevelBasedDifficultyColoringSo* difficultyColoringSo = nullptr;
  const DailyChallengeColoringSo* dailyChallengeColoringSo = nullptr;
  // Entries may be empty and are skipped, and so are the two booster header images below.
  Images softColorApplication, midColorApplication, darkColorApplication, alphaColorApplication;
  Images spriteColorApplication, circleSpriteApplication;
  Engine::Ref<Engine::Image> boosterHeaderIconBg, boosterHeaderIconBorder;
  BOOST_DESCRIBE_CLASS(UIItemColoringController, (), (), (),
                       (difficultyColoringSo, dailyChallengeColoringSo, softColorApplication, midColorApplication,
                        darkColorApplication, alphaColorApplication, spriteColorApplication,
                        circleSpriteApplication, boosterHeaderIconBg, boosterHeaderIconBorder))
};

}  // namespace UI
