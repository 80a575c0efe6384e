/*
 * Turns earned progress and tickets into animations on a floating button. The lines are collected
 * in one list, and Serve makes a controller for each whose button is in the registry. That
 * controller listens for its signal, files the amount as a reward while the button's provider is
 * earning, and plays it in Animate. AnimationCompleted follows at once or when the button has
 * completed the data.
 */
#include "menu/floating/earned_rewards_controller.h"

#include <algorithm>

#include "app/item_sprites.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_layout_handler.h"
#include "ui/frame/ui_signals.h"

namespace UI {

using Game::ConsumableItemType;
using Game::ProgressItemType;

namespace {

// Made on first use, so that it exists for FliesIntoButton objects in other source files, whatever
// order those are initialised in.
std::vector<EarnedRewards>& Known() {
  static std::vector<EarnedRewards> known;
  return known;
}

}  // namespace

FliesIntoButton::FliesIntoButton(const EarnedRewards& earned) { Known().push_back(earned); }

void EarnedRewardsController::Serve(FloatingButtonRegistry& registry, Engine::Object& on) {
  // Controllers refer to their line inside this vector, so all lines have to be there before:
  // adding one later could move them.
  for (const EarnedRewards& line : Known())
    if (registry.Find(line.button)) on.Add<EarnedRewardsController>(line, registry);
}

std::string EarnedRewardsController::Id() const { return std::string("UI.RewardControllers.") + line.controller; }

void EarnedRewardsController::OnCreate() {
  if (const auto* ticket = std::get_if<ConsumableItemType>(&line.item))
    Listen<Common::ConsumableEarnedGiven>(
        [this, ticket](const Game::RewardSignalMeta& earned, const Game::DiffInfo& why) {
          if (earned.rewardData.Is(*ticket) && !earned.preventAnimation) File(earned.rewardData.amount, why);
        });
  else
    Listen<Common::ProgressEarnedGiven>([this](const Game::ProgressSignalMeta& earned, const Game::DiffInfo& why) {
      if (Takes(earned.progressItemType)) File(earned.amount, why);
    });
}

bool EarnedRewardsController::Takes(ProgressItemType progress) const {
  // Asked only for lines whose item is a progress, so the get can't throw. Where counts is filled,
  // the item itself counts only if it is listed too.
  if (line.counts.empty()) return std::get<ProgressItemType>(line.item) == progress;
  return std::find(line.counts.begin(), line.counts.end(), progress) != line.counts.end();
}

void EarnedRewardsController::File(int amount, const Game::DiffInfo& why) {
  const auto* entry = registry.Find(line.button);
  if (!entry || !entry->provider->IsEarning()) return;
  Game::MenuProgressData data;
  data.menuOperationType = std::visit([](auto item) { return Game::ToMenuOperationType(item); }, line.item);
  data.amount = amount;
  Engine::Dispatch<EnqueueReward>(Engine::Ref<MenuRewardsControllerBase>(*this), why, [this, data] { Show(data); });
}

void EarnedRewardsController::Animate(const Game::MenuData& data) {
  const auto* entry = registry.Find(line.button);
  auto* button = entry ? dynamic_cast<EarnableFloatingButtonBase*>(entry->button.Get()) : nullptr;
  const auto* canvas = Engine::Canvas::Of(Self());
  if (!button || (canvas && !canvas->IsRunning())) return InstantAnimate(data);

  const auto earned = std::make_shared<FloatingProgressAnimData>();
  earned->ProgressAmount = dynamic_cast<const Game::MenuProgressData&>(data).amount;
  // A progress of 25 gives 10 particles and 5 tickets give 3, while ProgressAmount keeps the full
  // number; an amount of 0 still gives one.
  earned->ProgressParticleAmount = std::clamp(earned->ProgressAmount, 1, line.IsTicket() ? 3 : 10);
  earned->HasMultiplier = line.hasMultiplier;
  earned->Picture = Picture();
  // The animation may outlast this controller, so the reference is checked when it ends.
  earned->OnComplete = [self = Engine::Ref<EarnedRewardsController>(*this)] {
    if (self) self->AnimationCompleted();
  };
  button->PlayEarnSequence(earned);
}

Engine::SpriteRef EarnedRewardsController::Picture() const {
  return std::visit([](auto item) { return Game::ItemSprite(item); }, line.item);
}

}  // namespace UI
