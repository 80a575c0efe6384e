#include "level/gameplay/level_layout.h"

#include <algorithm>
#include <iterator>

namespace UI {

using Engine::Vec2;

namespace {

constexpr float BoardWidth = 1080, BoardHeight = 1160;
/// As much of a scene is drawn in height.
constexpr float SceneHeight = 1700;
/// The panel's rounded edge lies over the board.
constexpr float Overlap = 14;
/// Wider windows have the helpers beside the people.
constexpr float WidestWithHelpersBelow = 0.68f;
constexpr float PanelMargin = 24, LeastPanelWidth = 880, MostPanelWidth = 1080;
/// The zoom slide lies on the panel's upper edge.
constexpr float ZoomRoom = 70;
/// The board gets no smaller than that; a level that wants more has to scroll.
constexpr float LeastBoard = 0.55f;
constexpr float LeastDeck = 0.57f, UsualDeck = 0.82f, MostDeck = 1.2f, LonelyDeck = 1.6f;

/// From the roomiest to the tightest.
constexpr CluesLook Looks[] = {{38, 1.25f}, {38, 1},    {38, 0.75f},
                               {38, 0.5f},  {36, 0.4f}, {34, 0.4f},
                               {32, 0.35f}, {30, 0.3f}, {LevelLayout::LeastLetters, 0.25f}};
/// Where the board has to get smaller anyway, it does so for these, as long as it stays so large.
constexpr CluesLook LookBesideSmallBoard{33, 0.4f};
constexpr float SmallBoard = 0.72f;

/// The roomiest that leaves no clue out.
const CluesLook& ChooseLook(const LevelNeeds& needs, float width, float height) {
  const auto fits = [&](const CluesLook& look) { return needs.cluesHeight(look, width) <= height; };
  const CluesLook* look = std::find_if(std::begin(Looks), std::end(Looks), fits);
  return look == std::end(Looks) ? *std::prev(look) : *look;
}

/// Moves the rows apart as far as there is height for it.
void Loosen(CluesLook& look, const LevelNeeds& needs, float width, float height) {
  const float clues = needs.cluesHeight(look, width);
  const float forOneMore = needs.cluesHeight({look.letters, look.air + 1}, width) - clues;
  if (height > clues && forOneMore > 0) look.air = std::min(look.air + (height - clues) / forOneMore, Looks[0].air);
}

/// People and helpers as one, still without a scale.
Vec2 DeckOf(const LevelLayout& layout, const LevelNeeds& needs) {
  return layout.areHelpersBeside ? Vec2{needs.people.x + needs.helpers.x, needs.people.y}
                                 : Vec2{needs.people.x, needs.people.y + needs.helpers.y};
}

/// At which everybody who waits is seen.
float ScaleFor(Vec2 deck, float width, float most) {
  return deck.x > 0 ? std::clamp(width / deck.x, LeastDeck, most) : most;
}

/// For the room that the board leaves, or a little larger where it has to give way in any case.
CluesLook ChooseLookBelow(Vec2 canvas, const LevelNeeds& needs, float belowBoard, float besideSmallBoard) {
  CluesLook look = ChooseLook(needs, canvas.x, belowBoard);
  const bool isBoardSmall = needs.cluesHeight(look, canvas.x) > belowBoard;
  if (isBoardSmall && needs.cluesHeight(LookBesideSmallBoard, canvas.x) <= besideSmallBoard)
    look = LookBesideSmallBoard;
  Loosen(look, needs, canvas.x, belowBoard);
  return look;
}

LevelLayout WithPanelBelow(Vec2 canvas, const LevelNeeds& needs) {
  LevelLayout layout;
  layout.areHelpersBeside = canvas.x > WidestWithHelpersBelow * canvas.y;
  const Vec2 deck = DeckOf(layout, needs);
  const auto belowBoard = [&](float scale) { return canvas.y - scale * BoardHeight + Overlap; };
  layout.deckScale = ScaleFor(deck, canvas.x, UsualDeck);
  const float deckHeight = layout.deckScale * deck.y;
  // On a tablet that is; a phone has no height to give.
  const float small = layout.areHelpersBeside ? SmallBoard : 1;
  layout.clues = ChooseLookBelow(canvas, needs, belowBoard(1) - deckHeight, belowBoard(small) - deckHeight);
  const float clues = needs.cluesHeight(layout.clues, canvas.x);
  // What is left over makes people larger, and then shows more of the scene, as far as there is more of it.
  const auto grow = [&](float height, float most) {
    layout.deckScale =
        std::max(layout.deckScale, std::min((height - clues) / deck.y, ScaleFor(deck, canvas.x, most)));
  };
  grow(belowBoard(1), MostDeck);
  grow(canvas.y - SceneHeight, LonelyDeck);
  const float height =
      std::clamp(clues + layout.deckScale * deck.y, canvas.y - SceneHeight, belowBoard(LeastBoard));
  layout.panel = {0, 0, canvas.x, height};
  layout.boardRoom = {0, height - Overlap, canvas.x, canvas.y - height + Overlap};
  return layout;
}

LevelLayout WithPanelBeside(Vec2 canvas, const LevelNeeds& needs) {
  LevelLayout layout;
  layout.isPanelBeside = true;
  const Vec2 deck = DeckOf(layout, needs);
  const float besideBoard = canvas.x - canvas.y * BoardWidth / BoardHeight - PanelMargin;
  const float width = std::clamp(besideBoard, LeastPanelWidth, MostPanelWidth);
  const float most = canvas.y - ZoomRoom - PanelMargin;
  layout.deckScale = ScaleFor(deck, width, 1);
  layout.clues = ChooseLook(needs, width, most - layout.deckScale * deck.y);
  const float height = std::min(needs.cluesHeight(layout.clues, width) + layout.deckScale * deck.y, most);
  const float bottom = std::min((canvas.y - height) / 2, canvas.y - ZoomRoom - height);
  layout.panel = {canvas.x - width - PanelMargin, bottom, width, height};
  layout.boardRoom = {0, 0, layout.panel.x, canvas.y};
  return layout;
}

/// The board beside it must stay so large that its scene fills the window's height.
bool HasRoomBesidePanel(Vec2 canvas) {
  return canvas.x - LeastPanelWidth - PanelMargin >= canvas.y * BoardWidth / SceneHeight;
}

}  // namespace

LevelLayout LevelLayout::For(Vec2 canvas, const LevelNeeds& needs) {
  return HasRoomBesidePanel(canvas) ? WithPanelBeside(canvas, needs) : WithPanelBelow(canvas, needs);
}

}  // namespace UI
