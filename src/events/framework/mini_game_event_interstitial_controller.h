#pragma once

#include "engine/core/date_time.h"
#include "engine/core/owner.h"

namespace Game {

struct InterstitialAdRequest;

/// Lets a mini-game ask for an interstitial as often as it likes: the rules of advertisements hear of one in each
/// cooldown, counted from the last one that was seen anywhere, and of none once advertisements were bought off.
/// Every request is answered.
class MiniGameEventInterstitialController : public Engine::Owner {
 public:
  explicit MiniGameEventInterstitialController(float cooldownSeconds);
  void RequestInterstitial(const InterstitialAdRequest& request) const;

 private:
  float interstitialCooldown;
  /// Local.
  Engine::DateTime nextInterstitialTime = Engine::DateTime::Min;
  bool hasNoAds;
};

}  // namespace Game
