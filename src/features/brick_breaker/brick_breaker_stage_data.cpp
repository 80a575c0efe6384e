/*
 * Reads a stage from the assets by its id and drops what the field can't hold. Load gives nothing
 * for a bad id, a missing or unreadable file, or a stage left without enemies.
 */
#include "features/brick_breaker/brick_breaker_stage_data.h"

#include <algorithm>

#include "app/nullable_json_parser.h"
#include "engine/data/assets.h"
#include "engine/data/register.h"

namespace Game {

RECORD(BrickBreakerEnemyItemData)
RECORD(BrickBreakerStageData)

std::optional<BrickBreakerStageData> BrickBreakerStageData::Load(const std::string& stageId) {
  // No dot or slash passes, so an id can't lead out of the bricks folder. The letter is unsigned
  // because isalnum isn't defined for negative values.
  const auto isPlain = [](unsigned char letter) { return std::isalnum(letter) || letter == '_' || letter == '-'; };
  if (stageId.empty() || !std::all_of(stageId.begin(), stageId.end(), isPlain)) return {};
  const auto text = Engine::ReadAsset("bricks/" + stageId + ".json");
  if (!text) return {};
  auto stage = NullableJsonParser<BrickBreakerStageData>::Parse(*text);
  if (stage) stage = stage->Cleaned();
  // Asked after cleaning, which may have removed the last enemy.
  if (!stage || stage->enemies.empty()) return {};
  return stage;
}

BrickBreakerStageData BrickBreakerStageData::Cleaned() const {
  BrickBreakerStageData clean = *this;
  clean.width = std::clamp(width, 1, Columns);
  clean.height = std::clamp(height, 1, Rows);
  std::erase_if(clean.enemies, [](const BrickBreakerEnemyItemData& enemy) {
    // Cells count from 0, so with six columns an x of 5 stays and 6 goes.
    return enemy.x < 0 || enemy.x >= Columns || enemy.y < 0 || enemy.y >= Rows || enemy.maxHealth < 1 ||
           enemy.type < BrickBreakerEnemyItemType::Box || enemy.type > BrickBreakerEnemyItemType::ExtraBall;
  });
  return clean;
}

}  // namespace Game
