/*
 * Fills the list of clues from a pool, follows which are answered, and lets the eraser pick an
 * open one. Initialize puts each row into questions, which keeps the level's order and the
 * characters still missing, and into openOrder, which holds the unanswered rows as they are seen.
 * A right placement strikes the character from the missing ones; a clue with none left leaves
 * openOrder, and its row moves below the open ones. Initialize has to run before ShowList, which
 * shows the rows it made. ContentUpdate runs with each update and decides whether the list can be
 * scrolled.
 */
#include "level/gameplay/question_list_view.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "app/remote_config.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/core/input_release_status.h"
#include "level/gameplay/clickable_question_text.h"

namespace UI {

RECORD(ABVariationData)
COMPONENT(QuestionListScrollRect)
COMPONENT(QuestionListView)

using Engine::Dispatch;
using Engine::Ref;

namespace {

/// Between the tick of a clue and its way down.
constexpr float SettingAnswerDelay = 0.5f;
/// With no more open clues than these the list shows its beginning.
constexpr int FewQuestions = 3;

// Alpha is dropped. Red 1, green 0.5 and blue 0 give 255, 128 and 0, so "#FF8000"; with its
// closing zero that fills the 8 characters exactly, and the clamp keeps each part at two digits.
std::string ToTag(const Engine::Color& color) {
  const auto part = [](float value) { return static_cast<int>(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
  char text[8];
  std::snprintf(text, sizeof text, "#%02X%02X%02X", part(color.r), part(color.g), part(color.b));
  return text;
}

}  // namespace

void QuestionListScrollRect::OnBeginDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnBeginDrag(event);
  OnBeginDragEvent();
}

void QuestionListScrollRect::OnEndDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnEndDrag(event);
  OnEndDragEvent();
}

void QuestionListView::OnCreate() {
  Listen(scrollRect->OnBeginDragEvent, [] { Dispatch<GameplayScrollDragStatusChanged>(true); });
  Listen(scrollRect->OnEndDragEvent, [] { Dispatch<GameplayScrollDragStatusChanged>(false); });
  Listen<Game::OnBoosterPrepared>(&QuestionListView::BeginErasing);
  Listen<Game::OnBoosterDisposed>(&QuestionListView::EndErasing);
  // OnQuestionSelected sends this signal too, so the highlights are gone before the booster is
  // executed.
  Listen<QuestionSelectedToErase>(&QuestionListView::DisableEraseHighlights);
  Listen<Engine::LocalizationUpdated>(&QuestionListView::OnLocalizationUpdated);
}

// Filling

void QuestionListView::Prepare() { pool.Load(itemTemplate, *listContent, initialPoolSize); }

void QuestionListView::Initialize(const std::string& levelId, const std::vector<Game::LevelQuestionData>& all,
                                  const Names& names, bool tutorial, const Engine::Color& nameColor) {
  isTutorial = tutorial;
  questionIndex = 0;
  isInputEnabled = true;
  characterIdNamePairs = names;
  ResetList();
  // A colour of four zeros means that the level brings none, and the list's own is taken.
  const std::string tag = ToTag(nameColor == Engine::Color{0, 0, 0, 0} ? nameColorOnQuestion : nameColor);
  ABVariationData look;
  if (!abVariations.empty()) {
    const int last = static_cast<int>(abVariations.size()) - 1;
    // A remote value out of range takes the nearest look: of three, 7 gives the last and -1 the
    // first.
    look = abVariations[static_cast<std::size_t>(
        std::clamp(Game::RemoteConfig::QuestionListVisualVariation, 0, last))];
  }
  if (backgroundImage) backgroundImage->color = look.bgColor;
  verticalLayoutGroup->SetSpacing(look.itemSpacing);
  for (const auto& image : bottomAreaImages)
    if (image) image->color = look.bottomAreaColor;

  for (const Game::LevelQuestionData& question : all) {
    QuestionListItem& row = pool.Get(itemTemplate, *listContent);
    row.Initialize(*verticalLayoutGroup, levelId, question, names, tag, look.itemQuestionGap);
    row.SetBackgroundColor(look.itemColor);
    // A reused row may stand anywhere among its siblings. The size before the push is this clue's
    // place, counted from 0.
    row.Self().SetSiblingIndex(static_cast<int>(questions.size()));
    Listen(row.Selected, &QuestionListView::OnQuestionSelected);
    questions.push_back({row, question.correctCharacterIds});
    openOrder.emplace_back(row);
  }
}

void QuestionListView::ResetList() {
  scrollViewTween.Kill();
  // The list is emptied before the rows are released, so nothing that runs meanwhile finds a row
  // that is already back in the pool.
  for (const Question& question : std::exchange(questions, {})) {
    if (!question.row) continue;
    // Initialize listens anew to each row it takes, so a connection left here would report one tap
    // twice.
    StopListening(question.row->Selected, &QuestionListView::OnQuestionSelected);
    pool.Release(*question.row);
  }
  openOrder.clear();
  scrollRect->StopMovement();
  listContent->SetAnchoredPosition({0, 0});
}

void QuestionListView::ShowList() {
  EnableInput();
  for (const Question& question : questions) question.row->Show();
  ContentUpdate();
  if (isTutorial) AnimateNames(true);
}

void QuestionListView::HideList() { ResetList(); }

void QuestionListView::EnableInput() {
  isInputEnabled = true;
  scrollRect->vertical = true;
}

void QuestionListView::DisableInput() {
  if (isInputEnabled) scrollRect->vertical = false;
  isInputEnabled = false;
}

// A list that overflows by no more than 1 counts as fitting, and one without open clues isn't
// scrolled at all. The vertical position falls to 0 at the bottom: with 500 to scroll, moreBelow
// goes off for the last 10. While input is disabled the scrolling stays as DisableInput left it.
void QuestionListView::ContentUpdate() {
  const bool isLonger = !openOrder.empty() && scrollRect->ScrollableSize().y > 1;
  if (isInputEnabled) scrollRect->vertical = isLonger;
  moreBelow->SetActive(isLonger && scrollRect->NormalizedPosition().y > 0.02f);
}

void QuestionListView::SetLook(const CluesLook& look) {
  for (const Question& question : questions) question.row->SetLook(look);
}

// What surrounds the list is its parent's size less its own. With 40 around it each way, a panel
// 700 wide measures the rows at 660; three rows of 60 with a spacing of 8 then need 40 + 24 + 180
// = 244. One spacing is counted for each clue.
float QuestionListView::HeightWith(const CluesLook& look, float panelWidth) const {
  const Engine::Vec2 around = Self().Parent()->Size() - Self().Size();
  float height = around.y + verticalLayoutGroup->Spacing() * static_cast<float>(questions.size());
  for (const Question& question : questions) height += question.row->HeightWith(look, panelWidth - around.x);
  return height;
}

// Looks for the question's index in the level data, not for its place in the list.
Engine::Object* QuestionListView::GetQuestionButtonRectTransform(int index) const {
  for (const Question& question : questions)
    if (question.row->QuestionData().questionIndex == index) return &question.row->QuestionInputHandlerRT();
  return nullptr;
}

ClickableQuestionText* QuestionListView::GetClickableQuestionForTutorial() const {
  return questions.empty() ? nullptr : &questions.front().row->QuestionText();
}

// Answers

void QuestionListView::OnItemPlaced(int characterId, Game::InputReleaseStatus status) {
  if (status == Game::InputReleaseStatus::Correct) {
    if (isTutorial) {
      // The pulse has to stop before the index moves on, as AnimateNames finds the row by it.
      // After the last clue the index lies past the end, and AnimateNames does nothing.
      AnimateNames(false);
      ++questionIndex;
    }
    FindQuestionRelatedId(characterId, true);
    if (isTutorial) AnimateNames(true);
  }
  if (openOrder.size() <= FewQuestions) ScrollToTopLater();
  ContentUpdate();
}

void QuestionListView::FindQuestionRelatedId(int characterId, bool withAnimation) {
  // Going backwards keeps clues that are answered together in the level's order. With A, B and C
  // open and A and C answered, C stays at 2, then A goes to 1, which gives B, A, C.
  for (auto question = questions.rbegin(); question != questions.rend(); ++question) {
    std::erase(question->missing, characterId);
    const auto place = std::find(openOrder.begin(), openOrder.end(), question->row);
    // A clue answered earlier has nothing missing either, but is no longer in openOrder, so it
    // isn't ticked again.
    if (!question->missing.empty() || place == openOrder.end()) continue;
    // Must come before the row leaves openOrder, since DisableEraseHighlights reaches only the
    // rows in there.
    question->row->DisableEraseHighlight();
    const int target = static_cast<int>(openOrder.size()) - 1;
    const bool moves = place - openOrder.begin() != target;
    if (withAnimation) {
      question->row->AnswerAfter(SettingAnswerDelay, target, moves);
    } else {
      question->row->SetAnswer(target, moves);
      // Hidden with animation even here, because hiding without it would set the text back to full
      // alpha; the second argument marks the answer as a saved one.
      question->row->Hide(true, true);
    }
    openOrder.erase(place);
  }
}

void QuestionListView::ScrollToTopLater() {
  scrollViewTween.Kill();
  // Waits as long as an answered row does, so the list and the row set off together.
  scrollViewTween = Engine::AnchorTo(*listContent, {Engine::Same, 0}, 0.5f).SetDelay(SettingAnswerDelay);
}

void QuestionListView::AnimateNames(bool on) {
  if (questionIndex >= questions.size()) return;
  QuestionListItem& row = *questions[questionIndex].row;
  on ? row.StartTutorialAnimate() : row.StopAnimation();
}

void QuestionListView::OnLocalizationUpdated() {
  for (const Question& question : questions) {
    // Rows on their way are put in place first, or their sequence would go on towards a height
    // measured for the old text.
    question.row->FinishAnswer();
    question.row->UpdateLocalizedQuestion(characterIdNamePairs);
  }
  // The listeners can change the room for the list here, so whether it scrolls is worked out
  // afterwards.
  Rewritten();
  ContentUpdate();
  if (isTutorial) AnimateNames(true);
}

// The eraser

void QuestionListView::BeginErasing(Game::BoosterType type) {
  if (type != Game::BoosterType::Eraser) return;
  int place = 0;
  for (const auto& row : openOrder) row->HighlightToErase(place++);
}

void QuestionListView::EndErasing(Game::BoosterType type) {
  if (type == Game::BoosterType::Eraser) DisableEraseHighlights();
}

void QuestionListView::DisableEraseHighlights() {
  for (const auto& row : openOrder) row->DisableEraseHighlight();
}

void QuestionListView::OnQuestionSelected(const Ref<QuestionListItem>& row) {
  const auto place = std::find(openOrder.begin(), openOrder.end(), row);
  if (place == openOrder.end()) return;
  // Copied before the signals go out, so the answer doesn't depend on what their listeners do to
  // the row.
  const std::vector<int> answer = row->QuestionData().correctCharacterIds;
  // Tells the place among the open clues as they are seen, which differs from the level's index
  // once a clue above is answered.
  Dispatch<QuestionSelectedToErase>(static_cast<int>(place - openOrder.begin()));
  Dispatch<ExecuteBooster>(Game::BoosterExecuteParams::ForEraser(answer));
}

}  // namespace UI
