/*
 * Turns taps on a clue into the link of the nearest name, and makes chosen names pulse. Animate
 * waits, then runs an endless tween that feeds SetLetters, which writes offset and scale into the
 * text's letters. `grown` keeps the last strength, so that StopAnimate can shrink the letters from
 * where they are.
 */
#include "level/gameplay/clickable_question_text.h"

#include <algorithm>

#include "app/haptic_helper.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ClickableQuestionText)

namespace {
/// How far the ends of a pulsing name move, in canvas units, and by how much its letters grow.
constexpr float MostGap = 3, MostGrowth = 0.15f;
}  // namespace

void ClickableQuestionText::OnAttach() { questionText = Self().Get<Engine::Text>(); }

float ClickableQuestionText::GetPreferredHeight() const { return questionText->PreferredSize(Self().Size().x).y; }

void ClickableQuestionText::SetRectAsPreferred() { Self().SetSize({Self().Size().x, GetPreferredHeight()}); }

void ClickableQuestionText::ClickNearestName(const Engine::PointerEvent& event) {
  constexpr float Anywhere = 10000;
  // The large reach makes far taps count too; the link is empty only if none lies within it.
  const std::string link = questionText->LinkAt(event.PositionIn(Self()), Anywhere);
  if (link.empty()) return;
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
  OnLinkClicked(link);
}

Engine::Vec2 ClickableQuestionText::GetNearestLinkWorldPos() const {
  const Engine::Vec2 middle = Self().ToWorld().Apply(Self().LocalRect().Center());
  return questionText->NearestLink(middle).value_or(middle);
}

// Pulsing names

void ClickableQuestionText::Animate(std::vector<std::string> links) {
  StopAnimate();
  animatedLinks = std::move(links);
  start = Engine::CallLater(0.3,
                            [this] {
                              pulse = Engine::Animate(*this, 0.0, 1, 0.5f,
                                                      [this](double to) { SetLetters(static_cast<float>(to)); });
                              pulse.SetEase(Engine::Ease::Linear).SetLoops(-1, Engine::Loop::Yoyo);
                            },
                            {.owner = this});
}

void ClickableQuestionText::StopAnimate() {
  start.Cancel();
  // If the names are stopped during the first 0.3 s, no letter has moved and cancelling the start
  // is enough.
  if (!pulse.IsRunning()) return;
  pulse.Kill();
  pulse = Engine::Animate(*this, grown, 0, 0.1f, [this](double to) { SetLetters(static_cast<float>(to)); });
  pulse.SetEase(Engine::Ease::Linear);
}

void ClickableQuestionText::SetLetters(float to) {
  grown = to;
  for (const std::string& link : animatedLinks) {
    const auto [first, count] = questionText->LettersOfLink(link);
    // The whole name grows about its middle, by less than the gaps beside it.
    const float middle = (static_cast<float>(count) - 1) / 2;
    for (std::size_t i = 0; i < count; ++i) {
      Engine::LetterLook& letter = questionText->Letter(first + i);
      // At full strength five letters move by -3, -1.5, 0, 1.5 and 3. A single letter has its
      // middle at 0; the max avoids dividing by that and leaves it in place.
      letter.offset.x = grown * MostGap * (static_cast<float>(i) - middle) / std::max(middle, 1.f);
      letter.scale = Engine::Vec2{1, 1} * (1 + MostGrowth * grown);
    }
  }
}

}  // namespace UI
