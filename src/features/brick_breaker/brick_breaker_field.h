#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "features/brick_breaker/brick_breaker_ball.h"
#include "features/brick_breaker/brick_breaker_stage_data.h"

namespace Game {

/// A stage while it is played: what lies in the sand, the balls that fly, and what they do to each other, in steps
/// of 0.02 s. It knows nothing of how that looks, and the same throws always end the same.
///
/// So a copy can play on alone, in no time: `Settled` says how a throw ends before anybody has seen it.
class BrickBreakerField {
 public:
  /// Something in the sand. It keeps its number and its place in `Enemies` when it is gone.
  struct Enemy {
    /// With what is left of its health.
    BrickBreakerEnemyItemData data;
    /// Its middle, and half its size for the balls.
    Engine::Vec2 place, half;
    /// When its last animation ends; 0 while it lives.
    int goneAt = 0;
    /// Of the boss: it shakes or calls now, and how often it has called.
    bool isBusy = false;
    int calls = 0;
    /// Of a crab that walks.
    float home = 0;
    int steps = 0;

    bool IsAlive() const { return data.remainingHealth > 0; }
    /// A barrel of the same group beside that one: it bursts with it.
    bool IsTiedTo(const BrickBreakerEnemyItemData& barrel) const;
    Engine::Rect Box() const { return {place.x - half.x, place.y - half.y, half.x * 2, half.y * 2}; }
  };

  /// What a screen shows. `id` is the number of a ball or of an enemy.
  enum class Event {
    BallLaunched,
    BallGone,
    AllBallsStopped,
    EnemyHit,
    EnemyDied,
    EnemyHealed,
    EnemySummoned,
    BossCalls,
    ThrowAmountUpdated
  };
  struct Happening {
    Event event;
    int id = 0;
  };

  /// `stage` is what is left of `original`, from which the boss calls its crabs back.
  BrickBreakerField(const BrickBreakerStageData& stage, const BrickBreakerStageData& original,
                    int cannonThrowAmount);

  void Throw(float degrees);
  void Step();
  std::vector<Happening> TakeHappenings() { return std::exchange(happenings, {}); }

  const std::vector<Enemy>& Enemies() const { return enemies; }
  const Enemy& EnemyAt(int id) const { return enemies[static_cast<std::size_t>(id)]; }
  const std::vector<BrickBreakerBall>& Balls() const { return balls; }
  /// Balls of the next throw.
  int ThrowAmount() const { return throwAmount; }
  /// The same with those that were collected but still fly to the others.
  int CannonThrowAmount() const { return cannonThrowAmount; }
  /// Balls wait in the barrel.
  bool IsThrowing() const { return waiting > 0; }
  bool IsAnyBallInMotion() const { return !balls.empty() || IsThrowing(); }
  bool IsCleared() const;
  /// Cleared, nothing moves any more, and everything has been seen to go.
  bool IsOver() const;

  /// What is left, as it is saved.
  BrickBreakerStageData Stage() const;
  /// How it is when all balls have left.
  BrickBreakerField Settled() const;
  /// For trying out: everything that lives goes.
  void KillAll();

  /// The way of a ball: until it first meets something, and a bit beyond.
  struct Path {
    std::vector<Engine::Vec2> first, second;
    bool hasTarget = false;
  };
  Path Foresee(float degrees) const;

  /// The middle of a cell.
  Engine::Vec2 PlaceOfCell(int x, int y) const;
  static Engine::Vec2 Muzzle(float degrees);

 private:
  enum class Due { Burst, ShakingOver, CallingOver, BallCounts };
  struct Deed {
    int at;
    Due what;
    int id;
  };
  struct Contact {
    std::size_t ball;
    int collidable;
    float distance;
    Engine::Vec2 normal;
  };

  Enemy MakeEnemy(const BrickBreakerEnemyItemData& data, int health) const;
  void RunDeeds();
  void Run(const Deed& deed);
  void LaunchBalls();
  void MoveCrabs();
  void FindContacts();
  void HandOutContacts();
  void MoveBalls();
  /// All that a ball meets in its next step: `found(collidable, direction, meeting)`.
  template <class F>
  void Meet(const BrickBreakerBall& ball, const F& found) const;

  /// False when there was nothing left to hit.
  bool Hit(int id);
  void Kill(int id);
  void BurstNeighbours(int id, int at);
  void EndShaking(int id, int at);
  void SummonMinions(int call);
  void Tell(Event event, int id = 0) { happenings.push_back({event, id}); }

  BrickBreakerStageData original;
  std::vector<Enemy> enemies;
  std::vector<BrickBreakerBall> balls;
  std::vector<Deed> deeds;
  std::vector<Contact> contacts;
  std::vector<Happening> happenings;
  /// In hundredths of a second.
  int now = 0, nextLaunch = 0;
  int cannonThrowAmount = 1, throwAmount = 1, waiting = 0, launched = 0;
  float angle = 0;
};

}  // namespace Game
