/*
 * Lists the places as cards with the league's at the end, and either lets the player choose one or
 * presents a new one. A tap starts a routine that asks the journey manager to load and choose the
 * place, with `loading` marking the one card under way; status signals redraw the cards. With an
 * unlocked id the popup blocks input and closes once that card has shown its unlock.
 */
#include <algorithm>

#include "app/app_manager.h"
#include "app/signals.h"
#include "economy/store/remove_banner_widget.h"
#include "engine/data/register.h"
#include "features/journey/journey_manager.h"
#include "features/journey/journey_popups.h"
#include "features/journey/journey_signals.h"
#include "ui/lists/recycling_scroll_view.h"

namespace UI {

COMPONENT(JourneyPopup)

using Save = Game::JourneySaveData;
using Status = Game::JourneyItemStatus;

void JourneyPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(scrollRect->OnItemClicked, &JourneyPopup::OnCardClicked);
  Listen<Game::JourneyItemStatusChanged>([this](const std::string& itemId, Status) {
    // The signal can come before the cards are built or for an id without a card; then the index
    // is -1 and nothing is redrawn.
    if (const int index = IndexOf(itemId); index >= 0) cards[static_cast<std::size_t>(index)]->OnUpdated();
  });
  scrollRect->SetSelectedIndexProvider([this] { return IndexOf(Save::_currentSelectedItemId); });
}

void JourneyPopup::BuildCards(const Game::JourneyManager& journey) {
  cards.clear();
  for (const Game::JourneyItemData& item : journey.Items().All()) {
    cards.push_back(std::make_shared<JourneyCardData>());
    cards.back()->item = item;
  }
  cards.push_back(std::make_shared<JourneyCardData>());
  cards.back()->item.id = journey.LeagueItemId();
  cards.back()->isLeague = true;
}

int JourneyPopup::IndexOf(const std::string& itemId) const {
  const auto found =
      std::find_if(cards.begin(), cards.end(), [&](const Card& card) { return card->item.id == itemId; });
  return found == cards.end() ? -1 : static_cast<int>(found - cards.begin());
}

void JourneyPopup::On_UIOpen() {
  const auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
  if (!journey || !journey->Available()) return UI_Close();
  removeBannerWidget->TryShow();
  Engine::Dispatch<Common::RequestShowBanner>();
  if (IsSeenAgain()) return;
  BuildCards(*journey);
  const std::string& unlocked = Properties().unlockedItemId;
  const int shown = IndexOf(unlocked.empty() ? Save::_currentSelectedItemId : unlocked);
  if (!unlocked.empty() && shown < 0) return UI_Close();
  inputBlocker->SetActive(!unlocked.empty());
  SetCloseButtonActivity(unlocked.empty());
  if (!unlocked.empty()) cards[static_cast<std::size_t>(shown)]->onUnlockShown = [this] { UI_Close(); };
  scrollRect->UpdateData({cards.begin(), cards.end()});
  // A selected place without a card gives -1, and the list then starts at the first card.
  scrollRect->SetItemPositionFromItemIndex(std::max(shown, 0));
}

void JourneyPopup::On_UIClose() {
  selection.Stop();
  loading = nullptr;
  if (const auto closed = Properties().onPopupClosed) closed();
}

void JourneyPopup::OnCloseClicked() {
  if (Properties().unlockedItemId.empty()) PopupBase::OnCloseClicked();
}

// Choosing

void JourneyPopup::OnCardClicked(int index) {
  if (index < 0 || index >= static_cast<int>(cards.size())) return;
  const Card card = cards[static_cast<std::size_t>(index)];
  // Locked cards and the chosen one don't react, and a second tap on the loading card doesn't
  // start its load anew.
  if (card->Status() != Status::Unlocked || card == loading) return;
  // A stopped routine doesn't reach its own clean-up, so the former card's loading mark is taken
  // off here.
  selection.Stop();
  if (const Card before = std::exchange(loading, card)) {
    before->isLoading = false;
    before->OnUpdated();
  }
  selection = StartRoutine(Select(card));
}

// The card is passed by value, so it lives through the wait even if the list is rebuilt.
Engine::Task<> JourneyPopup::Select(Card card) {
  card->isLoading = true;
  card->OnUpdated();
  auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
  const bool isSelected = co_await journey->TrySelectItemAsync(card->item.id);
  card->isLoading = false;
  card->OnUpdated();
  loading = nullptr;
  if (isSelected) Engine::Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), card->item.id);
}

}  // namespace UI
