#include "features/series/multiple_series_popup.h"

#include <algorithm>
#include <utility>

#include "economy/multiplier_booster_timer_widget.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/serie_card.h"
#include "features/series/series_signals.h"
#include "sdk/core/save_manager.h"

namespace UI {

COMPONENT(MultipleSeriesPopup)

using Progress = Game::MultipleSeriesSaveHelper;
using Save = Game::MultipleSeriesSaveData;

void MultipleSeriesPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen<NewSerieCompleted>([this](const std::string& serieId) { completedSerieId = serieId; });
  Listen<SerieUnlockStatusChanged>([this] {
    if (IsShown()) UpdateCards();
  });
  Listen<RequestUpdateSeriePopupCosts>([this] {
    if (IsShown()) UpdateCards();
  });
}

void MultipleSeriesPopup::OnPropertiesSet() {
  currencyPanel.Show({GetScreenId(), CurrencyPanelItem::PGH, Self().Parent(), CurrencyPanelItem::PGH});
}

void MultipleSeriesPopup::On_UIOpen() {
  introductionText->SetActive(Save::IsUnlocked);
  comingSoon->SetActive(Game::MultipleSeriesConfigHelper::GetMultipleSeriesConfig().isActive);
  multiplierBoosterWidget->Refresh();
  if (IsSeenAgain()) return;
  // Whoever looks at them needn't be told that they are there.
  if (Save::IsUnlocked && !std::exchange(Save::IsUnlockedPopupShowed, true))
    SDK::SaveManager::SaveField(&Save::IsUnlockedPopupShowed);
  CreateMissingCards();
  SerieCard* completed = GetSerieCard(std::exchange(completedSerieId, {}));
  if (completed) completed->PopParticleWhenCompleteShowAnimation();
  UpdateCards();
  // A completed one stands at the end of the list: it doesn't wait for those that aren't seen above it.
  constexpr int SeenThere = 3;
  int order = completed ? std::min(0, SeenThere - static_cast<int>(cards.size())) : 0;
  for (const auto& card : cards) card->PlayOpeningAnimation(std::max(0, order++));
  if (completed) {
    Engine::RebuildLayout(*cardsRoot);
    scrollRect->ScrollTo(completed->Self());
  }
  const std::string serieId = MutableProperties() ? std::exchange(MutableProperties()->serieId, {}) : std::string();
  if (!serieId.empty())
    Engine::CallLater(0,
                      [this, serieId] {
                        if (SerieCard* card = GetSerieCard(serieId); card && IsShown()) card->OpenEpisodesPopup();
                      },
                      {.unscaled = true, .owner = this});
}

// The cards

void MultipleSeriesPopup::CreateMissingCards() {
  for (const std::string& id : Game::MultipleSeriesConfigHelper::SeriesOrder()) {
    if (GetSerieCard(id)) continue;
    auto* card = serieCard.Build<SerieCard>(cardsRoot.Get());
    card->InitializeCard(id);
    cards.emplace_back(card);
  }
}

void MultipleSeriesPopup::UpdateCards() {
  SortCards();
  for (const auto& card : cards) card->UpdateCardStatus();
  scrollRect->SetNormalizedPosition(Engine::Axis::Y, 1);
}

void MultipleSeriesPopup::SortCards() {
  const auto place = [](const std::vector<std::string>& order, const std::string& id) {
    return std::find(order.begin(), order.end(), id) - order.begin();
  };
  const std::vector<std::string> completed = Progress::GetCompletedSerieOrder();
  const auto& offered = Game::MultipleSeriesConfigHelper::SeriesOrder();
  const auto rank = [&](const Engine::Ref<SerieCard>& card) {
    const std::string& id = card->SerieId();
    const auto last = place(completed, id);
    return std::tuple(last == std::ssize(completed) ? -1 : last, place(Save::LastPlayedSerieOrder, id),
                      place(offered, id));
  };
  std::stable_sort(cards.begin(), cards.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
  for (int at = 0; const auto& card : cards) card->Self().SetSiblingIndex(at++);
  comingSoon->SetSiblingIndex(static_cast<int>(cards.size()));
}

SerieCard* MultipleSeriesPopup::GetSerieCard(const std::string& serieId) const {
  for (const auto& card : cards)
    if (card->SerieId() == serieId) return card.Get();
  return nullptr;
}

}  // namespace UI
