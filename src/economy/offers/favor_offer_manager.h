#pragma once

#include "app/item_types.h"
#include "economy/offers/favor_offer_data.h"
#include "economy/store/iap_offer_manager.h"
#include "engine/core/task.h"

namespace Game {

/// A small pack for a player who is short of something. It is offered under a popup that tells them so; from then
/// on it runs, also in the store, until its time is over, it was bought, or the player no longer needs it.
class FavorOfferManager : public IAPOfferManager {
 public:
  /// None for a product that is no favor.
  static FavorOfferManager* Of(const std::string& productId);

  /// The one that runs, or one that could begin now; empty for none.
  virtual std::string EligibleProduct() const = 0;
  /// Empty while none runs.
  virtual std::string RunningProduct() const = 0;
  bool IsProductAvailable(const std::string& productId) const {
    return !productId.empty() && RunningProduct() == productId;
  }
  /// The player sees it. It begins, unless one runs already.
  void SetProductAsEligible(const std::string& productId);
  /// None for a product that doesn't run.
  const FavorOfferCountDownData* GetProductCountDownData(const std::string& productId) const;

  void OnRemoteConfigLoaded() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;
  void Lock() override;

 protected:
  void OnCreate() override;
  bool IsOffered() const { return !Locked() && Available(); }

  virtual void ReadSettings() = 0;
  virtual const FavorOfferSettings* SettingsOf(const std::string& productId) const = 0;
  virtual const FavorOfferSettings& RunningSettings() const = 0;
  /// None for a product that was never offered.
  virtual FavorOfferCountDownData* CountDownOf(const std::string& productId) const = 0;
  virtual bool IsActive(const std::string& productId) const = 0;
  /// Why this player isn't offered it, the days between two offers aside; empty when nothing speaks against it.
  virtual std::string WhyNot(const std::string& productId, const FavorOfferSettings& settings) const = 0;
  /// `WhyNot`, and also whether the last one is long enough ago and a new one would last long enough.
  std::string WhyNotNow(const std::string& productId, int minSeconds) const;

  /// Notes that it runs, and until when.
  virtual void Begin(const std::string& productId, const FavorOfferSettings& settings) = 0;
  virtual void Reset() = 0;
  /// Another one may come next.
  virtual void ChooseNext() {}
  /// Who gets more of it may not need the offer any more.
  virtual bool IsNeeded(const RewardData& reward) const { return reward.Is(ConsumableItemType::Gold); }
  virtual void SendEvent(const std::string& productId, FavorOfferMessageStatus status) const = 0;

 private:
  bool HasCountDown() const;
  bool IsStillNeeded() const;
  void OnBought(const std::string& productId);
  void OnEarned(const RewardSignalMeta& reward);
  void Finish(FavorOfferMessageStatus status);
  /// And whoever shows it takes it away.
  void End(FavorOfferMessageStatus status);
  void CountDown();
  Engine::Task<> WaitForEnd();

  bool isRemoteLoaded = false;
  Engine::Routine countDown;
  BOOST_DESCRIBE_CLASS(FavorOfferManager, (), (), (), ())
};

}  // namespace Game
