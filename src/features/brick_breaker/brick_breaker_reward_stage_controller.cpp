/*
 * Plays the digging out of a chest. Initialize sets up sand and chest while taps are still
 * ignored, DigOut lets them in and waits until enough have come, and Halt puts everything away.
 * Taps arrive by signal and are counted in OnTap, which DigOut watches through tapCount. The timer
 * brings a hint when nobody taps for a while.
 */
#include "features/brick_breaker/brick_breaker_reward_stage_controller.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/chest_type.h"
#include "app/haptic_helper.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/tween.h"
#include "features/brick_breaker/brick_breaker_event_data.h"
#include "features/brick_breaker/brick_breaker_signals.h"
#include "features/mini_games/mini_game_signals.h"

namespace Game {

COMPONENT(BrickBreakerRewardStageController)

using Engine::Dispatch;
using Save = BrickBreakerEventSaveData;

namespace {

// One tap for the sand hills and three for the lid.
constexpr int TapsToOpen = 4;
constexpr float HintAfter = 10;

std::string_view SkinOf(ChestType type) {
  switch (type) {
    case ChestType::BB_BronzeGreen:
      return "Wood2";
    case ChestType::BB_SilverBlue:
      return "Silver1";
    case ChestType::BB_SilverPurple:
      return "Silver2";
    case ChestType::BB_Gold:
      return "Gold";
    default:
      return "Wood1";
  }
}

}  // namespace

void BrickBreakerRewardStageController::OnCreate() {
  // The height set in the scene, kept before a tap changes it. Each step is a share of this, so
  // the shares don't multiply with each other.
  sandBottomScale = sandBottom->Self().LocalScale().y;
  Listen<MiniGamePointerDown>([this] {
    if (IsRunning() && canTap) OnTap();
  });
}

void BrickBreakerRewardStageController::ShowSand() {
  for (const auto& hill : sandHills) {
    // Halt leaves running tweens alone, and an old fade would hide the hill again after it was
    // restored.
    Engine::KillTweens(*hill);
    hill->color.a = 1;
  }
  Engine::Object& bed = sandBottom->Self();
  Engine::KillTweens(bed);
  bed.SetLocalScale({bed.LocalScale().x, sandBottomScale, 1});
}

void BrickBreakerRewardStageController::Initialize(const ChestData& found) {
  Self().SetActive(true);
  rewards = found.chestRewardData.slots;
  tapCount = 0;
  canTap = false;
  ShowSand();
  chest->SetSkin(SkinOf(found.chestType));
  chest->ShowFirst("Tap1");
}

Engine::Task<> BrickBreakerRewardStageController::DigOut() {
  PlaySound(AudioEnum::BB_BeforeChestShowUp);
  canTap = true;
  inputlessTimer = 0;
  // The very first chest shows the hint at once, without the wait of 10 seconds.
  if (!Save::ChestTutorialShown) {
    Save::ChestTutorialShown = true;
    SDK::SaveManager::SaveField(&Save::ChestTutorialShown);
    ShowHint(true);
  }
  // The fourth tap only starts the last clip; the rewards wait until it has ended.
  co_await Engine::Until([this] { return tapCount >= TapsToOpen && !chest->IsPlaying(); });
  chestParticleSystem->Play();
  // With three rewards, 1.4 + 0.25 * 3 = 2.15 seconds pass before the next wave may come.
  Dispatch<BrickBreakerMidChestItemEarnAnimation>(rewards);
  // As long as they fly and are looked at.
  co_await Engine::Seconds(1.4f + 0.25f * static_cast<float>(rewards.size()));
}

void BrickBreakerRewardStageController::Halt() {
  canTap = false;
  ShowHint(false);
  Self().SetActive(false);
}

void BrickBreakerRewardStageController::ShowHint(bool to) {
  // While the hint is shown the count stands at -1, so OnUpdate doesn't send it again. Hiding it
  // starts the count anew.
  inputlessTimer = to ? -1 : 0;
  Dispatch<BrickBreakerChestTapAnimation>(to);
}

void BrickBreakerRewardStageController::OnUpdate() {
  if (!canTap || inputlessTimer < 0) return;
  inputlessTimer += Engine::Time::Delta();
  if (inputlessTimer >= HintAfter) ShowHint(true);
}

// The second tap may follow the first at once, while the third and fourth are dropped as long as
// the clip before them plays.
void BrickBreakerRewardStageController::OnTap() {
  // The lid has to come to rest first; the sand doesn't.
  if (tapCount > 1 && chest->IsPlaying()) return;
  ++tapCount;
  canTap = tapCount < TapsToOpen;
  PlaySound(AudioEnum::BB_ChestTap);
  HapticHelper::Play(HapticType::SoftImpact);
  ShowHint(false);
  tapParticleSystem->Play();
  if (tapCount == 1) {
    for (const auto& hill : sandHills) Engine::FadeTo(*hill, 0, tapAnimationDuration);
    return;
  }
  // The second tap takes 0.91 and the fourth 0.745 of the full height. The limit keeps a shorter
  // list from being read past its end.
  const std::size_t step = std::min(static_cast<std::size_t>(tapCount - 1), sandBottomScalesMultiplier.size() - 1);
  Engine::ScaleTo(sandBottom->Self(),
                  {Engine::Same, sandBottomScale * sandBottomScalesMultiplier[step], Engine::Same},
                  tapAnimationDuration);
  // One behind the count, since the first tap moved only sand: taps 2, 3 and 4 play Tap1, Tap2 and
  // Tap3.
  chest->Play("Tap" + std::to_string(tapCount - 1));
}

}  // namespace Game
