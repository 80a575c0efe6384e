/*
 * Describes a day's challenge for the popup before a level: title, date and level id.
 * MakeProperties wraps such a card for the popup, and Play later dispatches the start of the level
 * with the card's day and the chosen boosters.
 */
#include "features/daily_challenge/daily_challenge_card.h"

#include "app/app_manager.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "features/daily_challenge/daily_challenge_ui_helper.h"

namespace UI {

DailyChallengeCard::DailyChallengeCard(Engine::DateTime day) : day(day) {
  title = {"Daily/Challenge", {}};
  tag = {"Daily/Date", DailyChallengeUIHelper::DateParameters(day)};
  // Without the manager the card keeps its title and date, but no level id is looked up.
  if (const auto* days = Game::AppManager::GetManager<Game::DailyChallengeManager>())
    levelId = days->GetNextLevelInfo(day).levelId;
  countsWins = false;
}

void DailyChallengeCard::Play(const std::vector<Game::BoosterType>& boosters) const {
  Engine::Dispatch<Game::StartDailyChallengeLevel>("daily_challenge_pre_level_popup", day, boosters);
}

std::shared_ptr<PreLevelPopupProperties> DailyChallengeCard::MakeProperties(Engine::DateTime day) {
  const auto properties = std::make_shared<PreLevelPopupProperties>();
  properties->gameBaseType = Game::GameBaseType::DailyChallenge;
  properties->card = std::make_shared<DailyChallengeCard>(day);
  return properties;
}

}  // namespace UI
