#include "ui/frame/loading_screen.h"

#include <algorithm>

#include "app/contact_us.h"
#include "engine/canvas/button.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"

namespace UI {
namespace {

constexpr float FadeSeconds = 0.3f, MostSecondsForPictures = 10;
/// Most of the bar that can be filled in a second.
constexpr float Speed = 1;
/// From the scene's upper edge: where the window begins, and where the houses stand.
constexpr float SkyAbove = 90, TownFoot = 960;

}  // namespace

COMPONENT(LoadingScreen)

void LoadingScreen::OnCreate() {
  patient.emplace();
  if (tip) tip->SetTerm("Loading/Text" + std::to_string(Engine::Random::Shared().Range(1, tipCount + 1)));
  if (helpButton) Listen(helpButton->Clicked, [] { Game::ShowContactUs("startup_scene"); });
  FillScreen();
  OnUpdate();
}

void LoadingScreen::FillScreen() {
  if (!scene) return;
  const Engine::Vec2 screen = Self().Size(), whole = scene->Size();
  const float scale = std::max({1.0f, screen.x / whole.x, (screen.y + SkyAbove) / whole.y});
  scene->SetLocalScale({scale, scale, 1});
  // In a wide window nothing of the town would be seen but its chimney.
  scene->SetAnchoredPosition({0, std::max(SkyAbove, TownFoot * scale - screen.y)});
}

/// The scene hides the plain colour, which would shine through it in the fade.
void LoadingScreen::HideColor() {
  const auto bottom = [](const Engine::Object& object) {
    return object.ToWorld().Apply(object.LocalRect().Min()).y;
  };
  auto* color = Self().Get<Engine::Image>();
  if (color && scene && bottom(*scene) <= bottom(Self())) color->SetEnabled(false);
}

void LoadingScreen::SetProgress(float to) { progress = std::clamp(to, progress, 1.0f); }

void LoadingScreen::OnUpdate() {
  if (cover && (!patient || patient->AreThere())) cover->SetActive(false);
  shown = std::min(progress, shown + Speed * Engine::Time::UnscaledDelta());
  const bool leftwards = Engine::Language().rightToLeft;
  if (barFill) barFill->SetAnchors({leftwards ? 1 - shown : 0, 0}, {leftwards ? 1 : shown, 1});
}

void LoadingScreen::OfferHelp() {
  if (helpButton) helpButton->Self().SetActive(true);
}

void LoadingScreen::Leave() {
  if (!group) return Self().Destroy();
  StartTask(WaitAndFade());
}

Engine::Task<> LoadingScreen::WaitAndFade() {
  co_await Engine::NextFrame();  // the first that shows what comes
  const double latest = Engine::Time::UnscaledNow() + MostSecondsForPictures;
  co_await Engine::Until([&] { return patient->AreThere() || Engine::Time::UnscaledNow() >= latest; });
  patient.reset();
  HideColor();
  group->blocksTouches = false;
  Engine::FadeTo(*group, 0, FadeSeconds).SetUnscaled().OnComplete([this] { Self().Destroy(); });
}

}  // namespace UI
