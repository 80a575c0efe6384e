/*
 * Draws the enabled renderers that a camera shows, from back to front. OnEnable and OnDisable keep
 * the list that DrawAll reads. A layer's name becomes a number when it is set and again on
 * enabling, so sorting compares numbers and looks up no names.
 */
#include "engine/graphics/world_renderer.h"

#include <algorithm>
#include <boost/describe/class.hpp>
#include <cmath>
#include <tuple>
#include <typeinfo>
#include <vector>

#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"

namespace Engine {

/// The names of all sorting layers, from the back to the front.
struct SortingLayers {
  std::vector<std::string> names;
  BOOST_DESCRIBE_CLASS(SortingLayers, (), (names), (), ())
};
DATA_ASSET(SortingLayers)

namespace {

std::vector<WorldRenderer*> renderersOn;

// The rank is the index in the asset's list: with Back, Default, Front the last gets 2. Without
// the asset all names rank 0. The test for "Default" ends the recursion below when the list lacks
// that name too.
int RankOf(std::string_view name) {
  const auto* layers = FindAsset<SortingLayers>("sorting_layers");
  if (!layers) return 0;
  const auto& names = layers->names;
  const auto found = std::find(names.begin(), names.end(), name);
  if (found != names.end()) return static_cast<int>(found - names.begin());
  if (name == "Default") return 0;
  Log::Warning(Format("There is no sorting layer \"{0}\"", name));
  return RankOf("Default");
}

/// Does `a` come before `b` when the tree is read from the top?
bool StandsBefore(const Object* a, const Object* b) {
  const auto depth = [](const Object* o) {
    int steps = 0;
    while ((o = o->Parent())) ++steps;
    return steps;
  };
  // Both are lifted to the same depth first. If they meet there, one stands inside the other, and
  // the outer one comes first. Else they climb together until they are siblings; two roots share
  // the null parent, so the climb ends there at the latest.
  int deepA = depth(a), deepB = depth(b);
  const bool isInside = deepB > deepA;
  for (; deepA > deepB; --deepA) a = a->Parent();
  for (; deepB > deepA; --deepB) b = b->Parent();
  if (a == b) return isInside;
  while (a->Parent() != b->Parent()) a = a->Parent(), b = b->Parent();
  return a->SiblingIndex() < b->SiblingIndex();
}

}  // namespace

void WorldRenderer::SetSortingLayer(std::string_view name) {
  sortingLayer = name;
  layerRank = RankOf(name);
}

void WorldRenderer::OnEnable() {
  layerRank = RankOf(sortingLayer);
  renderersOn.push_back(this);
}
void WorldRenderer::OnDisable() { std::erase(renderersOn, this); }

void WorldRenderer::DrawAll(Painter& painter, const Camera& camera) {
  struct Seen {
    std::tuple<int, int, float> place;
    WorldRenderer* renderer;
  };
  // The places are negated in z, so a z of 5 sorts as -5, before -2, and the farther one is drawn
  // first.
  std::vector<Seen> seen;
  for (WorldRenderer* r : renderersOn)
    if (camera.Shows(r->Self())) seen.push_back({{r->layerRank, r->order, -r->Self().Position().z}, r});
  std::sort(seen.begin(), seen.end(), [](const Seen& a, const Seen& b) {
    if (a.place != b.place) return a.place < b.place;
    return a.renderer != b.renderer && StandsBefore(&a.renderer->Self(), &b.renderer->Self());
  });
  for (const Seen& one : seen) {
    const Painter::Kept kept(painter);
    // Has to come before IsSeen, as LocalBounds are given in the object's own space.
    painter.SetSpace(one.renderer->Self().ToWorld());
    if (painter.IsSeen(one.renderer->LocalBounds()))
      Guarded(typeid(*one.renderer).name(), [&] { one.renderer->Draw(painter); });
  }
}

}  // namespace Engine
