/*
 * Keeps the player's lives: spending, refilling, unlimited spans, and the lives that come back
 * with time. The amounts sit in GlobalSaveData::Health, together with PlayerHealthLastGained, the
 * moment from which the wait for the next life is counted. A single timer loop reports the
 * remaining time, turns elapsed cooldowns into lives and restarts the wait while the lives are
 * full. Earned and lost lives go out as signals, while RenewPlayerHealth does the adding and moves
 * the countdown on. The daily count of rewarded refills is saved separately and starts over at
 * midnight or on the first start of another day.
 */
#include "economy/player_health_manager.h"

#include <algorithm>
#include <limits>

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/life_signals.h"
#include "economy/rewards/reward_utils.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(PlayerHealthManager)
SAVED_CLASS(PlayerHealthSaveData)

using Config = PlayerHealthRemoteConfigs;
using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;

namespace {

constexpr int PremiumMaxHealth = 8, PlainMaxHealth = 5;
const DiffInfo Renewed{DiffReason::health, DiffReasonAction::health_renew, {}, {}};

PlayerHealth& Health() { return GlobalSaveData::Health; }

std::int64_t Cooldown() {
  constexpr int Shipped = 1800;
  // A value below 1 falls back to the shipped one, which also keeps the divisions by this number
  // from dividing by zero.
  return Config::PlayerHealthCooldownInSeconds < 1 ? Shipped : Config::PlayerHealthCooldownInSeconds;
}

std::int64_t WholeSecondsSinceLastGained() {
  // Fractions of a second are cut off. The result is negative if the last gain lies ahead of the
  // clock.
  return (TimeManager::GetSystemTime() - Health().PlayerHealthLastGained).ticks / TimeSpan::PerSecond;
}

/// Not saved by itself: it goes with the next change of the lives, and means nothing before.
void BeginCountdown(DateTime from) { Health().PlayerHealthLastGained = from; }

bool IsMaximumSet() { return Health().MaxAmount() > 0 && Health().MaxAmount() != ItemBase::Unlimited; }

RewardSignalMeta Lives(std::int64_t count) {
  return {ConsumableRewardData(ConsumableItemType::Health, static_cast<int>(count)), true};
}

}  // namespace

// The refills of a day

void PlayerHealthSaveData::AddDailyRewardedRefillCount() {
  ++UsedDailyRewardedRefillCount;
  // The date lets Initialize see after a restart that the count belongs to an earlier day, when
  // the game wasn't running at midnight.
  LastRewardedRefillDate = TimeManager::GetSystemTime().Date();
  SDK::SaveManager::SaveClass<PlayerHealthSaveData>();
}

void PlayerHealthSaveData::ResetDailyRewardedRefillCount() {
  UsedDailyRewardedRefillCount = 0;
  LastRewardedRefillDate = DateTime::Min;
  SDK::SaveManager::SaveClass<PlayerHealthSaveData>();
}

// Questions

bool PlayerHealthManager::IsPlayerHealthEnabled() { return Config::IsPlayerHealthEnabled; }
int PlayerHealthManager::CurrentHealth() {
  // The amount has 64 bits; a plain cast could turn a huge one into a negative number.
  return static_cast<int>(std::min<std::int64_t>(Health().Amount(), std::numeric_limits<int>::max()));
}
bool PlayerHealthManager::IsPlayerMaxHealth() { return Health().IsMax(); }
bool PlayerHealthManager::IsPlayerUnlimitedHealth() { return Health().IsInfinite(); }

float PlayerHealthManager::UnlimitedRemainingTime() { return static_cast<float>(Health().InfiniteSecondsLeft()); }

bool PlayerHealthManager::PlayerHasHealthOrUnlimited() { return Health().CanUse(1); }

bool PlayerHealthManager::NeedsHealth() {
  return IsPlayerHealthEnabled() && !IsPlayerMaxHealth() && !IsPlayerUnlimitedHealth();
}

