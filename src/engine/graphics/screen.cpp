#include "engine/graphics/screen.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/graphics/box_texture.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace Engine {
namespace {

void DrawTarget(const Camera& camera) {
  Texture& target = *camera.target;
  const Vec2 size{static_cast<float>(target.Width()), static_cast<float>(target.Height())};
  Painter painter(target, camera.background);
  painter.SetView(camera.WorldToArea(size), {0, 0, size.x, size.y});
  camera.Draw(painter);
  painter.Finish();
}

bool isShown = false;

}  // namespace

bool IsScreenShown() { return isShown || Window::IsOpen(); }

void DrawScreen(Texture& target, Painter::Memory* memory) {
  if (memory) isShown = true;
  const auto cameras = Camera::Running();
  for (const Camera* camera : cameras)
    if (camera->target) DrawTarget(*camera);

  const Vec2 size{static_cast<float>(target.Width()), static_cast<float>(target.Height())};
  Painter painter(target, {0, 0, 0, 1}, memory);
  for (const Camera* camera : cameras) {
    if (camera->target) continue;
    const Rect view = camera->WindowPart();
    camera->DrawOn(
        painter, {view.x * size.x, (1 - view.y - view.height) * size.y, view.width * size.x, view.height * size.y});
  }
  painter.Finish();
  Pictures::EndFrame();
  BoxTexture::EndFrame();
}

bool SavePicture(const Texture& picture, const std::string& file) {
  std::error_code ignored;
  const auto folder = std::filesystem::path(file).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder, ignored);
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormat(0, picture.Width(), picture.Height(), 32, SDL_PIXELFORMAT_ARGB8888);
  if (!surface) return false;
  for (int y = 0; y < picture.Height(); ++y) {
    auto* row = reinterpret_cast<std::uint32_t*>(static_cast<char*>(surface->pixels) + y * surface->pitch);
    std::transform(picture.ColorRow(y), picture.ColorRow(y) + picture.Width(), row, [](std::uint32_t pixel) {
      const std::uint32_t a = pixel >> 24;
      if (a == 0 || a == 255) return pixel;
      const auto part = [&](int shift) { return std::min((pixel >> shift & 255) * 255 / a, 255u) << shift; };
      return a << 24 | part(16) | part(8) | part(0);
    });
  }
  const bool isSaved = IMG_SavePNG(surface, file.c_str()) == 0;
  SDL_FreeSurface(surface);
  if (!isSaved) Log::Error(Format("The picture {0} can't be written: {1}", file, SDL_GetError()));
  return isSaved;
}

}  // namespace Engine
