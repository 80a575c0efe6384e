/*
 * Fits the scene to the height and shows the sides when width is left over.
 */
#include "ui/menu/menu_scenery.h"

#include <algorithm>

#include "engine/data/register.h"

namespace UI {

COMPONENT(MenuScenery)

void MenuScenery::OnRectChanged() {
  const Engine::Vec2 size = Self().Size();
  // A height of 1536 gives 0.8, raised to 0.88.
  const float scale = std::clamp(size.y / 1920, 0.88f, 1.2f);
  scene->SetLocalScale({scale, scale, 1});
  sides->SetActive(size.x > scene->Size().x * scale + 1);
}

}  // namespace UI
