/*
 * Takes a fixed offset off a panel's height while a banner is active in a state that wants one,
 * and gives it back otherwise. The check runs when the component is enabled and when the ads are
 * bought away; a remembered flag keeps the two directions in balance.
 */
#include "economy/banner_ui_size_adjuster.h"

#include "app/ads/ad_manager.h"
#include "app/ads/ad_remote_config.h"
#include "app/app_manager.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/lumo_premium.h"

namespace UI {

COMPONENT(BannerUISizeAdjuster)

using Game::AdRemoteConfig;

void BannerUISizeAdjuster::OnCreate() { Listen<Game::NoAdsPurchased>(&BannerUISizeAdjuster::AdjustForBanner); }

void BannerUISizeAdjuster::AdjustForBanner() {
  const Game::AppState state = Game::AppManager::CurrentAppState();
  const bool isWanted = (state == Game::AppState::Gameplay && AdRemoteConfig::IsInGameBannerAdsActive) ||
                        (state == Game::AppState::Menu && AdRemoteConfig::IsInMenuBannerAdsActive);
  SetApplied(isWanted && Game::AdManager::IsBannerActive() && !SDK::LumoPremium::IsPremium());
}

void BannerUISizeAdjuster::SetApplied(bool to) {
  // Applying twice would shorten the panel twice, so a repeated request does nothing. Without a
  // target the flag stays as it was.
  if (isOffsetApplied == to || !targetRectTransform) return;
  isOffsetApplied = to;
  Engine::Object& panel = *targetRectTransform;
  const Engine::Vec2 size = panel.Size(), place = panel.AnchoredPosition();
  const float change = to ? -offset : offset;
  panel.SetSize({size.x, size.y + change});
  if (adjustWithCurrentAnchors) return;
  // The pivot's share of the change has moved the edge that stays.
  const float pivot = panel.Pivot().y;
  // With an offset of 100 and the pivot at 0.5, shrinking pulls both edges in by 50. Moving the
  // panel by -50 puts the lower edge back, by +50 the upper one.
  panel.SetAnchoredPosition({place.x, place.y + change * (adjustFromTop ? pivot - 1 : pivot)});
}

}  // namespace UI
