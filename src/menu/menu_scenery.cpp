/*
 * Draws one place for all instances: Show keeps sprite and id in variables of this file, and a
 * signal makes the living instances take them over. A changed rect settles scale and lift. The
 * scale is shared too, so Scale and MiddleAbove answer for the rect that was measured last.
 */
#include "menu/menu_scenery.h"

#include <algorithm>
#include <utility>

#include "app/global_save_data.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/core/signal.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(MenuScenery)

namespace {

constexpr float Smallest = 0.88f, LiftOfSmallest = 52;

// Nothing from scale 1 upwards, 26 at 0.94 and the full 52 at 0.88.
float LiftAt(float scale) { return LiftOfSmallest * std::max(0.f, 1 - scale) / (1 - Smallest); }

struct PlaceChanged : Engine::Signal<> {};
/// None: the one of the template.
Engine::SpriteRef shown = nullptr;
std::string shownId;

}  // namespace

void MenuScenery::Show(Engine::SpriteRef place, const std::string& id) {
  shownId = id;
  if (std::exchange(shown, place) != place) Engine::Dispatch<PlaceChanged>();
}

bool MenuScenery::IsTownDressed() const {
  if (Game::GlobalSaveData::CurrentSavedSeasonType() == Game::SeasonType::Default) return false;
  return shownId.empty() || shownId == townId;
}

float MenuScenery::MiddleAbove(float screenHeight) {
  constexpr float MiddleAboveFoot = 960;  // it stands on a point in its lower part
  return LiftAt(scaleInWindow) + MiddleAboveFoot * scaleInWindow - screenHeight / 2;
}

void MenuScenery::OnCreate() {
  Listen<PlaceChanged>(&MenuScenery::ShowPlace);
  Listen<Common::SeasonalEventChanged>(&MenuScenery::ShowPlace);
  // The place may have been chosen before this instance was there to hear the signal.
  ShowPlace();
  OnRectChanged();
}

void MenuScenery::ShowPlace() {
  const bool isDressed = IsTownDressed();
  season->SetActive(isDressed);
  auto* picture = scene->Get<Engine::Image>();
  picture->color.a = isDressed ? 0 : 1;  // what is covered needn't be drawn
  if (!shown) return;
  picture->SetSprite(shown);
  for (const auto& side : sides->Children()) side->Get<Engine::Image>()->SetSprite(shown);
}

void MenuScenery::OnRectChanged() {
  const Engine::Vec2 size = Self().Size();
  const float skyAboveFoot = scene->Size().y * (1 - scene->Pivot().y);
  // A height of 1600 gives 0.83, raised to 0.88; 2400 gives 1.25, cut to 1.2. The outer maximum
  // comes last, because the picture must reach the top edge even if that takes more than the
  // limits allow.
  const float scale = scaleInWindow = std::max(std::clamp(size.y / 1920, Smallest, 1.2f), size.y / skyAboveFoot);
  scene->SetLocalScale({scale, scale, 1});
  // Where it shrinks, the nearest stool would sink behind the button.
  scene->SetAnchoredPosition({0, LiftAt(scale)});
  sides->SetActive(size.x > scene->Size().x * scale + 1);
}

}  // namespace UI
