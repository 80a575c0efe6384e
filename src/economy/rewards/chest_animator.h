#pragma once

#include <boost/describe/class.hpp>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/data/ordered_map.h"

namespace Engine {
class ClipPlayer;
class ParticleEmitter;
struct ClipEvent;
struct ClipSet;
struct ParticleData;
}  // namespace Engine

namespace UI {

/// What is special about one type of chest.
struct ChestAnimationDetail {
  bool isEnterFromLeft = true, isMirroredOnX = false;
  /// What bursts out of it, beside what bursts out of all of them.
  const Engine::ParticleData* particle = nullptr;
  /// Where its rewards begin, seen from its middle.
  Engine::Vec2 rewardItemPlayGap;
  BOOST_DESCRIBE_CLASS(ChestAnimationDetail, (), (isEnterFromLeft, isMirroredOnX, particle, rewardItemPlayGap), (),
                       ())
};

/// How each type of chest moves. Its skin has the type's name.
struct ChestClips {
  Engine::OrderedMap<Game::ChestType, const Engine::ClipSet*> chestTypeClips;
  Engine::OrderedMap<Game::ChestType, ChestAnimationDetail> chestTypeAnimDetailDict;
  BOOST_DESCRIBE_CLASS(ChestClips, (), (chestTypeClips, chestTypeAnimDetailDict), (), ())
};

/// A chest that comes in, waits, and opens, each type in its own way.
class ChestAnimator : public Engine::Component {
 public:
  /// It stands and can be opened.
  Engine::Event<> OnEntranceEnd;
  /// What is in it may come out, from this place beside its middle.
  Engine::Event<Engine::Vec2> OnOpening;

  void PlayChestEntranceAnimation(Game::ChestType type);
  void PlayChestOpenAnimation();

 protected:
  void OnCreate() override;

 private:
  void OnClipCompleted(std::string clip);
  void OnClipEvent(const Engine::ClipEvent& event);
  void Face(bool fromLeft, bool mirrored);

  Engine::Ref<Engine::ClipPlayer> figure;
  Engine::Ref<Engine::ParticleEmitter> behindGlow, frontExplosion, insideParticle;
  const ChestClips* clips = nullptr;

  ChestAnimationDetail detail;
  BOOST_DESCRIBE_CLASS(ChestAnimator, (), (), (), (figure, behindGlow, frontExplosion, insideParticle, clips))
};

}  // namespace UI
