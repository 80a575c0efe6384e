#include "ui/menu/menu_scenery.h"

#include <algorithm>

#include "engine/data/register.h"

namespace UI {

COMPONENT(MenuScenery)

void MenuScenery::OnRectChanged() {
  const Engine::Vec2 size = Self().Size();
  const float scale = std::max(size.x / 1080, std::clamp(size.y / 1920, 1.0f, 1.2f));
  scene->SetLocalScale({scale, scale, 1});
}

}  // namespace UI
