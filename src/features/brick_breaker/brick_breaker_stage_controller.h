#pragma once

#include <map>

#include "engine/data/template.h"
#include "features/brick_breaker/brick_breaker_enemy.h"

namespace Game {

class BrickBreakerLevel;

/// Shows the field: lets its time run, and gives everything in it a figure.
class BrickBreakerStageController : public Engine::Component {
 public:
  /// Buried things come out when the wave has passed their row.
  void GenerateMap(BrickBreakerField field, bool isBuried);
  void OnWaveReflow(int row);
  void Halt();

  bool IsMapGenerated() const { return field.has_value(); }
  const BrickBreakerField& Field() const { return *field; }
  void Throw(float angle) { field->Throw(angle); }
  /// For trying out.
  void KillAll() { field->KillAll(); }

 private:
  using Event = BrickBreakerField::Event;

  void OnUpdate() override;
  void Tell(const BrickBreakerField::Happening& happening);
  void MakeEnemy(int id);
  void ShowBalls(float share);
  BrickBreakerEnemyItemBase* Figure(int id) const;
  BrickBreakerLevel& Level() const;

  /// By kind, from the first on.
  std::vector<Engine::Template> enemyTemplates;
  Engine::Template ballTemplate;

  std::optional<BrickBreakerField> field;
  /// Seconds that no step has covered yet.
  float debt = 0;
  std::vector<Engine::Ref<BrickBreakerEnemyItemBase>> figures;
  std::map<int, Engine::Ref<Engine::Object>> balls;
  BOOST_DESCRIBE_CLASS(BrickBreakerStageController, (), (), (), (enemyTemplates, ballTemplate))
};

}  // namespace Game
