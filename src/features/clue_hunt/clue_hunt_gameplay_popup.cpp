/*
 * Turns the signals of a clue search into what is seen on the screen. A prepared level fills the
 * people and the questions, an opened clue refreshes them, and a completed stage starts
 * ConcludeStage, which gives the prize and then asks the level for the next stage; the signal for
 * that comes back to OnLevelPrepared and starts BeginNextStage. These sequences run one at a time
 * in concluding, and the tweens they wait for lie in playing, where a tap completes them and a
 * halt kills them.
 */
#include "features/clue_hunt/clue_hunt_gameplay_popup.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/item_sprites.h"
#include "economy/store/remove_banner_widget.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "features/clue_hunt/clue_hunt_avatar_area_controller.h"
#include "features/clue_hunt/clue_hunt_clue_area_controller.h"
#include "features/clue_hunt/clue_hunt_level.h"
#include "features/clue_hunt/clue_hunt_progress_bar_marks_controller.h"
#include "features/clue_hunt/clue_hunt_signals.h"
#include "features/clue_hunt/clue_hunt_tutorial_controller.h"
#include "features/mini_games/mini_game_reward_presenter.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(ClueHuntGameplayPopup)

using Engine::Ease;
using Engine::Seconds;
using Engine::Task;
using Engine::Tween;

void ClueHuntGameplayPopup::OnCreate() {
  MiniGameGameplayPopup::OnCreate();
  // Kept before any fade runs, because Celebrate fades from 0 and needs the set value to end at.
  darkenAlpha = darkenBg->color.a;
  Listen<Game::ClueHuntLevelPrepared>(&ClueHuntGameplayPopup::OnLevelPrepared);
  Listen<Game::ClueHuntEventDataUpdated>(&ClueHuntGameplayPopup::OnEventDataUpdated);
  Listen<Game::ClueHuntStageCompleted>([this] { Conclude(ConcludeStage()); });
  Listen<Game::ClueHuntNotEnoughTicket>(&ClueHuntGameplayPopup::OnNotEnoughTickets);
  Listen(tapToContinueButton->Clicked, &ClueHuntGameplayPopup::OnCloseClicked);
  Listen(passOverButton->Clicked, [this] {
    // A copy is walked, since Play reassigns and clears playing and may do so as soon as a
    // completed tween lets it go on.
    for (const Tween& animation : std::vector(playing)) animation.Complete();
  });
}

Game::ClueHuntEventManager& ClueHuntGameplayPopup::Manager() const {
  return *Game::AppManager::GetManager<Game::ClueHuntEventManager>();
}

Game::ClueHuntLevel* ClueHuntGameplayPopup::Level() const {
  return Manager().Self().GetInChildren<Game::ClueHuntLevel>();
}

void ClueHuntGameplayPopup::On_UIOpen() {
  if (!IsSeenAgain()) HideCelebration();
  // Marks stand between stages: 5 stages need 4 of them, at the shares to which ShowProgress fills
  // the bar.
  progressBarMarks->PopulateMarks(Manager().StageCount() - 1);
  ShowProgress(false);
  Engine::Dispatch<Game::MiniGameVisualTicketAmountChanged>(Manager().GetTicketCount(), false);
  MiniGameGameplayPopup::On_UIOpen();
}

void ClueHuntGameplayPopup::OnLevelHalt() {
  // The routine goes first, so that no killed tween can let it step on to its next part.
  concluding.Stop();
  for (const Tween& animation : std::exchange(playing, {})) animation.Kill();
  filling.Kill();
  tutorialController->Halt();
  rewardPresenter->Halt();
}

// How it lies on the screen

void ClueHuntGameplayPopup::OnRectChanged() {
  // Once all are found OnLevelPrepared no longer fills the two areas, so there is nothing to fit.
  if (IsShown() && !Manager().IsCurrentEventCompleted()) FitScreen();
}

void ClueHuntGameplayPopup::FitScreen() {
  constexpr float Between = 24;
  const float top = -avatarAreaController->Self().AnchoredPosition().y;
  // With a canvas 1920 high and the people starting 300 below its top, 1596 remain for both areas.
  // The people are arranged twice: first in all of that, to learn what they leave for the
  // questions, then in what the questions really leave. If the people take 900, the questions may
  // have 696; if those use 600, the people get 996.
  const float room = Engine::ScreenCanvas::Get().Size().y - top - Between;
  // An explanation needs the place below them for its words.
  clueAreaController->FitQuestions(Manager().IsTutorialCompleted() ? room - avatarAreaController->Arrange(room)
                                                                   : 0);
  const float cards = avatarAreaController->Arrange(room - clueAreaController->Height());
  clueAreaController->AdjustContentSize(top + cards + Between);
}

void ClueHuntGameplayPopup::ShowProgress(bool withAnimation) {
  const Game::ClueHuntEventManager& manager = Manager();
  // Without any stage the share would be divided by 0.
  const int count = std::max(manager.StageCount(), 1);
  const float share = static_cast<float>(manager.CurrentStageIndex()) / static_cast<float>(count);
  filling.Kill();
  if (withAnimation)
    filling = Engine::Animate(*progressBarFill, progressBarFill->fillAmount, share, 0.5f);
  else
    progressBarFill->fillAmount = share;
  chestImage->SetSprite(
      Game::ChestSprite(Game::ClueHuntEventRemoteConfig::ClueHuntChestType, manager.IsCurrentEventCompleted()));
}

void ClueHuntGameplayPopup::SetInteractables(bool to) {
  avatarAreaController->SetInteractables(to);
  clueAreaController->SetInteractables(to);
  passOverButton->Self().SetActive(!to);
}

