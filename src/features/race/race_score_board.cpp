/*
 * Draws the standings and animates them. PrepareForStart() and Refresh() are the two ways in: both
 * fill the prizes and call PlaceRows(), which rebuilds the list of rows by place. The coroutines
 * PlayStart() and MovePlayer() then index that list. The last seen place in the save data decides
 * whether a refresh plays a move, and disabling the board stops the running coroutine.
 */
#include "features/race/race_score_board.h"

#include <algorithm>

#include "engine/data/register.h"
#include "features/race/race_look.h"

namespace UI {

COMPONENT(RaceScoreBoardItem)
COMPONENT(RaceScoreBoardController)

using Engine::Ease;
using Save = Game::RaceSaveData;

// A row

void RaceScoreBoardItem::Show(const Game::RaceAttendantInfo& who) {
  ShowRaceAttendant(who, *profileFrame, *nameText);
  background->SetSprite(who.isPlayer ? playerBackground : defaultBackground);
  scoreText->SetText(std::to_string(who.Score()) + "/" + std::to_string(Save::targetProgress));
}

// With three sprites, places 0 to 2 show a picture, and place 3 shows the number 4.
void RaceScoreBoardItem::SetPlace(int to) {
  const bool isSpecial = to < static_cast<int>(rankSprites.size());
  rankImage->Self().SetActive(isSpecial);
  rankText->Self().SetActive(!isSpecial);
  if (isSpecial) rankImage->SetSprite(rankSprites[static_cast<std::size_t>(to)]);
  rankText->SetNumber(to + 1);
}

// The board

namespace {
constexpr int PlacesWithMedals = 3;
constexpr float Margin = 15;
}  // namespace

// HomeOf() measures from the first row's place in the layout, so it must be read before any row is
// moved. With a moveAmount of 92, place 2 lies 184 below it.
void RaceScoreBoardController::OnCreate() { firstRow = scoreBoardItems.front()->Self().AnchoredPosition(); }

void RaceScoreBoardController::OnDisable() { playing.Stop(); }

// Shows the saved order with the player moved to another place, so that a move can start from the
// old standing. If the order is A, player, B, C and playerPlace is 3, the rows read A, B, C,
// player.
void RaceScoreBoardController::PlaceRows(int playerPlace) {
  std::vector<Game::RaceAttendantInfo> order = Save::sortedAttendantInfos;
  const int now = Save::PlayerIndex();
  if (now >= 0 && playerPlace < static_cast<int>(order.size())) {
    // A copy, because erasing shifts the elements and a reference would no longer mean the player.
    const Game::RaceAttendantInfo player = order[static_cast<std::size_t>(now)];
    order.erase(order.begin() + now);
    order.insert(order.begin() + playerPlace, player);
  }
  rows.clear();
  for (std::size_t i = 0; i < scoreBoardItems.size(); ++i) {
    RaceScoreBoardItem& row = *scoreBoardItems[i];
    row.Self().SetActive(i < order.size());
    if (i >= order.size()) continue;
    // A tween left over from an interrupted move would pull the row away from the position set
    // below.
    Engine::KillTweens(row.Self());
    row.Show(order[i]);
    row.SetPlace(static_cast<int>(i));
    row.Self().SetAnchoredPosition(HomeOf(static_cast<int>(i)));
    rows.push_back(&row);
  }
}

void RaceScoreBoardController::ShowRewards() {
  for (std::size_t i = 0; i < rewardTexts.size(); ++i)
    ShowRacePrize(static_cast<int>(i) + 1, *rewardBoardItems[i], *rewardTexts[i]);
}

void RaceScoreBoardController::SetLights(Engine::SpriteRef to) {
  for (const auto* side : {&leftTrafficLights, &rightTrafficLights})
    for (const auto& light : *side) light->SetSprite(to);
}

void RaceScoreBoardController::PrepareForStart() {
  ShowRewards();
  PlaceRows(Save::PlayerIndex());
  // Counts the starting place as seen, so the next Refresh() compares against it.
  Save::_lastSeenPlayerAttendantIndex = Save::PlayerIndex();
  playing = StartRoutine(PlayStart());
}

void RaceScoreBoardController::Refresh() {
  ShowRewards();
  SetLights(Save::state == Game::RaceState::OnGoing ? greenLight : redLight);
  const int now = Save::PlayerIndex(), last = static_cast<int>(scoreBoardItems.size()) - 1;
  // Stores the new place and takes the old one in a single step. The old one may be -1 or beyond
  // the rows, hence the clamp.
  const int before = std::clamp(std::exchange(Save::_lastSeenPlayerAttendantIndex, now), 0, last);
  // A move is played only if it starts or ends among the first three: from place 3 to 2 it is,
  // from 4 to 3 the rows just appear in their new order.
  const bool isWorthSeeing = before != now && std::min(before, now) < PlacesWithMedals;
  PlaceRows(isWorthSeeing ? before : now);
  if (isWorthSeeing) playing = StartRoutine(MovePlayer(before, now));
}

// Needs at least as many right lamps, rows and prizes as there are left lamps, since one index
// serves them all.
Engine::Task<> RaceScoreBoardController::PlayStart() {
  constexpr float Aside = 110, LampSeconds = 0.25f, RowSeconds = 0.3f;
  const auto comeIn = [](Engine::Object& thing, float from, float seconds, float delay) {
    const Engine::Vec2 home = thing.AnchoredPosition();
    AnchorTo(thing, home, seconds).SetEase(Ease::OutBack).SetDelay(delay).From({home.x + from, home.y, 0});
  };
  SetLights(redLight);
  // The tweens are all created now and held back by their delays: the first set starts at 0.7
  // seconds, the next at 1.2. The loop further down waits in the same rhythm, so the first lamps
  // turn yellow at 1.0, just as the first row arrives.
  float delay = 0.5f;
  for (std::size_t i = 0; i < leftTrafficLights.size(); ++i) {
    delay += 0.2f;
    comeIn(leftTrafficLights[i]->Self(), -Aside, LampSeconds, delay);
    comeIn(rightTrafficLights[i]->Self(), Aside, LampSeconds, delay);
    Engine::Object& row = rows[i]->Self();
    comeIn(row, -row.Size().x - 2 * Aside - Margin, RowSeconds, delay);
    Engine::Object& reward = *rewardBoardItems[i]->Self().Parent();
    comeIn(reward, reward.Size().x + Aside + Margin, RowSeconds, delay);
    delay += RowSeconds;
  }
  co_await Engine::Seconds(0.5f);
  for (std::size_t i = 0; i < leftTrafficLights.size(); ++i) {
    co_await Engine::Seconds(0.2f + RowSeconds);
    leftTrafficLights[i]->SetSprite(yellowLight);
    rightTrafficLights[i]->SetSprite(yellowLight);
  }
  co_await Engine::Seconds(0.1f);
  SetLights(greenLight);
  OnRaceStartBoardAnimationCompleted();
}

Engine::Task<> RaceScoreBoardController::MovePlayer(int from, int to) {
  constexpr float StepSeconds = 0.3f;
  co_await Engine::Seconds(1);
  while (from != to) {
    const int next = from + (to < from ? -1 : 1);
    // References to the slots, not copies of the pointers, so the swap below updates the list
    // itself and the next step finds the player at the new index.
    RaceScoreBoardItem*& player = rows[static_cast<std::size_t>(from)];
    RaceScoreBoardItem*& passed = rows[static_cast<std::size_t>(next)];
    player->Self().MoveToFront();
    AnchorTo(player->Self(), HomeOf(next), StepSeconds).SetEase(Ease::Linear);
    AnchorTo(passed->Self(), HomeOf(from), StepSeconds).SetEase(Ease::Linear);
    co_await Engine::Seconds(StepSeconds);
    // The place marks change only after the slide. Going from 3 to 1, the player trades with row
    // 2, then with row 1, and each of those drops one place.
    player->SetPlace(next);
    passed->SetPlace(from);
    std::swap(player, passed);
    from = next;
  }
}

}  // namespace UI
