/*
 * Registers three values of the journey for the debug panel, each given as a function rather than
 * a copy, so a read returns the state at that moment.
 */
#include "app/app_manager.h"
#include "engine/shell/debug_options.h"
#include "features/journey/journey_manager.h"

// Lines of the debug panel for the journey.

namespace Game {
namespace {

using Save = JourneySaveData;

const Engine::DebugValue chosen("Journey", "JourneySelectedItem", [] { return Save::_currentSelectedItemId; });
const Engine::DebugValue waiting("Journey", "JourneyUnlockedItem",
                                 [] { return Save::_currentlyAnimatableUnlockedItemId; });
const Engine::DebugValue shown("Journey", "JourneyShownItem", [] {
  // Without a manager, or before its content is available, the text is empty.
  const auto* journey = AppManager::GetManager<JourneyManager>();
  return journey && journey->Available() ? journey->Content().PrimaryItemId() : std::string();
});

}  // namespace
}  // namespace Game
