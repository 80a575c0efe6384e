#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/game_types.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "level/core/input_release_status.h"
#include "level/core/level_item.h"

namespace Engine {
class SpriteRenderer;
class Text;
}  // namespace Engine

namespace Game {

class LevelSeat;
struct DragFinished;

/// The picture of a character: breathes while it sits, and shows what it feels.
class LevelCharacterSpriteRenderer : public Engine::Component {
 public:
  void Initialize(const CharacterDataSO& data, float labelScale, int order);
  void SetNameLabelText(const std::string& name);
  void DisplayNameLabel(bool show);
  void SetSpecialBehaviour(SpecialBehaviour behaviour);
  void StopIdleAnim();
  void Fade(Engine::Color to);
  void Clear();
  Engine::SpriteRenderer& Picture() const { return *picture; }

 protected:
  void OnEnable() override { PlayIdleAnim(); }
  void OnDisable() override { StopIdleAnim(); }

 private:
  void PlayIdleAnim();

  Engine::Ref<Engine::SpriteRenderer> picture;
  Engine::Ref<Engine::Object> nameLabelArea;
  Engine::Ref<Engine::Text> nameLabelText;
  const CharacterDataSO* data = nullptr;
  Engine::Sequence breathing;
  BOOST_DESCRIBE_CLASS(LevelCharacterSpriteRenderer, (), (), (), (picture, nameLabelArea, nameLabelText))
};

/// One piece of the puzzle: waits in the list, is dragged, sits.
class LevelCharacter : public LevelItemBase {
 public:
  void Initialize(const CharacterExport& item, const CharacterDataSO& data, Engine::Object& parent,
                  const BoardFrame& frame, int order);
  void ReturnToPool() override;

  const std::string& CharacterId() const { return characterId; }
  int Number() const { return number; }
  /// The only seat where it is right; empty when no seat names it.
  const std::string& RelatedSeatId() const { return relatedSeatId; }
  void SetRelatedSeatId(std::string to) { relatedSeatId = std::move(to); }
  /// Sits, from the start or since it was placed right.
  bool IsPinned() const { return pinned; }
  /// What it feels of its own when it sits; `Idle` for nothing.
  SpecialBehaviour BehaviourId() const { return behaviourId; }
  Engine::Vec3 InitialScale() const { return initialScale; }
  Engine::SpriteRef GetSprite() const;

  void SetCharacterName(const std::string& name);
  void Sit();
  void Show();
  void Hide();
  void SetRendererLayer(int layer);
  /// Where it belongs while nobody holds it.
  int HomeLayer() const { return homeLayer; }
  void SetSpecialBehaviour(SpecialBehaviour behaviour);
  /// The next feeling counts as a change, even the same one.
  void PrepareVisualForDragRelease();
  void StopIdleAnim() { view->StopIdleAnim(); }
  void FadeOut() { view->Fade(fadeOutColor); }
  void FadeIn() { view->Fade({}); }

 protected:
  void OnCreate() override;

 private:
  void OnHighlight(bool isPinned, const std::string& id);
  Engine::Task<> ChangeBehaviourAfter(float seconds, SpecialBehaviour to);

  Engine::Ref<LevelCharacterSpriteRenderer> view;
  Engine::Color fadeOutColor{0.55f, 0.5f, 0.6f, 1};
  std::string characterId, relatedSeatId;
  int number = 0;
  bool pinned = false;
  SpecialBehaviour behaviourId = SpecialBehaviour::Idle, behaviour = SpecialBehaviour::Empty;
  Engine::Vec3 initialScale{1, 1, 1};
  int homeLayer = DefaultLayer;
  Engine::Tween highlight;
  BOOST_DESCRIBE_CLASS(LevelCharacter, (), (), (), (view, fadeOutColor))
};

/// All characters of a level.
class LevelCharacterController : public Engine::Component {
 public:
  void Initialize(const BoardFrame& frame, const std::vector<CharacterExport>& exports,
                  const LevelAddressableData& data, LevelItemPoolManager& itemPool);
  void DisposeItems();

  const std::vector<Engine::Ref<LevelCharacter>>& Characters() const { return characters; }
  LevelCharacter* Find(std::string_view characterId) const;
  bool IsCharacterPinned(std::string_view characterId) const;
  std::vector<int> GetWaitingCharacters() const;

  /// Sits at its own place, named.
  void HandleCorrectPlacement(LevelCharacter& character);
  void HandleWrongPlacement(LevelCharacter& character, const LevelSeat& seat);
  /// A ghost shows where the dragged character would sit.
  void UpdateSnapping(bool snapped, const LevelCharacter* character, const LevelSeat* seat);
  /// What happens after the finger let go: it stays, or shakes its head and returns to the list.
  void PlayPlacementAnimation(InputReleaseStatus status, const DragFinished& drag);
  /// Between a lost level and its continue.
  void HideAllCharacters() { Self().SetLocalPosition({0, 0, 1000}); }
  void ShowAllCharacters() { Self().SetLocalPosition({}); }

 protected:
  void OnEnable() override;

 private:
  void HandlePrepared(BoosterType type);
  void HandleDisposed(BoosterType type);

  std::vector<Engine::Ref<LevelCharacter>> characters;
  Engine::Ref<LevelItemPoolManager> pool;
  Engine::Ref<Engine::SpriteRenderer> snappingGhost;
  Engine::Sequence returning;
  BOOST_DESCRIBE_CLASS(LevelCharacterController, (), (), (), (snappingGhost))
};

}  // namespace Game
