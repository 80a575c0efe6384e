/*
 * Answers requests to show and hide small bubbles that point at a place on the screen, one for
 * words and one for rewards. Opening keeps the properties, the button and the closing callback,
 * fills the bubble, lays it out, and only then places it, since placing needs its final size. A
 * touch elsewhere closes it at once; a touch on its own button hides it and closes it when the
 * finger lifts. Every way out goes through End, which frees the button.
 */
#include "economy/rewards/tooltip_popup.h"

#include <algorithm>
#include <utility>

#include "app/screen_id.h"
#include "economy/rewards/reward_item_container.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ExplanationMiniPopup)
COMPONENT(RewardMiniPopup)

namespace {

const Answers<RequestShowRewardMiniPopup> reward([](const std::shared_ptr<RewardMiniPopupProperties>& properties) {
  OpenScreen(ScreenId::RewardMiniPopup, properties);
});
const Answers<RequestHideRewardMiniPopup> noReward([] {
  UIFrame::Instance()->CloseWindow(ScreenId::RewardMiniPopup);
});
const Answers<RequestShowExplanationMiniPopup> explanation(
    [](const std::shared_ptr<ExplanationMiniPopupProperties>& properties) {
      OpenScreen(ScreenId::ExplanationMiniPopup, properties);
    });
const Answers<RequestHideExplanationMiniPopup> noExplanation([] {
  UIFrame::Instance()->CloseWindow(ScreenId::ExplanationMiniPopup);
});

}  // namespace

using Engine::Object;
using Engine::Vec2;

namespace {

constexpr float WidestText = 700, ScreenMargin = 20, Outline = 8;
constexpr float ItemSize = 130;
constexpr std::size_t LongestRow = 4;

}  // namespace

// The chest becomes the requesting button, so it can't be pressed until the bubble has ended.
void ShowRewardBubble(CustomButton& chest, const Engine::Object& at, std::vector<Game::RewardData> rewards,
                      bool below) {
  const auto bubble = std::make_shared<RewardMiniPopupProperties>();
  bubble->requestingButton = chest;
  bubble->pointerPosition = Engine::Vec2(at.Position());
  bubble->isFlipped = below;
  bubble->rewardDatas = std::move(rewards);
  bubble->itemScale = 0.8f;
  Engine::Dispatch<RequestShowRewardMiniPopup>(bubble);
}

// Opening

void TooltipScreen::On_UIOpen() {
  if (shown == &Tooltip()) return;  // it was only covered
  // When other properties arrive while it is open, the former button is freed and its callback
  // told before both are replaced.
  End();
  shown = &Tooltip();
  button = shown->requestingButton;
  onClose = shown->OnClose;
  if (shown->OnOpen) shown->OnOpen();
  if (button) button->SetInteractable(false);
  container->SetActive(true);
  const std::string& words = shown->explanation;
  explanationText->Self().SetActive(!words.empty());
  explanationText->SetText(words);
  explanationText->Self().SetSize(explanationText->PreferredSize(WidestText));
  FillBubble();
  // Place reads the size of the body, which is right only after this.
  Engine::RebuildLayout(*body);
  Place();
  opening.Kill();
  container->SetLocalScale({0.8f, 0.8f, 1});
  opening = Engine::ScaleTo(*container, 1, 0.3f).SetEase(Engine::Ease::OutBack);
}

void TooltipScreen::Place() {
  // Mirrors the heights of tip and body, so one calculation serves both above and below the point.
  const float side = shown->isFlipped ? -1 : 1;
  container->SetPosition(shown->pointerPosition);
  tip->SetRotation(shown->isFlipped ? 180 : 0);
  tip->SetAnchoredPosition({0, side * tip->Size().y / 2});
  // The tip stays where it points; the bubble keeps inside the screen.
  const float at = container->LocalPosition().x;
  // On a screen 1080 wide a body of 500 may move 540 - 20 - 250 = 270 from the middle. A body too
  // wide for the screen gets 0 and is centred.
  const float room = std::max(0.f, Self().Size().x / 2 - ScreenMargin - body->Size().x / 2);
  // The body hangs on the container, so the shift is relative to it: pointing at 400 with a room
  // of 270 gives -130. The outline's 8 units let body and tip overlap.
  body->SetAnchoredPosition(
      {std::clamp(at, -room, room) - at, side * (tip->Size().y - Outline + body->Size().y / 2)});
}

