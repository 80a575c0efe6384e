#include "menu/menu_scenery.h"

#include <algorithm>

#include "engine/data/register.h"

namespace UI {

COMPONENT(MenuScenery)

namespace {
constexpr float Smallest = 0.88f, LiftOfSmallest = 52;
}

void MenuScenery::OnRectChanged() {
  const Engine::Vec2 size = Self().Size();
  const float scale = std::clamp(size.y / 1920, Smallest, 1.2f);
  scene->SetLocalScale({scale, scale, 1});
  // Where it shrinks, the nearest stool would sink behind the button.
  scene->SetAnchoredPosition({0, LiftOfSmallest * std::max(0.f, 1 - scale) / (1 - Smallest)});
  sides->SetActive(size.x > scene->Size().x * scale + 1);
}

}  // namespace UI
