/*
 * Moves the partners, the clouds and the chest platform between their places and the space outside
 * the view, and brings a won key from the burst piggy to its slot. OnCreate records the places
 * that Place works from, and Initialize puts everything there at once from the saved stage.
 * MoveOutAnimation and MoveInAnimation belong together: the partner they name is left out of
 * Place, because its own controller moves it. PrepareKeyVisual has to come before MoveInAnimation
 * with `isFull`, which moves the key that it shows.
 */
#include "features/carnival_catch/carnival_catch_matching_platform_controller.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/particles.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "features/mini_games/mini_game_scene.h"

namespace Game {

COMPONENT(CarnivalCatchMatchingPlatformController)

using Engine::Ease;
using Engine::Same;
using Engine::Task;
using Engine::Vec3;
using Save = CarnivalCatchEventSaveData;

CarnivalCatchEventManager& CarnivalCatchMatchingPlatformController::Manager() const {
  return *Self().GetInParents<CarnivalCatchEventManager>();
}

// The order in `home` matters: partners first, then clouds, the chest platform last. Place tells
// them apart by index alone, so with 4 partners and 2 clouds, 0 to 3 are partners, 4 and 5 clouds,
// and 6 the platform.
void CarnivalCatchMatchingPlatformController::OnCreate() {
  const auto remember = [this](Engine::Object& part) { home.emplace_back(part, part.LocalPosition()); };
  for (const auto& partner : botPiggyControllers) remember(partner->Self());
  for (const auto& cloud : cloudTransforms) remember(*cloud);
  remember(rewardPlatformController->Self());
  keyPlace = flyingKey->Self().LocalPosition();
  keyScale = flyingKey->Self().LocalScale();
}

// As saved

void CarnivalCatchMatchingPlatformController::Initialize() {
  StopRoutines();
  Place(true, 0, -1);
  flyingKey->Self().SetActive(false);
  // Colors are drawn only if the saved list is too short, so they stay the same through later
  // calls. This comes before ShowKeys, since VisualsOf reads the list with `at`, which throws on a
  // missing entry.
  if (Save::CurrentStageData.piggyColorIndex.size() < botPiggyControllers.size()) RandomizeBotColors();
  ShowKeys();
  const int partners = Save::CurrentStageData.MatchCount();
  for (int i = 0; i < CarnivalCatchStageData::PiggyCount; ++i) {
    // The first free place gets true, the ones after it false: with 2 matches, partners 0 and 1
    // have bots, 2 gets true and 3 false.
    if (i < partners)
      Partner(i).InitializeWithBot(i, VisualsOf(i));
    else
      Partner(i).InitializeWithAddButton(i == partners);
  }
}

void CarnivalCatchMatchingPlatformController::ShowKeys() {
  std::vector<const CarnivalCatchBotColorVisuals*> colors;
  std::vector<bool> isCompleted;
  for (int i = 0; i < CarnivalCatchStageData::PiggyCount; ++i) {
    colors.push_back(&VisualsOf(i));
    // The count is tested first, so the manager is asked only about piggies that have a partner.
    isCompleted.push_back(i < Save::CurrentStageData.MatchCount() && Manager().IsComplete(Manager().Piggy(i)));
  }
  rewardPlatformController->Initialize(colors, isCompleted);
}

void CarnivalCatchMatchingPlatformController::RandomizeBotColors() const {
  std::vector<int> colors;
  for (const auto& [color, visuals] : visualDatabase->botColorVisuals) colors.push_back(color);
  Engine::Random::Shared().Shuffle(colors);
  // Cutting a shuffled list keeps a random choice without repeating an entry. The database needs
  // at least as many colors as there are partners, or `resize` would fill up with zeros.
  colors.resize(botPiggyControllers.size());
  Save::CurrentStageData.piggyColorIndex = colors;
  Manager().SavePiggies();
}

const CarnivalCatchBotColorVisuals& CarnivalCatchMatchingPlatformController::VisualsOf(int partner) const {
  return visualDatabase->Of(Save::CurrentStageData.piggyColorIndex.at(static_cast<std::size_t>(partner)));
}

void CarnivalCatchMatchingPlatformController::SetInteractable(bool to) {
  for (const auto& partner : botPiggyControllers) partner->SetInteractable(to);
  rewardPlatformController->SetInteractable(to);
}

// Out and in

void CarnivalCatchMatchingPlatformController::Place(bool isIn, float seconds, int besides) {
  constexpr float LeastWay = 14, PartWidth = 6;
  // Half the screen and a part's width, but at least 14: a width of 20 gives 16, a width of 10
  // gives 14 rather than 11.
  const float aside = std::max(LeastWay, Self().GetInParents<MiniGameScene>()->ScreenWidth() / 2 + PartWidth);
  for (std::size_t i = 0; i < home.size(); ++i) {
    const auto& [part, in] = home[i];
    // Partners come first in `home`, so a partner's number is also its index here; -1 leaves
    // nobody out.
    if (static_cast<int>(i) == besides) continue;
    const bool isPlatform = i + 1 == home.size();
    const bool isCloud = !isPlatform && i >= botPiggyControllers.size();
    // Clouds hang at their own sides of the middle, whatever their places say.
    const bool isLeft = isCloud ? part->Children().front()->LocalPosition().x < 0 : in.x < 0;
    // Counted from the recorded place, not from where the part is now, so calling this twice
    // doesn't push it further out.
    Vec3 to = in;
    if (!isIn && isPlatform) to.y -= 15;
    if (!isIn && !isPlatform) to.x += isLeft ? -aside : aside;
    // An earlier move that still runs would pull the part away from its new goal.
    Engine::KillTweens(*part);
    if (seconds == 0)
      part->SetLocalPosition(to);
    else
      Engine::LocalMoveTo(*part, to, seconds)
          .SetEase(isPlatform ? (isIn ? Ease::OutBack : Ease::InBack) : Ease::InOutSine);
  }
}

void CarnivalCatchMatchingPlatformController::MoveOutAnimation(int partner, Vec3 seat) {
  StopRoutines();
  SetInteractable(false);
  Place(false, 0.4f, partner);
  Partner(partner).MoveToMachine(seat);
}

Task<> CarnivalCatchMatchingPlatformController::MoveInAnimation(int partner, bool isFull) {
  Partner(partner).UpdateScore(!isFull);
  Partner(partner).MoveBack();
  // ShowKeys is left to the other branch: it would show a complete piggy's key in its slot before
  // the key has flown there.
  if (isFull) {
    Engine::MoveTo(flyingKey->Self(), {Same, 3.6f, Same}, 0.6f).SetEase(Ease::InOutSine);
  } else {
    flyingKey->Self().SetActive(false);
    ShowKeys();
  }
  co_await Engine::Seconds(0.15f);
  Place(true, 0.5f, partner);
  // As long as the move lasts, so that KeySequence reads the slot's position once the platform has
  // arrived.
  co_await Engine::Seconds(0.5f);
  if (isFull) co_await KeySequence(partner);
}

// A key

void CarnivalCatchMatchingPlatformController::PrepareKeyVisual(int partner) {
  Engine::Object& key = flyingKey->Self();
  Engine::KillTweens(key);
  key.SetLocalPosition(keyPlace);
  key.SetRotation(0);
  flyingKey->sprite = VisualsOf(partner).keySprite;
  key.SetActive(true);
  // KeySequence leaves the key at the slot's scale, so its own is given again as the goal.
  Engine::ScaleTo(key, keyScale, 0.35f).From(0).SetEase(Ease::OutBack);
}

Task<> CarnivalCatchMatchingPlatformController::KeySequence(int partner) {
  CarnivalCatchKeyPlace& place = rewardPlatformController->Place(partner);
  Engine::Object& key = flyingKey->Self();
  const Vec3 goal = place.Self().Position();
  flyingKeyTrail->Play();
  Engine::ScaleTo(key, place.Self().LocalScale(), 0.5f).SetEase(Ease::InOutSine);
  co_await Engine::MoveTo(key, {goal.x, goal.y, Same}, 0.5f).SetEase(Ease::InOutSine);
  key.SetActive(false);
  place.TakeKey(flyingKey->sprite);
  PlaySound(AudioEnum::CC_KeyCollect);
  HapticHelper::Play(HapticType::MediumImpact);
  CarnivalCatchPiggyAnimationController& piggy = Partner(partner).Piggy();
  // Started on the piggy and not awaited, so the crown appears while this goes on.
  piggy.StartRoutine(piggy.CrownSpawnAnimation());
  if (!Manager().AreAllComplete()) co_return;
  // The crown's three turns take 0.5 + 0.18 + 0.12 = 0.8 seconds; the chest's effects begin when
  // they are over.
  co_await Engine::Seconds(0.8f);
  co_await rewardPlatformController->PlayAllKeysCompleteFx();
}

}  // namespace Game