// Closing

void TooltipScreen::OnUpdate() {
  // Only the first touch is looked at.
  const auto& touches = Engine::Input::Touches();
  if (touches.empty()) return;
  if (touches.front().phase == Engine::Touch::Phase::Began)
    OnPressed(touches.front().position);
  else if (isButtonPressed && !touches.front().IsDown())
    UI_Close();
}

void TooltipScreen::OnPressed(Vec2 at) {
  const Engine::Hit hit = Engine::Pointer::HitAt(at);
  const bool isItsOwn = button && hit && (hit.object == &button->Self() || hit.object->IsInside(button->Self()));
  if (!isItsOwn) return UI_Close();
  // Were the button free again before the finger leaves it, it would open a new one.
  isButtonPressed = true;
  // Just hidden for now; OnUpdate closes it once the finger is up, and End then frees the button.
  container->SetActive(false);
  // Taken out before it is called, so End doesn't tell it a second time.
  if (const auto tell = std::exchange(onClose, nullptr)) tell();
}

void TooltipScreen::On_UIClose() { End(); }

// May run when nothing is open, as on the first opening: everything is then already empty.
void TooltipScreen::End() {
  opening.Kill();
  shown = nullptr;
  isButtonPressed = false;
  if (button) button->SetInteractable(true);
  button = nullptr;
  // Comes last, so the callback finds the tooltip's state already cleared.
  if (const auto tell = std::exchange(onClose, nullptr)) tell();
}

// Rewards

void RewardMiniPopup::FillBubble() {
  // The cells are used again, so the icons of the last filling must leave them first.
  ReleaseItems();
  const auto& rewards = Properties().rewardDatas;
  const std::size_t count = rewards.size(), rows = (count + LongestRow - 1) / LongestRow;
  // Spreads the rewards evenly: six need two rows of at most four, so they stand 3 and 3 rather
  // than 4 and 2. With no rewards there is one column, which keeps the division below valid.
  const std::size_t columns = rows ? (count + rows - 1) / rows : 1;
  while (cells.size() < count) cells.emplace_back(cell.Build(items.Get()));
  for (std::size_t i = 0; i < cells.size(); ++i) {
    // Cells are never destroyed here; those beyond the count are hidden until a longer list needs
    // them.
    cells[i]->SetActive(i < count);
    if (i >= count) continue;
    // No plus before the first of a row.
    cells[i]->Find("Plus")->SetActive(i % columns != 0);
    auto* pool = RewardContainerPoolManager::Instance();
    const bool hasAmount = rewards[i].IsConsumable();
    if (auto* icon = pool->GetRewardVisualItemFromPool(rewards[i], *cells[i]->Find("Place"), hasAmount, false))
      icons.emplace_back(icon);
  }
  auto& grid = *items->Get<Engine::GridLayout>();
  grid.SetColumns(static_cast<int>(columns));
  // 130 units a side, or 104 with the scale of 0.8 that ShowRewardBubble sets.
  grid.SetCellSize(Vec2(ItemSize, ItemSize) * Properties().itemScale);
  items->SetActive(count > 0);
}

void RewardMiniPopup::On_UIClose() {
  TooltipScreen::On_UIClose();
  ReleaseItems();
}

void RewardMiniPopup::ReleaseItems() {
  for (const auto& icon : std::exchange(icons, {}))
    if (icon) RewardContainerPoolManager::Instance()->ReturnRewardVisualItemToPool(*icon);
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::TooltipScreen>();
}  // namespace Engine
