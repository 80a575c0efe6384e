/*
 * Draws and animates the storeys of the tower and the player's balloon. Both items remember the
 * progress they last showed, so a Play method can move from there to the saved progress, while
 * UpdateViewInstantly drops all motion and jumps to it. The popup calls Initialize first, then the
 * Play methods in turn, and waits for the seconds the balloon returns. Tweens are collected in a
 * list so that Stop can end them together.
 */
#include "features/balloon_rise/balloon_rise_tower.h"

#include <algorithm>
#include <cmath>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/profile_save_data.h"
#include "economy/rewards/reward_show.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/particles.h"
#include "events/framework/event_claims.h"
#include "features/balloon_rise/balloon_rise_event_data.h"
#include "features/balloon_rise/balloon_rise_signals.h"
#include "ui/profile/profile_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(BalloonRisePopupStageItem)
COMPONENT(BalloonRisePopupPlayerItem)

using Engine::Ease;
using Engine::Vec2;
using Game::AudioEnum;
using Save = Game::BalloonRiseEventSaveData;

namespace {

/// The fill lies this far inside the bar.
constexpr float BarEdge = 9;
/// Of a chest, before its gifts come out.
constexpr float OpeningSeconds = 1.1f;

void Feel() { Game::HapticHelper::Play(Game::HapticType::LightImpact); }

// Finished tweens stay in the list too until this empties it.
void KillAll(std::vector<Engine::Tween>& tweens) {
  for (const Engine::Tween& tween : tweens) tween.Kill();
  tweens.clear();
}

}  // namespace

// A storey

void BalloonRisePopupStageItem::OnCreate() {
  // The width is taken once, before any widening, so SetWide can multiply it again and again
  // without the balcony growing each time.
  balconyWidth = balcony->Size().x;
  Listen(claimButton->Clicked, &BalloonRisePopupStageItem::OnClaimClicked);
  Listen(rewardChestButton->Clicked, &BalloonRisePopupStageItem::OnChestClicked);
}

void BalloonRisePopupStageItem::Initialize(int stage, Engine::Object& layer) {
  stageIndex = stage;
  Self().SetName("Stage" + std::to_string(stage));
  rewardsLayer = layer;
  levelCount = Save::LevelsOf(stage);
  // The item above the last stage's bar is the top: it has the roof and no bar of its own.
  const bool isTop = stage >= Save::StageCount();
  // The first sprite is for the ground and the rest repeat: with 4 sprites, stages 1 to 4 take
  // sprites 1, 2, 3 and 1. Above the ground this needs at least two sprites, as the cycle is one
  // shorter than the list.
  storey->SetSprite(stage == 0
                        ? storeySprites.front()
                        : storeySprites[1 + static_cast<std::size_t>(stage - 1) % (storeySprites.size() - 1)]);
  roof->SetActive(isTop);
  bar->Self().SetActive(!isTop);
  node->SetActive(HasChest());
  rewardChestButton->Self().SetActive(HasChest());
  balcony->SetActive(HasChest());
  checkPointText->SetText(std::to_string(Save::TargetOf(stage)));
  if (HasChest())
    chest->SetSkin(isTop ? topChestSkin : chestSkins[static_cast<std::size_t>(stage - 1) % chestSkins.size()]);
  while (!marks->Children().empty()) marks->Children().back()->DestroyNow();
  // Marks divide the bar between its ends: 4 levels give marks at 0.25, 0.5 and 0.75, and a single
  // level gives none.
  for (int i = 1; i < levelCount; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(levelCount);
    markTemplate.Build(marks.Get()).SetAnchors({0.5f, share}, {0.5f, share});
  }
  UpdateViewInstantly();
}

// A chest opens once the balloon has reached its stage. Rewards are counted from zero and stages
// with chests from one, hence the minus one.
bool BalloonRisePopupStageItem::IsClaimable() const {
  return HasChest() && stageIndex <= Save::currentCheckPointStage &&
         !Game::EventClaims::IsClaimed(Save::ClaimedRewards, stageIndex - 1);
}

void BalloonRisePopupStageItem::UpdateViewInstantly() {
  Stop();
  const int now = Save::currentCheckPointStage;
  shownProgress = stageIndex == now ? Save::currentCheckPointProgress : 0;
  // Stages already passed are full and those above are empty. The check on the level count keeps a
  // stage without levels from dividing by zero.
  ShowBar(stageIndex < now ? 1
          : levelCount > 0 ? static_cast<float>(shownProgress) / static_cast<float>(levelCount)
                           : 0);
  indicator->SetActive(stageIndex == now && levelCount > 0);
  ShowChest();
  SetWide(stageIndex == now, 0);
  flag->Self().SetActive(HasChest() && stageIndex == now);
  flag->ShowLast("Open");
}

