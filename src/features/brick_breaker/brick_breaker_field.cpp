/*
 * Simulates a stage in fixed steps: enemies stand on a grid, balls bounce off them and off two
 * side walls, and delayed effects wait as deeds until their time comes. Throw starts a throw, and
 * Step then advances the clock, runs what is due, launches balls, moves crabs, and finds, hands
 * out and applies contacts. Enemies are addressed by their index, so dead ones stay in the list
 * and summoned ones go to its end. What happens is queued as happenings for the caller to take.
 * Settled runs a copy to its end, and Foresee traces a ball without hitting anything.
 */
#include "features/brick_breaker/brick_breaker_field.h"

#include <algorithm>
#include <cmath>

namespace Game {

using Engine::Rect;
using Engine::Vec2;
using Type = BrickBreakerEnemyItemType;

namespace {

constexpr float CellSize = 1.9f, WallX = 5.9f, CannonHeight = 6.6f, BarrelLength = 1.7f;
constexpr Vec2 FirstCell{-4.75f, -1.7f};
// Walls share one number range with enemies, whose numbers are their indices, so an index must
// stay below 1000 to be told from a wall.
constexpr int LeftWall = 1000, RightWall = 1001;

// Times count in hundredths of a second.
constexpr int StepTime = 2, BetweenBalls = 20, NeighbourDieDelay = 5, BallFlight = 150;
// As long as the boss's clips.
constexpr int Shaking = 36, Calling = 130;
constexpr int Damage = 10;
/// Nobody waits for a ball that never comes down.
constexpr int MostSteps = 6000;

struct Kind {
  /// What the balls bounce off, smaller than what is drawn.
  Vec2 half;
  int columns = 1, rows = 1;
  /// As long as its clip "Die".
  int dying = 70;
};

// The type's number is the index into the table, so the rows must keep the order of the enum, and
// a new type needs its row here.
const Kind& KindOf(Type type) {
  static constexpr Kind kinds[] = {
      {},
      {{0.86f, 0.86f}},
      {{0.84f, 0.82f}},
      {{0.8f, 0.82f}},
      {{0.78f, 0.78f}},
      {{0.78f, 0.84f}},
      {{0.8f, 0.62f}},
      {{0.68f, 0.76f}},
      {{1.82f, 0.8f}, 2, 1},
      {{0.84f, 1.82f}, 1, 2},
      {{1.74f, 1.76f}, 2, 2, 140},
      {{0.8f, 0.82f}},
      {{0.56f, 0.56f}, 1, 1, 170},
  };
  return kinds[static_cast<int>(type)];
}

// Two units thick, with the inner face at WallX: the left one spans -7.9 to -5.9, the right one
// 5.9 to 7.9. Both reach 4 units past the top and the bottom.
Rect WallBox(int wall) {
  const float height = BrickBreakerBall::Top - BrickBreakerBall::Bottom + 8;
  return {wall == LeftWall ? -WallX - 2 : WallX, BrickBreakerBall::Bottom - 4, 2, height};
}

}  // namespace

// What stands where

bool BrickBreakerField::Enemy::IsTiedTo(const BrickBreakerEnemyItemData& barrel) const {
  // The distance is counted in cells along both axes, so 1 means directly beside, above or below.
  // A diagonal neighbour gives 2 and is not tied.
  return IsAlive() && data.type == Type::Connected && data.connectGroup == barrel.connectGroup &&
         std::abs(data.x - barrel.x) + std::abs(data.y - barrel.y) == 1;
}

BrickBreakerField::BrickBreakerField(const BrickBreakerStageData& stage, const BrickBreakerStageData& original,
                                     int cannonThrowAmount)
    : original(original), cannonThrowAmount(cannonThrowAmount), throwAmount(cannonThrowAmount) {
  // Stage leaves out the dead, so an enemy listed without remaining health is an untouched one and
  // starts with its full health.
  for (const BrickBreakerEnemyItemData& data : stage.enemies)
    enemies.push_back(MakeEnemy(data, data.remainingHealth > 0 ? data.remainingHealth : data.maxHealth));
}

// Centres a stage that is smaller than the full grid: one that is two columns narrower moves by
// one cell, 1.9 units, to the right. Rows count downwards, hence the minus for y.
Vec2 BrickBreakerField::PlaceOfCell(int x, int y) const {
  const auto cells = [](int at, int size, int most) {
    return static_cast<float>(at) + static_cast<float>(most - size) / 2;
  };
  return {FirstCell.x + CellSize * cells(x, original.width, BrickBreakerStageData::Columns),
          FirstCell.y - CellSize * cells(y, original.height, BrickBreakerStageData::Rows)};
}

BrickBreakerField::Enemy BrickBreakerField::MakeEnemy(const BrickBreakerEnemyItemData& data, int health) const {
  const Kind& kind = KindOf(data.type);
  Enemy enemy;
  enemy.data = data;
  enemy.data.remainingHealth = health;
  enemy.half = kind.half;
  // The data names the top left cell of a large enemy. One of 2 by 2 cells has its middle 0.95
  // further right and 0.95 lower.
  enemy.place = PlaceOfCell(data.x, data.y) +
                Vec2(static_cast<float>(kind.columns - 1), static_cast<float>(1 - kind.rows)) * (CellSize / 2);
  enemy.home = enemy.place.x;
  // A boss that is met again has called already.
  if (data.type == Type::Boss)
    enemy.calls = health * 10 <= data.maxHealth * 4 ? 2 : health * 10 <= data.maxHealth * 7 ? 1 : 0;
  return enemy;
}

// Takes size and the like from the original and replaces the enemies with those alive, at their
// present health. How far a crab has walked is not kept, so it starts from its home when the stage
// is loaded.
BrickBreakerStageData BrickBreakerField::Stage() const {
  BrickBreakerStageData left = original;
  left.enemies.clear();
  for (const Enemy& enemy : enemies)
    if (enemy.IsAlive()) left.enemies.push_back(enemy.data);
  return left;
}

bool BrickBreakerField::IsCleared() const {
  return std::none_of(enemies.begin(), enemies.end(), [](const Enemy& enemy) { return enemy.IsAlive(); });
}

bool BrickBreakerField::IsOver() const {
  return IsCleared() && !IsAnyBallInMotion() &&
         std::all_of(enemies.begin(), enemies.end(), [this](const Enemy& enemy) { return enemy.goneAt <= now; });
}

BrickBreakerField BrickBreakerField::Settled() const {
  BrickBreakerField ahead = *this;
  // Deeds have to run out too, since a barrel may still burst after the last ball has left. The
  // limit of 6000 steps is 120 seconds of play.
  for (int step = 0; step < MostSteps && (ahead.IsAnyBallInMotion() || !ahead.deeds.empty()); ++step) {
    ahead.Step();
    // Nobody looks at the copy's happenings, and they would pile up over thousands of steps.
    ahead.happenings.clear();
  }
  return ahead;
}

// The cannon

Vec2 BrickBreakerField::Muzzle(float degrees) {
  return Vec2(0, CannonHeight) + BrickBreakerBall::Direction(degrees) * BarrelLength;
}

// The number of balls is fixed now, so one collected during this throw flies in the next. The
// first ball leaves at once, the others from Step.
void BrickBreakerField::Throw(float degrees) {
  angle = degrees;
  waiting = throwAmount;
  nextLaunch = now;
  LaunchBalls();
}

void BrickBreakerField::LaunchBalls() {
  if (waiting <= 0 || now < nextLaunch) return;
  BrickBreakerBall ball;
  ball.id = ++launched;
  ball.place = Muzzle(angle);
  ball.velocity = BrickBreakerBall::Direction(angle) * BrickBreakerBall::Speed;
  balls.push_back(ball);
  Tell(Event::BallLaunched, ball.id);
  // Counts on from the planned time: three balls of a throw at 100 leave at 100, 120 and 140.
  nextLaunch += BetweenBalls;
  --waiting;
}

// A step

void BrickBreakerField::Step() {
  now += StepTime;
  // Noted before anything changes, so that AllBallsStopped is told once, in the step in which the
  // last ball goes. Balls still waiting count as motion, so a gap between two launches does not
  // end the throw.
  const bool wasInMotion = IsAnyBallInMotion();
  RunDeeds();
  LaunchBalls();
  MoveCrabs();
  if (!wasInMotion) return;
  // Must come before FindContacts: contacts refer to balls by index, so the list may not change
  // again until MoveBalls is through.
  std::erase_if(balls, [this](const BrickBreakerBall& ball) {
    if (ball.IsOffScreen()) Tell(Event::BallGone, ball.id);
    return ball.IsOffScreen();
  });
  FindContacts();
  HandOutContacts();
  MoveBalls();
  if (!IsAnyBallInMotion()) Tell(Event::AllBallsStopped);
}

void BrickBreakerField::RunDeeds() {
  // What is done now may add more.
  for (std::size_t i = 0; i < deeds.size();) {
    // Copied, because the entry is erased before it runs and Run may add to the same list. The
    // index stays put, as the next deed has moved into this place.
    const Deed deed = deeds[i];
    if (deed.at > now) {
      ++i;
      continue;
    }
    deeds.erase(deeds.begin() + static_cast<std::ptrdiff_t>(i));
    Run(deed);
  }
}

void BrickBreakerField::Run(const Deed& deed) {
  switch (deed.what) {
    case Due::Burst:
      return BurstNeighbours(deed.id, deed.at);
    case Due::ShakingOver:
      return EndShaking(deed.id, deed.at);
    case Due::CallingOver:
      enemies[static_cast<std::size_t>(deed.id)].isBusy = false;
      return;
    case Due::BallCounts:
      ++throwAmount;
      return Tell(Event::ThrowAmountUpdated);
  }
}

void BrickBreakerField::MoveCrabs() {
  constexpr double Pi = 3.14159265358979;
  // The place is worked out from the step count and not added up, so no error gathers. A crab with
  // moveSize 2 has 3.8 units to go: it is at the far end after 3.8 seconds and home after 7.6. A
  // negative size walks to the left, and 0 is skipped because it would divide by zero.
  for (Enemy& enemy : enemies) {
    if (enemy.data.type != Type::Moving || enemy.data.moveSize == 0 || !enemy.IsAlive()) continue;
    const float way = static_cast<float>(enemy.data.moveSize) * CellSize;
    // One unit a second, slower towards the ends.
    const double turns = ++enemy.steps * static_cast<double>(BrickBreakerBall::StepSeconds) / std::abs(way);
    enemy.place.x = enemy.home + way * static_cast<float>(0.5 - 0.5 * std::cos(Pi * turns));
  }
}

template <class F>
void BrickBreakerField::Meet(const BrickBreakerBall& ball, const F& found) const {
  const Vec2 direction = Normalised(ball.velocity), way = ball.velocity * BrickBreakerBall::StepSeconds;
  const float length = way.x * direction.x + way.y * direction.y;
  const auto look = [&](int collidable, const Rect& box) {
    // What the ball touched in its last step is passed over, or it would hit the same thing again
    // before it has got away from it.
    if (ball.HasCollidedWith(collidable)) return;
    const auto met = SweepBall(ball.place, direction, length, box);
    if (!met) return;
    const bool isWall = collidable >= LeftWall;
    found(collidable, direction, isWall ? *met : WithRoundBack(*met, ball.place + direction * met->way, box));
  };
  for (const int wall : {LeftWall, RightWall}) look(wall, WallBox(wall));
  for (std::size_t id = 0; id < enemies.size(); ++id)
    if (enemies[id].IsAlive()) look(static_cast<int>(id), enemies[id].Box());
}

void BrickBreakerField::FindContacts() {
  contacts.clear();
  for (std::size_t i = 0; i < balls.size(); ++i)
    Meet(balls[i], [&](int collidable, Vec2 direction, const BrickBreakerMeeting& met) {
      // From the ball's middle to the point of touch: forward to where it meets the thing, then
      // one radius against the normal.
      const Vec2 touch = direction * met.way - met.normal * BrickBreakerBall::Radius;
      contacts.push_back({i, collidable, std::sqrt(touch.x * touch.x + touch.y * touch.y), met.normal});
    });
  // Forgotten only after Meet has asked for them; MoveBalls then enters the new ones.
  for (BrickBreakerBall& ball : balls) ball.collidables.fill(-1);
}

void BrickBreakerField::HandOutContacts() {
  // The nearest first, whichever ball it is: the last hit that something can take belongs to that one, and the
  // others fly through.
  std::stable_sort(contacts.begin(), contacts.end(),
                   [](const Contact& one, const Contact& other) { return one.distance < other.distance; });
  // Hit does its damage while the list is being filtered, in sorted order. If two balls reach an
  // enemy with 10 health at 0.1 and 0.3, the first kills it, and the second finds it dead and
  // loses its contact. Walls are kept without a hit.
  std::erase_if(contacts, [this](const Contact& contact) {
    return contact.collidable < LeftWall && !Hit(contact.collidable);
  });
}

void BrickBreakerField::MoveBalls() {
  for (std::size_t i = 0; i < balls.size(); ++i) {
    BrickBreakerBall& ball = balls[i];
    std::size_t count = 0;
    Vec2 sum, only;
    for (const Contact& contact : contacts) {
      // Contacts are still sorted by distance, so when there are too many the nearest ones decide
      // the bounce.
      if (contact.ball != i || count == BrickBreakerBall::MostContacts) continue;
      ball.collidables[count++] = contact.collidable;
      only = contact.normal;
      // The 0.1 keeps a touch at distance 0 from dividing by zero. Distances of 0.1 and 0.4 weigh
      // 5 and 2.
      sum += contact.normal / (contact.distance + 0.1f);
    }
    // Between several things it goes by all of them, the nearer the more.
    if (count > 0) ball.Bounce(count == 1 ? only : Normalised(sum));
    ball.Move();
  }
}

// What hits do

bool BrickBreakerField::Hit(int id) {
  Enemy& enemy = enemies[static_cast<std::size_t>(id)];
  if (!enemy.IsAlive()) return false;
  // An enemy with 25 health takes three hits, while an extra ball goes at the first, whatever its
  // health.
  if (enemy.data.type != Type::ExtraBall) enemy.data.remainingHealth -= Damage;
  if (enemy.data.type == Type::ExtraBall || enemy.data.remainingHealth <= 0) {
    Kill(id);
    return true;
  }
  Tell(Event::EnemyHit, id);
  // A boss that already shakes or calls loses health all the same, but starts no second shaking.
  if (enemy.data.type == Type::Boss && !std::exchange(enemy.isBusy, true))
    deeds.push_back({now + Shaking, Due::ShakingOver, id});
  return true;
}

void BrickBreakerField::Kill(int id) {
  Enemy& enemy = enemies[static_cast<std::size_t>(id)];
  // Set before anything else, so that KillAll and bursting neighbours find this one dead and do
  // not kill it twice.
  enemy.data.remainingHealth = 0;
  enemy.goneAt = now + KindOf(enemy.data.type).dying;
  Tell(Event::EnemyDied, id);
  switch (enemy.data.type) {
    case Type::Connected:
      return deeds.push_back({now + NeighbourDieDelay, Due::Burst, id});
    case Type::ExtraBall:
      // Counted at once, since this is the number that gets saved; throwAmount follows 1.5 seconds
      // later, when the ball has flown over.
      ++cannonThrowAmount;
      return deeds.push_back({now + BallFlight, Due::BallCounts, id});
    case Type::Boss:
      return KillAll();
    default:
      return;
  }
}

// Asks again before each kill, because killing a boss comes back here and clears the rest. Extra
// balls that go this way are collected as usual.
void BrickBreakerField::KillAll() {
  for (std::size_t id = 0; id < enemies.size(); ++id)
    if (enemies[id].IsAlive()) Kill(static_cast<int>(id));
}

void BrickBreakerField::BurstNeighbours(int id, int at) {
  const BrickBreakerEnemyItemData barrel = EnemyAt(id).data;
  for (std::size_t other = 0; other < enemies.size(); ++other) {
    if (!enemies[other].IsTiedTo(barrel)) continue;
    Kill(static_cast<int>(other));
    // From ring to ring by the clock, not by the steps.
    deeds.back().at = at + NeighbourDieDelay;
  }
}

void BrickBreakerField::EndShaking(int id, int at) {
  Enemy& boss = enemies[static_cast<std::size_t>(id)];
  boss.isBusy = false;
  // The first call comes at 70 percent of full health, the second at 40: with 100 health, at 70
  // and at 40. Health is compared in whole numbers, times ten, so nothing is rounded.
  const int share = boss.calls == 0 ? 7 : 4;
  if (!boss.IsAlive() || boss.calls > 1 || boss.data.remainingHealth * 10 > boss.data.maxHealth * share) return;
  boss.isBusy = true;
  const int call = ++boss.calls;
  deeds.push_back({at + Calling, Due::CallingOver, id});
  Tell(Event::BossCalls, id);
  // Has to stay last: it may add enemies, and when the list grows the reference to the boss is no
  // longer valid.
  SummonMinions(call);
}

void BrickBreakerField::SummonMinions(int call) {
  // The health set for this call, or the full health where none is set.
  const auto strength = [call](const BrickBreakerEnemyItemData& minion) {
    const int health = call == 1 ? minion.resurrectHealth : minion.resurrect2Health;
    return health > 0 ? health : minion.maxHealth;
  };
  // Minions that still live are healed on the spot and keep their number.
  for (std::size_t id = 0; id < enemies.size(); ++id) {
    BrickBreakerEnemyItemData& data = enemies[id].data;
    if (data.type != Type::BossMinion || !enemies[id].IsAlive()) continue;
    data.remainingHealth = data.maxHealth = strength(data);
    Tell(Event::EnemyHealed, static_cast<int>(id));
  }
  for (const BrickBreakerEnemyItemData& minion : original.enemies) {
    // A cell is also taken while its last enemy is still dying, so a minion killed just before the
    // call is not brought back by it.
    const auto isThere = [&](const Enemy& enemy) {
      return enemy.data.x == minion.x && enemy.data.y == minion.y && (enemy.IsAlive() || enemy.goneAt > now);
    };
    if (minion.type != Type::BossMinion || std::any_of(enemies.begin(), enemies.end(), isThere)) continue;
    Enemy summoned = MakeEnemy(minion, strength(minion));
    summoned.data.maxHealth = summoned.data.remainingHealth;
    enemies.push_back(summoned);
    Tell(Event::EnemySummoned, static_cast<int>(enemies.size()) - 1);
  }
}

// Aiming

BrickBreakerField::Path BrickBreakerField::Foresee(float degrees) const {
  constexpr float MostAfterBounce = 6;
  constexpr int MostPathSteps = 500;
  Path path;
  BrickBreakerBall ball;
  ball.place = Muzzle(degrees);
  ball.velocity = BrickBreakerBall::Direction(degrees) * BrickBreakerBall::Speed;
  path.first.push_back(ball.place);
  float travelled = 0;
  for (int step = 0; step < MostPathSteps && !ball.IsOffScreen() && travelled <= MostAfterBounce; ++step) {
    std::optional<BrickBreakerMeeting> first;
    int collidable = -1;
    Meet(ball, [&](int id, Vec2, const BrickBreakerMeeting& met) {
      // On a tie the earlier one stays, and Meet reports walls before enemies.
      if (first && first->way <= met.way) return;
      first = met;
      collidable = id;
    });
    // Holds the one thing just met, or -1, so that the ball does not meet it again right after the
    // bounce.
    ball.collidables[0] = collidable;
    if (first) {
      ball.place += Normalised(ball.velocity) * first->way;
      path.second.push_back(ball.place);
      // A second meeting ends the path at the point of contact.
      if (path.hasTarget) break;
      path.first.push_back(ball.place);
      path.hasTarget = true;
      ball.Bounce(first->normal);
    }
    const Vec2 before = ball.place;
    ball.Move();
    (path.hasTarget ? path.second : path.first).push_back(ball.place);
    if (path.hasTarget) travelled += (ball.place - before).Length();
  }
  return path;
}

}  // namespace Game
