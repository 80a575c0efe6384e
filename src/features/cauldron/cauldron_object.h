#pragma once

#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"
#include "features/cauldron/cauldron_event_data.h"
#include "features/mini_games/mini_game_effects.h"

namespace Engine {
class ClipPlayer;
}

namespace Game {

/// One page: places for ingredients, and groups of prints from which each stage has another.
class CauldronPointSet : public Engine::Component {
 public:
  void ShowImmediate(int stage);
  /// Everything grows.
  Engine::Task<> Show(int stage);
  Engine::Task<> HideProps();
  /// With the ingredients that stand there.
  void HideSlots();
  void Hide();
  /// None when this page hasn't that place.
  Engine::Object* FindSlot(MiniGameObjectPosition position);

 private:
  struct Part {
    Engine::Ref<Engine::Object> object;
    float size;
  };
  /// Looks at what the template has below it, once; the first time that may be before it is ever seen.
  void Learn();
  /// The places, and the prints of this stage.
  std::vector<Part> PartsOf(int stage);
  static Engine::Task<> Grow(std::vector<Part> parts);

  std::vector<Part> slots;
  std::vector<std::vector<Part>> propSets;
  BOOST_DESCRIBE_CLASS(CauldronPointSet, (), (), (), ())
};

/// Rosa's book. The ingredients of a won row fly onto its pages, the finished page turns, and at the end it closes.
class CauldronObject : public Engine::Component {
 public:
  void StartLevel(const MiniGameStageMapping& mapping, int itemCount, int stage, bool isCompleted);
  /// Where an ingredient belongs, and whether that is on the right page.
  struct Place {
    Engine::Object* slot = nullptr;
    bool isRightPage = false;
  };
  Place PlaceOf(const std::string& item) const;

  /// All stand on their places: the page turns.
  Engine::Task<> PlayCorrectItemsArrivedAnimation(std::string finishedPage);
  Engine::Task<> AppearNewSlots(MiniGameStageMapping mapping, int itemCount, int stage);
  Engine::Task<> PlayLevelEndAnimation();

 protected:
  void OnCreate() override;

 private:
  void UsePages(const MiniGameStageMapping& to, int itemCount);

  /// For three ingredients and more.
  std::vector<Engine::Ref<CauldronPointSet>> leftPointSets;
  Engine::Ref<CauldronPointSet> rightPointsSet;
  Engine::Ref<MiniGamePropSet> eventCompletedPointSet;
  Engine::Ref<Engine::Object> staticCauldronRoot, pageRoot;
  Engine::Ref<Engine::ClipPlayer> pageSkeleton, completedSkeleton;
  Engine::Template wipeEffect;

  MiniGameStageMapping mapping;
  Engine::Ref<CauldronPointSet> leftPage;
  BOOST_DESCRIBE_CLASS(CauldronObject, (), (), (),
                       (leftPointSets, rightPointsSet, eventCompletedPointSet, staticCauldronRoot, pageRoot,
                        pageSkeleton, completedSkeleton, wipeEffect))
};

}  // namespace Game
