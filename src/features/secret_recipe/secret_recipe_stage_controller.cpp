/*
 * Builds the bench from a copy of the stage and carries a tap through to the pan. A tap pays and
 * marks the cell broken in the data at once; the cushion opens later, when the mallet's clip
 * reports its hit. Ingredients whose cushions are all open then leave the hidden list, and each
 * flies in a routine of its own. The data therefore runs ahead of the picture, and the recipe ends
 * only when the last flight has landed. GenerateMap has to come before taps.
 */
#include "features/secret_recipe/secret_recipe_stage_controller.h"

#include <algorithm>
#include <utility>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/secret_recipe/secret_recipe_event_manager.h"
#include "features/secret_recipe/secret_recipe_pan_map_controller.h"
#include "features/secret_recipe/secret_recipe_tile.h"

namespace Game {

COMPONENT(SecretRecipeStageController)

using Engine::Dispatch;
using Engine::Ease;
using Engine::Seconds;
using Engine::Vec2;

namespace {

/// World units from cushion to cushion, before the board's scale.
constexpr float Pitch = 2.56f;

}  // namespace

// Looked up among the parents and dereferenced unchecked, so the board must sit below the manager.
SecretRecipeEventManager& SecretRecipeStageController::Manager() const {
  return *Self().GetInParents<SecretRecipeEventManager>();
}

// The board

Vec2 SecretRecipeStageController::PlaceOf(Vec2 cell) const {
  // Centres the board on its container: with 4 columns, cell 0 lies at (0 - 2 + 0.5) * 2.56 =
  // -3.84 and cell 3 at 3.84. Fractions are allowed, for ingredients that span several cells.
  const Vec2 size{static_cast<float>(stage.gameGridSizeX), static_cast<float>(stage.gameGridSizeY)};
  return (cell - size / 2 + Vec2{0.5f, 0.5f}) * Pitch;
}

void SecretRecipeStageController::GenerateMap(const SecretRecipeStageData& toShow) {
  Clear();
  stage = toShow;
  const int width = stage.gameGridSizeX, height = stage.gameGridSizeY;
  const auto& sizes = *mappingScriptableObject;
  // The longer side sets the scale, so both directions shrink alike. The frame isn't scaled here
  // but gets its size per side.
  const float scale = sizes._scale.Get(std::max(width, height), 1), place = sizes._yOffset.Get(height, 0);
  for (Engine::Object* part : {mapContainer.Get(), &mapFrame->Self()}) part->SetLocalPosition({0, place, 0});
  mapContainer->SetLocalScale({scale, scale, 1});
  mapFrame->size = Vec2{sizes._frameSize.Get(width, 1), sizes._frameSize.Get(height, 1)};

  for (const PlacedIngredient& one : stage.ingredientData)
    if (!one.isPlaced) AddIngredient(one);
  // Column by column, x outside and y inside: TileAt computes its index from this order.
  for (int x = 0; x < width; ++x)
    for (int y = 0; y < height; ++y) AddTile({x, y});
  // Only after all tiles exist, because Open also reaches for the neighbours. Going past OnHit
  // keeps sounds, bursts and events away from what was broken earlier.
  for (const BoardCell cell : stage.brokenTiles)
    if (auto* tile = TileAt(cell)) Open(*tile);
}

// Stopped routines no longer count themselves down, hence the reset of flyingCount. Ingredients
// already on their way belong to the pan and go with its own Clear.
void SecretRecipeStageController::Clear() {
  StopRoutines();
  for (const auto& part : mapContainer->Children()) part->Destroy();
  tiles.clear();
  hidden.clear();
  flyingCount = 0;
}

void SecretRecipeStageController::AddTile(BoardCell cell) {
  auto* tile = tileTemplate.Build<SecretRecipeTile>(mapContainer.Get());
  tile->Self().SetLocalPosition(PlaceOf({static_cast<float>(cell.x), static_cast<float>(cell.y)}));
  tile->Initialize(cell, stage);
  tiles.emplace_back(tile);
}

void SecretRecipeStageController::AddIngredient(const PlacedIngredient& data) {
  const IngredientSettingsSO& settings = Manager().Ingredients();
  Engine::Object& object = ingredientTemplate.Build(mapContainer.Get());
  ShowIngredient(*object.GetInChildren<Engine::SpriteRenderer>(), settings.SpriteOf(data.ingredientType), data);
  const BoardCell size = settings.SizeOf(data);
  // The middle of the covered cells: from column 1 with a width of 2 it is 1.5.
  object.SetLocalPosition(PlaceOf({static_cast<float>(data.mapXPos) + static_cast<float>(size.x - 1) / 2,
                                   static_cast<float>(data.mapYPos) + static_cast<float>(size.y - 1) / 2}));
  hidden.push_back({object, data});
}

SecretRecipeTile* SecretRecipeStageController::TileAt(BoardCell cell) const {
  if (!stage.Contains(cell)) return nullptr;
  // On a board 5 high, cell (2, 3) is tile 2 * 5 + 3 = 13.
  return tiles[static_cast<std::size_t>(cell.x * stage.gameGridSizeY + cell.y)].Get();
}

Engine::Object* SecretRecipeStageController::IngredientAt(BoardCell cell) const {
  for (const Hidden& one : hidden) {
    const auto cells = Manager().Ingredients().CellsOf(one.data);
    if (std::find(cells.begin(), cells.end(), cell) != cells.end()) return one.object.Get();
  }
  return nullptr;
}

// A tap

void SecretRecipeStageController::OnTileTapped(SecretRecipeTile& tile) {
  const BoardCell cell = tile.Cell();
  // The cell is marked broken further down, before the mallet lands, so a second tap on it in the
  // meantime costs nothing.
  if (stage.IsCompleted() || stage.IsBroken(cell)) return;
  SecretRecipeEventManager& manager = Manager();
  if (manager.GetTicketCount() < 1) return Dispatch<MiniGameNoTickets>(!manager.IsInFinalPlay());
  // The manager decides first; if it refuses, the board's copy stays as it was. If it agrees, the
  // copy must follow, or the two would drift apart.
  if (!manager.BreakTile(cell)) return;
  stage.Break(cell, manager.Ingredients());
  if (stage.IsCompleted()) Dispatch<MiniGameChangeInputState>(false);
  Dispatch<MiniGameVisualTicketAmountChanged>(manager.GetTicketCount(), true);
  HapticHelper::Play(HapticType::Selection);
  tile.Flinch();
  Strike(tile);
  TileTapped(cell);
}

void SecretRecipeStageController::Strike(SecretRecipeTile& tile) {
  Engine::Object& hammer = hammerTemplate.Build(mapContainer.Get());
  hammer.SetLocalPosition(tile.Self().LocalPosition());
  hammer.SetLayer(tile.Self().Layer());
  auto* player = hammer.GetInChildren<Engine::ClipPlayer>();
  // Both listeners are set before the clip plays, so that no event is missed. The cushion opens
  // only on "Hit", and the references guard against objects that are gone by then.
  Listen(player->Happened, [this, struck = Engine::Ref(tile)](const Engine::ClipEvent& event) {
    if (event.name == "Hit" && struck) OnHit(*struck);
  });
  Listen(player->Completed, [gone = Engine::Ref(hammer)] {
    if (gone) gone->Destroy();
  });
  player->Play("strike");
}

void SecretRecipeStageController::OnHit(SecretRecipeTile& tile) {
  PlaySound(AudioEnum::SRE_HammerHit);
  HapticHelper::Play(HapticType::LightImpact);
  // Open has to precede CollectUncovered, which asks the tiles whether they are open.
  Open(tile);
  tile.Burst();
  CollectUncovered();
  TileBroken(tile.Cell());
}

void SecretRecipeStageController::Open(SecretRecipeTile& tile) {
  tile.Open();
  // Each neighbour is told the direction back to this tile: the one at (0, 1) gets (0, -1). Beyond
  // the edge there is none.
  for (const BoardCell way : {BoardCell{0, 1}, {0, -1}, {-1, 0}, {1, 0}})
    if (auto* neighbour = TileAt({tile.Cell().x + way.x, tile.Cell().y + way.y}))
      neighbour->OnNeighbourOpened({-way.x, -way.y});
}

// Into the pan

void SecretRecipeStageController::CollectUncovered() {
  // Asks the tiles and not the stage data, which would release an ingredient before the last
  // mallet has struck.
  const auto isUncovered = [this](const Hidden& one) {
    const auto cells = Manager().Ingredients().CellsOf(one.data);
    return std::all_of(cells.begin(), cells.end(), [this](BoardCell cell) { return TileAt(cell)->IsOpen(); });
  };
  const auto found =
      std::stable_partition(hidden.begin(), hidden.end(), [&](const Hidden& one) { return !isUncovered(one); });
  const std::vector<Hidden> leaving(found, hidden.end());
  hidden.erase(found, hidden.end());
  for (const Hidden& one : leaving) {
    // Counted before the routine starts, so that a landing can't take an ingredient still to leave
    // for the last one.
    ++flyingCount;
    StartRoutine(Collect(one));
  }
}

// The ingredient is taken by value, because the routine outlives the list it was started from.
Engine::Task<> SecretRecipeStageController::Collect(Hidden found) {
  Engine::Object& object = *found.object;
  co_await Seconds(0.5f);
  object.GetInChildren<Engine::SpriteRenderer>()->order = 16;
  PlaySound(AudioEnum::SRE_IngredientCollect);
  const SecretRecipePanMapController::Place goal = panMapController->PlaceOf(found.data);
  object.SetParent(&panMapController->Pieces(), true);

  // It hops, and flies in a bow.
  const Vec2 rest = object.Position(), from = rest - Vec2{0, 0.35f};
  const float size = object.LocalScale().x;
  Engine::ScaleTo(object, size * 1.25f, 0.45f).SetEase(Ease::OutBack);
  const auto hop = Engine::MoveTo(object, {from, Engine::Same}, 0.45f).SetEase(Ease::OutBack);
  co_await hop;

  const Vec2 way = goal.position - from;
  const bool isAbove = std::abs(way.x) < 3;
  // Both control points lie halfway to a common corner. From (0, 0) to a goal at (1, 3) the corner
  // is (4, -4), which gives (2, -2) and (2.5, -0.5).
  const float aside = isAbove ? (way.x < 0 ? -4.f : 4.f) : way.x, drop = isAbove ? 4 : 2 * std::abs(way.x);
  const Vec2 first{from.x + aside / 2, from.y - drop / 2};
  const Vec2 second{(goal.position.x + from.x + aside) / 2, (goal.position.y + from.y - drop) / 2};
  // A way of 2 units takes 0.4 seconds; one of 5 would take 1 and is held to 0.7.
  const float seconds = std::clamp(0.2f * way.Length(), 0.3f, 0.7f), depth = object.Position().z;
  Engine::ScaleTo(object, goal.scale, seconds).SetEase(Ease::InQuart);
  const auto flight = Engine::MoveAlong(object, {{goal.position, depth}, {first, depth}, {second, depth}}, seconds,
                                        {.pulled = true})
                          .SetEase(Ease::InQuart);
  co_await flight;
  co_await Seconds(0.1f);

  PlaySound(AudioEnum::SRE_IngredientPlace);
  HapticHelper::Play(HapticType::LightImpact);
  object.Destroy();
  panMapController->Colorize(found.data);
  --flyingCount;
  IngredientCollected();
  // The data is complete from the last tap on, so the other two conditions wait for the picture:
  // with two in flight, the first landing leaves a count of 1 and only the second ends the recipe.
  if (stage.IsCompleted() && hidden.empty() && flyingCount == 0) AllIngredientsCollected();
}

}  // namespace Game
