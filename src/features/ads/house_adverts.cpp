/*
 * Shows the game's own adverts: a poster that fills the window, a sign while a house audio spot is
 * heard, and a strip of text in the banner's place. HouseAdScreen hands AdManager the functions
 * that bring up poster and strip, and takes them back when it is destroyed. It also keeps room
 * free below the canvas while a banner is up. Texts and pictures come from one asset and are shown
 * in turn.
 */
#include "features/ads/house_adverts.h"

#include <algorithm>

#include "app/ads/ad_manager.h"
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/signals.h"
#include "economy/store/remove_banner_widget.h"
#include "economy/store_signals.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/application.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "level/core/gameplay_signals.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/ads/audio_ad_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_save.h"
#include "ui/widgets/custom_button.h"

namespace UI {

RECORD(HouseAdvert)
DATA_ASSET(HouseAdverts)
COMPONENT(HouseAdvertPanel)
COMPONENT(AudioAdSign)
COMPONENT(HouseAdScreen)

using Engine::ScreenCanvas;

namespace {

// In units of the canvas; Fit turns it into the window's pixels.
constexpr float StripHeight = 110;

/// Of a poster, 1080 by 2340: the part with the shop's sign, its board and its counter, which every window shows.
constexpr float PosterTop = 66, PosterBottom = 2166, PosterHeight = 2340;
/// The signs and the shopkeeper begin further in than this.
constexpr float PosterWidth = 1080, PosterWall = 88;

const HouseAdverts& Adverts() {
  // Stands in when the asset isn't found, so callers need only test for empty lists.
  static const HouseAdverts none;
  const auto* found = Engine::FindAsset<HouseAdverts>("events/house_adverts");
  return found ? *found : none;
}

}  // namespace

// What fills the window

void HouseAdvertPanel::OnCreate() {
  Listen(closeButton->Clicked, &HouseAdvertPanel::Close);
  // Whoever waits goes on while the game still stands.
  Listen<Engine::ApplicationQuit>([this] { owed = {}; });
}

void HouseAdvertPanel::Show(const HouseAdvert& advert, Engine::Completion<bool> watched) {
  owed = std::move(watched);
  picture->SetSprite(advert.picture);
  for (const auto& side : sides) side->SetSprite(advert.picture);
  shopName->SetTerm(advert.name);
  line->SetTerm(advert.line);
  news->SetTerm(advert.news);
  joke->SetTerm(advert.joke);
  Self().SetActive(true);
  OnRectChanged();  // the window may be another one than last time
  StartRoutine(CountDown());
}

Engine::Task<> HouseAdvertPanel::CountDown() {
  // The cross stays hidden until the count is over, so the poster can't be closed by it early.
  closeButton->Self().SetActive(false);
  countdown->SetActive(true);
  for (int left = seconds; left > 0; --left) {
    // Two digits for the seconds: 5 is shown as 0:05.
    countdownText->SetText(Engine::Format("0:{0:D2}", left));
    co_await Engine::UnscaledSeconds(1);
  }
  countdown->SetActive(false);
  closeButton->Self().SetActive(true);
  // The back key means the cross. What lies behind has heard it already, and was covered.
  co_await Engine::Until([] { return Engine::Input::IsPressed(Engine::Key::Escape); });
  Close();
}

/// In a low window the poster hangs by its upper part, in a high one in the middle.
void HouseAdvertPanel::OnRectChanged() {
  // The part to be seen is 2166 - 66 = 2100 high. A window of 1050 gives a scale of 0.5, and one
  // above 2100 leaves it at 1.
  const float height = Self().Size().y, scale = std::min(1.f, height / (PosterBottom - PosterTop));
  const float beside = (Self().Size().x / scale - PosterWidth) / 2;
  // The sides repeat the poster's own picture, so they may fill a gap just as wide as its plain
  // wall. At a scale of 1, a width of 1180 leaves 50 on each side and shows them; 1280 leaves 100
  // and hides them.
  for (const auto& side : sides) side->Self().SetActive(beside > 0 && beside < PosterWall);
  const float beyond = PosterHeight * scale - height;
  poster->SetLocalScale({scale, scale, 1});
  // At a height of 2100, 240 are too many and the poster moves by 66, which hides what is above
  // the sign. At 2300 just 40 are too many, so it moves by 40 and leaves no gap below. At 2400 it
  // is centred with -30.
  poster->SetAnchoredPosition({0, beyond > 0 ? std::min(PosterTop * scale, beyond) : beyond / 2});
}

void HouseAdvertPanel::Close() {
  Self().SetActive(false);
  // Emptied before the call, so the callback can show another poster and its completion isn't
  // lost. The answer is true because closing comes after the count.
  std::exchange(owed, {})(true);
}

// What is heard

void AudioAdSign::OnCreate() {
  if (auto* spots = SDK::MarketingSDK::AudioAds())
    Listen(spots->OnAdPlaybackStarted, [this](SDK::AudioAdPlatform heard) {
      // Spots of other platforms bring no sign.
      if (heard == SDK::AudioAdPlatform::House) Show();
    });
  Listen<Common::AudioAdCompleted>([this] { sign->SetActive(false); });
  Listen<Game::BoardRoomChanged>([this](const Engine::Rect& to) {
    // Kept even while no sign is up, so the next one hangs in the right place from the start.
    boardMiddle = to.Center().x;
    Hang();
  });
}

void AudioAdSign::Show() {
  const auto& shops = Adverts().screens;
  // Also keeps the remainder below from dividing by zero.
  if (shops.empty()) return;
  shopName->SetTerm(shops[nextShop++ % shops.size()].name);
  Hang();
  sign->SetActive(true);
  Game::PlaySound(jingle);
}

void AudioAdSign::Hang() {
  const bool isInLevel = Game::AppManager::IsInGameplay();
  const Engine::Vec2 edge{isInLevel ? boardMiddle : 0.5f, 1};
  // Both anchors are the same point on the upper edge, so the sign keeps its size and follows the
  // middle of the board in a level, or of the screen elsewhere.
  sign->SetAnchors(edge, edge);
  sign->SetAnchoredPosition(isInLevel ? placeInLevel : placeInGames);
}

// The window

void HouseAdScreen::OnCreate() {
  nextAdvert = nextStrip =
      static_cast<std::size_t>(SDK::MarketingSDKSave::SessionCount);  // another one at each start
  SDK::AdManager::PlaceholderPanel = [this](SDK::AdType, Engine::Completion<bool> watched) {
    const auto& all = Adverts().screens;
    if (!all.empty()) panel->Show(all[nextAdvert++ % all.size()], std::move(watched));
  };
  SDK::AdManager::BannerStrip = [this](bool shown) { ShowStrip(shown); };
  if (auto* ads = SDK::MarketingSDK::Ads()) Listen(ads->Banner.Showed, &HouseAdScreen::OnBannerShown);
  Listen<Engine::ScreenResized>(&HouseAdScreen::Fit);
  Listen<Common::AppStateChanged>([this] { UpdateRoom(); });
  Listen<Common::AdsVisibilityChanged>([this] { UpdateRoom(); });
  Listen<Game::NoAdsPurchased>([this] {
    Engine::Dispatch<Common::RequestShowBanner>();  // which has no place any more
    UpdateRoom();
  });
  Fit();
}

void HouseAdScreen::OnDestroy() {
  // Both functions hold this screen's pointer and mustn't be called once it is gone.
  SDK::AdManager::PlaceholderPanel = nullptr;
  SDK::AdManager::BannerStrip = nullptr;
  ScreenCanvas::SetRoomBelow(0);
}

void HouseAdScreen::Fit() {
  // Comes first, as the canvas size is used right after. With a canvas 2340 high in a window of
  // 1170 pixels, the strip of 110 becomes 55 pixels.
  ScreenCanvas::Fill(*canvas, *camera);
  SDK::AdManager::BannerStripHeight = StripHeight * Engine::Window::Size().y / canvas->Size().y;
  if (hasBanner) UpdateRoom();
}

void HouseAdScreen::ShowStrip(bool to) {
  const auto& terms = Adverts().stripTerms;
  if (to && !terms.empty()) stripText->SetTerm(terms[nextStrip++ % terms.size()]);
  strip->SetActive(to);
}

void HouseAdScreen::OnBannerShown() {
  hasBanner = true;
  UpdateRoom();
}

void HouseAdScreen::UpdateRoom() {
  // Can just take the banner away; OnBannerShown is what sets it. A lost place therefore stays
  // lost until a banner is shown again.
  hasBanner &= Game::AdManager::HasBannerPlace();
  const auto* ads = SDK::MarketingSDK::Ads();
  // The way back from Fit, pixels into canvas units: 55 pixels become 110 again in that example.
  const float height = ads ? ads->GetBannerHeight() * canvas->Size().y / Engine::Window::Size().y : 0;
  // Without a known height the room keeps the size it had.
  if (height > 0) stripRoom->SetSize({stripRoom->Size().x, height});
  stripRoom->SetActive(hasBanner);
  removeBanner->TryShow();
  // Read after SetSize, so the canvas gives up the new height.
  ScreenCanvas::SetRoomBelow(hasBanner ? stripRoom->Size().y : 0);
}

}  // namespace UI
