#include "features/mini_games/mini_game_input.h"

#include "app/signals.h"
#include "engine/data/register.h"
#include "events/framework/mini_game_layers.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"

namespace Game {

COMPONENT(MiniGameInputNotifier)
COMPONENT(MiniGameTapController)

using Engine::Dispatch;
using Engine::PointerEvent;

void MiniGameInputNotifier::OnPointerDown(const PointerEvent& event) {
  Dispatch<MiniGamePointerDown>(event.position);
}
void MiniGameInputNotifier::OnPointerUp(const PointerEvent& event) { Dispatch<MiniGamePointerUp>(event.position); }
void MiniGameInputNotifier::OnPointerClick(const PointerEvent& event) {
  Dispatch<MiniGamePointerClick>(event.position);
}
void MiniGameInputNotifier::OnBeginDrag(const PointerEvent&) { Dispatch<MiniGameDragBegin>(); }
void MiniGameInputNotifier::OnDrag(const PointerEvent& event) { Dispatch<MiniGamePointerDrag>(event.delta); }

void MiniGameTapController::OnCreate() {
  Listen<MiniGameChangeInputState>([this](bool allowed) { canAcceptInput = allowed; });
  Listen<MiniGameTutorialStarted>([this] { isInTutorial = true; });
  Listen<MiniGameTutorialCompleted>([this] { isInTutorial = false; });
  Listen<MiniGamePointerClick>(&MiniGameTapController::OnTap);
  Listen<TutorialPopupPointerClick>(&MiniGameTapController::OnTap);
}

void MiniGameTapController::OnTap(Engine::Vec2 screenPoint) {
  const auto* scene = Self().GetInParents<MiniGameScene>();
  if (!canAcceptInput || !IsRunning() || !scene) return;
  const std::uint32_t lifted = MiniGameLayers::Mask(MiniGameLayers::MiniGameTutorialLayer);
  const std::uint32_t items = MiniGameLayers::Mask(MiniGameLayers::MiniGameItemLayer);
  if (auto* thing = scene->Touched<IMiniGameTappable>(screenPoint, isInTutorial ? lifted : items | lifted))
    thing->OnTapped();
}

}  // namespace Game
