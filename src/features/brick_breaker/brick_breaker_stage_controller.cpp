/*
 * Plays a stage's field and mirrors it on the scene. GenerateMap takes over the field and builds a
 * figure for each enemy, so an enemy's id is also its figure's index. OnUpdate then pays the
 * passed time off in fixed steps, places the balls, and hands what happened in the field to Tell,
 * which passes it on to figures, cannon, level or listeners. Halt throws the field and its objects
 * away; without a field an update does nothing.
 */
#include "features/brick_breaker/brick_breaker_stage_controller.h"

#include "engine/core/time.h"
#include "engine/data/register.h"
#include "features/brick_breaker/brick_breaker_level.h"
#include "features/brick_breaker/brick_breaker_signals.h"

namespace Game {

COMPONENT(BrickBreakerStageController)

using Engine::Vec2;

BrickBreakerLevel& BrickBreakerStageController::Level() const { return *Self().GetInParents<BrickBreakerLevel>(); }

// The map

void BrickBreakerStageController::GenerateMap(BrickBreakerField to, bool isBuried) {
  // Must come before the new field moves in, because it also resets the field.
  Halt();
  field = std::move(to);
  for (std::size_t id = 0; id < field->Enemies().size(); ++id) {
    MakeEnemy(static_cast<int>(id));
    if (isBuried) figures.back()->Bury();
  }
}

void BrickBreakerStageController::MakeEnemy(int id) {
  // Box is 1 but its template is at 0, so ExtraBall, 12, takes the twelfth one at index 11. None
  // would wrap to a huge index, which at() answers by throwing.
  const auto kind = static_cast<std::size_t>(field->EnemyAt(id).data.type) - 1;
  auto* figure = enemyTemplates.at(kind).Build<BrickBreakerEnemyItemBase>(&Self());
  if (auto* ball = dynamic_cast<BrickBreakerCollectibleBall*>(figure))
    ball->targetPosition = Level().BallCounterPlace();
  figure->Initialize(*field, id);
  // Figures are only appended, so enemies must be made in the order of their ids.
  figures.emplace_back(figure);
}

void BrickBreakerStageController::OnWaveReflow(int row) {
  if (!field) return;
  for (std::size_t id = 0; id < figures.size(); ++id)
    if (figures[id] && field->Enemies()[id].data.y == row) figures[id]->TriggerSpawnAnimation();
}

void BrickBreakerStageController::Halt() {
  // The member is emptied before the first figure is destroyed, so nothing set off by that finds a
  // half-cleared list.
  for (const auto& figure : std::exchange(figures, {}))
    if (figure) figure->Self().Destroy();
  for (const auto& [id, ball] : std::exchange(balls, {}))
    if (ball) ball->Destroy();
  field.reset();
  debt = 0;
}

// Its time

void BrickBreakerStageController::OnUpdate() {
  if (!field) return;
  debt += Engine::Time::Delta();
  // With 2.5 steps owed, two run and half a step stays for the next frame, so the field's pace
  // doesn't hang on the frame rate.
  for (; debt >= BrickBreakerBall::StepSeconds; debt -= BrickBreakerBall::StepSeconds) field->Step();
  ShowBalls(debt / BrickBreakerBall::StepSeconds);
  for (const BrickBreakerField::Happening& happening : field->TakeHappenings()) Tell(happening);
  for (std::size_t id = 0; id < figures.size(); ++id) {
    const BrickBreakerField::Enemy& enemy = field->Enemies()[id];
    if (enemy.data.moveSize == 0 || !figures[id] || !enemy.IsAlive()) continue;
    const Vec2 cell = field->PlaceOfCell(enemy.data.x, enemy.data.y);
    // The way walked from home is added to the cell's place: home 1 and place 1.5 show it half a
    // unit to the right.
    figures[id]->Self().SetLocalPosition({cell.x + enemy.place.x - enemy.home, cell.y, 0});
  }
  // Asked last, when the final hits and deaths have already reached their figures.
  if (field->IsOver()) Level().OnStageOver();
}

// The share is the part of a step still owed, from 0 up to 1. At 0.25 a ball is drawn three
// quarters of a step behind its place in the field.
void BrickBreakerStageController::ShowBalls(float share) {
  for (const BrickBreakerBall& ball : field->Balls()) {
    Engine::Ref<Engine::Object>& shown = balls[ball.id];
    if (!shown) shown = ballTemplate.Build(&Self());
    // Between two steps it goes on as it flies.
    shown->SetLocalPosition(ball.place + ball.velocity * (BrickBreakerBall::StepSeconds * (share - 1)));
    shown->SetRotation(shown->Rotation() - ball.velocity.x * 40 * Engine::Time::Delta());
  }
}

BrickBreakerEnemyItemBase* BrickBreakerStageController::Figure(int id) const {
  return figures[static_cast<std::size_t>(id)].Get();
}

void BrickBreakerStageController::Tell(const BrickBreakerField::Happening& happening) {
  const int id = happening.id;
  switch (happening.event) {
    case Event::BallLaunched:
      return Level().Cannon().PlayShot();
    case Event::BallGone:
      // A ball that came and went within one update was never shown, so there may be nothing to
      // extract.
      if (const auto ball = balls.extract(id); ball && ball.mapped()) ball.mapped()->Destroy();
      return;
    case Event::AllBallsStopped:
      return Level().OnAllBallsStopped();
    case Event::EnemyHit:
      if (auto* figure = Figure(id)) figure->TookHit(field->EnemyAt(id));
      return;
    case Event::EnemyHealed:
      if (auto* figure = Figure(id)) figure->ShowHealth(field->EnemyAt(id));
      return;
    case Event::EnemyDied:
      if (auto* figure = Figure(id)) figure->Die();
      return;
    case Event::EnemySummoned:
      MakeEnemy(id);
      return figures.back()->Resurrect();
    case Event::BossCalls:
      if (auto* figure = Figure(id)) figure->ShowSummoning();
      return;
    case Event::ThrowAmountUpdated:
      return Engine::Dispatch<BrickBreakerThrowAmountUpdated>(field->ThrowAmount());
  }
}

}  // namespace Game