// A search

void ClueHuntGameplayPopup::OnLevelPrepared(bool isNextLevel) {
  const Game::ClueHuntEventManager& manager = Manager();
  rewardPresenter->StartLevel(false);
  // Has to come before the areas are filled: for a completed event the level takes no stage, and
  // its LevelData may point to nothing.
  if (manager.IsCurrentEventCompleted()) return Conclude(Celebrate());
  avatarAreaController->InitializeAvatarItems(*Level(), isNextLevel);
  clueAreaController->InitializeClueItems(*Level(), isNextLevel);
  FitScreen();
  // Input stays locked until BeginNextStage ends, and the prize is left alone because
  // ConcludeStage has shown it already.
  if (isNextLevel) return Conclude(BeginNextStage());
  rewardPresenter->SetCurrentRewardImmediate(manager.CurrentStageRewards(), manager.CurrentStageIndex() + 1);
  SetInteractables(true);
  tutorialController->StartTutorial(*Level());
}

void ClueHuntGameplayPopup::OnEventDataUpdated() {
  clueAreaController->UpdateClueItems(*Level());
  if (!tutorialController->IsExplainingAnswer()) avatarAreaController->UpdateAvatarItems(*Level());
}

void ClueHuntGameplayPopup::OnNotEnoughTickets(int clue) {
  Game::PlaySound(Game::AudioEnum::ClueHuntNotEnoughTickets);
  clueAreaController->PlayNotEnoughTicketsAnim(clue);
  Engine::Dispatch<Game::MiniGameNoTickets>(Manager().CanEarnTickets() && !Manager().IsInFinalPlay());
}

// Somebody is found

void ClueHuntGameplayPopup::Conclude(Task<> how) {
  // Two sequences at once would overwrite each other's playing and move the same parts.
  concluding.Stop();
  concluding = StartRoutine(std::move(how));
}

Task<> ClueHuntGameplayPopup::Play(std::vector<Tween> animations) {
  playing = animations;
  for (const Tween& animation : animations) co_await animation;
  playing.clear();
}

Task<> ClueHuntGameplayPopup::Play(Tween animation) { return Play(std::vector{animation}); }

Task<> ClueHuntGameplayPopup::ConcludeStage() {
  SetInteractables(false);
  co_await Play(avatarAreaController->TakeAvatarItemAnims());
  co_await Play(avatarAreaController->PlayCorrectAvatarAnim());
  co_await Seconds(0.5f);
  // The manager has moved on to the next stage by now, so the prize given here is the one the
  // presenter still holds.
  co_await Play(AwardReward());
  ShowProgress(true);
  if (Manager().IsCurrentEventCompleted()) {
    co_await Celebrate();
    co_return;
  }
  co_await Play(
      rewardPresenter->ShowNextReward(Manager().CurrentStageRewards(), Manager().CurrentStageIndex() + 1));
  co_await Play(avatarAreaController->PlayPreNextLevelAnim());
  co_await Play(clueAreaController->PlayPreNextLevelAnim());
  // Has to stay the last step: its signal leads back to OnLevelPrepared, where Conclude stops this
  // very routine, so nothing placed after it could be relied on to run.
  Level()->PrepareNewStage();
}

std::vector<Tween> ClueHuntGameplayPopup::AwardReward() {
  Engine::Sequence light;
  // Takes 0.4 + 0.9 + 0.35 = 1.65 seconds and ends dark, also when a tap completes it.
  light.Append(Engine::FadeTo(*prizeLight, 0.9f, 0.4f)).Wait(0.9f).Append(Engine::FadeTo(*prizeLight, 0, 0.35f));
  return {rewardPresenter->AwardCurrentReward(), light};
}

Task<> ClueHuntGameplayPopup::BeginNextStage() {
  SetInteractables(false);
  co_await Play(clueAreaController->PlayNextLevelAnim());
  co_await Play(avatarAreaController->PlayNextLevelAnim());
  SetInteractables(true);
}

// All are found

void ClueHuntGameplayPopup::HideCelebration() {
  for (Engine::Object* part : {congratsText.Get(), tapToContinueText.Get(), &tapToContinueButton->Self(),
                               &darkenBg->Self(), &celebration->Self()})
    part->SetActive(false);
  infoButton->Self().SetActive(true);
  // A halt can kill the light halfway through its fade, which would leave it glowing.
  prizeLight->color.a = 0;
}

Task<> ClueHuntGameplayPopup::Celebrate() {
  // ConcludeStage has this button on already, but OnLevelPrepared comes here directly when the
  // event was finished earlier.
  passOverButton->Self().SetActive(true);
  infoButton->Self().SetActive(false);
  timerWidget->Self().SetActive(false);
  eventCompletedParticles->Play();
  Game::PlaySound(Game::AudioEnum::CauldronEventFinished);
  darkenBg->Self().SetActive(true);
  co_await Play(Engine::FadeTo(*darkenBg, darkenAlpha, 0.6f).From(0).SetEase(Ease::OutSine));
  celebration->Self().SetActive(true);
  const float intro = celebration->Play("Intro");
  const auto appear = [](Engine::Object& words) {
    words.SetActive(true);
    return Engine::ScaleTo(words, 1, 0.5f).From(0).SetEase(Ease::OutCirc);
  };
  co_await Seconds(0.35f);
  co_await Play(appear(*congratsText));
  co_await Play(appear(*tapToContinueText));
  tapToContinueButton->Self().SetActive(true);
  co_await Seconds(intro);
  celebration->Play("Loop", {.loop = true});
}

}  // namespace UI
