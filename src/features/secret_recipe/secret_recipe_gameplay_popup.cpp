/*
 * Shows the shelf of recipe chests over the kitchen and lets the player open them. Signals drive
 * the screen: one moves the stage marker, one sends stars to a chest, one announces the end and
 * one lifts the ticket counter. State is read back from the event manager whenever a chest is
 * redrawn, so a chest keeps nothing but its stage number. A claim goes from the chest to the
 * manager and then up to the popup, which makes the prizes fly out.
 */
#include "features/secret_recipe/secret_recipe_gameplay_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/chest_type.h"
#include "app/haptic_helper.h"
#include "app/item_sprites.h"
#include "economy/rewards/reward_show.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/secret_recipe/secret_recipe_event_manager.h"
#include "features/secret_recipe/secret_recipe_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(SecretRecipeChest)
COMPONENT(SecretRecipeGameplayPopup)

using Engine::Ease;
using Game::AudioEnum;

namespace {

// Looked up anew on every call and dereferenced at once, so the manager must be registered before
// a chest is drawn or touched.
Game::SecretRecipeEventManager& Manager() {
  return *Game::AppManager::GetManager<Game::SecretRecipeEventManager>();
}

}  // namespace

// A chest

void SecretRecipeChest::OnCreate() {
  Listen(chestButton->Clicked, &SecretRecipeChest::ShowContents);
  Listen(claimButton->Clicked, &SecretRecipeChest::Claim);
}

// The stage is kept for later clicks, so this has to run before the chest can be used. A claimable
// chest is by definition not claimed, so exactly one of the three looks applies: number, claim
// button or check mark.
void SecretRecipeChest::UpdateView(int toStage) {
  stage = toStage;
  const bool isClaimed = Manager().IsChestClaimed(stage), isClaimable = Manager().IsChestClaimable(stage);
  // The type is found by counting on from SR_1, so the enumerators must follow one another in
  // stage order: stage 2 takes the value of SR_1 plus 2.
  const auto type = static_cast<Game::ChestType>(static_cast<int>(Game::ChestType::SR_1) + stage);
  icon->SetSprite(Game::ChestSprite(type, isClaimed));
  numberText->SetTerm("SecretRecipe/Chest", {{"INDEX", std::to_string(stage + 1)}});
  chestNameParent->SetActive(!isClaimed && !isClaimable);
  checkIcon->SetActive(isClaimed);
  claimButton->Self().SetActive(isClaimable);
  // A locked chest stays touchable because a touch shows its contents.
  chestButton->SetInteractable(!isClaimed);
}

void SecretRecipeChest::Burst() {
  burst->Play();
  Engine::PunchScale(icon->Self(), {0.2f, 0.2f, 0}, 0.4f, 6, 0.6f);
}

void SecretRecipeChest::ShowContents() {
  // Whoever touches a chest that can be opened means to open it.
  if (Manager().IsChestClaimable(stage)) return Claim();
  ShowRewardBubble(*chestButton, icon->Self(), Manager().StageRewards(stage), true);
}

// The manager decides whether the claim counts. When it refuses, nothing on screen changes, so a
// repeated click brings no second burst. The view is refreshed after the claim because it asks the
// manager for the new state.
void SecretRecipeChest::Claim() {
  if (!Manager().ClaimChest(stage)) return;
  UpdateView(stage);
  Burst();
  Game::PlaySound(AudioEnum::ChestOpening);
  Self().GetInParents<SecretRecipeGameplayPopup>()->ShowPrizes(icon->Self(), stage);
}

// The screen

void SecretRecipeGameplayPopup::OnCreate() {
  MiniGameGameplayPopup::OnCreate();
  // Both handlers refer to the canvas group itself, not to a local copy, so it must live as long
  // as they listen.
  auto& chestsInUse = *shelf->Get<Engine::CanvasGroup>();
  Listen<Game::MiniGameTutorialStarted>([&] { chestsInUse.SetInteractable(false); });
  Listen<Game::MiniGameTutorialCompleted>([&] { chestsInUse.SetInteractable(true); });
  Listen<Game::SecretRecipeStageChanged>(&SecretRecipeGameplayPopup::MarkStage);
  Listen<Game::SecretRecipeEventCompleted>(&SecretRecipeGameplayPopup::ShowCompleted);
  Listen<Game::SecretRecipeTicketsExplained>(&SecretRecipeGameplayPopup::RaiseTickets);
  Listen<Game::SecretRecipeUpdateChestView>([this](int stage) { StartRoutine(FillChest(stage)); });
}

