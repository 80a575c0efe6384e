/*
 * Plays the gathering of climbers after a join: a counter runs up to FullCount while profile
 * frames pop in around the player. OnCreate builds the frames once, On_UIOpen deals out faces and
 * resets the count, then starts PlayMatchingAnimation. That routine drives ShowCount, which
 * decides from the number alone when RevealFrame is due. Continue passes on to the tower popup in
 * its Join form.
 */
#include "features/win_streak/win_streak_matching_popup.h"

#include <set>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/profile_save_data.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "features/win_streak/win_streak_joinable_popup.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/profile/profile_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(WinStreakMatchingPopup)

using Engine::Ease;

namespace {

/// What the counter ends at, however many climb.
constexpr int FullCount = 100;

void Feel() {
  Game::PlaySound(Game::AudioEnum::WinStreakPlayerMatchingFound);
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
}

}  // namespace

void WinStreakMatchingPopup::OnCreate() {
  PopupBase::OnCreate();
  SetCloseButtonActivity(false);
  Listen(matchingContinueButton->Clicked, &WinStreakMatchingPopup::OnContinueClicked);
  // One frame for each place, in the same order, so index 0 is the player's. framePlaces must not
  // be empty, since front() is used below and on opening.
  for (const Engine::Vec2& place : framePlaces) {
    auto* frame = frameTemplate.Build<ProfileFrame>(framesParent.Get());
    frame->Self().SetAnchoredPosition(place);
    profileFrames.emplace_back(*frame);
  }
  profileFrames.front()->Self().MoveToFront();
}

void WinStreakMatchingPopup::On_UIOpen() {
  HideBanner();
  if (IsSeenAgain()) return;
  rewardAmountText->SetText(WinStreakPool());
  // Starts with the player's own picture, so that it counts as taken when the others get theirs.
  std::set<int> known{Game::ProfileSaveData::playerSpriteId};
  for (const auto& frame : profileFrames) {
    const auto face = Game::WinStreakEventManager::RandomFace(Game::BotProfileType::Default, known);
    frame->UpdateAvatar(face.ProfileFrameAvatarIndex);
    frame->UpdateFrame(face.ProfileFrameFrameIndex);
    frame->Self().SetActive(false);
  }
  // The loop gave the first frame a random face too; this must come after it to put the player's
  // own there.
  profileFrames.front()->UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
  profileFrames.front()->UpdateFrame(Game::ProfileSaveData::playerFrameId);
  revealed = 0;
  ShowCount(0);
  matchingContinueButton->Self().SetActive(false);
  // Who knows this needn't wait for it.
  if (Game::WinStreakEventSaveData::eventJoinCount > 1) ShowContinueButton(0.5f);
  StartRoutine(PlayMatchingAnimation());
}

void WinStreakMatchingPopup::ShowContinueButton(float delay) {
  matchingContinueButton->Self().SetActive(true);
  // The button can't be pressed while it is still growing; the end of the tween unlocks it.
  matchingContinueButton->SetInteractable(false);
  ScaleTo(matchingContinueButton->Self(), 1, 0.5f).From(0).SetDelay(delay).SetOwner(*this).OnComplete([this] {
    matchingContinueButton->SetInteractable(true);
  });
}

void WinStreakMatchingPopup::ShowCount(int count) {
  matchingCountText->SetText(std::to_string(count) + "/" + std::to_string(FullCount));
  // Frames share the count evenly: with 8 of them a step is 100 / 8 = 12, so the first comes at 12
  // and the last at 96. The loop lets several come in one call when the count jumps, and revealed
  // keeps a frame from coming twice.
  const std::size_t step = FullCount / profileFrames.size();
  while (revealed < profileFrames.size() && (revealed + 1) * step <= static_cast<std::size_t>(count))
    RevealFrame(revealed++);
}

void WinStreakMatchingPopup::RevealFrame(std::size_t index) {
  Feel();
  Engine::Object& frame = profileFrames[index]->Self();
  const float scale = index == 0 ? frameScale * 1.25f : frameScale;
  frame.SetActive(true);
  // Starts narrow and tall, then settles. With a scale of 1 it goes from 0.8 by 1.2 through 0.9 by
  // 1.2 to 1.
  frame.SetLocalScale({scale * 0.8f, scale * 1.2f, 1});
  Engine::Sequence up;
  up.Append(ScaleTo(frame, {scale - 0.1f, scale + 0.2f, 1}, 0.2f)).Append(ScaleTo(frame, scale, 0.2f));
}

Engine::Task<> WinStreakMatchingPopup::PlayMatchingAnimation() {
  const Engine::Tween coming = ScaleTo(*countContainer, 1, 0.5f).From(0).SetEase(Ease::OutBack).SetDelay(0.33f);
  co_await coming;
  const float seconds = Engine::Random::Shared().Range(3.5f, 5.0f);
  const Ease eases[] = {Ease::InOutSine, Ease::OutQuad, Ease::InOutQuad};
  // Kept in a member so that a tap can complete it while this routine waits for it.
  counting = Animate(*matchingCountText, 0.0, FullCount, seconds,
                     [this](double count) { ShowCount(static_cast<int>(count)); })
                 .SetEase(eases[Engine::Random::Shared().Range(0, 3)])
                 .SetOwner(*this);
  co_await counting;
  Feel();
  PunchScale(*countContainer, {0.1f, 0.1f, 0}, 0.25f, 3);
  // The other half of the check in On_UIOpen: on a first join the button waits until the count is
  // over.
  if (Game::WinStreakEventSaveData::eventJoinCount <= 1) ShowContinueButton(0);
}

void WinStreakMatchingPopup::OnContinueClicked() {
  // Locked before anything else, so a second tap can't send the signal again.
  matchingContinueButton->SetInteractable(false);
  Engine::Dispatch<Game::ShowWinStreakEventPopup>(Game::WinStreakEventPopupAnimationState::Join);
  UI_Close();
}

void WinStreakMatchingPopup::On_UIClose() { Engine::KillTweens(*this); }

}  // namespace UI
