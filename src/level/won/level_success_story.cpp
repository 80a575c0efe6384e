/*
 * Dresses the shared success popup with amounts, guests, a celebration clip and the unlock bar.
 * ShowWin lets the base open the choice and then fills in the rest; events in the clip start the
 * stars and the coin count. When something was just unlocked, isFeast hides the buttons until the
 * source reports its end, and later spares the player the interstitial on the way home. The base
 * asks the overrides for the multiplier, the offers and the way on.
 */
#include "level/won/level_success_story.h"

#include <cmath>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "level/core/gameplay_controller.h"
#include "level/core/level_character.h"
#include "level/core/question_based_level.h"
#include "level/league/seat_league_manager.h"
#include "level/win_reward.h"
#include "level/won/level_success_remote_config.h"
#include "level/won/unlock_progress_bar.h"
#include "ui/frame/forced_popup_manager.h"

namespace UI {

COMPONENT(LevelSuccessStory)

using Remote = LevelSuccessRemoteConfig;

namespace {

constexpr float CountSeconds = 0.6f, HubSeconds = 0.5f;

}  // namespace

// This reason goes to the advertisement button only; the payout builds its own from the saved win.
Game::DiffInfo LevelSuccessStory::RewardedDiffInfo() const {
  return {Game::DiffReason::level_end, Game::DiffReasonAction::level_end_rewarded_claim, Properties().levelId,
          Properties().levelIndex};
}

// leadsOn overrules all the other conditions. With seamless play on and the default count of 8,
// level 8 can still lead on while level 9 goes home. A missing popup manager counts as no forced
// popup.
bool LevelSuccessStory::IsForcedToRedirectHome() const {
  if (Properties().leadsOn) return false;
  const auto* forced = Game::AppManager::GetManager<ForcedPopupManager>();
  return GetScreenId() == ScreenId::LevelSuccessDailyChallenge || !Remote::SeamlessLevelActive ||
         Game::GlobalSaveData::Level.Amount() > Remote::SeamlessLevelActiveLevelCount ||
         (forced && forced->IsThereAnyEnforcedPopup());
}

bool LevelSuccessStory::HasOffers() const {
  // The base ShowWin asks this before ShowUnlockBar has set isFeast, which may still belong to the
  // last win, so the bar's source is asked directly.
  const auto* unlocks = unlockBar->SelectActiveSource();
  return !Properties().endsStory && !(unlocks && unlocks->IsJustUnlocked());
}

void LevelSuccessStory::OnCreate() {
  LevelSuccessScreen::OnCreate();
  Listen(celebration->Happened, &LevelSuccessStory::OnCelebration);
  Listen(celebration->Completed, [this](const std::string& clip) {
    if (clip == "come") celebration->Play("cheer", {.loop = true});
  });
}

void LevelSuccessStory::ShowWin() {
  LevelSuccessScreen::ShowWin();
  // Where the way leads home anyway, there is nothing to choose.
  SetCloseButtonActivity(!IsForcedToRedirectHome() && !Properties().leadsOn);
  title->SetTerm(Properties().endsStory ? "LevelSuccess/StoryTitle" : "LevelSuccess/Title");
  ShowAmounts();
  ShowGuests();
  FadeInContinueButton();
  ShowUnlockBar();
  // Started after ShowAmounts, because the clip's Coins event counts up to the gold stored there.
  celebration->Play("come");
}

void LevelSuccessStory::On_UIClose() {
  LevelSuccessScreen::On_UIClose();
  // A fade left running would make the button usable after the popup has closed.
  continueFade.Kill();
  celebration->Rest();
}

// The base reads true as "go home without an interstitial". It makes no difference when the next
// level follows.
void LevelSuccessStory::Leave(bool fromRewarded) {
  // Nothing comes between the feast and what it was for.
  LevelSuccessScreen::Leave(fromRewarded || isFeast);
}

void LevelSuccessStory::ShowAmounts() {
  // Copied because claiming empties the saved field, while the count may still need the amount.
  gold = Game::WinRewardSaveData::gold;
  const std::int64_t times = Properties().rewardedGoldMultiplier;
  counting.Kill();
  continueCoinRewardText->SetText(std::to_string(gold));
  rewardedCoinRewardText->SetText(std::to_string(gold * times));
  multiplierText->SetText("x" + std::to_string(times));
  const int crowns = Game::WinRewardSaveData::crowns;
  crownRewardTextContainer->SetActive(crowns > 0);
  crownRewardText->SetNumber(crowns);
  // Follows the same switch as the payout, which gives crowns only once when it is off.
  rewardedCrownRewardTextContainer->SetActive(crowns > 0 &&
                                              Game::SeatLeagueRemoteConfig::SeatLeagueRvDoubleCrownsButton);
  rewardedCrownRewardText->SetNumber(crowns * times);
}

void LevelSuccessStory::OnCelebration(const Engine::ClipEvent& event) {
  if (event.name == "Coins") return CountCoins();
  // Any event other than Coins must carry a star's index, counted from 0; at() throws when it is
  // out of range.
  stars.at(static_cast<std::size_t>(event.value))->Play();
  Game::PlaySound(starSound, true);
}

void LevelSuccessStory::CountCoins() {
  coins->Play();
  Game::PlaySound(Game::AudioEnum::StoryGold);
  // The full amount already stands in the text, so it is right even if the clip never sends Coins.
  // The count runs in doubles and is rounded: 124.6 shows as 125.
  counting = Engine::Animate(*this, 0.0, gold, CountSeconds, [this](double now) {
    continueCoinRewardText->SetText(std::to_string(std::llround(now)));
  });
}

void LevelSuccessStory::FadeInContinueButton() {
  Engine::CanvasGroup& group = *continueLevelButtonCanvasGroup;
  const auto use = [&group](bool to) {
    group.blocksTouches = to;
    group.SetInteractable(to);
  };
  continueFade.Kill();
  // A button that can't be seen yet must not take touches. With the delay on and both times at
  // 0.5, it becomes usable after one second.
  use(!Remote::DelayedNextLevelButton);
  group.alpha = Remote::DelayedNextLevelButton ? 0 : 1;
  if (!Remote::DelayedNextLevelButton) return;
  continueFade = Engine::FadeTo(group, 1, Remote::NextLevelButtonFadeIn)
                     .SetDelay(Remote::NextLevelButtonDelay)
                     .OnComplete([use] { use(true); });
}

void LevelSuccessStory::ShowGuests() {
  const auto* levels = Game::AppManager::GetManager<Game::GameplayController>()->GetMultipleLevelManager();
  const auto* level = dynamic_cast<const Game::QuestionBasedLevel*>(levels->CurrentLevel());
  if (!level) return;
  std::size_t place = 0;
  for (const auto& character : level->Characters().Characters()) {
    if (place == guests.size()) break;
    const Engine::SpriteRef picture = character ? character->GetSprite() : nullptr;
    // The place moves on only when a picture was found, so there are no gaps. With three places
    // and five characters, the second without a picture, the first, third and fourth are shown.
    if (picture) guests[place++]->SetSprite(Engine::FindSprite(picture->Name(), "happy"));
  }
}

// What is unlocked next

void LevelSuccessStory::ShowUnlockBar() {
  // Reset before the early return below, or a daily challenge would inherit the feast and the
  // hidden buttons of an earlier win.
  isFeast = false;
  rvButtonHub->SetActive(true);
  if (GetScreenId() == ScreenId::LevelSuccessDailyChallenge) return unlockBar->Collapse();
  auto* source = unlockBar->SelectActiveSource();
  isFeast = source && source->IsJustUnlocked();
  // It comes first, and brings the buttons back.
  rvButtonHub->SetActive(!isFeast);
  // Listening comes before TryShow, since a bar with no step to fill starts its finale within that
  // call.
  if (isFeast) Listen(source->OnJustUnlockedFinished, &LevelSuccessStory::HandleJustUnlockedFinished);
  unlockBar->TryShow();
}

void LevelSuccessStory::HandleJustUnlockedFinished() {
  if (!IsShown()) return;
  rvButtonHub->SetActive(true);
  // The current position is the goal; the buttons rise to it from one unit below.
  const Engine::Vec3 place = rvButtonHub->Position();
  Engine::MoveTo(*rvButtonHub, place, HubSeconds)
      .From({place.x, place.y - 1, place.z})
      .SetEase(Engine::Ease::OutBack);
}

}  // namespace UI
