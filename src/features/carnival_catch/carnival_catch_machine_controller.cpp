/*
 * Shows the machine and turns taps into presses. Open sets it up and MoveIn brings it in;
 * OnPressed lets the machine play and save a press at once, and ShowCatch then acts it out until
 * TakeCatch brings the display up to date and EndCatch lets the player go on. `caught` and
 * `isCounted` tell whether the screen still lags behind the saved piggy. Once the piggy is full,
 * ShowPoints starts the burst, which ends by asking to leave the screen.
 */
#include "features/carnival_catch/carnival_catch_machine_controller.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "events/framework/mini_game_event_signals.h"
#include "features/carnival_catch/carnival_catch_level.h"
#include "features/carnival_catch/carnival_catch_signals.h"
#include "features/carnival_catch/carnival_catch_tooltip.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/widgets/custom_button.h"

namespace Game {

COMPONENT(CarnivalCatchMachineController)

using Engine::Dispatch;
using Engine::Ease;
using Engine::Seconds;
using Engine::Task;
using State = CarnivalCatchLightState;

namespace {

constexpr float OffScreen = -22.5f;

}  // namespace

void CarnivalCatchMachineController::OnCreate() {
  // Has to be read before the first Hide, which moves the machine away; MoveIn comes back to this
  // place.
  place = Self().LocalPosition();
  Listen(pressButton->Pressed, &CarnivalCatchMachineController::OnPressed);
  Listen(multiplierButton->Pressed, &CarnivalCatchMachineController::OnMultiplierPressed);
  Listen(silverClaw->Happened, &CarnivalCatchMachineController::OnClawMoved);
  Listen(goldClaw->Happened, &CarnivalCatchMachineController::OnClawMoved);
  Listen(ticketButton->Clicked,
         [this] { UI::ShowCarnivalCatchTooltip(*ticketButton, Engine::Localise("CarnivalCatch/TicketInfo")); });
  Listen<MiniGamePointerClick>([this](Engine::Vec2) {
    constexpr float LeastSeconds = 0.4f;
    // OnPressed sets shownSince, so the tap that pressed can't skip its own catch.
    if (!IsRunning() || Engine::Time::Now() - shownSince < LeastSeconds) return;
    if (!Level().Manager().IsTutorialCompleted()) return;
    if (caught)
      catching = StartRoutine(SkipCatch());
    else if (bursting.IsRunning())
      bursting = StartRoutine(HurryBurst());
  });
  Listen<MiniGameTicketCountUpdated>([this](MiniGameType, int) {
    // Hide leaves no machine to ask, and tickets can change without one.
    if (IsRunning() && machine) ShowPress();
  });
}

CarnivalCatchLevel& CarnivalCatchMachineController::Level() const {
  return *Self().GetInParents<CarnivalCatchLevel>();
}

// Needs Open first, as `partner` is -1 until then.
CarnivalCatchPiggyAnimationController& CarnivalCatchMachineController::Piggy() const {
  return Level().Platform().Partner(partner).Piggy();
}

Engine::ParticleEmitter& CarnivalCatchMachineController::Burst(const char* name) const {
  return *Self().Find(name)->Get<Engine::ParticleEmitter>();
}

Engine::Object& CarnivalCatchMachineController::TicketCount() const { return ticketButton->Self(); }

void CarnivalCatchMachineController::AllowInput(bool to) const { Dispatch<MiniGameChangeInputState>(to); }

// Built from the resting place, not the current one, so it gives the same answer while the machine
// is below the screen or moving. The seat's offset is added as it is, which holds as long as the
// machine is neither turned nor scaled.
Engine::Vec3 CarnivalCatchMachineController::PiggySeat() const {
  const Engine::Vec3 seat = piggySeat->LocalPosition();
  return Self().Parent()->ToWorld().Apply({place.x + seat.x, place.y + seat.y});
}

// In and out

void CarnivalCatchMachineController::Hide() {
  StopRoutines();
  caught.reset();
  machine.reset();
  Engine::KillTweens(Self());
  Self().SetLocalPosition({place.x, OffScreen, place.z});
}

void CarnivalCatchMachineController::Open(int index) {
  partner = index;
  machine.emplace(Level().Manager(), index);
  // The bar starts at the total from before MoveIn takes the partner's points, so the player can
  // see them come in.
  progressController->InitializeProgress(index, machine->Piggy().TotalPoints());
  ShowClaw(machine->Piggy().isBonusActive, false);
  StartRoutine(MoveIn());
}

Task<> CarnivalCatchMachineController::MoveIn() {
  // Taken and saved before the first wait, so leaving during the move loses nothing.
  const int brought = machine->TakeBotPoints();
  UpdateButtons(false);
  co_await Seconds(0.25f);
  co_await Engine::LocalMoveTo(Self(), place, 0.5f).SetEase(Ease::OutSine);
  lightingController->PlayAllLights(CurrentLight(), State::Idle);
  // A piggy can be full with nothing new brought, as when the player left before its burst.
  // ShowPoints then plays that burst, and input stays off because it leads out of the screen.
  if (brought > 0 || machine->IsComplete()) ShowPoints();
  if (machine->IsComplete()) co_return;
  AllowInput(true);
  Level().Tutorial().OnMachineReady();
}

// The catch can be dropped halfway, since Press has saved it already. The machine itself stays set
// until Hide.
void CarnivalCatchMachineController::Close() {
  StopRoutines();
  caught.reset();
  AllowInput(false);
  toyController->Stop();
  lightingController->StopAllLights();
  trailController->Stop();
  Engine::KillTweens(Self());
  Engine::LocalMoveTo(Self(), {place.x, OffScreen, place.z}, 0.4f).SetEase(Ease::InOutSine);
}

// The buttons

void CarnivalCatchMachineController::OnPressed() {
  // One catch at a time: another press would replace the eggs that are still being shown.
  if (caught) return;
  if (!machine->CanPress()) return TellMissingTickets();
  const int multiplier = machine->Multiplier();
  caught = machine->Press();
  // From here the saved piggy is ahead of the screen. This has to be false before ShowPress, or
  // the button would give the result away.
  isCounted = false;
  shownSince = Engine::Time::Now();
  AllowInput(false);
  PlaySound(AudioEnum::CC_PressClick);
  toyController->BeginCatch(caught->toys, multiplier);
  ShowPress();
  Level().Tutorial().OnPressed();
  catching = StartRoutine(ShowCatch());
}

void CarnivalCatchMachineController::TellMissingTickets() {
  Engine::Object& counter = ticketButton->Self();
  // Brings the counter back to its own size first, or quick taps would measure one that is already
  // swollen.
  Engine::CompleteTweens(counter);
  Engine::PunchScale(counter, counter.LocalScale() * 0.15f, 0.3f, 6);
  const auto& manager = Level().Manager();
  // False only when no ticket is left in the final play.
  Dispatch<MiniGameNoTickets>(manager.GetTicketCount() > 0 || !manager.IsInFinalPlay());
}

void CarnivalCatchMachineController::OnMultiplierPressed() {
  if (caught) return;
  if (!machine->NextMultiplier()) return Dispatch<CarnivalCatchOnMultiplierCantChange>();
  PlaySound(AudioEnum::Click);
  ShowMultiplier(true);
  Level().Tutorial().OnMultiplierChanged();
}

// A catch

void CarnivalCatchMachineController::OnClawMoved(const Engine::ClipEvent& event) {
  // An event that comes after Close has dropped the catch has no eggs to move.
  if (!caught) return;
  if (event.name == "Follow") {
    toyController->Attach(caught->IsSuper() ? goldClaw->Self() : silverClaw->Self());
    HapticHelper::Play(HapticType::Failure);
    return;
  }
  // Whatever isn't Follow drops an egg, so a further event put into the clip would drop one, too.
  toyController->DropEgg();
  if (event.name == "Drop1") lightingController->PlayAllLights(CurrentLight(), State::Pull);
}

Task<> CarnivalCatchMachineController::ShowCatch() {
  // The first egg alone decides the sound and where the trail flies, also when three were caught.
  const ToyTypes toy = caught->toys.front();
  co_await Seconds((caught->IsSuper() ? goldClaw : silverClaw)->Play("catch"));
  lightingController->PlayAllLights(CurrentLight(), State::Completed);
  PlaySound(HasPoints(toy) ? AudioEnum::CC_NormalEggPull : AudioEnum::CC_SpecialEggPull);
  co_await toyController->ShowCaught();
  Burst("EggBurst").Play();
  toyController->HideCaught();
  const Engine::Vec3 goal = HasPoints(toy) ? piggySeat->Position() : pressButton->Self().Position();
  co_await trailController->Fly(toyController->CaughtPlace(), goal, 0.6f);
  TakeCatch();
  co_await Seconds(0.15f);
  EndCatch();
}

void CarnivalCatchMachineController::TakeCatch() {
  // Set before UpdateButtons, so that ShowPress reads the live piggy again.
  isCounted = true;
  const ToyTypes toy = caught->toys.front();
  HapticHelper::Play(HapticType::MediumImpact);
  Burst(HasPoints(toy) ? "PiggyBurst" : "ButtonBurst").Play();
  PlaySound(HasPoints(toy) ? AudioEnum::CC_NormalEgg : AudioEnum::CC_SpecialEgg);
  if (HasPoints(toy)) {
    Dispatch<CarnivalCatchUpdateScores>(caught->points);
    ShowPoints();
  }
  ShowClaw(machine->Piggy().isBonusActive, true);
  UpdateButtons(true);
}

void CarnivalCatchMachineController::EndCatch() {
  // Comes before CurrentLight is asked, which would otherwise go on showing the light of this
  // catch.
  caught.reset();
  // A full piggy leaves the screen through its burst, so input stays off.
  if (machine->IsComplete()) return;
  lightingController->PlayAllLights(CurrentLight(), State::Idle);
  AllowInput(true);
  Level().Tutorial().OnCatchOver();
}

Task<> CarnivalCatchMachineController::SkipCatch() {
  catching.Stop();
  toyController->Stop();
  trailController->Stop();
  for (const auto& claw : {silverClaw, goldClaw}) claw->Rest();
  // The tap can fall into the last 0.15 seconds of ShowCatch, when the catch has been counted.
  if (!isCounted) TakeCatch();
  // This tap shall not press, too.
  co_await Engine::NextFrame{};
  // `caught` was still set up to here, and that makes OnPressed refuse the tap.
  EndCatch();
}

void CarnivalCatchMachineController::ShowPoints() {
  const int total = machine->Piggy().TotalPoints();
  // Asked before the bar moves, as it compares the total with what the bar still shows.
  const auto movement = progressController->MovementTo(total);
  // An unfinished fill from the catch before would pull at the same bar.
  progressController->StopRoutines();
  if (movement == CarnivalCatchMachineProgressController::Crack) {
    bursting = StartRoutine(BurstPiggy(total));
    return;
  }
  Piggy().StartRoutine(Piggy().PlayAnimation(movement));
  progressController->StartRoutine(progressController->UpdateProgress(total));
}

Task<> CarnivalCatchMachineController::BurstPiggy(int total) {
  AllowInput(false);
  isKeyOut = false;
  shownSince = Engine::Time::Now();
  // Awaited inside `bursting`, so HurryBurst stops the bar and the piggy by stopping that one
  // routine.
  co_await progressController->UpdateProgress(total);
  co_await Piggy().PlayAnimation(CarnivalCatchMachineProgressController::Crack);
  co_await LeaveWithKey();
}

Task<> CarnivalCatchMachineController::HurryBurst() {
  bursting.Stop();
  // The next tap needs its own 0.4 seconds, so it can cut about the second half of the 0.8 that
  // LeaveWithKey waits.
  shownSince = Engine::Time::Now();
  // This tap shall not skip the way back, too.
  co_await Engine::NextFrame{};
  // The key has been prepared, so just the rest of the wait is left to cut.
  if (isKeyOut) {
    Dispatch<CarnivalCatchMachineScreenExitRequested>(true);
    co_return;
  }
  progressController->FinishProgress(machine->Piggy().TotalPoints());
  Piggy().FinishBurst();
  co_await LeaveWithKey();
}

Task<> CarnivalCatchMachineController::LeaveWithKey() {
  // Set before the wait, so a tap during it leaves at once instead of preparing the key again.
  isKeyOut = true;
  Level().Platform().PrepareKeyVisual(partner);
  co_await Seconds(0.8f);
  Dispatch<CarnivalCatchMachineScreenExitRequested>(true);
}

// What it shows

ToyTypes CarnivalCatchMachineController::CurrentLight() const {
  if (caught) {
    if (caught->IsSuper()) return ToyTypes::Bonus;
    return caught->wasFree ? ToyTypes::Free : caught->toys.front();
  }
  const CarnivalCatchSingleStageData& piggy = machine->Piggy();
  // The same order as in Press, where a waiting super press goes before the free ones.
  return piggy.isBonusActive ? ToyTypes::Bonus : piggy.freeAmount > 0 ? ToyTypes::Free : ToyTypes::Medium1;
}

void CarnivalCatchMachineController::ShowClaw(bool isGold, bool isNoticed) {
  // Compared before the claws are switched below. The bursts are for a change during play, not for
  // the set-up in Open.
  const bool isChanged = goldClaw->Self().IsActive() != isGold;
  silverClaw->Self().SetActive(!isGold);
  goldClaw->Self().SetActive(isGold);
  (isGold ? goldClaw : silverClaw)->ShowFirst("catch");
  if (!isNoticed || !isChanged) return;
  Burst(isGold ? "GoldSwitch" : "SilverSwitch").Play();
  Burst("EggSwitch").Play();
}

void CarnivalCatchMachineController::UpdateButtons(bool isNoticed) {
  // Comes first, as ShowMultiplier reads the multiplier that is settled here.
  machine->ChooseAffordableMultiplier();
  ShowPress();
  ShowMultiplier(isNoticed);
}

void CarnivalCatchMachineController::ShowPress() {
  // In the order of the button's sprites, since Show takes it as an index.
  enum Look { Paid, Free, Super };
  const CarnivalCatchSingleStageData& piggy = machine->Piggy();
  // What the claw is still fetching isn't known yet.
  const bool isComing = caught && !isCounted;
  const bool isSuper = isComing ? caught->IsSuper() : piggy.isBonusActive;
  const bool isFree = isComing ? caught->wasFree : piggy.freeAmount > 0;
  // The piggy already holds the new free presses. With 3 left and 5 extra it says 8, and 8 - 5
  // keeps `left` at 3 until the egg arrives.
  const int coming = isComing && caught->toys.front() == ToyTypes::Free
                         ? CarnivalCatchEventRemoteConfig::CarnivalCatchFreeExtraSpins
                         : 0;
  const int left = piggy.freeAmount - coming;
  pressButton->Show(isSuper  ? Super
                    : isFree ? Free
                             : Paid,
                    isSuper  ? "ButtonPlum"
                    : isFree ? "ButtonWhite"
                             : "ButtonRed");
  Engine::Text& label = pressButton->Label();
  if (isFree && !isSuper && left > 0)
    label.SetTerm("CarnivalCatch/FreePresses", {{"FREE_AMOUNT", std::to_string(left)}});
  else
    label.SetTerm(isSuper  ? "CarnivalCatch/SuperPress"
                  : isFree ? "CarnivalCatch/FreePress"
                           : "CarnivalCatch/Press");
  // During a catch the number comes from the catch itself, as prizes won by it may have raised the
  // real count already.
  if (isSuper || isFree)
    ticketCount->SetTerm("CarnivalCatch/FreePress");
  else
    ticketCount->SetNumber(isComing ? caught->ticketsLeft : Level().Manager().GetTicketCount());
}

void CarnivalCatchMachineController::ShowMultiplier(bool isNoticed) {
  enum Look { Grey, Orange, Green, Plum };
  const std::vector<int> all = CarnivalCatchEventSaveData::Multipliers();
  const int chosen = machine->Multiplier(), tickets = Level().Manager().GetTicketCount();
  // Asked first, since upper_bound finds nothing above the last multiplier. The list has to rise:
  // with 1, 2 and 5, three tickets and 2 chosen, it finds 5, and 3 < 5 makes 2 the highest.
  const bool isLast = chosen == all.back();
  // The most that the player can have now.
  const bool isHighest = isLast || tickets < *std::upper_bound(all.begin(), all.end(), chosen);
  // The lowest is orange even when it can't be paid. Grey goes before plum, or a last multiplier
  // beyond the player's tickets would shine: 5 with three tickets.
  const Look look = chosen == all.front() ? Orange : !machine->CanPress() ? Grey : isHighest ? Plum : Green;
  multiplierButton->Show(look, "ButtonWhite");
  multiplierButton->Label().SetText("x" + std::to_string(chosen));
  if (look == Plum)
    Burst("MultiplierShine").Play();
  else
    Burst("MultiplierShine").Stop(true);
  toyController->ShowToys(chosen, machine->Piggy().isBonusActive, isNoticed);
}

}  // namespace Game
