#pragma once

#include <string>
#include <vector>

#include "engine/canvas/scroll_rect.h"
#include "engine/core/task.h"
#include "engine/data/ordered_map.h"
#include "engine/motion/delayed_call.h"
#include "level/gameplay/character_list_item.h"
#include "level/gameplay/input_manipulator.h"

namespace Engine {
class LayoutElement;
}
namespace Game {
enum class InputReleaseStatus;
struct BeginAutoSeatAnim;
struct CharacterDataSO;
}  // namespace Game

namespace UI {

/// Leaves it to the list when a finger scrolls, also in the middle of a drag.
class CharacterScrollRect : public Engine::ScrollRect {
 public:
  void OnBeginDrag(const Engine::PointerEvent&) override {}
  void OnDrag(const Engine::PointerEvent& event) override;
  void OnEndDrag(const Engine::PointerEvent&) override { EndOwnDrag(); }
  BOOST_DESCRIBE_CLASS(CharacterScrollRect, (Engine::ScrollRect), (), (), ())
};

/// Everybody who still waits for a seat. Dragged up, or held, they come onto the board; the window then tells how
/// that ended.
class CharacterListView : public Engine::Component {
 public:
  using Names = Engine::OrderedMap<int, std::string>;

  void Prepare();
  void Initialize(const std::vector<const Game::CharacterDataSO*>& characters, const Names& names);
  void ShowList();
  /// One after the other, in the order in which they stand there.
  void Arrive();
  void HideList();
  /// For all to be seen at once.
  float WantedWidth() const;
  void EnableInput();
  void DisableInput();
  void OnItemPlaced(int characterId, Game::InputReleaseStatus status);
  /// The only one who can be picked up; -1 for all.
  void SetTutorialCharacter(int characterId) { tutorialCharacterId = characterId; }

  Engine::Vec2 GetCharacterPosition(int characterId) const;
  Engine::SpriteRef GetCharacterSprite(int characterId) const;

 protected:
  void OnRectChanged() override;

 private:
  void OnUpdate() override;
  void Subscribe();
  void Unsubscribe();
  CharacterListItem* Find(int characterId) const;
  void ResetList();

  void InputUpdate(float seconds);
  void HoldUpdate(float seconds);
  void Select(const Engine::Ref<CharacterListItem>& item);
  void PickSelected();
  void SetScrolling(bool on);
  void OnCoffeeBreakRequested();
  void OnCoffeeBreakEnded();

  /// Spreads the waiting ones over the strip, or makes it as long as they need.
  void FitContent(bool animated);
  void CheckAndTryDisablingScrollView();
  Engine::Task<> CheckAtEndOfFrame();
  void ArrangeListArrows();
  void OnCollapsed();

  void OnHighlightCharacter(bool isPinned, const std::string& characterId);
  void OnHighlightCharacterWithAnimation(const std::string& characterId);
  float ContentPositionFor(const CharacterListItem& item) const;
  void OnBeginAutoSeat(const Game::BeginAutoSeatAnim& flight);

  Engine::Template itemTemplate;
  Engine::Ref<Engine::Object> listContent, leftArrow, rightArrow, inputHolder;
  Engine::Ref<CharacterScrollRect> scrollRect;
  Engine::Ref<Engine::LinearLayout> layoutGroup;
  int initialPoolSize = 10;
  float leastSpacing = 32, mostSpacing = 184;

  ListContentPool<CharacterListItem> pool;
  std::vector<Engine::Ref<CharacterListItem>> items, currentCharacterOrder;
  Engine::Ref<CharacterListItem> selected;
  InputState inputState = InputState::None;
  int tutorialCharacterId = -1;
  float inputHoldDuration = 0, additionalInputDelay = 0;
  bool isInputAvailable = true, inputEnabled = true, isInitialized = false;
  bool isCoffeeBreakPreventingInput = false, previousScrollStatus = false;
  Engine::DelayedCall scrollRectDisabling;
  Engine::Tween fitTween, scrollTween;
  BOOST_DESCRIBE_CLASS(CharacterListView, (), (), (),
                       (itemTemplate, listContent, leftArrow, rightArrow, inputHolder, scrollRect, layoutGroup,
                        initialPoolSize, leastSpacing, mostSpacing))
};

}  // namespace UI
