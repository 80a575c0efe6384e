/*
 * Answers two content requests with popups and ends the loading one when its time comes. A loading
 * request opens the popup with a completion in its properties. If that completion is set, a timer
 * may end the wait by closing the popup and then calling it. The dispose signal closes the popup
 * from outside, and On_UIClose cancels a timer that still runs.
 */
#include "level/content/content_popups.h"

#include "app/screen_id.h"
#include "content/content_signals.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "level/content/level_download_service.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/spine_animation.h"

namespace UI {

COMPONENT(AddressableLoadingPopup)
COMPONENT(AddressableNoConnectionPopup)

namespace {

const Opens<Game::RequestAddressableNoConnectionPopup> noConnection(ScreenId::AddressableNoConnectionPopup);
const Answers<Game::RequestAddressableLoadingPopup> loading([](const Engine::Completion<>& giveUp) {
  OpenScreen(ScreenId::AddressableLoadingPopup, std::make_shared<AddressableLoadingPopupProperties>(giveUp));
});

}  // namespace

using Remote = Game::LevelAddressableRemoteData;

void AddressableLoadingPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen<Game::DisposeAddressableLoadingPopup>(&AddressableLoadingPopup::Dispose);
}

void AddressableLoadingPopup::On_UIOpen() {
  // When seen again it keeps its animation and text, and no second timer starts.
  if (IsSeenAgain()) return;
  const bool isLeague = Game::SeatLeagueSaveData::Status == Game::LeagueStatus::Started;
  standardloadingAnim->Self().SetActive(!isLeague);
  leagueLoadingAnim->Self().SetActive(isLeague);
  infoTextLoc->Self().SetActive(Remote::AddressableLoadingTextEnabled);
  infoTextLoc->SetTerm("Loading/Text" + std::to_string(Engine::Random::Shared().Range(1, infoTextCount + 1)));
  // Without a completion there is no time limit. TryDownloadAndLoadLevelAsync sends an empty one,
  // so that popup has to be disposed of by signal.
  if (!Properties().CountdownFinished) return;
  const auto giveUp = [this] {
    // Copied out first, so that the call after UI_Close doesn't depend on the properties still
    // being there.
    const auto finished = Properties().CountdownFinished;
    UI_Close();
    finished();
  };
  waiting = Engine::CallLater(Remote::AddressableLoadingLevelTimeout, giveUp, {.unscaled = true, .owner = this});
}

void AddressableLoadingPopup::On_UIClose() { waiting.Cancel(); }

void AddressableLoadingPopup::Dispose() {
  // The signal may also come when the popup isn't up, and is then ignored.
  if (IsShown()) UI_Close();
}

void AddressableNoConnectionPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(okButton->Clicked, &AddressableNoConnectionPopup::UI_Close);
}

}  // namespace UI
