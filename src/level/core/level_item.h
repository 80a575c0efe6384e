#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"
#include "level/core/level_export.h"

namespace Game {

// Layers of the board's objects; the cameras decide who sees which.
enum BoardLayer { DefaultLayer = 0, IgnorePostProcessingLayer = 1, DragLayer = 2 };

/// Something on the board.
class LevelItemBase : public Engine::Component {
 public:
  /// Where it was put, which isn't where a drag may have taken it.
  Engine::Vec3 Position() const { return position; }

  virtual void ReturnToPool() { Self().SetActive(false); }
  virtual void TakeFromPool() { Self().SetActive(true); }

 protected:
  void Place(Engine::Object& parent, Engine::Vec3 at, float exportRotation, float scale);

 private:
  Engine::Vec3 position;
};

/// The board's rectangle in the world, its middle at `x`, `y`, and how much larger than drawn its items are.
struct BoardFrame {
  float x = 0, y = 0, width = 0, height = 0;
  float scale = 1;
  /// Where people are: in the level's light or in front of it.
  int characterLayer = DefaultLayer;

  Engine::Vec3 Place(const LevelItemExport& item) const {
    return {x + width * (item.x - 0.5f), y + height * (item.y - 0.5f)};
  }
};

/// Items that rest between two levels. They outlive the level that shows them.
class LevelItemPoolManager : public Engine::Component {
 public:
  /// A resting item of that class, or a new one from its template.
  template <class T>
  T* Get() {
    for (Pool& pool : pools)
      if (T* item = dynamic_cast<T*>(
              Take(pool, [](const LevelItemBase& i) { return dynamic_cast<const T*>(&i) != nullptr; })))
        return item;
    return nullptr;
  }
  /// Releasing an item that rests already does nothing.
  void Release(LevelItemBase& item);

 protected:
  void OnCreate() override;

 private:
  struct Pool {
    Engine::Template made;
    /// Of which class its items are; made with the pool and never shown.
    Engine::Ref<LevelItemBase> sample;
    std::vector<Engine::Ref<LevelItemBase>> resting;
  };
  LevelItemBase* Take(Pool& pool, bool (*fits)(const LevelItemBase&));

  std::vector<Engine::Template> items;
  int maxSize = 64;
  std::vector<Pool> pools;
  BOOST_DESCRIBE_CLASS(LevelItemPoolManager, (), (), (), (items, maxSize))
};

}  // namespace Game
