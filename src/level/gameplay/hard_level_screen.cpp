/*
 * Announces a hard or very hard level. `Play` blocks input, starts the clip through `Show`, waits
 * for its completion, then fades and hides. The clip drives the rest: an event in it starts the
 * title's movement, and its end answers the caller.
 */
#include "level/gameplay/hard_level_screen.h"

#include "app/audio_manager.h"
#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "ui/frame/input_block.h"
#include "ui/widgets/curved_text.h"

namespace UI {

COMPONENT(HardLevelScreen)

namespace {

/// It is still seen for a second after the animation, and fades at the end of that.
constexpr float FadeDelay = 0.75f, FadeSeconds = 0.25f;

struct TitleStep {
  Engine::Vec3 scale;
  float bend, seconds;
};

}  // namespace

void HardLevelScreen::OnCreate() {
  Listen(skeletonGraphic->Happened, &HardLevelScreen::OnTrackEntryEvent);
  Listen(skeletonGraphic->Completed, &HardLevelScreen::OnTrackOnComplete);
}

Engine::Task<> HardLevelScreen::Play(Game::LevelDifficulty difficulty) {
  struct Showing {
    Engine::Ref<HardLevelScreen> screen;
    ~Showing() {
      if (screen) screen->Hide();
    }
  };
  const InputBlock block("hard_level_screen");
  // Declared after `block`, so it is destroyed first: the screen is hidden before input comes
  // back, whether the routine ends or is stopped.
  const Showing showing{*this};
  auto [animation, ended] = Engine::Pending<bool>();
  Show(difficulty, [ended = std::move(ended)] { ended(true); });
  co_await animation;
  co_await Engine::FadeTo(*Self().Get<Engine::CanvasGroup>(), 0, FadeSeconds).SetDelay(FadeDelay);
}

void HardLevelScreen::Show(Game::LevelDifficulty difficulty, std::function<void()> completion) {
  Self().SetActive(true);
  // `Play` leaves it at 0 after fading.
  Self().Get<Engine::CanvasGroup>()->alpha = 1;
  ResetTexts();
  // Must stand before `IsHard` is asked below; the title asks again when the clip's event arrives.
  // Whatever isn't `Hard` is shown as very hard.
  levelDifficulty = difficulty;
  completed = std::move(completion);
  Game::PlaySound(sound);
  skeletonGraphic->Play(IsHard() ? hardLevelAsset : veryHardLevelAsset);
  hardFxGo->SetActive(IsHard());
  veryHardFxGo->SetActive(!IsHard());
}

void HardLevelScreen::Hide() {
  completed = nullptr;
  title.Kill();
  skeletonGraphic->Rest();
  Self().SetActive(false);
}

void HardLevelScreen::OnTrackOnComplete() {
  skeletonGraphic->SetFrozen(true);
  // Emptied before the call, so one completion answers once and the callback may set a new one
  // through `Show`.
  if (const auto tell = std::exchange(completed, nullptr)) tell();
}

// The title

void HardLevelScreen::ResetTexts() {
  // Killed first, or a title still moving would write over the values reset here.
  title.Kill();
  for (const auto& text : {hardLevelText, veryHardLevelText}) {
    text->Self().SetLocalScale({1, 1, 1});
    text->CurveScale = 0;
    text->Self().SetActive(false);
  }
}

void HardLevelScreen::OnTrackEntryEvent(const Engine::ClipEvent& event) {
  if (event.name == "TextAnimationEvent") PlayTextSequence();
}

void HardLevelScreen::PlayTextSequence() {
  CurvedText& text = IsHard() ? *hardLevelText : *veryHardLevelText;
  text.Self().SetActive(true);
  // Ends flat at its own size after 7/45 + 5/45 + 5/45, about 0.38 seconds.
  const TitleStep steps[] = {
      {firstTargetScale, 12, 7 / 45.f}, {secondTargetScale, -4, 1 / 9.f}, {{1, 1, 1}, 0, 1 / 9.f}};
  Engine::Sequence sequence;
  for (const TitleStep& step : steps)
    sequence.Append(Engine::ScaleTo(text.Self(), step.scale, step.seconds))
        .Join(Engine::Animate(text, text.CurveScale, step.bend, step.seconds));
  title = sequence;
}

}  // namespace UI
