#pragma once

#include <string>

#include "engine/canvas/pointer.h"
#include "engine/core/event.h"
#include "engine/graphics/sprite.h"
#include "level/gameplay/story_list_item.h"

namespace Engine {
class Canvas;
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

/// Somebody who waits for a seat. Named `Character` and the number, so that tests and tools find them.
class CharacterListItem : public StoryListItem, public Engine::IPointerDown {
 public:
  void Initialize(Engine::LinearLayout& inLayout, Engine::SpriteRef picture, const std::string& name, int id);
  /// As if it had never been shown.
  void ResetItem();
  void Show() override;
  void Hide(bool withAnimation, bool isFromSave = false) override;

  /// Onto the board: until it is put back its place stays empty.
  void PickCharacter();
  void UnPickCharacter();
  void HighlightCharacter();
  /// Hops into the tray after so many seconds.
  void Arrive(float delay);
  /// Flies to that place in the screen's world.
  void PlayAutoSeatAnimation(Engine::Vec2 seat, float levelScaleRatio, Engine::Completion<> onComplete);

  int CharacterId() const { return id; }
  Engine::Image& CharacterImage() const { return *characterImage; }
  void OnPointerDown(const Engine::PointerEvent& event) override;

  Engine::Event<Engine::Ref<CharacterListItem>> OnCharacterPicked;

 protected:
  void PlayScaleAnimation(bool isInstant) override;

 private:
  void PutPictureBack();
  void SetPictureAbove(bool above);

  /// In the middle of its parent while it waits.
  Engine::Ref<Engine::Image> characterImage;
  Engine::Ref<Engine::Text> characterName;
  Engine::Ref<Engine::Canvas> characterImageCanvas;
  Engine::Ref<Engine::ParticleEmitter> autoSeatTrailParticle;

  int id = 0;
  bool isItemActive = false;
  Engine::Tween highlightTween;
  Engine::Sequence arrival;
  Engine::Sequence autoSeatSequence;
  BOOST_DESCRIBE_CLASS(CharacterListItem, (StoryListItem), (), (),
                       (characterImage, characterName, characterImageCanvas, autoSeatTrailParticle))
};

}  // namespace UI
