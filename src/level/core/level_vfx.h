#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/template.h"
#include "level/core/level_item.h"

namespace Engine {
class ClipPlayer;
class ParticleEmitter;
class SpriteRenderer;
class TweenAnimator;
}  // namespace Engine

namespace Game {

class LevelCharacterController;
enum class InputReleaseStatus;

/// One effect on the board. Waits, runs, or was stopped.
class LevelVfx : public LevelItemBase {
 public:
  /// Begins at once when nobody triggers it.
  void Initialize(const VfxExport& item, const VfxDataSO* data, Engine::Object& parent, const BoardFrame& frame);
  void ReturnToPool() override;

  void Play() { Play(false); }
  /// As if it had run for a while.
  void PlayFromSave() { Play(true); }
  /// Particles that fly already fade by themselves, unless they are cleared.
  void StopAllVfx(bool shouldClear);

  /// All of them must sit; empty for none.
  const std::vector<std::string>& Triggering() const { return triggering; }
  const std::vector<std::string>& Disabling() const { return disabling; }

 private:
  void Play(bool fromSave);
  void PlayParticles(bool fromSave);
  void PlaySprite();
  void PlayFigure(bool fromSave);
  void PlayTween(bool fromSave);
  /// The figure in its first pose.
  void ShowFigure();
  void HideFigure();
  void OnClipCompleted();

  /// All parts are in it, so that its place on the board stays while it moves.
  Engine::Ref<Engine::Object> moving;
  Engine::Ref<Engine::ParticleEmitter> particles;
  Engine::Ref<Engine::SpriteRenderer> picture;
  Engine::Ref<Engine::TweenAnimator> tweens;
  Engine::Ref<Engine::ClipPlayer> figure;
  /// Of the figure's clips, until it is played anew.
  float speed = 1;

  const VfxDataSO* data = nullptr;
  std::vector<std::string> triggering, disabling;
  BOOST_DESCRIBE_CLASS(LevelVfx, (), (), (), (moving, particles, picture, tweens))
};

/// The effects of a level: each begins when the last of those who trigger it sits down, and ends likewise.
class LevelVfxController : public Engine::Component {
 public:
  /// `seatedFromSave`: whose effects have run for a while already.
  void Initialize(const BoardFrame& frame, const std::vector<VfxExport>& exports, const LevelAddressableData& data,
                  const LevelCharacterController& characters, LevelItemPoolManager& itemPool,
                  const std::vector<std::string>& seatedFromSave);
  void DisposeItems();

 protected:
  void OnCreate() override;

 private:
  void OnCharacterReleased(InputReleaseStatus status, int character);
  void CheckToPlay(const std::string& seated);
  void CheckToStop(const std::string& seated);
  bool AllSit(const std::vector<std::string>& who) const;
  /// They all sit, and this one was the last of them.
  bool IsDueBy(const std::vector<std::string>& who, const std::string& seated) const;

  std::vector<Engine::Ref<LevelVfx>> vfxes;
  Engine::Ref<const LevelCharacterController> characters;
  Engine::Ref<LevelItemPoolManager> pool;
  BOOST_DESCRIBE_CLASS(LevelVfxController, (), (), (), ())
};

}  // namespace Game
