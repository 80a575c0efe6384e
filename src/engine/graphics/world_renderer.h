#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace Engine {

class Painter;

class Camera;

/// Something that stands in the world and is drawn by cameras: by its sorting layer, then by its order there,
/// then from far to near, then in the order of the tree.
class WorldRenderer : public Component {
 public:
  /// Their names, from the back to the front, stand in assets/data/sorting_layers.json. An unknown one is
  /// "Default".
  void SetSortingLayer(std::string_view name);
  int order = 0;

  /// The painter stands in the object's own space.
  virtual void Draw(Painter& painter) = 0;
  /// What `Draw` reaches, in the object's own space.
  virtual Rect LocalBounds() const = 0;

  /// All that this camera sees.
  static void DrawAll(Painter& painter, const Camera& camera);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  std::string sortingLayer = "Default";
  int layerRank = 0;
  BOOST_DESCRIBE_CLASS(WorldRenderer, (), (order), (), (sortingLayer))
};

}  // namespace Engine