float PlayerHealthManager::RemainingTime() {
  const std::int64_t cooldown = Cooldown();
  std::int64_t left = cooldown - WholeSecondsSinceLastGained();
  if (left > cooldown) {  // the device's clock was set back
    // A last gain 100 seconds ahead would make a wait of 1900 seconds out of 1800. Counting from
    // now caps it at one full cooldown.
    BeginCountdown(TimeManager::GetSystemTime());
    left = cooldown;
  }
  // One that is overdue is already the next one.
  const std::int64_t wrapped = (left % cooldown + cooldown) % cooldown;
  // With a cooldown of 1800 and 4000 seconds gone, left is -2200 and the result 1400: two lives
  // are due and the third is 400 seconds under way. The added cooldown is needed because % keeps
  // the minus sign. Exactly 0 becomes a full cooldown.
  return static_cast<float>(wrapped == 0 ? cooldown : wrapped);
}

DateTime PlayerHealthManager::NextHealthDate() {
  return Health().PlayerHealthLastGained.AddSeconds(static_cast<double>(Cooldown()));
}

float PlayerHealthManager::GetRemainingSecondsToGainAllHealth() {
  // The level in play will cost one.
  const bool noneAtStake = GlobalSaveData::IsGameplayFinished || Health().IsGameplayStartedWithUnlimitedHealth;
  // RemainingTime() already covers one life. With 3 of 5 lives, one more cooldown follows it, or
  // two if the level in play may still cost a life.
  const std::int64_t missing = Health().MaxAmount() - Health().Amount() - (noneAtStake ? 1 : 0);
  return RemainingTime() + static_cast<float>(missing) * static_cast<float>(Cooldown());
}

bool PlayerHealthManager::HasRewardedRefill() {
  const int perDay = Config::PlayerHealthDailyRVRefillCount;
  // -1 means no limit; with 0 there is no rewarded refill at all.
  return perDay == -1 || perDay > PlayerHealthSaveData::UsedDailyRewardedRefillCount;
}

// Gains and losses

void PlayerHealthManager::UseHealthInGame(const DiffInfo& why) {
  // A level begun with unlimited lives costs nothing, even if they ran out during play.
  if (!IsPlayerHealthEnabled() || Health().IsGameplayStartedWithUnlimitedHealth || IsPlayerUnlimitedHealth())
    return;
  Dispatch<ConsumableConsumed>(Lives(1), why);
}

bool PlayerHealthManager::RenewPlayerHealth(int amount, const DiffInfo& why) {
  // If nothing could be added, the countdown and the daily count stay as they are, so a refill
  // that brought nothing isn't used up.
  if (Health().Add(amount, why) < 1) return false;
  // Moves on by whole cooldowns and not to the present, so time already waited isn't lost: two
  // lives earned after 4000 seconds at 1800 each leave 400 seconds towards the next. With full
  // lives there is nothing to carry over.
  BeginCountdown(IsPlayerMaxHealth()
                     ? TimeManager::GetSystemTime()
                     : Health().PlayerHealthLastGained + TimeSpan::Seconds(double(amount) * double(Cooldown())));
  if (why.diffReason == DiffReason::more_health && why.diffReasonAction == DiffReasonAction::refill_health_rv)
    PlayerHealthSaveData::AddDailyRewardedRefillCount();
  StartTimer();
  Dispatch<ConsumableEarnedGiven>(Lives(1), why);
  return true;
}

int PlayerHealthManager::RefillPlayerHealth(const DiffInfo& why) {
  // Asks for the whole maximum whatever is left and reports what Add says was added. Without a
  // maximum nothing is added, but the signal still goes out with a count of 0.
  const std::int64_t added = IsMaximumSet() ? Health().Add(Health().MaxAmount(), why) : 0;
  Dispatch<ConsumableEarnedGiven>(Lives(added), why);
  StartTimer();
  return static_cast<int>(added);
}

bool PlayerHealthManager::OnRequestInfinitePlayerHealth(int minutes, const DiffInfo& why) {
  return Health().AddInfiniteMinutes(minutes, why);
}

std::optional<bool> PlayerHealthManager::TryGive(const RewardData& reward, const DiffInfo& why) {
  // Empty means that the reward isn't handled here, while false means that giving it was tried and
  // failed.
  if (!reward.Is(ConsumableItemType::Health) || !IsOfUse(reward)) return {};
  return reward.IsInfinite() ? OnRequestInfinitePlayerHealth(reward.amount, why)
                             : RenewPlayerHealth(reward.amount, why);
}

// The clock

void PlayerHealthManager::OnCreate() { Listen<PremiumStatusChanged>(&PlayerHealthManager::OnPremiumStatusChanged); }

