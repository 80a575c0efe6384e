#pragma once

#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "features/cauldron/cauldron_event_data.h"
#include "features/cauldron/cauldron_row.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

/// All guesses of a stage, the newest at the bottom. The player pulls the older ones down to see them again.
class CauldronRowController : public Engine::Component {
 public:
  void Build(const CauldronStageData& stage);
  /// One more below the others; it is there when the task ends.
  Engine::Task<> AddRow(Engine::Ref<CauldronRow> after, const CauldronStageData& stage);
  /// The next stage's first row comes from below, and the others go.
  Engine::Task<> ReplaceRows(const CauldronStageData& stage);
  Engine::Task<> HideRows();

  CauldronRow& Row(int index) const { return *rows[static_cast<std::size_t>(index)]; }
  CauldronRow& LastRow() const { return *rows.back(); }
  CauldronRow::Form FormOf(int count) const;

  /// By so many pixels of a finger.
  void Drag(Engine::Vec2 pixels);
  void SetCanDrag(bool to) { canDrag = to; }
  bool IsLastRowInVisibleRange() const;
  Engine::Task<> ShowLastRow(float seconds);
  /// That row at the bottom, with room for one below it.
  Engine::Task<> ShowRow(int index);

 private:
  CauldronRow& MakeRow(const CauldronRowData& data, const CauldronStageData& stage, bool isJudged, float height);
  float RestHeight() const;
  float Pitch() const;
  void MoveTo(float height);
  Engine::Task<> ScrollTo(float height, float seconds);

  const CauldronVisualSettings* visualSettings = nullptr;
  Engine::Template rowTemplate;
  Engine::Ref<Engine::SpriteRenderer> backgroundRenderer;

  std::vector<Engine::Ref<CauldronRow>> rows;
  bool canDrag = true;
  Engine::Tween scrolling;
  BOOST_DESCRIBE_CLASS(CauldronRowController, (), (), (), (visualSettings, rowTemplate, backgroundRenderer))
};

}  // namespace Game
