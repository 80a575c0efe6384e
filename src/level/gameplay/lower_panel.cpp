/*
 * Fits the panel with clues, people and helpers to the screen and tells the board what room is
 * left. Fit gathers the measures, has LevelLayout divide the canvas, places everything and then
 * dispatches the board's room. BoardRoom listens for that signal but takes its rectangle from the
 * panel's stored layout. The layout must therefore be stored before the signal goes out.
 */
#include "level/gameplay/lower_panel.h"

#include "engine/canvas/canvas.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/booster_panel.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/level_based_gameplay_window.h"
#include "level/gameplay/question_list_view.h"

namespace UI {

COMPONENT(LowerPanel)
COMPONENT(BoardRoom)

using Engine::Rect;
using Engine::Vec2;

namespace {
/// Around what stands in the deck, and at both ends of the people's strip.
constexpr float DeckMargin = 12, SideMargin = 24;
}  // namespace

void LowerPanel::OnCreate() {
  // Place overwrites both values when the panel stands beside the board, so the original ones are
  // kept for the way back.
  backBeyond = back->SizeDelta();
  backPlace = back->AnchoredPosition();
  Listen<Engine::ScreenResized>(&LowerPanel::Fit);
  Listen(questions->Rewritten, &LowerPanel::Fit);
}

void LowerPanel::Fit() {
  // A window that is closed fits itself when it opens.
  if (!IsRunning()) return;
  const auto cluesHeight = [this](const CluesLook& look, float width) {
    return questions->HeightWith(look, width);
  };
  const Vec2 canvas = Engine::ScreenCanvas::Get().Size();
  // A strip of 600 by 200 asks for 648 by 224, margins included. PlaceDeck has to use the same
  // margins, or the deck won't match the height planned for it.
  const Vec2 people{characters->WantedWidth() + 2 * SideMargin, characters->Self().Size().y + 2 * DeckMargin};
  layout = LevelLayout::For(canvas, {cluesHeight, people, boosters->IsShown() ? boostersRoom : Vec2{}});
  Place();
  const Rect& room = layout.boardRoom;
  // Sent as shares of the canvas: a room 540 wide on a canvas of 1080 becomes 0.5.
  Engine::Dispatch<Game::BoardRoomChanged>(
      Rect{room.x / canvas.x, room.y / canvas.y, room.width / canvas.x, room.height / canvas.y});
}

void LowerPanel::Place() {
  const Rect& panel = layout.panel;
  Self().SetAnchoredPosition(panel.Min());
  Self().SetSizeDelta(panel.Size());
  back->SetSizeDelta(layout.isPanelBeside ? Vec2{} : backBeyond);
  back->SetAnchoredPosition(layout.isPanelBeside ? Vec2{} : backPlace);
  PlaceDeck();
  // The clues get what the scaled deck leaves: 700 high with a deck of 300 at 0.8 leaves 460.
  // PlaceDeck must come first because it sets the deck's size.
  aboveDeck->SetSizeDelta({aboveDeck->SizeDelta().x, panel.height - deck->Size().y * layout.deckScale});
  questions->SetLook(layout.clues);
}

void LowerPanel::PlaceDeck() {
  const Vec2 room = boosters->IsShown() ? boostersRoom : Vec2{};
  const float beside = layout.areHelpersBeside ? room.x : 0, below = layout.areHelpersBeside ? 0 : room.y;
  Engine::Object &people = characters->Self(), &helpers = boosters->Self();
  // Divided by the scale that the deck gets next: 1080 at 0.8 needs 1350 inside to fill the panel.
  const float width = layout.panel.width / layout.deckScale;
  deck->SetLocalScale({layout.deckScale, layout.deckScale, 1});
  deck->SetSizeDelta({width, people.Size().y + 2 * DeckMargin + below});
  // Helpers beside take their width from the people. With 1350 inside and helpers 200 wide, 1102
  // remain, moved left by 100 to free the right side.
  people.SetSize({width - 2 * SideMargin - beside, people.Size().y});
  people.SetAnchoredPosition({-beside / 2, DeckMargin + below});
  helpers.SetSize({layout.areHelpersBeside ? room.x : width, helpers.Size().y});
  helpers.SetAnchoredPosition({layout.areHelpersBeside ? (width - room.x) / 2 - DeckMargin : 0,
                               (layout.areHelpersBeside ? 3 : 2) * DeckMargin});
}

void BoardRoom::OnEnable() {
  Listen<Game::BoardRoomChanged>(&BoardRoom::Fit);
  // The signal may have gone out before this was enabled, so the present layout is taken at once.
  Fit();
}

void BoardRoom::Fit() {
  const auto* window = Self().GetInParents<LevelBasedGameplayWindow>();
  const auto* panel = window ? window->Self().GetInChildren<LowerPanel>() : nullptr;
  const Rect room = panel ? panel->Layout().boardRoom : Rect{};
  // Without a panel there is no room to take, and the object keeps its place.
  if (room.width <= 0) return;
  // The layout counts from the lower left, so anchors and pivot must lie there for its numbers to
  // fit.
  Self().SetAnchors({0, 0}, {0, 0});
  Self().SetPivot({0, 0});
  Self().SetAnchoredPosition(room.Min());
  Self().SetSizeDelta(room.Size());
}

}  // namespace UI
