/*
 * Draws the steps of the multiplier and moves a highlight among them in coroutines. ShowCurrent
 * compares the saved index with the one last shown and plays the change once, while ShowLoss
 * repeats the fall until the component is disabled. The step that the highlight carries is kept in
 * worn, so an animation cut short can be put to rest there.
 */
#include "features/badge_race/badge_race_multiplier.h"

#include <algorithm>
#include <cmath>

#include "app/audio_manager.h"
#include "engine/data/register.h"
#include "features/badge_race/badge_race_data.h"
#include "sdk/core/save_manager.h"

namespace UI {

COMPONENT(BadgeRaceEventPopupMultiplierVisual)

using Engine::Ease;
using Save = Game::BadgeRaceSaveData;

namespace {

constexpr Engine::Color White{1, 1, 1, 1};
constexpr float Swollen = 1.1f;

std::vector<int> Steps() { return Save::CurrentBadgeRaceConfigurationItem.MultiplierArray(); }
std::string Times(int multiplier) { return "x" + std::to_string(multiplier); }

}  // namespace

int BadgeRaceEventPopupMultiplierVisual::Last() const {
  // With 5 hats and 7 steps this is 4. Without hats or steps it is -1, which the callers must rule
  // out before they touch a slot.
  return static_cast<int>(std::min(slots.size(), Steps().size())) - 1;
}

float BadgeRaceEventPopupMultiplierVisual::PlaceOf(int step) const {
  return slots[static_cast<std::size_t>(step)]->AnchoredPosition().x;
}

void BadgeRaceEventPopupMultiplierVisual::ShowSteps() {
  const std::vector<int> steps = Steps();
  for (std::size_t i = 0; i < slots.size(); ++i) {
    slots[i]->SetActive(i < steps.size());
    if (i < steps.size()) multiplierTexts[i]->SetText(Times(steps[i]));
  }
}

void BadgeRaceEventPopupMultiplierVisual::Wear(int step) {
  // Needs Last() to be 0 or more, as std::clamp is undefined for reversed bounds.
  worn = std::clamp(step, 0, Last());
  activeGoImage->SetSprite(multiplierActiveSprites[static_cast<std::size_t>(worn)]);
  multiplierText->SetText(Times(Steps()[static_cast<std::size_t>(worn)]));
}

void BadgeRaceEventPopupMultiplierVisual::RestAt(int step) {
  Wear(step);
  activeGo->SetAnchoredPosition({PlaceOf(worn), activeGo->AnchoredPosition().y});
  activeGo->SetLocalScale({1, 1, 1});
  activeGroup->alpha = 1;
  activeGoImage->color = White;
}

void BadgeRaceEventPopupMultiplierVisual::OnDisable() {
  // The routine stops first, so it cannot start another tween after the kill. RestAt then puts
  // back the place, size, alpha and colour.
  playing.Stop();
  Engine::KillTweens(*this);
  if (Last() >= 0) RestAt(worn);
}

void BadgeRaceEventPopupMultiplierVisual::ShowCurrent() {
  if (Last() < 0) return;
  ShowSteps();
  const int now = std::clamp(Save::CurrentMultiplierIndex, 0, Last());
  // Stored before anything plays, so a popup closed midway does not play it again. From 2 to 3 the
  // highlight comes in, from 3 to 0 it falls, and from -1 to 0 it just rests.
  const int before = std::exchange(Save::PreviouslyShownMultiplierIndex, now);
  SDK::SaveManager::SaveField(&Save::PreviouslyShownMultiplierIndex);
  RestAt(now);
  if (now > 0 && before != now) playing = StartRoutine(PlayActivation(now));
  if (now == 0 && before > 0) playing = StartRoutine(PlayFall(before, false));
}

void BadgeRaceEventPopupMultiplierVisual::ShowLoss() {
  if (Last() < 0) return;
  ShowSteps();
  playing = StartRoutine(PlayFall(Save::CurrentMultiplierIndex, true));
}

Engine::Task<> BadgeRaceEventPopupMultiplierVisual::PlayActivation(int step) {
  // Plays only for a step above 0, so a second hat exists. With hats at 0, 100 and 200, step 2
  // slides in from 100 to 200.
  const float half = activationDuration / 2, home = PlaceOf(step), gap = PlaceOf(1) - PlaceOf(0);
  activeGo->SetAnchoredPosition({home - gap, activeGo->AnchoredPosition().y});
  activeGroup->alpha = 0;
  co_await Engine::Seconds(initialDelay);
  FadeTo(*activeGroup, 1, activationDuration).SetOwner(*this);
  FadeTo(*activeGlowFx, 1, activationDuration).From(0).SetOwner(*this);
  ScaleTo(*activeGo, Swollen, activationDuration).SetOwner(*this);
  co_await AnchorTo(*activeGo, {home, Engine::Same}, activationDuration).SetEase(Ease::InOutSine).SetOwner(*this);
  Game::PlaySound(Game::AudioEnum::BadgeRaceMultiplierIncrease);
  stageCompleteFx->Play();
  co_await Engine::Seconds(half / 2);
  ScaleTo(*activeGo, 1, half).SetOwner(*this);
}

Engine::Task<> BadgeRaceEventPopupMultiplierVisual::PlayFall(int from, bool isWarning) {
  do {
    // Every round of the warning begins here again, with the hat and colour that the last one
    // changed put back.
    RestAt(from);
    co_await Engine::Seconds(initialDelay + (isWarning ? activationDuration : 0));
    if (isWarning) Animate(*this, activeGoImage->color, warningColor, activationDuration).SetOwner(*this);
    // A hat is changed halfway to the next: between 200 and 100 it happens below 150. The loop
    // catches up when one frame passes several.
    co_await AnchorTo(*activeGo, {PlaceOf(0), Engine::Same}, activationDuration)
        .SetEase(Ease::OutSine)
        .OnUpdate([this] {
          // The hat that it passes.
          while (worn > 0 && activeGo->AnchoredPosition().x < (PlaceOf(worn) + PlaceOf(worn - 1)) / 2)
            Wear(worn - 1);
        })
        .SetOwner(*this);
    if (isWarning) co_await Engine::Seconds(1);
  } while (isWarning);
}

}  // namespace UI
