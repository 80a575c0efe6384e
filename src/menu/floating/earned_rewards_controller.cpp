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
using Type = FloatingButtonType;
using When = RewardPriorities;

std::span<const EarnedRewards> EarnedRewardsController::Table() {
  using Progress = ProgressItemType;
  using Ticket = ConsumableItemType;
  static const EarnedRewards table[] = {
      {"SeatLeagueProgressEarnedController", Type::SeatLeague, &When::SeatLeagueCrown, Progress::Crown},
      {"BadgeRaceProgressEarnedController", Type::BadgeRace, &When::BadgeRaceProgress, Progress::Badge},
      {"BalloonRiseEventProgressEarnedController", Type::BalloonRise, &When::BalloonRiseProgress,
       Progress::BalloonRise, false},
      {"SeatRaceProgressEarnedController",
       Type::Race,
       &When::SeatRaceProgress,
       Progress::SeatRace,
       false,
       {Progress::StoryLevel, Progress::SerieLevel, Progress::SeatLeagueLevel}},
      {"CauldronMenuRewardsController", Type::CauldronEvent, &When::CauldronTicket, Ticket::CauldronTicket},
      {"ClueHuntMenuRewardsController", Type::ClueHuntEvent, &When::ClueHuntTicket, Ticket::ClueHuntTicket},
      {"BrickBreakerMenuRewardsController", Type::BrickBreakerEvent, &When::BrickBreakerTicket,
       Ticket::BrickBreakerTicket},
      {"SecretRecipeMenuRewardsController", Type::SecretRecipeEvent, &When::SecretRecipeTicket,
       Ticket::SecretRecipeTicket},
      {"CarnivalCatchMenuRewardsController", Type::CarnivalCatchEvent, &When::CarnivalCatchTicket,
       Ticket::CarnivalCatchTicket},
      {"SeatPassMenuRewardsController", Type::SeatPass, &When::LevelEndSeatPassKey, Ticket::SeatPassKey},
  };
  return table;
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
  earned->ProgressParticleAmount = std::clamp(earned->ProgressAmount, 1, line.IsTicket() ? 3 : 10);
  earned->HasMultiplier = line.hasMultiplier;
  earned->Picture = Picture();
  earned->OnComplete = [self = Engine::Ref<EarnedRewardsController>(*this)] {
    if (self) self->AnimationCompleted();
  };
  button->PlayEarnSequence(earned);
}

Engine::SpriteRef EarnedRewardsController::Picture() const {
  return std::visit([](auto item) { return Game::ItemSprite(item); }, line.item);
}

}  // namespace UI
