#pragma once

#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/motion/tween.h"
#include "level/gameplay/question_list_item.h"

namespace Game {
enum class InputReleaseStatus;
struct BoosterSpecs;
}  // namespace Game

namespace UI {

class QuestionListScrollRect : public Engine::ScrollRect {
 public:
  Engine::Event<> OnBeginDragEvent, OnEndDragEvent;
  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnEndDrag(const Engine::PointerEvent& event) override;
  BOOST_DESCRIBE_CLASS(QuestionListScrollRect, (Engine::ScrollRect), (), (), ())
};

/// One look of the list, chosen by a remote value.
struct ABVariationData {
  Engine::Color bgColor, bottomAreaColor, itemColor;
  /// Below the text of each clue, and between clues.
  float itemQuestionGap = 0, itemSpacing = 0;
  BOOST_DESCRIBE_CLASS(ABVariationData, (), (bgColor, bottomAreaColor, itemColor, itemQuestionGap, itemSpacing), (),
                       ())
};

/// The clues of a level, open ones above.
class QuestionListView : public Engine::Component {
 public:
  using Names = QuestionListItem::Names;

  void Prepare();
  /// In a tutorial the names of one clue after the other pulse.
  void Initialize(const std::string& levelId, const std::vector<Game::LevelQuestionData>& questions,
                  const Names& names, bool isTutorial, const Engine::Color& nameColor);
  void ShowList();
  void HideList();
  void EnableInput();
  void DisableInput();
  bool IsInputEnabled() const { return isInputEnabled; }
  void ContentUpdate();
  void SetLook(const CluesLook& look);
  /// Of all clues together with what lies around them, in a panel so wide.
  float HeightWith(const CluesLook& look, float panelWidth) const;
  void OnItemPlaced(int characterId, Game::InputReleaseStatus status);
  /// Ticks what is answered now that this one sits.
  void FindQuestionRelatedId(int characterId, bool withAnimation);

  /// Where the clue is tapped to be erased; none for an unknown one.
  Engine::Object* GetQuestionButtonRectTransform(int questionIndex) const;
  ClickableQuestionText* GetClickableQuestionForTutorial() const;

  /// Another language needs another room.
  Engine::Event<> Rewritten;

 protected:
  void OnCreate() override;

 private:
  struct Question {
    Engine::Ref<QuestionListItem> row;
    /// Who of its characters isn't seated yet.
    std::vector<int> missing;
  };

  void OnUpdate() override { ContentUpdate(); }
  void ResetList();
  void AnimateNames(bool on);
  void ScrollToTopLater();
  void BeginErasing(Game::BoosterType type);
  void EndErasing(Game::BoosterType type);
  void DisableEraseHighlights();
  void OnQuestionSelected(const Engine::Ref<QuestionListItem>& row);
  void OnLocalizationUpdated();

  Engine::Template itemTemplate;
  Engine::Ref<Engine::Object> listContent;
  /// Fades what the list cuts off, and points at it.
  Engine::Ref<Engine::Object> moreBelow;
  Engine::Ref<QuestionListScrollRect> scrollRect;
  Engine::Ref<Engine::LinearLayout> verticalLayoutGroup;
  Engine::Ref<Engine::Image> backgroundImage;
  std::vector<Engine::Ref<Engine::Image>> bottomAreaImages;
  Engine::Color nameColorOnQuestion;
  int initialPoolSize = 8;
  std::vector<ABVariationData> abVariations;

  ListContentPool<QuestionListItem> pool;
  /// In the order of the level.
  std::vector<Question> questions;
  /// Those without an answer, as they are seen.
  std::vector<Engine::Ref<QuestionListItem>> openOrder;
  Names characterIdNamePairs;
  Engine::Tween scrollViewTween;
  bool isInputEnabled = false, isTutorial = false;
  /// Whose names pulse.
  std::size_t questionIndex = 0;
  BOOST_DESCRIBE_CLASS(QuestionListView, (), (), (),
                       (itemTemplate, listContent, moreBelow, scrollRect, verticalLayoutGroup, backgroundImage,
                        bottomAreaImages, nameColorOnQuestion, initialPoolSize, abVariations))
};

}  // namespace UI