// The kitchen below is always seen in its whole height, so it is smaller on low screens.
void SecretRecipeGameplayPopup::OnRectChanged() {
  // A screen 1755 units high gives 1755 / 2340 = 0.75; from 2340 upwards the scale stays at 1.
  constexpr float DrawnHeight = 2340;
  const float scale = std::min(1.0f, Engine::ScreenCanvas::Get().Size().y / DrawnHeight);
  shelf->SetLocalScale({scale, scale, 1});
}

void SecretRecipeGameplayPopup::On_UIOpen() {
  if (!IsSeenAgain()) completeTextGO->SetActive(false);
  // The place in the list is the stage number, so the chests must be listed in stage order.
  for (std::size_t i = 0; i < chests.size(); ++i) chests[i]->UpdateView(static_cast<int>(i));
  MiniGameGameplayPopup::On_UIOpen();
}

// The manager already counts the stage as cooked when this starts. The chest is redrawn after the
// trail has run its full time, so that it changes when the stars arrive. A stage without a chest
// makes at() throw.
Engine::Task<> SecretRecipeGameplayPopup::FillChest(int stage) {
  SecretRecipeChest& chest = *chests.at(static_cast<std::size_t>(stage));
  const Engine::Vec2 place = chest.Self().Position();
  Game::PlaySound(AudioEnum::SRE_FoodCompleteParticleMovement);
  chestGlow->Self().SetPosition(place);
  chestGlow->Play();
  chestTrail->PullTo(place);
  chestTrail->Play();
  co_await Engine::Seconds(chestTrail->TotalTime());
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
  Game::PlaySound(AudioEnum::SRE_FoodCompleteParticle);
  chest.UpdateView(stage);
  chest.Burst();
}

void SecretRecipeGameplayPopup::ShowPrizes(const Engine::Object& chest, int stage) {
  // Whoever opens one chest after the other sees what came out of the last one.
  for (const auto& shown : prizes->Children()) shown->Destroy();
  ShowRewardsFrom(chest, *prizes, Manager().StageRewards(stage), {.place = Engine::Vec2{0, 330}, .scale = 1.1f});
}

// A hidden marker is put straight at its chest, while a visible one glides there from the previous
// one.
void SecretRecipeGameplayPopup::MarkStage(int stage) {
  const float x = chests.at(static_cast<std::size_t>(stage))->Self().AnchoredPosition().x;
  if (currentStageMarker->IsActive())
    Engine::AnchorTo(*currentStageMarker, {x, Engine::Same}, 0.5f).SetEase(Ease::InOutSine);
  else
    currentStageMarker->SetAnchoredPosition({x, currentStageMarker->AnchoredPosition().y});
  currentStageMarker->SetActive(true);
}

void SecretRecipeGameplayPopup::ShowCompleted(bool isFromLevelStart) {
  currentStageMarker->SetActive(false);
  completeTextGO->SetActive(true);
  Engine::ScaleTo(*completeTextGO, 1, 0.5f).From(0).SetEase(Ease::OutBack);
  // Someone who comes back to a finished event gets the text without the particles and the win
  // sound.
  if (isFromLevelStart) return;
  for (const auto& particles : eventCompletedParticles) particles->Play();
  Game::PlaySound(AudioEnum::SRE_EventWin);
}

// While raised, the counter hangs on the popup itself and so is not under the shelf's canvas
// group, which the tutorial switches off.
void SecretRecipeGameplayPopup::RaiseTickets(bool isRaised) {
  ticketCountContainer->SetParent(isRaised ? &Self() : shelf.Get(), true);
}

// Hiding the marker also makes the next stage place it directly instead of sliding it over from an
// old chest.
void SecretRecipeGameplayPopup::OnLevelHalt() {
  currentStageMarker->SetActive(false);
  RaiseTickets(false);
}

}  // namespace UI