// In a bar 318 high, 300 remain between the edges, so a share of 0.5 gives a fill of 150 and puts
// the indicator at 159. The fill is never shorter than it is wide, and it is hidden at 0.01 or
// less. The number is the stage's target plus the rounded level, so it counts along while the bar
// moves.
void BalloonRisePopupStageItem::ShowBar(float share) {
  const float whole = bar->Self().Size().y - 2 * BarEdge;
  fill->Self().SetActive(share > 0.01f);
  fill->Self().SetSize({fill->Self().Size().x, std::max(whole * share, fill->Self().Size().x)});
  indicator->SetAnchoredPosition({indicator->AnchoredPosition().x, BarEdge + whole * share});
  const int level = static_cast<int>(std::lround(share * static_cast<float>(levelCount)));
  currentProgressText->SetText(std::to_string(Save::TargetOf(stageIndex) + level));
}

void BalloonRisePopupStageItem::ShowChest() {
  claimButton->Self().SetActive(IsClaimable());
  claimButton->Self().SetLocalScale({1, 1, 1});
  claimButton->SetInteractable(true);
  if (!HasChest()) return;
  const bool isOpen = Game::EventClaims::IsClaimed(Save::ClaimedRewards, stageIndex - 1);
  // The last frame of the clip stands for an open chest and the first for a closed one.
  isOpen ? chest->ShowLast("Opening") : chest->ShowFirst("Opening");
}

void BalloonRisePopupStageItem::SetWide(bool to, float seconds) {
  const Vec2 size{balconyWidth * (to ? balconyWidthMultiplier : 1), balcony->Size().y};
  if (seconds <= 0) return balcony->SetSize(size);
  running.push_back(SizeTo(*balcony, size, seconds).SetEase(Ease::InOutSine));
}

void BalloonRisePopupStageItem::PlayFill(bool passed, float seconds) {
  if (levelCount == 0) return;
  const auto share = [this](int progress) { return static_cast<float>(progress) / static_cast<float>(levelCount); };
  const float from = share(shownProgress), to = passed ? 1 : share(Save::currentCheckPointProgress);
  shownProgress = passed ? 0 : Save::currentCheckPointProgress;
  indicator->SetActive(true);
  if (from == to || seconds <= 0) return ShowBar(to);
  running.push_back(Animate(*this, from, to, seconds, [this](double now) {
                      ShowBar(static_cast<float>(now));
                    }).SetEase(to > from ? Ease::InOutSine : Ease::InExpo));
}

// Played on the stage the balloon arrives at, while PlayLeave runs on the one below it.
void BalloonRisePopupStageItem::PlayStageComplete() {
  Feel();
  stageCompleteParticle->Play();
  claimButton->Self().SetActive(IsClaimable());
  running.push_back(ScaleTo(claimButton->Self(), 1, 0.35f).From(0).SetEase(Ease::OutBack).OnComplete(&Feel));
  SetWide(true, 0.6f);
  flag->Self().SetActive(HasChest());
  flag->Play("Open", {.speed = 1.5f});
}

void BalloonRisePopupStageItem::PlayLeave() {
  indicator->SetActive(false);
  flag->Play("Close", {.speed = 2});
  SetWide(false, 0.4f);
}

void BalloonRisePopupStageItem::SetChestInteractable(bool to) {
  rewardChestButton->SetInteractable(to);
  claimButton->SetInteractable(to);
}

// Does nothing for a chest that is closed to the player or already claimed, so a repeated tap has
// no effect.
void BalloonRisePopupStageItem::OnClaimClicked() {
  if (!IsClaimable()) return;
  claimButton->Self().SetActive(false);
  chest->Play("Opening", {.speed = 1.25f});
  const auto& rewards = Save::currentRemoteData[static_cast<std::size_t>(stageIndex - 1)].rewards;
  // The call runs 1.1 seconds later, after the claim has been sent, so it holds its own copy of
  // the rewards instead of a reference into the saved data.
  Engine::CallLater(OpeningSeconds, [this, rewards] { ShowRewardsFrom(chest->Self(), *rewardsLayer, rewards); },
                    {.owner = this});
  Engine::Dispatch<Game::BalloonRiseEventRewardClaimed>(stageIndex - 1);
}

void BalloonRisePopupStageItem::OnChestClicked() {
  // While the claim button is up, a tap on the chest counts as a tap on it; otherwise the chest
  // only shows what is inside.
  if (claimButton->IsRunning()) return claimButton->OnPointerClick({});
  ShowRewardBubble(*rewardChestButton, rewardChestButton->Self(),
                   Save::currentRemoteData[static_cast<std::size_t>(stageIndex - 1)].rewards);
}

void BalloonRisePopupStageItem::Stop() {
  KillAll(running);
  stageCompleteParticle->Stop();
}

// The player

void BalloonRisePopupPlayerItem::OnCreate() {
  profileFrame = frameTemplate.Build<ProfileFrame>(seat.Get());
  profileFrame->Self().SetAnchoredPosition(framePlace);
  profileFrame->Self().SetLocalScale({frameScale, frameScale, 1});
  // The burst and its sound are tied to events in the clip, so they keep in step with it at
  // whatever point it places them.
  Listen(figure->Happened, [this](const Engine::ClipEvent& event) {
    if (event.name == "Boom_Particle") popParticle->Play();
    if (event.name != "Boom_Haptic") return;
    Feel();
    Game::PlaySound(AudioEnum::BalloonRiseFailBalloonPop);
  });
}

