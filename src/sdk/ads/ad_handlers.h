#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/core/task.h"
#include "sdk/ads/ad_platform.h"
#include "sdk/ads/ad_services.h"

namespace SDK {

/// What is kept of advertisements that were seen.
struct AdManagerSave {
  static inline int InterstitialCount = 0, RewardedCount = 0, BannerCount = 0, AppOpenCount = 0;
  /// What a thousand of the first ones that were loaded would have brought; 0 while nobody said.
  static inline float InterFirstEcpm = 0, RewardFirstEcpm = 0;
  BOOST_DESCRIBE_CLASS(AdManagerSave, (),
                       (InterstitialCount, RewardedCount, BannerCount, AppOpenCount, InterFirstEcpm,
                        RewardFirstEcpm),
                       (), ())
};

/// Passes on what the platform tells of banners, with the game's screen.
class BannerAdHandler : public Engine::Owner {
 public:
  BannerAdHandler(AdPlatformBase& platform, BannerAdEvents& told);
  void Load();
  void Show(std::string screen);
  void Hide() { platform.HideBanner(); }

 private:
  AdPlatformBase& platform;
  BannerAdEvents& told;
  std::string gameScreen;
};

/// Advertisements of one format that fills the screen: loads them, shows one at a time, answers whoever asked
/// exactly once, and passes on what the platform tells, with the place in the game that asked.
class FullScreenAdHandler : public Engine::Owner {
 public:
  ~FullScreenAdHandler() { waitingForTouch.Stop(); }
  /// Answered with whether a reward was earned.
  void Show(Engine::Completion<bool> onComplete, std::string origin, std::string screen);
  void Load();
  bool IsAvailable() const { return CooldownLeft() <= 0 && IsLoaded(); }
  bool IsShowing() const { return static_cast<bool>(owed); }

  /// A text that the player should read.
  Engine::Event<std::string> OnShowUserMessage;

 protected:
  /// `name` stands in the log; `count` is a member of the saved class.
  FullScreenAdHandler(std::string_view name, AdPlatformBase& platform, FullScreenAdEvents& heard,
                      FullScreenAdEvents& told, AdCooldownService& cooldowns, int& count);

  virtual float CooldownLeft() const = 0;
  virtual bool IsLoaded() const = 0;
  virtual void LoadOnPlatform() = 0;
  virtual void ShowOnPlatform() = 0;
  /// It was seen: others have to wait.
  virtual void StartCooldowns(bool isEarned) = 0;
  virtual void OnLoaded(const AdSuccessEvent&) {}
  /// None came to be seen.
  virtual void OnMissed() {}
  virtual void OnShowFailed() {}

  AdPlatformBase& platform;
  AdCooldownService& cooldowns;

 private:
  void Hear(FullScreenAdEvents& heard);
  template <class E>
  void PassOn(Engine::Event<E>& from, Engine::Event<E>& to);
  template <class E>
  E Stamped(E event) const;
  template <class E>
  void End(bool isEarned, const E& event, Engine::Event<E>& to);
  /// When the platform says nothing more until then, whoever has asked is answered all the same.
  void WaitForEvents(double seconds);
  /// Whoever touches the game has left the advertisement, also when the platform says nothing of it.
  Engine::Task<> WaitForTouch();

  std::string_view name;
  FullScreenAdEvents& told;
  int& count;
  AdRetryService retry;
  Engine::Completion<bool> owed;
  Engine::DelayedCall silence;
  Engine::Routine waitingForTouch;
  bool isSeen = false, isEarned = false;
  std::string adOrigin = "default", gameScreen;
};

/// Between one thing and the next, with a pause between two of them.
class InterstitialAdHandler : public FullScreenAdHandler {
 public:
  InterstitialAdHandler(AdPlatformBase& platform, FullScreenAdEvents& told, AdCooldownService& cooldowns);

 private:
  float CooldownLeft() const override;
  bool IsLoaded() const override { return platform.IsInterstitialAvailable(); }
  void LoadOnPlatform() override { platform.LoadInterstitial(); }
  void ShowOnPlatform() override { platform.ShowInterstitial(); }
  void StartCooldowns(bool isEarned) override;
  void OnLoaded(const AdSuccessEvent& event) override;
};

/// The player asked for it, so it never has to wait.
class RewardedAdHandler : public FullScreenAdHandler {
 public:
  RewardedAdHandler(AdPlatformBase& platform, FullScreenAdEvents& told, AdCooldownService& cooldowns);

 private:
  float CooldownLeft() const override { return 0; }
  bool IsLoaded() const override { return platform.IsRewardedAvailable(); }
  void LoadOnPlatform() override { platform.LoadRewarded(); }
  void ShowOnPlatform() override { platform.ShowRewarded(); }
  void StartCooldowns(bool isEarned) override;
  void OnLoaded(const AdSuccessEvent& event) override;
  void OnMissed() override;
};

/// When the player comes back to the game, and not from another advertisement.
class AppOpenAdHandler : public FullScreenAdHandler {
 public:
  AppOpenAdHandler(AdPlatformBase& platform, FullScreenAdEvents& told, AdCooldownService& cooldowns);
  void SetPausedBySdk(bool to) { isPausedBySdk = to; }

 private:
  float CooldownLeft() const override;
  bool IsLoaded() const override { return platform.IsAppOpenAvailable(); }
  void LoadOnPlatform() override { platform.LoadAppOpen(); }
  void ShowOnPlatform() override { platform.ShowAppOpen(); }
  void StartCooldowns(bool) override { cooldowns.ResetAppOpenCooldown(); }
  void OnShowFailed() override { cooldowns.ResetAppOpenCooldown(); }

  bool isPausedBySdk = false;
};

}  // namespace SDK
