/*
 * Drives one ingredient, drawn by a whole figure and a torn one of which Tear swaps the first for
 * the second. A tap is passed on as a signal, and only while the ingredient neither moves nor has
 * been evaluated. Move and Fly hang it under its goal at the start and then animate it there,
 * raising the moving flag for the way. Neither tells a row about it; that bookkeeping is the
 * caller's.
 */
#include "features/cauldron/cauldron_row_item.h"

#include <array>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "engine/graphics/world_renderer.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/tween.h"
#include "features/cauldron/cauldron_event_data.h"
#include "features/cauldron/cauldron_signals.h"
#include "features/mini_games/mini_game_effects.h"

namespace Game {

COMPONENT(CauldronRowItem)

using Engine::Ease;
using Engine::Seconds;
using Engine::Task;

namespace {

constexpr std::array<std::pair<std::string_view, std::string_view>, 9> SkinNames{{{"toadstool", "Red"},
                                                                                  {"bow", "Pink"},
                                                                                  {"yarn", "Blue"},
                                                                                  {"clover", "Green"},
                                                                                  {"feather", "LightBlue"},
                                                                                  {"hat", "Purple"},
                                                                                  {"pumpkin", "Orange"},
                                                                                  {"spring", "Green2"},
                                                                                  {"moon", "Yellow"}}};

std::string_view SkinOf(std::string_view id) {
  for (const auto& [ingredient, skin] : SkinNames)
    if (ingredient == id) return skin;
  // An unknown id looks like the toadstool.
  return "Red";
}

}  // namespace

void CauldronRowItem::Initialize(const std::string& ingredient) {
  id = ingredient;
  Self().SetName(id);
  // Both figures get the skin now, so tearing later needs no further setup.
  for (const auto& player : {whole, torn}) player->SetSkin(SkinOf(id));
}

void CauldronRowItem::OnTapped() {
  if (!isMoving && !isEvaluated) Engine::Dispatch<CauldronItemTapped>(Engine::Ref(*this));
}

void CauldronRowItem::SetSortingOrder(CauldronSortingOrder order) {
  for (auto* renderer : Self().AllInChildren<Engine::WorldRenderer>()) renderer->order = static_cast<int>(order);
}

Task<> CauldronRowItem::PlayClip(const char* clip, float speed) {
  // Plays on the whole figure, so it is of use only before Tear.
  return Owned(*this, Seconds(whole->Play(clip, {.speed = speed})));
}

// Its ways

Task<> CauldronRowItem::Move(Engine::Ref<Engine::Object> slot, CauldronSortingOrder arrived, float seconds) {
  isMoving = true;
  // It keeps its place in the world under the new parent, so the flight starts where the player
  // sees it.
  Self().SetParent(slot.Get(), true);
  // Else the shelf would hide it on its way down.
  if (arrived == CauldronSortingOrder::InputArea) SetSortingOrder(arrived);
  PlayClip("unstick", 1.75f).Forget();
  co_await Seconds(0.15f);
  const auto flight = Engine::LocalMoveTo(Self(), {0, 0, -1}, seconds).SetEase(Ease::InOutSine);
  // The press begins before the landing: in a flight of 0.5 seconds, after 0.4.
  co_await Seconds(seconds * 0.8f);
  const auto press = PlayClip("stick", 1.85f);
  co_await flight;
  // Can be tapped again on landing, while the end of the press still plays.
  isMoving = false;
  SetSortingOrder(arrived);
  co_await press;
}

Task<> CauldronRowItem::Fly(Engine::Ref<Engine::Object> place, CauldronSortingOrder arrived, bool bendsLeft) {
  isMoving = true;
  Self().SetParent(place.Get(), true);
  SetSortingOrder(CauldronSortingOrder::Flying);
  HapticHelper::Play(0.68f, 0.19f);
  // Unlike in Move, the clip is waited for in full before the flight starts.
  co_await PlayClip("unstick", 1.75f);
  Engine::Object& following = PlayTrail(trail, Self(), Color());

  const Engine::Vec2 from = Self().Position(), to = place->Position(), way = to - from;
  // A unit vector to the left of the way. If start and goal coincide there is no direction, and
  // the check avoids dividing by zero.
  const Engine::Vec2 aside = way.Length() > 0 ? Engine::Vec2{-way.y, way.x} / way.Length() : Engine::Vec2{};
  // The path bends one world unit aside at its middle: from (0, 0) to (4, 0) it goes through (2,
  // 1), or (2, -1) when it bends right.
  const Engine::Vec2 half = from + way / 2 + aside * (bendsLeft ? 1.f : -1.f);
  const float depth = Self().Position().z;
  const auto flight = Engine::MoveAlong(Self(), {{half, depth}, {to, depth}}, 0.45f).SetEase(Ease::InOutSine);
  // Not awaited: it takes as long as the flight and ends with it.
  Engine::ScaleTo(Self(), inCauldronScale, 0.45f).SetEase(Ease::InSine);
  co_await Seconds(0.1f);
  const auto press = PlayClip("stick", 1.85f);
  co_await flight;
  PlaySound(AudioEnum::CauldronGoToCauldronObject);
  EndTrail(following);
  co_await press;
  SetSortingOrder(arrived);
  // Held until the press is over, so IsAnyMoving on a row that still lists it stays true until
  // then.
  isMoving = false;
}

// What becomes of it

Task<> CauldronRowItem::PlayCorrectAnimation() {
  // Read from the ingredient itself, so it returns to whatever size it had; started in the middle
  // of another scaling, it would keep that passing size.
  const float size = Self().LocalScale().x;
  co_await Engine::ScaleTo(Self(), size * 1.07f, 0.2f).SetEase(Ease::OutSine);
  co_await Engine::ScaleTo(Self(), size, 0.2f).SetEase(Ease::InSine);
}

Engine::Color CauldronRowItem::Color() const {
  const Engine::Color* color = visualSettings->stickerTrailColors.Find(id);
  // Ingredients without a colour of their own get the default one, for the trail as well as for
  // the torn pieces.
  return color ? *color : Engine::Color();
}

void CauldronRowItem::Tear() {
  whole->Self().SetActive(false);
  torn->Self().SetActive(true);
}

Task<> CauldronRowItem::PlayIncorrectAnimation() {
  PlayEffect(tornEffect, Self(), Self().Position(), Color());
  Tear();
  co_await Seconds(torn->Play("rip", {.speed = 2.2f}));
}

void CauldronRowItem::SetIncorrectVisualImmediate() {
  Tear();
  // Ends on the last frame of the clip that PlayIncorrectAnimation plays, without its effect, for
  // rows judged earlier.
  torn->ShowLast("rip");
}

}  // namespace Game
