/*
 * Shows the eggs in the machine and moves three more through a catch. `BeginCatch` chooses their
 * types and which of them fall, `Attach` hangs them on the claw, `DropEgg` lets go of one at a
 * time, and `ShowCaught` brings the rest to the front. The later steps rely on `isTriple` and
 * `falling` from `BeginCatch`. The same three eggs serve each catch, so `Stop` takes them back
 * before a new one.
 */
#include "features/carnival_catch/carnival_catch_toy_controller.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/tween.h"

namespace Game {

COMPONENT(CarnivalCatchToyController)

using Engine::Ease;
using Engine::Random;
using Engine::Task;

namespace {

/// Between the claw's arms, and before everything.
constexpr int InClaw = 1, InFront = 7;
constexpr float RestingScale = 0.86f;

}  // namespace

void CarnivalCatchToyController::OnCreate() {
  for (auto& toy : catchToys) toy = *egg.Build<CarnivalCatchToy>(&Self(), false);
}

void CarnivalCatchToyController::ShowToys(int multiplier, bool isBonus, bool isNoticed) {
  eggs->SetSkin(isBonus ? "SuperPressEgg" : "Egg");
  // The shorter list sets the end, so an egg without an entry keeps its looks.
  for (std::size_t i = 0; i < toys.size() && i < visuals->toys.size(); ++i) {
    const CarnivalCatchShownToy& shown = visuals->toys[i];
    toys[i]->SetToyProperties(isBonus ? shown.bonusType : shown.initialType, multiplier, isNoticed);
  }
}

void CarnivalCatchToyController::BeginCatch(const std::vector<ToyTypes>& caught, int multiplier) {
  Stop();
  // More than one caught toy means that all three eggs stay. Otherwise egg 0 is the catch, and 1
  // and 2 fall in random order.
  isTriple = caught.size() > 1;
  falling.clear();
  if (!isTriple) falling = {1, 2};
  Random::Shared().Shuffle(falling);
  for (std::size_t i = 0; i < catchToys.size(); ++i) {
    // What falls back is anything but a silver egg.
    const ToyTypes toy = i < caught.size() ? caught[i] : static_cast<ToyTypes>(Random::Shared().Range(0, 7));
    catchToys[i]->SetToyProperties(toy, multiplier);
  }
  eggs->Play("catch");
}

void CarnivalCatchToyController::Attach(Engine::Object& claw) {
  // In the order of `displayPlaces`: middle, left, right. Egg 0, the one a usual press keeps, thus
  // hangs in the middle and is shown there.
  constexpr const char* Hooks[] = {"MiddleEgg", "LeftEgg", "RightEgg"};
  for (std::size_t i = 0; i < catchToys.size(); ++i) {
    Engine::Object& toy = catchToys[i]->Self();
    toy.SetParent(claw.Find(Hooks[i]));
    // The last catch may have left the egg turned by its fall or shrunk to nothing by
    // `HideCaught`, so place, turn and scale are all set anew.
    toy.SetLocalPosition({0, 0, 0});
    toy.SetRotation(0);
    toy.SetLocalScale({RestingScale, RestingScale, 1});
    catchToys[i]->SetOrder(InClaw);
    toy.SetActive(true);
    // `BeginCatch` has switched the text on, and it would shine through the claw.
    catchToys[i]->SetValueVisible(false);
  }
}

void CarnivalCatchToyController::DropEgg() {
  // Nothing is left to drop after a triple catch, or once both others have fallen.
  if (falling.empty()) return;
  catchToys.front()->SetValueVisible(true);  // above the others now
  const auto& dropped = catchToys[static_cast<std::size_t>(falling.back())];
  falling.pop_back();
  Engine::Object& toy = dropped->Self();
  // It leaves the claw before it falls, or the claw's movement would carry it along.
  toy.SetParent(&Self(), true);
  const float turn = Random::Shared().Range(25.f, 35.f) * (Random::Shared().Range(0, 2) == 0 ? 1.f : -1.f);
  Engine::MoveTo(toy, {Engine::Same, toy.Position().y - 8, Engine::Same}, 0.5f)
      .SetEase(Ease::InCubic)
      .OnComplete([egg = dropped] { egg->Self().SetActive(false); });
  Engine::RotateTo(toy, turn, 0.5f).SetEase(Ease::Linear);
}

Task<> CarnivalCatchToyController::ShowCaught() {
  const std::size_t count = isTriple ? 3 : 1;
  // Of those that lie behind what is shown; they come again with their next values.
  for (std::size_t i = 0; i < 3 && i < toys.size(); ++i)
    if (isTriple || i == 1) toys[i]->SetValueVisible(false);
  for (std::size_t i = 0; i < count; ++i) {
    Engine::Object& toy = catchToys[i]->Self();
    toy.SetParent(displayPlaces[i].Get(), true);
    catchToys[i]->SetOrder(InFront);
    Engine::ScaleTo(toy, isTriple ? (i == 0 ? 1.2f : 1.05f) : 1.35f, 0.5f).SetEase(Ease::OutBack);
    Engine::LocalMoveTo(toy, {0, 0, 0}, 0.5f).SetEase(Ease::InBack);
    Engine::TurnTo(toy, 0, 0.5f);
  }
  co_await Engine::Seconds(0.5f);
  for (std::size_t i = 0; i < count; ++i) catchToys[i]->SetValueVisible(true);
  PlaySound(isTriple ? AudioEnum::CC_TripleEggShow : AudioEnum::CC_EggShow);
  HapticHelper::Play(HapticType::LightImpact);
  co_await Engine::Seconds(isTriple ? 0.5f : 0.15f);
}

// Also shrinks those that fell, which are inactive by then. They stay at scale 0 until `Attach`
// sets it again.
void CarnivalCatchToyController::HideCaught() {
  for (const auto& toy : catchToys) Engine::ScaleTo(toy->Self(), 0, 0.35f).SetEase(Ease::InBack);
}

void CarnivalCatchToyController::Stop() {
  eggs->Rest();
  falling.clear();
  for (const auto& toy : catchToys) {
    // A fall that went on would move an egg already in use again, and switch it off at its end.
    Engine::KillTweens(toy->Self());
    toy->Self().SetParent(&Self());
    toy->Self().SetActive(false);
  }
}

}  // namespace Game
