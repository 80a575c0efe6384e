/*
 * Shows on the screen canvas what the addressable content has loaded and is loading, with buttons
 * that clean up or release its cache. F12 shows and hides the window, and while it is visible the
 * whole text is built anew on each update. Two toggles add the memory figures and the list of
 * keys.
 */
#include "level/content/addressable_debug_window.h"

#include "content/addressable_manager.h"
#include "content/addressable_utils.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/custom_toggle.h"

namespace UI {

COMPONENT(AddressableDebugWindow)

void AddressableDebugWindow::OnCreate() {
  Self().SetParent(&Engine::ScreenCanvas::Get().Self());
  Listen(cleanupButton->Clicked, [] { Game::AddressableManager::Instance()->Cache().ForceCleanup(); });
  Listen(releaseButton->Clicked, [] { Game::AddressableManager::Instance()->Cache().ReleaseAllAssets(); });
}

void AddressableDebugWindow::OnUpdate() {
  // Only the inner window is switched, so this component goes on receiving updates and can hear
  // the key again.
  if (Engine::Input::IsPressed(Engine::Key::F12)) window->SetActive(!window->IsActive());
  if (window->IsActive()) ShowStats();
}

void AddressableDebugWindow::ShowStats() {
  auto* content = Game::AddressableManager::Instance();
  if (!content) return;
  using Engine::Format;
  // Bound by position, so the names here must follow the order of the fields in the returned
  // stats.
  const auto [memory, operations, kept, running] = content->GetComprehensiveStats();
  std::string text;
  if (showMemoryStats->IsOn()) {
    text =
        Format("Total Loaded Assets: {0}\nTotal References: {1}\nEstimated Memory: {2}\n", memory.TotalLoadedAssets,
               memory.TotalReferencedAssets, Game::AddressableUtils::FormatBytes(memory.EstimatedMemoryUsage));
    for (const auto& [type, count] : memory.AssetCountByType) text += Format("  {0}: {1}\n", type, count);
  }
  if (showAssetList->IsOn()) {
    text += "Loaded Assets:";
    for (const std::string& key : content->Cache().Keys()) text += " " + key;
    text += "\n";
  }
  // Stands outside both toggles and is therefore shown even when they are off.
  text += Format("Operations: {0} running, {1} done, {2} failed\nDownloads: {3}\n", running,
                 operations.TotalCompletedOperations, operations.TotalFailedOperations, kept);
  // One key may have several operations, each with its own line; a progress of 0.5 reads 0.50.
  for (const auto& [key, active] : content->Operations().GetActiveOperations())
    for (const auto& operation : active) text += Format("  {0}: {1:F2}\n", key, operation.Progress);
  stats->SetText(text);
}

}  // namespace UI
