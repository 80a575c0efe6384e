/*
 * Keeps a saved list of the sources that made the player premium beside a list of functions asked
 * afresh at each query, and one reason from either is enough.
 */
#include "sdk/core/lumo_premium.h"

#include <algorithm>

#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace SDK {
namespace {

/// Where the player got the premium state from.
struct LumoPremiumSave {
  static inline std::vector<int> providers;
  BOOST_DESCRIBE_CLASS(LumoPremiumSave, (), (providers), (), ())
};
SAVED_CLASS(LumoPremiumSave)

std::vector<bool (*)()>& OtherProviders() {
  // Made on first use, because `Provider` objects at namespace scope in other .cpp files may
  // register before this file's own statics exist.
  static std::vector<bool (*)()> others;
  return others;
}

}  // namespace

LumoPremium::Provider::Provider(bool (*isPremium)()) { OtherProviders().push_back(isPremium); }

bool LumoPremium::IsPremium() {
  const auto& others = OtherProviders();
  return !LumoPremiumSave::providers.empty() ||
         std::any_of(others.begin(), others.end(), [](const auto isPremium) { return isPremium(); });
}

void LumoPremium::EnablePremium(ProviderType provider) {
  auto& providers = LumoPremiumSave::providers;
  const int number = static_cast<int>(provider);
  // A source already listed ends the call here, so repeating it neither adds a duplicate nor saves
  // again.
  if (std::find(providers.begin(), providers.end(), number) != providers.end()) return;
  providers.push_back(number);
  SaveManager::SaveClass<LumoPremiumSave>();
}

void LumoPremium::DisablePremium(ProviderType provider) {
  if (std::erase(LumoPremiumSave::providers, static_cast<int>(provider)) > 0)
    SaveManager::SaveClass<LumoPremiumSave>();
}

}  // namespace SDK
