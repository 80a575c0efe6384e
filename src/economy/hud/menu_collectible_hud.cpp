/*
 * Gives the counters of the top bar their behaviour when icons fly in: scattered starts, staggered
 * delays, and a punch, particles and haptics on each arrival. The counter for lives differs, as it
 * draws its state from the health manager instead of counting an amount. It refreshes when
 * enabled, when signals come in and when an animation ends, and timer ticks move it between
 * limited and unlimited.
 */
#include "economy/hud/menu_collectible_hud.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/signals.h"
#include "economy/life_signals.h"
#include "economy/player_health_manager.h"
#include "economy/rewards/uncollected_rewards.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

using Engine::Vec2;
using Game::PlayerHealthManager;

COMPONENT(MenuGoldCollectibleHud)
COMPONENT(MenuSkipItCollectibleHud)
COMPONENT(MenuHealthCollectibleHud)

void MenuCollectibleHudBase::OnDisable() {
  // The base goes first, so that a punch begun by icons arriving there is completed as well.
  CollectibleHudBase::OnDisable();
  punch.Complete();
}

Vec2 MenuCollectibleHudBase::Scatter(Vec2 start) const {
  auto& chance = Engine::Random::Shared();
  const float x = chance.Range(-spawnPosGaps.x, spawnPosGaps.x);
  return start + Vec2{x, chance.Range(-spawnPosGaps.y, spawnPosGaps.y)};
}

float MenuCollectibleHudBase::ItemDelay(int number) const {
  // The random step is multiplied by the number: with gaps of 0.1 to 0.1, number 3 waits 0.3
  // seconds. With a wider range a later icon may start before an earlier one.
  return Engine::Random::Shared().Range(spawnTimeGaps.x, spawnTimeGaps.y) * static_cast<float>(number);
}

void MenuCollectibleHudBase::OnItemReached() {
  punch.Kill();
  // Kill leaves the scale wherever the punch was. Without this reset, icons arriving quickly would
  // punch from a distorted size.
  itemReachAnimTarget->SetLocalScale({1, 1, 1});
  punch = Engine::PunchScale(*itemReachAnimTarget, {0.15f, 0.15f, 0}, 0.3f, 2, 0.25f);
  if (itemReachedParticle) itemReachedParticle->Play();
  Game::HapticHelper::Play(Game::HapticType::SoftImpact);
}

void MenuGoldCollectibleHud::OnItemCreated() { Game::PlaySound(Game::AudioEnum::CoinSfx); }

void MenuGoldCollectibleHud::OnItemReached() {
  MenuCollectibleHudBase::OnItemReached();
  Game::PlaySingleGoldSound();
}

// Lives

void MenuHealthCollectibleHud::OnCreate() {
  MenuCollectibleHudBase::OnCreate();
  Listen<Game::UnlimitedHealthTimedOut>(&MenuHealthCollectibleHud::UpdateHud);
  Listen<Common::RemoteConfigFetched>(&MenuHealthCollectibleHud::UpdateHud);
  Listen<Game::PlayerHealthTimerTick>(&MenuHealthCollectibleHud::OnTimerTick);
  // SetAmountWithAnim doesn't count here, so the new state is drawn once the animation is over.
  Listen(OnAnimComplete, [this] { UpdateHud(); });
}

void MenuHealthCollectibleHud::OnEnable() { UpdateHud(); }

float MenuHealthCollectibleHud::UnlimitedSeconds() {
  constexpr float Minute = 60;
  const auto uncollected = UncollectedRewards::MinutesOf(Game::ConsumableItemType::Health);
  // With 1800 seconds left and 20 minutes uncollected, 600 are shown. The result can be zero or
  // less, which counts as not unlimited.
  return PlayerHealthManager::UnlimitedRemainingTime() - Minute * static_cast<float>(uncollected);
}

void MenuHealthCollectibleHud::UpdateHud() {
  // One of three states: unlimited shows the sign and timer, full shows the count and full text,
  // and otherwise the count and the timer to the next life appear.
  isInfiniteTimer = UnlimitedSeconds() > 0;
  const bool full = !isInfiniteTimer && PlayerHealthManager::IsPlayerMaxHealth();
  fullText->Self().SetActive(full);
  timerText->Self().SetActive(!full);
  amountText->Self().SetActive(!isInfiniteTimer);
  amountText->SetText(std::to_string(PlayerHealthManager::CurrentHealth()));
  infinitySign->SetActive(isInfiniteTimer);
  plus->SetActive(!isInfiniteTimer && !full && plusSignStatus);
  if (!full) ShowTime(isInfiniteTimer ? UnlimitedSeconds() : PlayerHealthManager::RemainingTime());
}

void MenuHealthCollectibleHud::OnTimerTick(float remaining, float) {
  if (timerText->Self().IsActiveInTree()) ShowTime(isInfiniteTimer ? UnlimitedSeconds() : remaining);
  // Collecting a reward or running out of time can change the state between two ticks; only then
  // is everything redrawn.
  if ((UnlimitedSeconds() > 0) != isInfiniteTimer) UpdateHud();
}

void MenuHealthCollectibleHud::ShowTime(float seconds) {
  timerText->SetText(Game::ToTimerText(Engine::TimeSpan::Seconds(std::max(seconds, 0.0f))));
}

void MenuHealthCollectibleHud::SetPlusSignstatus(bool enabled) {
  plusSignStatus = enabled;
  // With full or unlimited lives only the flag is kept, and UpdateHud uses it once the sign may
  // show again.
  if (!PlayerHealthManager::IsPlayerUnlimitedHealth() && !PlayerHealthManager::IsPlayerMaxHealth())
    plus->SetActive(enabled);
}

std::string MenuHealthCollectibleHud::CollectedText(std::int64_t amount) const {
  return Game::LocalizationHelper::GetTimeAsString(Engine::TimeSpan::Minutes(static_cast<double>(amount)), 2);
}

Vec2 MenuHealthCollectibleHud::Scatter(Vec2 start) const {
  // Scattering twice doubles the reach, to 4 units each way with gaps of 2, and puts more icons
  // near the middle.
  return MenuCollectibleHudBase::Scatter(MenuCollectibleHudBase::Scatter(start));
}

void MenuHealthCollectibleHud::SetAmountWithAnim(std::function<void()> onComplete) {
  // There is nothing to count, but whoever waits for the end must still be told, so it comes at
  // once.
  if (onComplete) onComplete();
}

}  // namespace UI
