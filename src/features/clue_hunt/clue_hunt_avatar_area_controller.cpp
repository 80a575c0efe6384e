/*
 * Lays out a growing pool of cards and turns differences between the cards and the level's stage
 * into animations. InitializeAvatarItems fills the first `shown` slots and hides the rest; Arrange
 * then settles `columns`, which the row delays of PlayNextLevelAnim depend on. UpdateAvatarItems
 * has to run after the stage has changed, and its tweens wait in `running` until they are taken.
 */
#include "features/clue_hunt/clue_hunt_avatar_area_controller.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/data/register.h"
#include "features/clue_hunt/clue_hunt_level.h"
#include "level/core/character_data.h"

namespace UI {

COMPONENT(ClueHuntAvatarAreaController)

using Engine::Vec2;

// Where they stand

void ClueHuntAvatarAreaController::InitializeAvatarItems(const Game::ClueHuntLevel& level, bool isNextLevel) {
  running.clear();
  // The pool grows to the number of people in the level, but the loop walks the stage's statuses,
  // so the stage must not hold more characters than the level.
  const auto& people = level.LevelData().characterDataDict;
  while (slots.size() < people.size()) slots.emplace_back(avatarTemplate.Build<ClueHuntAvatarSlot>(&Self()));
  levelColumns = std::max(level.LevelData().levelInfo.avatarColumns, 1);
  shown = 0;
  for (const auto& [id, isRuledOut] : level.Stage().characterIdsStatus) {
    ClueHuntAvatarSlot& slot = *slots[static_cast<std::size_t>(shown++)];
    slot.Self().SetActive(true);
    const auto* person = people.Find(id);
    slot.Initialize(id, person && *person ? (*person)->characterImage : nullptr, isRuledOut, isNextLevel);
  }
  for (std::size_t i = static_cast<std::size_t>(shown); i < slots.size(); ++i) slots[i]->Self().SetActive(false);
}

// Rounds up: 9 cards in 4 columns give (9 + 3) / 4 = 3 rows.
int ClueHuntAvatarAreaController::RowCount() const { return (shown + columns - 1) / columns; }

Vec2 ClueHuntAvatarAreaController::WholeSize() const {
  return Vec2{static_cast<float>(columns), static_cast<float>(RowCount())} * (cellSize + spacing) - spacing;
}

float ClueHuntAvatarAreaController::ScaleFor(float room) const {
  // As wide as the track above them.
  constexpr float Widest = 1032;
  // With no cards the whole height is negative, and the 1 keeps the divisor positive.
  return std::min({1.f, Widest / WholeSize().x, room / std::max(WholeSize().y, 1.f)});
}

float ClueHuntAvatarAreaController::Arrange(float room) {
  // On low and wide screens longer rows have larger cards.
  int best = columns = levelColumns;
  float scale = ScaleFor(room);
  // `columns` itself is the trial value, because WholeSize reads it. Twelve cards in 4 columns
  // with room for 400 get 400 / 772 = 0.52; 6 columns need only two rows and get 1032 / 1434 =
  // 0.72, so they win. A tie keeps the shorter rows.
  for (; columns < shown; ++columns)
    if (ScaleFor(room) > scale) best = columns, scale = ScaleFor(room);
  columns = best;
  const Vec2 step = (cellSize + spacing) * scale;
  for (int i = 0; i < shown; ++i) {
    Engine::Object& card = slots[static_cast<std::size_t>(i)]->Self();
    // Centres the columns around zero: four of them lie at -1.5, -0.5, 0.5 and 1.5 steps.
    const Vec2 cell{static_cast<float>(i % columns) - static_cast<float>(columns - 1) / 2,
                    -static_cast<float>(i / columns)};
    card.SetAnchoredPosition(cell * step - Vec2{0, cellSize.y * scale / 2});
    card.SetLocalScale({scale, scale, 1});
  }
  Self().SetSize(WholeSize() * scale);
  return WholeSize().y * scale;
}

void ClueHuntAvatarAreaController::SetInteractables(bool to) {
  for (int i = 0; i < shown; ++i) slots[static_cast<std::size_t>(i)]->SetInteractable(to);
}

// Who leaves

std::vector<ClueHuntAvatarAreaController::Slot> ClueHuntAvatarAreaController::Changed(
    const Game::ClueHuntLevel& level) const {
  std::vector<Slot> changed;
  for (int i = 0; i < shown; ++i) {
    const Slot& slot = slots[static_cast<std::size_t>(i)];
    // DisableAvatarSlot sets the card's flag at once, so no card leaves twice. FadeCard doesn't,
    // so a pale card can still leave later.
    if (!slot->IsRuledOut() && level.Stage().characterIdsStatus.Get(slot->Id())) changed.push_back(slot);
  }
  return changed;
}

void ClueHuntAvatarAreaController::UpdateAvatarItems(const Game::ClueHuntLevel& level) {
  std::vector<Slot> changed = Changed(level);
  Engine::Random::Shared().Shuffle(changed);
  // However many they are, the last one starts within half a second.
  const float gap = changed.size() < 6 ? 0.1f : 0.5f / static_cast<float>(changed.size());
  // Ten cards are 0.05 apart and start between 0 and 0.45 seconds.
  float delay = 0;
  for (const Slot& slot : changed) running.push_back(slot->DisableAvatarSlot(std::exchange(delay, delay + gap)));
}

void ClueHuntAvatarAreaController::PlayAvatarFadeAnimations(const Game::ClueHuntLevel& level) {
  for (const Slot& slot : Changed(level)) slot->FadeCard();
}

Engine::Tween ClueHuntAvatarAreaController::PlayCorrectAvatarAnim() {
  for (int i = 0; i < shown; ++i) {
    ClueHuntAvatarSlot& slot = *slots[static_cast<std::size_t>(i)];
    // Goes by the cards' own flags, so UpdateAvatarItems must have marked the others first.
    if (!slot.IsRuledOut()) return slot.PlaySuccessAnim();
  }
  return {};
}

// From one search to the next

std::vector<Engine::Tween> ClueHuntAvatarAreaController::PlayPreNextLevelAnim() {
  std::vector<Engine::Tween> sinking;
  for (int i = 0; i < shown; ++i) sinking.push_back(slots[static_cast<std::size_t>(i)]->PlayPreNextLevelAnim());
  return sinking;
}

std::vector<Engine::Tween> ClueHuntAvatarAreaController::PlayNextLevelAnim() {
  constexpr float RowDelay = 0.08f;
  std::vector<Engine::Tween> rising;
  const int rows = RowCount();
  for (int i = 0; i < shown; ++i) {
    // The bottom row has no delay; of three rows the top one waits 0.16 seconds.
    const float delay = static_cast<float>(rows - 1 - i / columns) * RowDelay;
    // Each row is heard once.
    rising.push_back(slots[static_cast<std::size_t>(i)]->PlayNextLevelAnim(delay, i % columns == 0));
  }
  return rising;
}

}  // namespace UI
