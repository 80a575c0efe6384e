/*
 * Fills a pool of question items from the stage, fits them into a grid and slides the panel
 * between searches. InitializeClueItems sets `shown`, from which FitQuestions chooses `columns`
 * and `scale`. The heights are computed from all three, so AdjustContentSize has to come after
 * both. At most three rows are seen at once, and more of them turn scrolling on.
 */
#include "features/clue_hunt/clue_hunt_clue_area_controller.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/data/register.h"
#include "features/clue_hunt/clue_hunt_level.h"

namespace UI {

COMPONENT(ClueHuntClueAreaController)

namespace {

constexpr int MostRows = 3;

}  // namespace

void ClueHuntClueAreaController::InitializeClueItems(const Game::ClueHuntLevel& level, bool isNextLevel) {
  const auto& clues = level.Stage().clueIdsStatus;
  while (items.size() < clues.size()) items.emplace_back(clueTemplate.Build<ClueItem>(&gridLayoutGroup->Self()));
  shown = 0;
  for (const auto& [clue, isOpen] : clues) {
    ClueItem& item = *items[static_cast<std::size_t>(shown++)];
    item.Self().SetActive(true);
    item.Initialize(clue, isOpen, level.ClueUnlockItemAmount(), level.IsCorrectClue(clue));
  }
  for (std::size_t i = static_cast<std::size_t>(shown); i < items.size(); ++i) items[i]->Self().SetActive(false);
  scrollSequence.Kill();
  // Before a next search the view stays where it slid to, until PlayNextLevelAnim brings it up.
  if (!isNextLevel) scrollViewScrollRect->Self().SetAnchoredPosition({});
}

void ClueHuntClueAreaController::FitQuestions(float room) {
  // Trying a layout also sets it, so Height() in the condition below measures the two large
  // columns. Six questions make three rows and may stay large if they fit the room; seven would
  // make four rows and go to three columns at once.
  const auto arrange = [this](int inARow, float size) {
    columns = inARow;
    scale = size;
    return Rows() <= MostRows;
  };
  if (!arrange(2, 1.5f) || Height() > room) arrange(3, 1);
  gridLayoutGroup->SetColumns(columns);
  gridLayoutGroup->Self().SetLocalScale({scale, scale, 1});
}

int ClueHuntClueAreaController::Rows() const { return (shown + columns - 1) / columns; }
// Even without questions the height of one row is kept.
int ClueHuntClueAreaController::RowsSeen() const { return std::clamp(Rows(), 1, MostRows); }
bool ClueHuntClueAreaController::IsScrollingNeeded() const { return Rows() > MostRows; }

float ClueHuntClueAreaController::HeightOf(int rows) const {
  const auto& padding = gridLayoutGroup->Padding();
  const float row = gridLayoutGroup->CellSize().y + gridLayoutGroup->Spacing().y;
  return (static_cast<float>(rows) * row + padding.top + padding.bottom) * scale;
}

float ClueHuntClueAreaController::Height() const { return HeightOf(RowsSeen()); }

void ClueHuntClueAreaController::AdjustContentSize(float top) {
  const float height = Engine::ScreenCanvas::Get().Size().y - top;
  Self().SetSize({Self().Size().x, height});
  Engine::Object& view = scrollViewScrollRect->Self();
  view.SetSize({view.Size().x, Height()});
  Engine::Object& content = gridLayoutGroup->Self();
  // The grid is scaled as a whole, so its own size is divided by that scale: a view 900 wide needs
  // a content width of 600 at 1.5.
  content.SetSize(Engine::Vec2{view.Size().x, HeightOf(Rows())} / scale);
  scrollViewScrollRect->vertical = IsScrollingNeeded();
  scrollViewScrollRect->SetNormalizedPosition({0, 1});
  // Shown when the space below the visible questions is at least nine tenths of its height, 288
  // for a height of 320.
  corner->SetActive(height - Height() >= cornerHeight * 0.9f);
}

// The answers

void ClueHuntClueAreaController::UpdateClueItems(const Game::ClueHuntLevel& level) {
  for (int i = 0; i < shown; ++i) {
    ClueItem& item = *items[static_cast<std::size_t>(i)];
    item.UpdateView(!level.Stage().IsClosed(item.Id()), level.IsCorrectClue(item.Id()));
  }
}

void ClueHuntClueAreaController::SetInteractables(bool to) {
  for (int i = 0; i < shown; ++i) items[static_cast<std::size_t>(i)]->SetInteractable(to);
}

ClueItem* ClueHuntClueAreaController::Find(int clue) const {
  // Items beyond `shown` are hidden but keep the ids of earlier searches, so they must not be
  // looked at.
  for (int i = 0; i < shown; ++i)
    if (items[static_cast<std::size_t>(i)]->Id() == clue) return items[static_cast<std::size_t>(i)].Get();
  return nullptr;
}

void ClueHuntClueAreaController::PlayNotEnoughTicketsAnim(int clue) {
  if (auto* item = Find(clue)) item->PlayNotEnoughTicketsAnim();
}

// From one search to the next

Engine::Tween ClueHuntClueAreaController::Slide(float to) {
  scrollSequence.Kill();
  // Scrolling is off while the tween moves the view. After the slide down it stays off until
  // AdjustContentSize or the end of PlayNextLevelAnim sets it again.
  scrollViewScrollRect->vertical = false;
  Game::PlaySound(Game::AudioEnum::ClueHuntTextMoveAnim);
  return scrollSequence = Engine::AnchorTo(scrollViewScrollRect->Self(), {Engine::Same, to}, 0.4f)
                              .SetEase(Engine::Ease::InOutSine)
                              .SetOwner(*this);
}

Engine::Tween ClueHuntClueAreaController::PlayPreNextLevelAnim() { return Slide(-Self().Size().y); }

Engine::Tween ClueHuntClueAreaController::PlayNextLevelAnim() {
  // Starts one panel height down, so the panel must already have its size for the new search.
  scrollViewScrollRect->Self().SetAnchoredPosition({0, -Self().Size().y});
  const Engine::Tween slide = Slide(0);
  slide.OnComplete([this] { scrollViewScrollRect->vertical = IsScrollingNeeded(); });
  return slide;
}

}  // namespace UI
