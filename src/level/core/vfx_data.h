#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/data/template.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/particle_data.h"
#include "engine/motion/tween_animator.h"

namespace Game {

/// What an effect is made of; the numbers add up.
enum LevelVfxType { VfxNone = 0, VfxParticle = 2, VfxSprite = 4, VfxSpine = 8, VfxTween = 16 };

/// How the particles of one effect differ from what they are elsewhere.
struct ParticleAssets {
  bool overrideSorting = false;
  std::string sortingLayerName;
  int particleSortingOrder = 0;
  /// They show this picture in place of their own.
  Engine::SpriteRef characterSprite = nullptr;
  bool useManualRandomSeed = false;
  /// Seconds beyond their own delay.
  float customDelay = 0;
  BOOST_DESCRIBE_CLASS(ParticleAssets, (),
                       (overrideSorting, sortingLayerName, particleSortingOrder, characterSprite,
                        useManualRandomSeed, customDelay),
                       (), ())
};

/// A figure with its clips: a template that holds a `ClipPlayer`.
struct SpineAssets {
  Engine::Template skeletonDataAsset;
  /// Played once, then the other one for ever; each may be missing.
  std::string initialAnimationRef, loopAnimationRef;
  /// Seen in its first pose before the effect begins.
  bool holdFirstFrame = false;
  /// The object of the figure that the particles follow.
  bool useBoneFollower = false;
  std::string boneName;
  /// Other pictures for the figure.
  std::string charSkin;
  BOOST_DESCRIBE_CLASS(SpineAssets, (),
                       (skeletonDataAsset, initialAnimationRef, loopAnimationRef, holdFirstFrame, useBoneFollower,
                        boneName, charSkin),
                       (), ())
};

/// An effect of the board: particles, a picture, a figure, a movement, or several of them.
struct VfxDataSO {
  int vfxID = 0;
  int vfxType = VfxNone;

  const Engine::ParticleData* particles = nullptr;
  /// Somebody who sits still while they fly.
  std::string vfxTargetCharacter;
  ParticleAssets particleAssets;

  Engine::SpriteRef vfxSprite = nullptr;
  Engine::SpriteRenderer::Mode spriteDrawMode = Engine::SpriteRenderer::Mode::Simple;
  /// Of a tiled picture, in the world.
  Engine::Vec2 spriteTileSize{1, 1};
  Engine::Color color;
  Engine::Look look;
  std::string sortingLayerName = "Characters";
  int overrideLayerOrder = -1;

  SpineAssets spineAssets;
  bool isRandomSpeed = false;
  Engine::Vec2 randomSpeedRange{1, 1};

  const Engine::TweenAnimationParams* tweenAnimationParams = nullptr;

  bool Has(LevelVfxType part) const { return vfxType & part; }

  BOOST_DESCRIBE_CLASS(VfxDataSO, (),
                       (vfxID, vfxType, particles, vfxTargetCharacter, particleAssets, vfxSprite, spriteDrawMode,
                        spriteTileSize, color, look, sortingLayerName, overrideLayerOrder, spineAssets,
                        isRandomSpeed, randomSpeedRange, tweenAnimationParams),
                       (), ())
};

}  // namespace Game