void PlayerHealthManager::OnRemoteConfigLoaded() {
  // Only for a player without a maximum; later starts must not refill the lives or undo the
  // maximum of a premium player.
  if (!IsPlayerHealthEnabled() || IsMaximumSet()) return;
  const int maximum = Config::MaxPlayerHealth < 1 ? PlainMaxHealth : Config::MaxPlayerHealth;
  Health().SetMaxHealthAndRefill(maximum, {DiffReason::health, DiffReasonAction::init_health, {}, {}});
}

void PlayerHealthManager::Initialize() {
  Listen<Midnight>(&PlayerHealthManager::OnMidnight);
  if (PlayerHealthSaveData::LastRewardedRefillDate != TimeManager::GetSystemTime().Date())
    PlayerHealthSaveData::ResetDailyRewardedRefillCount();
  StartTimer();
}

void PlayerHealthManager::OnMidnight() {
  PlayerHealthSaveData::ResetDailyRewardedRefillCount();
  StartTimer();
}

void PlayerHealthManager::OnPremiumStatusChanged(bool isPremium) {
  if (!IsPlayerHealthEnabled()) return;
  const DiffInfo why{DiffReason::seat_pass, DiffReasonAction::seat_pass_premium, {}, {}};
  // Going from 5 to 8 also brings the 3 new lives; if the maximum is already 8, the difference is
  // 0 and repeated news adds none. Losing premium cuts the lives to the plain maximum.
  if (isPremium)
    Health().SetMaxHealthAndAddHealth(
        PremiumMaxHealth, static_cast<int>(std::max<std::int64_t>(0, PremiumMaxHealth - Health().MaxAmount())),
        why);
  else
    Health().SetMaxHealthAndClamp(PlainMaxHealth, why);
  Dispatch<ConsumableEarnedGiven>(Lives(0), why);
}

// The new number retires the loop before it, so restarting is allowed at any time and two loops
// don't go on side by side.
void PlayerHealthManager::StartTimer() { StartTask(HealthTimer(++timerNumber)); }

Engine::Task<> PlayerHealthManager::HealthTimer(int number) {
  bool wasUnlimited = IsPlayerUnlimitedHealth();
  // An outdated loop notices this only after its current wait, and then ends without another tick.
  while (number == timerNumber) {
    Dispatch<PlayerHealthTimerTick>(RemainingTime(), UnlimitedRemainingTime());
    float wait = 1;
    if (IsPlayerUnlimitedHealth()) {
      wasUnlimited = true;
      wait = UnlimitedRemainingTime();
    } else {
      // The exchange clears the flag, so the end of an unlimited span is announced once and not on
      // each pass.
      if (std::exchange(wasUnlimited, false)) Dispatch<UnlimitedHealthTimedOut>();
      if (IsPlayerMaxHealth()) {
        // While the lives are full, the countdown keeps starting over. The first life lost then
        // takes a full cooldown to return, instead of coming back at once for time spent at the
        // maximum.
        BeginCountdown(TimeManager::GetSystemTime());
      } else {
        GiveEarned();
        // Read after GiveEarned, which may have moved the last gain.
        wait = static_cast<float>(Cooldown() - WholeSecondsSinceLastGained());
      }
    }
    // The pauses shrink towards the end: 1 second while more than 1 is left, then 0.5, then 0.1
    // from half a second down, and finally every frame, so the change shows promptly.
    if (wait <= 0.1f)
      co_await Engine::EndOfFrame();
    else
      co_await Engine::UnscaledSeconds(wait <= 0.5f ? 0.1f : wait <= 1 ? 0.5f : 1);
  }
}

void PlayerHealthManager::GiveEarned() {
  if (!IsMaximumSet()) return;
  const std::int64_t room = Health().MaxAmount() - std::max<std::int64_t>(0, Health().Amount());
  // Time away is paid out in one go but only up to the maximum: 4000 seconds at 1800 each are
  // worth 2 lives, and with 4 of 5 just 1 is given.
  const std::int64_t earned = std::min(WholeSecondsSinceLastGained() / Cooldown(), room);
  if (earned < 1) return;
  // Adds nothing itself: the lives are announced, and the second signal follows only if the answer
  // says that they were given. Until the last gain moves on, the next pass finds the same lives
  // due again.
  Dispatch<ConsumableEarned>(Lives(earned), Renewed, [earned](bool given) {
    if (given) Dispatch<ConsumableEarnedGiven>(Lives(earned), Renewed);
  });
}

}  // namespace Game
