/*
 * Names the level to fetch for the daily challenge. GetLevelIds asks the manager for the level of
 * its current day and gives nothing while the feature is locked, so the lock signal has to ask for
 * a download once it opens.
 */
#include "app/app_manager.h"
#include "app/signals.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "level/content/level_handlers.h"

namespace Game {
namespace {

/// Fetches today's level.
class DailyChallengeHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::DailyChallenge; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;
};

std::vector<std::string> DailyChallengeHandler::GetLevelIds() const {
  const auto* daily = AppManager::GetManager<DailyChallengeManager>();
  if (!daily || !daily->Available() || daily->Locked()) return {};
  const std::string id = daily->GetNextLevelInfo().levelId;
  // An empty id becomes an empty list, not a list with one blank entry.
  return id.empty() ? std::vector<std::string>() : std::vector{id};
}

void DailyChallengeHandler::SubscribeToGameEvents() {
  // The signal carries any unlockable; the cast lets only this feature's manager through.
  Listen<Common::LockChanged>([this](IUnlockable* const& changed) {
    const auto* daily = dynamic_cast<const DailyChallengeManager*>(changed);
    if (daily && !daily->Locked()) LevelDownloadRequested();
  });
}

const LevelHandler<DailyChallengeHandler> handler;

}  // namespace
}  // namespace Game
