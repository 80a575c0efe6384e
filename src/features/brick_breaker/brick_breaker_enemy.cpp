/*
 * Shows what the field has decided about the things in the sand: wear, health, hits, spawning and
 * the end. Initialize places an item, gives it a health bar and starts a routine of idle clips;
 * TookHit and Die then play the answers. Other clips stop that routine first, and their completion
 * starts it again unless the item is dying. Barrels, the boss and collected balls add their own
 * endings to the common one.
 */
#include "features/brick_breaker/brick_breaker_enemy.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/trail_renderer.h"
#include "engine/motion/delayed_call.h"

namespace Game {

COMPONENT(BrickBreakerEnemyHealthBarController)
COMPONENT(BrickBreakerEnemyItemBase)
COMPONENT(BrickBreakerConnectedEnemy)
COMPONENT(BrickBreakerBossEnemy)
COMPONENT(BrickBreakerCollectibleBall)

using Engine::Ease;
using Engine::Random;
using Engine::Vec2;
using Type = BrickBreakerEnemyItemType;

namespace {

struct Sounds {
  AudioEnum hit = AudioEnum::None, die = AudioEnum::BB_EnemyDie;
};

Sounds SoundsOf(Type type) {
  // Indexed by the value of the type, so the rows must keep the order of the enum. A row with one
  // sound keeps the default for dying.
  static constexpr Sounds sounds[] = {
      {AudioEnum::None, AudioEnum::None},
      {AudioEnum::BB_Box_Hit},
      {AudioEnum::None, AudioEnum::None},
      {AudioEnum::BB_Tangled_Hit},
      {AudioEnum::BB_Starfish_Hit},
      {AudioEnum::BB_Boot_Hit},
      {AudioEnum::BB_Moving_Hit},
      {AudioEnum::BB_Connected_Hit, AudioEnum::BB_TntDie},
      {AudioEnum::BB_Horizontal_Hit},
      {AudioEnum::BB_Vertical_Hit},
      {AudioEnum::BB_Boss_Hit},
      {AudioEnum::BB_BossMinion_Hit},
      {AudioEnum::BB_ExtraBall_Hit, AudioEnum::BB_ExtraBall_Die},
  };
  return sounds[static_cast<int>(type)];
}

/// How worn it is: "", "Worn" or "Broken".
std::string_view WearOf(const BrickBreakerEnemyItemData& data) {
  // Multiplying avoids the rounding of a division. Of 10 health, 3 or less is broken (9 <= 10), 4
  // to 6 is worn (18 <= 20), and 7 or more shows no wear.
  if (data.remainingHealth * 3 <= data.maxHealth) return "Broken";
  return data.remainingHealth * 3 <= data.maxHealth * 2 ? "Worn" : "";
}

}  // namespace

// Health

void BrickBreakerEnemyHealthBarController::UpdateHealth(int current, int most) {
  // Taken once, before the first animation changes the scale; later it might be caught halfway.
  if (size == 0) size = Self().LocalScale().x;
  // Must be read before the next line changes it, since the bar grows in just when it comes into
  // view.
  const bool isHidden = !Self().IsActive();
  Self().SetActive(current < most);
  healthBarText->SetText(std::to_string(current));
  // `most` may be 0, which must not become a division by zero.
  healthBarFill->fillAmount = static_cast<float>(current) / static_cast<float>(std::max(most, 1));
  if (isHidden && current < most) Engine::ScaleTo(Self(), size, 0.1f).From(0).SetEase(Ease::Linear);
}

// Everything in the sand

void BrickBreakerEnemyItemBase::OnCreate() {
  if (!player) return;
  // PlayIdle waits for its own clips and goes on by itself, so the end of "Idle" is left out here.
  Listen(player->Completed, [this](const std::string& clip) {
    if (!isDying && clip != "Idle") Rest();
  });
}

void BrickBreakerEnemyItemBase::Initialize(const BrickBreakerField& field, int id) {
  const BrickBreakerField::Enemy& enemy = field.EnemyAt(id);
  const Vec2 cell = field.PlaceOfCell(enemy.data.x, enemy.data.y);
  Self().SetLocalPosition(cell);
  healthBar = healthBarTemplate.Build<BrickBreakerEnemyHealthBarController>(&Self(), false);
  // Its middle lies on the lower edge.
  healthBar->Self().SetLocalPosition({enemy.home - cell.x, enemy.place.y - cell.y - enemy.half.y, 0});
  // Needs the bar built above. The call is virtual, so a derived class must have its own data
  // ready by now.
  ShowHealth(enemy);
  // The first random wait of 1 to 5 seconds lets items that appear together move out of step;
  // later waits are 3 to 6.
  idle = StartRoutine(PlayIdle(1, 5));
}

void BrickBreakerEnemyItemBase::ShowHealth(const BrickBreakerField::Enemy& enemy) {
  if (player) player->SetSkin(WearOf(enemy.data));
  if (itemType != Type::ExtraBall) healthBar->UpdateHealth(enemy.data.remainingHealth, enemy.data.maxHealth);
}

Engine::Task<> BrickBreakerEnemyItemBase::PlayIdle(float least, float most) {
  // Without a player the routine ends at once.
  while (player) {
    co_await Engine::Seconds(Random::Shared().Range(least, most));
    co_await Engine::Seconds(player->Play("Idle"));
    least = 3;
    most = 6;
  }
}

void BrickBreakerEnemyItemBase::Rest() {
  idle.Stop();
  idle = StartRoutine(PlayIdle(3, 6));
}

void BrickBreakerEnemyItemBase::Bury() {
  idle.Stop();
  // TriggerSpawnAnimation is the counterpart and makes the same choice: an item without a player
  // is shrunk to nothing here and scaled back to 1 there.
  if (player)
    player->ShowFirst("SpawnR");
  else
    Self().SetLocalScale({0, 0, 1});
}

void BrickBreakerEnemyItemBase::TriggerSpawnAnimation() {
  idle.Stop();
  if (player)
    player->Play("SpawnR");
  else
    Engine::ScaleTo(Self(), 1, 0.35f).SetEase(Ease::OutBack);
}

void BrickBreakerEnemyItemBase::Resurrect() {
  idle.Stop();
  // Unlike the wave's entrance, this has no way round a missing player, so items that the boss
  // calls back need one.
  player->Play("Spawn");
}

void BrickBreakerEnemyItemBase::ShowSummoning() {
  idle.Stop();
  player->Play("BossSpawn");
}

void BrickBreakerEnemyItemBase::TookHit(const BrickBreakerField::Enemy& enemy) {
  HapticHelper::Play(HapticType::LightImpact);
  PlaySound(SoundsOf(itemType).hit);
  PlayHit();
  if (hitPS) hitPS->Play();
  ShowHealth(enemy);
}

// This needs a player; barrels replace it with a punch of their picture. "Idle" may be cut short,
// any other running clip may not.
void BrickBreakerEnemyItemBase::PlayHit() {
  // A second hit doesn't begin it anew, and a call goes on.
  const bool isBusy = player->IsPlaying() && player->Current() != "Idle";
  if (isBusy) return;
  idle.Stop();
  player->Play("Damage");
}

void BrickBreakerEnemyItemBase::Die() {
  // Set before the clip starts, so that its completion doesn't lead back to idling.
  isDying = true;
  idle.Stop();
  HapticHelper::Play(HapticType::LightImpact);
  PlaySound(SoundsOf(itemType).die);
  healthBar->HideHealthBar();
  if (diePS) diePS->Play();
  if (trail) {
    // No new trail is laid, and what is there fades out within a quarter of a second.
    trail->emitting = false;
    Engine::Animate(*trail, trail->startColor.a, 0, 0.25f);
  }
  // The object stays until the clip is over. Without a player no removal is planned here, and the
  // derived class has to see to it.
  if (player) GoAfter(player->Play("Die"));
}

void BrickBreakerEnemyItemBase::GoAfter(float seconds) {
  Engine::CallLater(seconds, [this] { Self().Destroy(); }, {.owner = this});
}

// Barrels

void BrickBreakerConnectedEnemy::Initialize(const BrickBreakerField& field, int id) {
  const BrickBreakerEnemyItemData& data = field.EnemyAt(id).data;
  const int groups = static_cast<int>(barrelDieParticles.size());
  // Groups count from 1, and others are pulled into range: with four emitters, 0 becomes 1 and 7
  // becomes 4. At least one emitter is required, or the bounds would be the wrong way round.
  const int group = std::clamp(data.connectGroup, 1, groups);
  picture = "brick_connected_" + std::to_string(group);
  diePS = barrelDieParticles[static_cast<std::size_t>(group - 1)];
  // A rope shows when the cell next to it holds a barrel tied to this one. Rows count downwards,
  // so the one above is y - 1.
  const auto tie = [&](Engine::Object& rope, int x, int y) {
    const auto isNeighbour = [&](const BrickBreakerField::Enemy& other) {
      return other.IsTiedTo(data) && other.data.x == data.x + x && other.data.y == data.y + y;
    };
    rope.SetActive(std::any_of(field.Enemies().begin(), field.Enemies().end(), isNeighbour));
  };
  tie(*ropeLeft, -1, 0);
  tie(*ropeRight, 1, 0);
  tie(*ropeTop, 0, -1);
  tie(*ropeBottom, 0, 1);
  // Comes last because it calls ShowHealth, which needs `picture`.
  BrickBreakerEnemyItemBase::Initialize(field, id);
}

void BrickBreakerConnectedEnemy::ShowHealth(const BrickBreakerField::Enemy& enemy) {
  BrickBreakerEnemyItemBase::ShowHealth(enemy);
  const std::string_view wear = WearOf(enemy.data);
  // Each group thus needs three sprites, such as brick_connected_2, brick_connected_2_worn and
  // brick_connected_2_broken.
  barrel->sprite = Engine::FindSprite(picture + (wear == "Broken" ? "_broken" : wear == "Worn" ? "_worn" : ""));
}

void BrickBreakerConnectedEnemy::PlayHit() {
  // Brought to its end first, so that quick hits don't start from a half-punched scale and add up.
  punch.Complete();
  punch = Engine::PunchScale(barrel->Self(), {0.08f, -0.08f, 0}, 0.15f, 1, 1);
}

void BrickBreakerConnectedEnemy::Die() {
  BrickBreakerEnemyItemBase::Die();
  // The parts are hidden one by one, because the object itself must stay active while the
  // particles play.
  for (Engine::Object* part :
       {&barrel->Self(), barrelShadow.Get(), ropeLeft.Get(), ropeRight.Get(), ropeTop.Get(), ropeBottom.Get()})
    part->SetActive(false);
  // The emitter chosen in Initialize sets how long the object remains.
  GoAfter(diePS->TotalTime());
}

// The boss

void BrickBreakerBossEnemy::Die() {
  BrickBreakerEnemyItemBase::Die();
  // Into the middle of the beach, where everybody sees it go.
  Engine::LocalMoveTo(Self(), {-0.95f, -5.5f, Engine::Same}, 0.2f).SetEase(Ease::OutSine);
  Engine::CallLater(player->Length("Die"), [] { PlaySound(AudioEnum::BB_EventWin); }, {.owner = this});
}

// Balls that are collected

void BrickBreakerCollectibleBall::Die() {
  BrickBreakerEnemyItemBase::Die();
  Engine::Object& ball = collectibleVisuals->Self();
  collectibleVisuals->SetSortingLayer("Effects");
  // `targetPosition` must be set before this. If the ball is already there, `way` is 0, 0 and the
  // swing to the side falls away.
  const Vec2 start = ball.Position(), way = Normalised(targetPosition - start);
  const float side = Random::Shared().Unit() < 0.5 ? -3.0f : 3.0f;
  // The middle of the way, 2 lower and 3 to either side. From (0, 0) to (0, 4) the middle (0, 2)
  // drops to (0, 0), and the control point becomes (3, 0) or (-3, 0).
  const Vec2 control = (start + targetPosition) / 2 + Vec2(0, -2) + Vec2(way.y, -way.x) * side;
  Engine::MoveAlong(ball, {Engine::Vec3(control), Engine::Vec3(targetPosition)}, 1.5f).SetEase(Ease::InOutSine);
  // Two full turns, in the same time as the flight.
  Engine::RotateTo(ball, -720, 1.5f);
}

}  // namespace Game
