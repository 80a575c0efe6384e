#pragma once

#include "level/core/level_item.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

/// A still picture of the scene.
class LevelProp : public LevelItemBase {
 public:
  void Initialize(const PropExport& item, const LevelAddressableData& data, Engine::Object& parent,
                  const BoardFrame& frame, const std::string& sortingLayer, int order);
  void ReturnToPool() override;
  /// Whether its picture lies under that point of the world.
  bool Covers(Engine::Vec2 point) const;

 protected:
  Engine::Ref<Engine::SpriteRenderer> propRenderer;
  BOOST_DESCRIBE_CLASS(LevelProp, (), (), (propRenderer), ())
};

/// All props of one kind, or all seats: T is the item, E what the board says of it.
template <class T, class E>
class LevelPropControllerBase : public Engine::Component {
 public:
  void Initialize(const BoardFrame& frame, const std::vector<E>& exports, const LevelAddressableData& data,
                  LevelItemPoolManager& itemPool) {
    DisposeItems();
    pool = itemPool;
    for (const E& item : exports)
      if (T* prop = itemPool.Get<T>()) {
        prop->Initialize(item, data, Self(), frame, sortingLayerName, 2 * static_cast<int>(props.size()));
        props.push_back(prop);
      }
  }
  void DisposeItems() {
    for (const auto& prop : props)
      if (prop && pool) pool->Release(*prop);
    props.clear();
  }

 protected:
  /// In the order in which the board lists them.
  std::vector<Engine::Ref<T>> props;
  Engine::Ref<LevelItemPoolManager> pool;
  std::string sortingLayerName = "Props";
  BOOST_DESCRIBE_CLASS(LevelPropControllerBase, (), (), (sortingLayerName), ())
};

class LevelPropController : public LevelPropControllerBase<LevelProp, PropExport> {
  using Base = LevelPropControllerBase<LevelProp, PropExport>;
  BOOST_DESCRIBE_CLASS(LevelPropController, (Base), (), (), ())
};
/// What stands in front of the seats.
class LevelPropOnSeatController : public LevelPropControllerBase<LevelProp, PropOnSeatExport> {
  using Base = LevelPropControllerBase<LevelProp, PropOnSeatExport>;
  BOOST_DESCRIBE_CLASS(LevelPropOnSeatController, (Base), (), (), ())
};

}  // namespace Game
