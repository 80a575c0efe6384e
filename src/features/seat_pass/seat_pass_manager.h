#pragma once

#include "app/collection_source.h"
#include "economy/multiplied_event.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/deadline.h"
#include "features/seat_pass/seat_pass_event_data.h"

namespace Game {

/// A month of gifts: won levels bring keys, keys lead from stage to stage, and each stage has something for
/// everybody and something for those with the golden pass. After the last one keys fill a bank with coins.
class SeatPassManager : public BaseEventManager, public ICollectionSource, public IMultipliedEvent {
 public:
  static constexpr int SeatPassFrameId = 301;

  Game::GameEventID GameEventID() const override;
  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == CollectionElementUnlockType::SeatPass;
  }
  std::optional<UI::ScreenId> OfferOf(CollectionElementUnlockType type) const override;
  GameEventType MultipliedEvent() const override;
  bool IsMultiplied() const override { return Available() && !Locked(); }
  bool IsEventOnGoing() const override { return !Locked() && HasSeason(); }
  bool IsEventOnGoingOrWaitingUserToFinish() const override;
  Engine::DateTime CurrentEventEndTime() const override { return Save::endDate; }
  bool IsCurrentEventCompleted() const override { return Save::CurrentStatus == SeatPassEventStatus::Completed; }

  const SeatPassConfigData& Ladder() const { return ladder; }
  int LastStage() const { return ladder.StageCount() - 1; }
  /// With the bank's steps.
  int GetMaxStepAmount() const { return LastStage() + SeatPassRemoteConfig::BankSteps(); }
  /// Keys that lead to that step.
  int GetStepKeyAmount(int step) const;
  SeatPassEventAnimationData GetCurrentStateAnimationData() const;
  /// Keys for the level that is played, before any multiplier.
  int GetGainedKeyAmount() const;
  /// It would complete a stage.
  bool CanPassTheStepWithCurrentLevel() const;

  // Seasons
  void JoinEvent();
  /// Gives all that waits, in one popup, and makes way for the next season.
  void EndEvent();
  /// The pass looks like the next season, if nothing of the last one waits any more.
  void ShowNextSeason();

  // Rewards
  bool IsClaimable(int stage, bool isPremium) const;
  int GetUnclaimedRewardCount() const;
  /// A season is over, and not all of its gifts are taken.
  bool HasGiftsOfLastSeason() const;
  int ClaimableBankSteps() const;
  void ClaimStage(int stage, bool isPremium);
  void CollectBank();
  /// Everything that waits; the popup shows it.
  std::vector<RewardData> ClaimAll();

  // The golden pass
  bool CanCompleteNextTwoSteps() const { return Save::currentStepIndex <= ladder.StageCount() - 4; }
  void OnPremiumPurchased(bool isUltimate, const DiffInfo& why);
  /// Coins that the pass of this run brought in the place of two stages.
  int CoinsWithPass() const { return coinsWithPass; }

  void SetConfigInitializations() override;
  void Initialize() override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;
  void Lock() override;
  void AddKeys(int keys);

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void OnUnlocked() override;
  bool GoesOn() const override { return Save::CurrentStatus >= SeatPassEventStatus::OnGoing; }

 private:
  using Save = SeatPassSaveData;

  /// One was joined, and its time isn't over.
  static bool HasSeason() {
    return Save::CurrentStatus == SeatPassEventStatus::OnGoing ||
           Save::CurrentStatus == SeatPassEventStatus::Completed;
  }
  static Engine::DateTime SeasonEnd();
  /// Nobody is given one twice: in the seasons after it there are coins in its place.
  void ReplaceOwnedPortraits();
  /// A season that runs has all stages that were reached in it.
  void KeepReachedStages();
  void GoOnAfterWrongClock();
  void SetStatus(SeatPassEventStatus to);
  static void SetSeason(SeatPassSeason to);
  void ClearSeason();
  void OpenGoldenSide();
  void CompleteSteps();
  void FillBank();
  static std::vector<bool>& ClaimedStages(bool isPremium);
  /// Of all stages, without the bank.
  std::vector<RewardData> WaitingRewards() const;
  std::vector<RewardData> GiveAllThatWaits();
  RewardData TakeBank();
  void SendEvent(int mission, bool isPremium, const char* status) const;

  const SeatPassDefaults* seatPassDefaults = nullptr;
  SeatPassConfigData ladder;
  int coinsWithPass = 0;
  Deadline end{*this,
               Save::endDate,
               {.longest = Engine::TimeSpan::Days(32),
                .onEnd = [this] { SetStatus(SeatPassEventStatus::Finished); },
                .onCorrected = [] { Save::endDate = SeasonEnd(); }}};
  BOOST_DESCRIBE_CLASS(SeatPassManager, (BaseEventManager), (), (), (seatPassDefaults))
};

}  // namespace Game
