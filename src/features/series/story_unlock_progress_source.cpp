/*
 * Feeds the unlock progress bar with the way to the series and plays the feast at its end. Before
 * the unlock the steps follow the player's level; afterwards the bar stays full until the feast is
 * over. PlayCompletionSequence flies the icon to its place, shows the words and ends in the
 * finale, which gives the reward and saves that it all happened. From then on IsJustUnlocked is
 * false and the source is no longer active.
 */
#include "features/series/story_unlock_progress_source.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "sdk/core/save_manager.h"

namespace UI {

COMPONENT(StoryUnlockProgressSource)

using Engine::Ease;
using Engine::Vec3;
using Game::AudioEnum;
using Remote = Game::MultipleSeriesRemoteConfig;
using Save = Game::MultipleSeriesSaveData;

// The menu may have other news first, so its popup can come much later than the feast.
bool StoryUnlockProgressSource::IsJustUnlocked() const {
  // Either the finished feast or the shown popup is enough to end it.
  return Save::IsUnlocked && !Save::IsUnlockCelebrated && !Save::IsUnlockedPopupShowed;
}

bool StoryUnlockProgressSource::IsActive() const {
  // If something other than a level unlocks the series, there is no way to show in steps.
  const bool isAhead = !Save::IsUnlocked && Game::MultipleSeriesConfigHelper::UnlocksAtLevel();
  return Remote::MultipleSeriesActive && (isAhead || IsJustUnlocked());
}

int StoryUnlockProgressSource::TotalSteps() const {
  // Unlock level 20 makes 19 steps, as level 1 is the start. The lower bound of 1 keeps the bar
  // from having no steps at unlock level 1.
  return std::max(Game::MultipleSeriesConfigHelper::UnlockLevel() - 1, 1);
}

int StoryUnlockProgressSource::ToStep() const {
  // Doesn't depend on the level, so the bar is full even if the unlock came at another one.
  if (IsJustUnlocked()) return TotalSteps();
  return std::max(static_cast<int>(Game::GlobalSaveData::Level.Amount()) - 1, 0);
}

// One step behind the current one: at level 7 the bar goes from 5 to 6, at level 1 it stays at 0.
int StoryUnlockProgressSource::FromStep() const { return std::max(ToStep() - 1, 0); }

std::vector<std::pair<std::string, std::string>> StoryUnlockProgressSource::TitleParams() const {
  // The title has no term then, so there is nothing to fill in.
  if (IsJustUnlocked()) return {};
  return {{"LEVEL", std::to_string(Game::MultipleSeriesConfigHelper::UnlockLevel() - 1)}};
}

void StoryUnlockProgressSource::OnIconAppeared() {
  if (popcornParticle) popcornParticle->Play();
}

// The feast

void StoryUnlockProgressSource::PlayCompletionSequence(const UnlockBarAnimationContext& context,
                                                       std::function<void()> completion) {
  // The caller waits for the completion, so it must be called even when there is nothing to play.
  if (!IsJustUnlocked()) return completion();
  Game::PlaySound(AudioEnum::StoryBarFilled);
  // A flight that is still running would move the same icon.
  sequence.Kill();
  // Runs beside the flight and isn't part of the sequence.
  ScaleTo(*context.FillBarRect, 0, fillBarShrinkDuration).SetEase(Ease::InBack);
  Engine::Object& flying = *context.AnimatedIcon;
  const Vec3 from = flying.Position(), to = pathEndPoint->Position();
  Engine::Sequence flight;
  // The icon first goes sideways at its own height, slightly past the target, and then to it. With
  // pathDuration 0.7 it shrinks until 0.4 seconds and grows until 0.9, when the words appear;
  // after a wait of 1.3 and a last shrink of 0.3 the finale comes at about 2.5.
  flight.Append(MoveAlong(flying, {{to.x + 0.2f, from.y, from.z}, to}, pathDuration).SetEase(Ease::InOutSine))
      .Join(ScaleTo(flying, 0.6f, 0.4f).SetEase(Ease::InOutSine))
      .Insert(0.4f, ScaleTo(flying, 2, 0.5f).SetEase(Ease::OutBack))
      .Call([this] { ShowWords(); })
      .Append(ScaleTo(flying, 0, 0.3f).SetEase(Ease::InOutSine).SetDelay(1.3f))
      .Call([this] { PlayUnlockedFinale(); });
  flight.SetOwner(*this).OnComplete(std::move(completion));
  // Kept so that OnDisable can stop it; its callbacks use this object.
  sequence = flight;
}

void StoryUnlockProgressSource::ShowWords() {
  // Made active first, then scaled up from half size.
  words->SetActive(true);
  ScaleTo(*words, 1, 0.3f).From(0.5f).SetEase(Ease::OutBack);
}

void StoryUnlockProgressSource::PlayUnlockedFinale() {
  words->SetActive(false);
  Game::PlaySound(AudioEnum::StoryPopcorn);
  // The list may have empty places.
  for (const auto& particle : bigPopcornParticles)
    if (particle) particle->Play();
  Game::PlaySound(AudioEnum::StoryGold);
  // Saves the end of the feast before OnJustUnlockedFinished, so whoever asks IsJustUnlocked after
  // that gets false.
  GiveUnlockReward();
  OnJustUnlockedFinished();
}

void StoryUnlockProgressSource::GiveUnlockReward() {
  // The flags and the gold belong in one save: a flag without its gold would lose the reward, gold
  // without its flag would allow it twice.
  SDK::SaveManager::SaveTogether([] {
    Save::IsUnlockCelebrated = true;
    SDK::SaveManager::SaveField(&Save::IsUnlockCelebrated);
    // Leaves with the celebration already marked, so a reward of 0 still ends the feast. The
    // separate flag keeps gold that was once given from being given again.
    if (Save::IsUnlockRewardGiven || Remote::MultipleSeriesUnlockReward <= 0) return;
    Save::IsUnlockRewardGiven = true;
    SDK::SaveManager::SaveField(&Save::IsUnlockRewardGiven);
    Game::GiveReward(Game::ConsumableRewardData(Game::ConsumableItemType::Gold, Remote::MultipleSeriesUnlockReward),
                     {Game::DiffReason::serie_mode_reached_unlock_level,
                      Game::DiffReasonAction::serie_mode_unlocked,
                      "spin",
                      {}});
  });
}

}  // namespace UI