void BalloonRisePopupPlayerItem::Initialize(float height) {
  // The height has to be set first, since the update places the balloon by it.
  stageHeight = height;
  UpdateViewInstantly();
}

// Height grows by whole storeys plus a share of the current one. At stage 2 with 1 of 4 levels, a
// storey height of 400 and no offset, that is 900 above the ground height. The offset applies only
// once there is progress, so at 0 the balloon rests exactly at its stage.
float BalloonRisePopupPlayerItem::HeightOf(int stage, int progress) const {
  const int levels = Save::LevelsOf(stage);
  const float part =
      progress > 0 && levels > 0 ? (static_cast<float>(progress) + moveOffset) / static_cast<float>(levels) : 0;
  return groundHeight + stageHeight * (static_cast<float>(stage) + part);
}

void BalloonRisePopupPlayerItem::UpdateViewInstantly() {
  Stop();
  shownStage = Save::currentCheckPointStage;
  shownProgress = Save::currentCheckPointProgress;
  Self().SetAnchoredPosition({Self().AnchoredPosition().x, HeightOf(shownStage, shownProgress)});
  profileFrame->UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
  profileFrame->UpdateFrame(Game::ProfileSaveData::playerFrameId);
  shadow->SetActive(false);
  PlayIdle();
}

void BalloonRisePopupPlayerItem::PlayIdle() {
  // An idle clip that is already running goes on without a jump back to its start.
  if (figure->Current() != "Idle" || !figure->IsPlaying()) figure->Play("Idle", {.loop = true});
}

void BalloonRisePopupPlayerItem::PlayIdleAfter(float seconds) {
  Engine::Sequence idle;
  idle.SetOwner(*this);
  idle.Wait(seconds).Call([this] { PlayIdle(); });
  // Kept with the other tweens so that Stop cancels it; otherwise a late call could replace a
  // newer clip with the idle one.
  running.push_back(idle);
}

void BalloonRisePopupPlayerItem::RiseTo(float height, float seconds) {
  running.push_back(AnchorTo(Self(), {Engine::Same, height}, seconds).SetEase(Ease::InOutSine));
}

// Returns the seconds the popup should wait, or 0 if nothing changed. A passed stage makes the
// balloon rise to the start of the next one. Otherwise it rises or sinks within the stage: from 3
// to 5 it goes up, from 3 to 1 it sinks.
float BalloonRisePopupPlayerItem::PlayProgress(int stage, bool passed) {
  const int progress = passed ? 0 : Save::currentCheckPointProgress;
  // Progress shown for another stage says nothing about this one, so it counts as 0.
  const int before = stage == shownStage ? shownProgress : 0;
  shownStage = passed ? stage + 1 : stage;
  shownProgress = progress;
  if (!passed && progress == before) return 0;
  if (!passed && progress < before) {
    const float seconds = figure->Length("Down");
    Sink(seconds);
    // Covers both clips, the fall and the new balloon: 2 seconds and 1 second would make the popup
    // wait for 3.
    return seconds + figure->Length("BalloonSpawn");
  }
  const float seconds = figure->Play("Up");
  RiseTo(HeightOf(shownStage, progress), seconds);
  PlayIdleAfter(seconds);
  return seconds;
}

// Relies on the shown stage and progress having been set to the new values already, as the target
// height is taken from them.
void BalloonRisePopupPlayerItem::Sink(float seconds) {
  figure->Play("Down");
  // The fall takes three quarters of the clip, and the sound and haptic mark its end. The new
  // balloon waits for the whole clip.
  running.push_back(AnchorTo(Self(), {Engine::Same, HeightOf(shownStage, shownProgress)}, seconds * 0.75f)
                        .SetEase(Ease::InExpo)
                        .OnComplete([] {
                          Game::PlaySound(AudioEnum::BalloonRiseFail);
                          Feel();
                        }));
  Engine::Sequence anew;
  anew.SetOwner(*this);
  anew.Wait(seconds).Call([this] { PlayIdleAfter(figure->Play("BalloonSpawn")); });
  running.push_back(anew);
}

// The update comes first because it ends old motion and hides the shadow, which is then switched
// on. The balloon starts 50 below its resting place and reaches it as the clip ends, while the
// shadow shrinks to 0.4 in 70 percent of that time.
float BalloonRisePopupPlayerItem::PlayJoin() {
  UpdateViewInstantly();
  const float seconds = figure->Play("BalloonSpawn"), rest = HeightOf(0, 0);
  shadow->SetActive(true);
  Self().SetAnchoredPosition({Self().AnchoredPosition().x, rest - 50});
  RiseTo(rest, seconds);
  running.push_back(ScaleTo(*shadow, 0.4f, seconds * 0.7f).From(1));
  PlayIdleAfter(seconds);
  return seconds;
}

void BalloonRisePopupPlayerItem::Stop() {
  KillAll(running);
  popParticle->Stop();
}

}  // namespace UI
