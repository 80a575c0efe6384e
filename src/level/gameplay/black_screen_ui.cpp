/*
 * Fades a dark image over the level while a booster is prepared whose specs ask for it, clears it
 * on disposal, and signals both changes.
 */
#include "level/gameplay/black_screen_ui.h"

#include <utility>

#include "economy/booster_config.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "level/core/booster_signals.h"

namespace UI {

COMPONENT(BlackScreenUI)

namespace {

bool Darkens(const Game::BoosterSpecs& specs) { return specs.BlackScreenMode != Game::BlackScreenMode::None; }

}  // namespace

void BlackScreenUI::OnCreate() {
  // The alpha set in the template becomes the goal of Open, and the image starts clear.
  openAlpha = std::exchange(blackScreen->color.a, 0.f);
  blackScreen->blocksTouches = false;
  Listen<Game::OnBoosterPrepared>([this](Game::BoosterType, const Game::BoosterSpecs& specs) {
    if (Darkens(specs)) Open();
  });
  Listen<Game::OnBoosterDisposed>([this](Game::BoosterType, const Game::BoosterSpecs& specs) {
    if (Darkens(specs)) Close();
  });
}

void BlackScreenUI::Open() {
  Fade(openAlpha);
  Engine::Dispatch<OnBlackScreenStatusChange>(true);
}

void BlackScreenUI::Close() {
  Fade(0);
  Engine::Dispatch<OnBlackScreenStatusChange>(false);
}

void BlackScreenUI::Fade(float alpha) {
  // A fade still running would go on writing the same alpha.
  fade.Kill();
  fade = Engine::FadeTo(*blackScreen, alpha, 0.25f).SetEase(Engine::Ease::Linear);
  // Touches switch at once, not when the fade ends.
  blackScreen->blocksTouches = alpha > 0;
}

}  // namespace UI
