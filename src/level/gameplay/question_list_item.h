#pragma once

#include <string>
#include <vector>

#include "app/audio_data.h"
#include "engine/canvas/pointer.h"
#include "engine/core/event.h"
#include "engine/data/ordered_map.h"
#include "engine/motion/delayed_call.h"
#include "level/core/level_data.h"
#include "level/gameplay/level_layout.h"
#include "level/gameplay/story_list_item.h"

namespace Engine {
class Image;
class Toggle;
}  // namespace Engine

namespace UI {

class ClickableQuestionText;

/// Takes the taps on all of a clue's row. While the eraser waits they mean the clue, and else a name in it.
class QuestionInputHandler : public Engine::Component, public Engine::IPointerClick {
 public:
  Engine::Event<> Clicked;
  Engine::Event<Engine::PointerEvent> NameClicked;
  void SetState(bool to) { isActive = to; }
  void OnPointerClick(const Engine::PointerEvent& event) override { isActive ? Clicked() : NameClicked(event); }

 private:
  bool isActive = false;
  BOOST_DESCRIBE_CLASS(QuestionInputHandler, (), (), (), ())
};

/// One clue: its names are links, and once answered it is ticked, pale, and below the open ones.
class QuestionListItem : public StoryListItem {
 public:
  using Names = Engine::OrderedMap<int, std::string>;

  void Initialize(Engine::LinearLayout& inLayout, const std::string& levelId,
                  const Game::LevelQuestionData& question, const Names& names, const std::string& nameColor,
                  float additionalGap);
  void Hide(bool withAnimation, bool isFromSave = false) override;
  void SetBackgroundColor(const Engine::Color& color);
  /// In the player's language now.
  void UpdateLocalizedQuestion(const Names& names);
  void AdjustSize();
  void SetLook(const CluesLook& look);
  /// In a list so wide.
  float HeightWith(const CluesLook& look, float width) const;

  /// Ticks it; hiding it with animation then brings it to its new place.
  void SetAnswer(int targetSiblingIndex, bool isIndexChanged);
  /// Ticks it now, and moves it after that many seconds.
  void AnswerAfter(float seconds, int targetSiblingIndex, bool isIndexChanged);
  /// An answered one is at its place at once.
  void FinishAnswer();

  void HighlightToErase(int place);
  void DisableEraseHighlight();
  void StartTutorialAnimate();
  void StopAnimation();

  const Game::LevelQuestionData& QuestionData() const { return questionData; }
  ClickableQuestionText& QuestionText() const { return *questionText; }
  Engine::Object& QuestionInputHandlerRT() const { return questionInputHandler->Self(); }

  /// Tapped to be erased.
  Engine::Event<Engine::Ref<QuestionListItem>> Selected;

 protected:
  void OnCreate() override;
  void OnRectChanged() override;
  void PlayScaleAnimation(bool isInstant) override;

 private:
  float GetQuestionTextSize() const;
  float Air(const CluesLook& of) const;
  void SetTextAlpha(float to);
  void OnLinkClicked(const std::string& characterId);
  void OnPinnedInfo(const std::string& characterId, bool isPinned);

  Engine::Ref<Engine::Image> backgroundImage, questionHighlightBG;
  Engine::Ref<Engine::Object> questionHighlightArrow, checkMarkBG;
  Engine::Ref<QuestionInputHandler> questionInputHandler;
  Engine::Ref<ClickableQuestionText> questionText;
  Engine::Ref<Engine::Toggle> toggle;
  Engine::Color questionHighlightColor;
  Game::AudioData tickSound;

  std::string levelId, nameColor;
  Game::LevelQuestionData questionData;
  float additionalGap = 0;
  CluesLook look;
  int targetSiblingIndex = 0;
  bool isIndexChanged = false;
  Engine::DelayedCall answering;
  BOOST_DESCRIBE_CLASS(QuestionListItem, (StoryListItem), (), (),
                       (backgroundImage, questionHighlightBG, questionHighlightArrow, checkMarkBG,
                        questionInputHandler, questionText, toggle, questionHighlightColor, tickSound))
};

}  // namespace UI
