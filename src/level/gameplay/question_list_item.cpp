/*
 * Shows one clue as a row whose names can be tapped, and brings the row down the list once it is
 * answered. Initialize makes a pooled row fresh, and UpdateLocalizedQuestion turns the level's
 * sentence into text with links and fits the height to it. SetAnswer ticks the row and stores its
 * destination, which PlayScaleAnimation uses later, in steps or at once. A tap on the row means a
 * name or, while the eraser waits, the whole clue, by the state of questionInputHandler. SetLook
 * and OnRectChanged leave the height alone while scaleSequence runs, since the sequence fits it at
 * its end.
 */
#include "level/gameplay/question_list_item.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/character_names.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/text.h"
#include "engine/canvas/toggle.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/clickable_question_text.h"
#include "level/gameplay/gameplay_helper.h"

namespace UI {

COMPONENT(QuestionInputHandler)
COMPONENT(QuestionListItem)

using Engine::Dispatch;
using Engine::Ease;

namespace {
constexpr float AnsweredAlpha = 0.55f, RoomBelowText = 10;
/// Of one line of text, by the size of its letters; and what a box needs in height.
constexpr float LineHeight = 1.25f, UsualRow = 76;
}  // namespace

void QuestionListItem::OnCreate() {
  Listen(questionText->OnLinkClicked, &QuestionListItem::OnLinkClicked);
  // The state goes off before Selected is raised, so a second tap counts as a tap on a name and
  // doesn't erase again.
  Listen(questionInputHandler->Clicked, [this] {
    questionInputHandler->SetState(false);
    Selected(*this);
  });
  Listen(questionInputHandler->NameClicked,
         [this](const Engine::PointerEvent& event) { questionText->ClickNearestName(event); });
}

void QuestionListItem::Initialize(Engine::LinearLayout& inLayout, const std::string& level,
                                  const Game::LevelQuestionData& question, const Names& names,
                                  const std::string& colorOfNames, float gap) {
  StoryListItem::Initialize(inLayout);
  // The row may still be on its way for its former clue. Without these two stops the old callbacks
  // would move and fade it under its new one.
  scaleSequence.Kill();
  answering.Cancel();
  levelId = level;
  questionData = question;
  nameColor = colorOfNames;
  additionalGap = gap;
  // A move that was cut short can leave the row at alpha 0.
  canvasGroup->alpha = 1;
  DisableEraseHighlight();
  StopAnimation();
  toggle->SetOn(false);
  SetTextAlpha(1);
  // Comes last, as it reads levelId, questionData, nameColor and additionalGap.
  UpdateLocalizedQuestion(names);
}

void QuestionListItem::UpdateLocalizedQuestion(const Names& names) {
  const std::string question = UI::QuestionText(levelId, questionData.questionIndex);
  if (question.empty()) return;
  std::vector<std::string> places;
  Engine::TextParameters parameters;
  for (std::size_t i = 0; i < questionData.relatedCharacterIds.size(); ++i) places.push_back(std::to_string(i));
  // The sentence refers to characters by their place, the links by their id: with the related ids
  // 7 and 4, place "1" gives a link to 4. An id without a name gets a link with no text.
  for (std::size_t i = 0; i < places.size(); ++i) {
    const int id = questionData.relatedCharacterIds[i];
    const auto link = [&](std::string_view shown) {
      return "<color=" + nameColor + "><u><link=" + std::to_string(id) + ">" + Engine::Escape(shown) +
             "</link></u></color>";
    };
    const std::string* name = names.Find(id);
    parameters.emplace_back(places[i], link(name ? Game::TranslatedName(*name) : ""));
    // "{1:Зиной}" brings the form that the sentence needs.
    const std::string form = "{" + places[i] + ":";
    for (std::size_t at = question.find(form); at != question.npos; at = question.find(form, at + 1)) {
      // Here the hole is "1:Зиной", which serves as the parameter's key. Dropping the form without
      // its brace, "1:", leaves "Зиной" as the text of the link.
      const auto hole = std::string_view(question).substr(at + 1, question.find('}', at) - at - 1);
      parameters.emplace_back(hole, link(hole.substr(form.size() - 1)));
    }
  }
  questionText->QuestionText().SetText(Engine::FillParameters(question, parameters));
  AdjustSize();
}

// Size

float QuestionListItem::Air(const CluesLook& of) const { return (RoomBelowText + additionalGap) * of.air; }

float QuestionListItem::GetQuestionTextSize() const { return questionText->GetPreferredHeight() + Air(look); }

// Measures by trial: the text gets the other letter size, is measured, and gets its own size back,
// so the row must not be left between these steps. The text's size delta is added to the width;
// with a delta of -40 a list 600 wide is measured at 560.
float QuestionListItem::HeightWith(const CluesLook& with, float width) const {
  Engine::Text& words = questionText->QuestionText();
  words.SetFontSize(with.letters);
  const float height = words.PreferredSize(width + words.Self().SizeDelta().x).y;
  words.SetFontSize(look.letters);
  return height + Air(with);
}

// The box shrinks with the row but never grows beyond its own size. Letters of 40 with air of 10
// give (50 + 10) / 76, about 0.79; letters of 56 would give 80 / 76 and are held at 1.
void QuestionListItem::SetLook(const CluesLook& to) {
  look = to;
  questionText->QuestionText().SetFontSize(look.letters);
  // The box stays within its row.
  const float box = std::min(1.f, (look.letters * LineHeight + Air(look)) / UsualRow);
  for (const auto& mark : {checkMarkBG, questionHighlightArrow}) mark->SetLocalScale({box, box, 1});
  if (!scaleSequence.IsRunning()) AdjustSize();
}

void QuestionListItem::AdjustSize() {
  questionText->SetRectAsPreferred();
  Self().SetSize({Self().Size().x, GetQuestionTextSize()});
}

// Before the first Initialize levelId is empty, and there is no clue to measure.
void QuestionListItem::OnRectChanged() {
  // Another window may need other lines.
  if (!levelId.empty() && !scaleSequence.IsRunning()) AdjustSize();
}

void QuestionListItem::SetBackgroundColor(const Engine::Color& color) {
  backgroundImage->Self().SetActive(color.a > 0);
  backgroundImage->color = color;
}

void QuestionListItem::SetTextAlpha(float to) { questionText->QuestionText().color.a = to; }

// Answered

void QuestionListItem::SetAnswer(int target, bool changed) {
  toggle->SetOn(true);
  // PlayScaleAnimation reads both of these later, so they have to be set before the row is hidden
  // with animation.
  targetSiblingIndex = target;
  isIndexChanged = changed;
}

// The tick shows at once, while the sound and the move wait. The call is kept in answering so that
// it can be cancelled when the row is reused, hidden or finished early.
void QuestionListItem::AnswerAfter(float seconds, int target, bool changed) {
  SetAnswer(target, changed);
  answering = Engine::CallLater(seconds,
                                [this] {
                                  Game::PlaySound(tickSound);
                                  Hide(true);
                                },
                                {.owner = this});
}

void QuestionListItem::FinishAnswer() {
  if (!toggle->IsOn()) return;
  // Asked before the cancel, which ends the waiting. A row that has already arrived is left alone,
  // because clues answered after it may have made its stored target outdated.
  const bool isOnItsWay = answering.IsWaiting() || scaleSequence.IsRunning();
  answering.Cancel();
  if (isOnItsWay) PlayScaleAnimation(true);
}

void QuestionListItem::Hide(bool withAnimation, bool isFromSave) {
  StoryListItem::Hide(withAnimation, isFromSave);
  if (withAnimation) return;
  answering.Cancel();
  StopAnimation();
  canvasGroup->alpha = 1;
  SetTextAlpha(1);
}

void QuestionListItem::PlayScaleAnimation(bool isInstant) {
  scaleSequence.Kill();
  canvasGroup->alpha = 1;
  if (isInstant) {
    Self().SetSiblingIndex(targetSiblingIndex);
    SetTextAlpha(AnsweredAlpha);
    return AdjustSize();
  }
  scaleSequence = Engine::Sequence();
  if (isIndexChanged) {
    canvasGroup->alpha = 0;
    // The row is invisible while it shrinks, takes its new index at its smallest and grows again,
    // so its neighbours close one gap and open another without a jump. With the fade of the text
    // this takes 0.9 seconds, against 0.3 for a row that keeps its place.
    scaleSequence.Append(Engine::SizeTo(Self(), {Engine::Same, CollapsedSize()}, 0.3f).SetEase(Ease::InSine))
        .Call([this] { Self().SetSiblingIndex(targetSiblingIndex); })
        .Append(Engine::SizeTo(Self(), {Engine::Same, GetQuestionTextSize()}, 0.3f).SetEase(Ease::OutSine))
        .Call([this] {
          canvasGroup->alpha = 1;
          SetTextAlpha(0);
        });
  }
  scaleSequence.Append(Engine::FadeTo(questionText->QuestionText(), AnsweredAlpha, 0.3f));
  // The window may have changed meanwhile.
  scaleSequence.Call([this] { AdjustSize(); });
  scaleSequence.SetOwner(*this);
}

// Names

void QuestionListItem::OnLinkClicked(const std::string& characterId) {
  // The reply is a signal that every listening row would hear, so this row listens just for the
  // length of its own request. The reply therefore has to come while Dispatch runs. The stop after
  // it is for a request that nobody answered.
  Listen<GiveRequestedIsCharacterPinnedInfo>(&QuestionListItem::OnPinnedInfo);
  Dispatch<RequestCharacterIsPinnedInfo>(characterId);
  StopListening<GiveRequestedIsCharacterPinnedInfo>(&QuestionListItem::OnPinnedInfo);
}

void QuestionListItem::OnPinnedInfo(const std::string& characterId, bool isPinned) {
  StopListening<GiveRequestedIsCharacterPinnedInfo>(&QuestionListItem::OnPinnedInfo);
  Dispatch<QuestionListItemLinkClicked>(isPinned, characterId);
}

void QuestionListItem::StartTutorialAnimate() {
  std::vector<std::string> links;
  for (const int id : questionData.relatedCharacterIds) links.push_back(std::to_string(id));
  questionText->Animate(std::move(links));
}

void QuestionListItem::StopAnimation() { questionText->StopAnimate(); }

// The eraser

void QuestionListItem::HighlightToErase(int place) {
  checkMarkBG->SetActive(false);
  questionHighlightArrow->SetActive(true);
  questionHighlightBG->Self().SetActive(true);
  // Every other row is tinted: places 0, 2 and 4 get the colour, 1 and 3 a clear one.
  questionHighlightBG->color = place % 2 ? Engine::Color{0, 0, 0, 0} : questionHighlightColor;
  questionInputHandler->SetState(true);
}

void QuestionListItem::DisableEraseHighlight() {
  questionInputHandler->SetState(false);
  checkMarkBG->SetActive(true);
  questionHighlightArrow->SetActive(false);
  questionHighlightBG->Self().SetActive(false);
}

}  // namespace UI
