/*
 * Opens a bubble at a button, either with words alone or with rewards as well. The list of rewards
 * decides which kind is requested, and one template fills in what both have in common.
 */
#include "features/carnival_catch/carnival_catch_tooltip.h"

#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/canvas.h"
#include "engine/core/object.h"
#include "features/mini_games/mini_game_scene.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

/// Bubbles count by the screen's own part of the world.
Engine::Vec2 PlaceOnScreen(const Engine::Object& thing) {
  // A button inside a mini game's scene is seen through that scene's view, so its place goes
  // through the view into the screen's world. Without such a scene above it the position is used
  // as it is.
  const auto* scene = thing.GetInParents<Game::MiniGameScene>();
  return scene ? Engine::ScreenCanvas::Get().ViewToWorld(scene->ToView(thing.Position()))
               : Engine::Vec2(thing.Position());
}

// `T` can be any properties type with these four fields.
template <class T>
std::shared_ptr<T> Make(CustomButton& button, const std::string& words, bool isFlipped) {
  const auto bubble = std::make_shared<T>();
  bubble->requestingButton = button;
  bubble->pointerPosition = PlaceOnScreen(button.Self());
  bubble->isFlipped = isFlipped;
  bubble->explanation = words;
  return bubble;
}

}  // namespace

void ShowCarnivalCatchTooltip(CustomButton& button, const std::string& words,
                              const std::vector<Game::RewardData>& rewards, bool isFlipped) {
  if (rewards.empty())
    return Engine::Dispatch<RequestShowExplanationMiniPopup>(
        Make<ExplanationMiniPopupProperties>(button, words, isFlipped));
  const auto bubble = Make<RewardMiniPopupProperties>(button, words, isFlipped);
  bubble->rewardDatas = rewards;
  bubble->itemScale = 0.8f;
  Engine::Dispatch<RequestShowRewardMiniPopup>(bubble);
}

}  // namespace UI
