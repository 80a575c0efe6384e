/*
 * Applies the stored language at the start, or the one the engine proposes, and stores a new
 * choice once the engine has accepted it.
 */
#include "app/localization_system.h"

#include "engine/data/localisation.h"
#include "engine/storage/preferences.h"

namespace Game {

namespace {
constexpr std::string_view Key = "Language";
}

void LocalizationSystem::Initialize() {
  const std::string chosen = Engine::Preferences::GetString(Key);
  // A stored code that the engine refuses is treated like none.
  if (chosen.empty() || !Engine::SetLanguage(chosen)) Engine::SetLanguage(Engine::SupportedLanguage());
}

bool LocalizationSystem::SetLanguage(std::string_view code) {
  if (!Engine::SetLanguage(code)) return false;
  Engine::Preferences::SetString(Key, Engine::Language().code);
  return true;
}

}  // namespace Game
