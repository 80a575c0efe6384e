#pragma once

namespace SDK {

/// What can make a player premium, that is free of advertisements.
enum class ProviderType { IAP = -1, Consumable, NonConsumable, Subscription, InGame };

class LumoPremium {
 public:
  static bool IsPremium();
  /// For good.
  static void EnablePremium(ProviderType provider);
  static void DisablePremium(ProviderType provider);

  /// Another source that `IsPremium` asks, such as a subscription that can end. It stands at namespace scope.
  struct Provider {
    explicit Provider(bool (*isPremium)());
  };
};

}  // namespace SDK
