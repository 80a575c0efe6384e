/*
 * Draws a picture or a plain colour on a mesh fitted into a rectangle. PointsIn turns the vertices
 * and maps them by the bounds of the unturned form. DrawnRect takes the bounds of the result, and
 * Draw adds the places on the picture, sorts out triangles and hands the rest to the painter.
 * Without vertices both fall back on Image.
 */
#include "engine/canvas/mesh_image.h"

#include <algorithm>

#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/pictures.h"

namespace Engine {

DATA_ASSET(Mesh)
COMPONENT(MeshImage)

namespace {

Vec3 Turned(Vec3 point, Vec3 degrees) {
  const auto turn = [](float& a, float& b, float by) {
    const Vec2 to = Transform2D::Make({}, by, {1, 1}).Apply({a, b});
    a = to.x;
    b = to.y;
  };
  // Each turn writes back into the point and the next works on the result, so another order would
  // give another pose.
  turn(point.x, point.y, degrees.z);
  turn(point.y, point.z, degrees.x);
  turn(point.z, point.x, degrees.y);
  return point;
}

}  // namespace

/// The rectangle is filled by the form as it is, before it turns.
std::vector<Vec2> MeshImage::PointsIn(const Rect& rect, Vec3 angles) const {
  // Needs at least one vertex, which both callers check. With x from -1 to 3 and a width of 200, a
  // vertex at 1 lands (1 + 1) / 4 * 200 = 100 from the left; turned ones may land outside. The
  // 1e-6 keeps a form without width or height from dividing by zero.
  const auto& all = mesh->vertices;
  const auto [left, right] = std::ranges::minmax(all, {}, &Vec3::x);
  const auto [low, high] = std::ranges::minmax(all, {}, &Vec3::y);
  const Vec2 corner{left.x, low.y}, size{std::max(right.x - left.x, 1e-6f), std::max(high.y - low.y, 1e-6f)};
  std::vector<Vec2> points;
  for (const Vec3 vertex : all)
    points.push_back(rect.Min() + (Vec2(Turned(vertex, angles)) - corner) / size * rect.Size());
  return points;
}

Rect MeshImage::DrawnRect(const Rect& rect) const {
  if (!mesh || mesh->vertices.empty()) return Image::DrawnRect(rect);
  const std::vector<Vec2> points = PointsIn(rect, meshAngles);
  const auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
  const auto [low, high] = std::ranges::minmax(points, {}, &Vec2::y);
  return {left.x, low.y, right.x - left.x, high.y - low.y};
}

void MeshImage::Draw(Painter& painter, const Rect& rect) {
  if (!mesh || mesh->vertices.empty()) return Image::Draw(painter, rect);
  const Raster* raster =
      GetSprite() ? Pictures::Draw(*GetSprite(), rect.Size() * painter.PixelsPerUnit()) : nullptr;
  // A picture without a raster draws nothing, rather than the form in plain colour.
  if (GetSprite() && !raster) return;
  const std::vector<Vec2> points = PointsIn(rect, meshAngles);
  const bool hasTexels = mesh->texels.size() == points.size();
  // Taken from the unturned form, so that the picture turns along with it.
  const std::vector<Vec2> texels = hasTexels ? mesh->texels : PointsIn({0, 0, 1, 1}, {});

  std::vector<Painter::Vertex> vertices;
  for (std::size_t i = 0; i < points.size(); ++i) {
    Vec2 texel;
    if (raster)
      texel = Vec2(static_cast<float>(raster->margin - raster->box.left),
                   static_cast<float>(raster->margin - raster->box.top)) +
              Vec2(texels[i].x, 1 - texels[i].y) *
                  Vec2(static_cast<float>(raster->width), static_cast<float>(raster->height));
    vertices.push_back({points[i], texel, color});
  }
  std::vector<std::uint16_t> indices;
  for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
    const int* corners = &mesh->triangles[i];
    const auto isMissing = [&](int corner) { return corner < 0 || corner >= static_cast<int>(points.size()); };
    if (std::any_of(corners, corners + 3, isMissing)) continue;
    // The sides that leave the first corner. For (0,0), (1,0), (0,1) the products below are 1 and
    // 0 and the triangle stays; with the last two swapped they are 0 and 1 and it goes, as does
    // one without area.
    const Vec2 a = points[corners[0]], b = points[corners[1]] - a, c = points[corners[2]] - a;
    if (discardBackFaces && b.x * c.y <= b.y * c.x) continue;
    for (int k = 0; k < 3; ++k) indices.push_back(static_cast<std::uint16_t>(corners[k]));
  }
  painter.DrawTriangles(raster ? raster->texture.get() : nullptr, vertices, indices, look);
}

}  // namespace Engine
