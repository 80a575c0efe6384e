/*
 * Shows the steps still left in the saved chain as a row of cards, and closes once the last is
 * taken. The popup picks one of two roads by the saved event type, sizes its body to that road and
 * passes it the name of whoever opened it. The road fills its cards from the save; when a card
 * reports that it was taken, Collect plays the rewards and MoveUp shifts the rest by one place.
 * Both read the saved step index, so it has to be advanced before a card reports.
 */
#include "features/chain_rewards/chain_rewards_popup.h"

#include <algorithm>

#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_show.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/chain_rewards/chain_rewards_signals.h"
#include "features/chain_rewards/chain_rewards_step_item.h"
#include "sdk/core/save_manager.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(ChainRewardsRoad)
COMPONENT(ChainRewardsPopup)

using Engine::Dispatch;
using Engine::Seconds;
using Engine::Vec2;
using Save = Game::ChainRewardsSaveData;

// The cards

void ChainRewardsRoad::OnCreate() {
  // A rail and an arrow are built in pairs under the same index, which ShowRails relies on.
  // Without a rail template there are neither. With the default sizes slot 0 lies at -102 and slot
  // 1 at -338, so the first pair sits at -220.
  for (int i = 0; i + 1 < slots && railTemplate; ++i) {
    const Vec2 between{0, (Slot(i).y + Slot(i + 1).y) / 2};
    for (auto* list : {&rails, &arrows}) {
      auto* image = (list == &rails ? railTemplate : arrowTemplate).Build<Engine::Image>(content.Get());
      image->Self().SetAnchoredPosition(between);
      list->emplace_back(image);
    }
  }
  // One card more than there are slots: the spare waits hidden until MoveUp needs it at the lower
  // end.
  for (int i = 0; i <= slots; ++i) {
    auto* card = cardTemplate.Build<ChainRewardsEventStepUIItem>(content.Get());
    Listen(card->Collected, [this](ChainRewardsEventStepUIItem* collected) { StartRoutine(Collect(*collected)); });
    Listen(card->OnLockItemClicked, [this] { OnLockItemClicked(); });
    cards.emplace_back(card);
  }
  // Rails lie below the cards, arrows above them.
  for (const auto& arrow : arrows) arrow->Self().MoveToFront();
}

void ChainRewardsRoad::OnDisable() {
  for (const auto& card : cards) Engine::KillTweens(card->Self());
}

// Even places stand to the left by aside, odd ones to the right; with aside at 0 it is a single
// column.
Vec2 ChainRewardsRoad::Slot(int index) const {
  return {index % 2 == 0 ? -aside : aside, -cardSize.y / 2 - gap * static_cast<float>(index)};
}

// The default five slots need 4 * 236 + 204 = 1148. In a rect 861 high the scale is 0.75, and a
// card of a single column is made 932 / 0.75 wide so that it still looks 932 wide.
void ChainRewardsRoad::Fit() {
  const float scale = std::min(1.0f, Self().Size().y / Height());
  content->SetLocalScale({scale, scale, 1});
  // Cards in one column use the whole width all the same.
  const float width = aside > 0 ? cardSize.x : cardSize.x / scale;
  for (const Card& card : cards) card->Self().SetSize({width, cardSize.y});
}

void ChainRewardsRoad::Show(const std::string& screen) {
  // A Collect or MoveUp that is still running would go on shifting cards that are laid out anew
  // here.
  StopRoutines();
  screenName = screen;
  Fit();
  const int current = Save::GetCurrentStepIndex();
  for (int i = 0; i <= slots; ++i) {
    const Card& card = cards[static_cast<std::size_t>(i)];
    // The spare gets no step, and neither do places past the end of the chain; their cards are
    // hidden.
    const auto* step = i < slots ? Save::GetStepData(current + i) : nullptr;
    card->Self().SetActive(step != nullptr);
    card->Self().SetAnchoredPosition(Slot(i));
    if (step) card->Show(*step, screenName);
  }
  ShowRails();
  SetTappable(true);
  StartRoutine(PlayArrows(3));
}

void ChainRewardsRoad::ShowPrices() {
  for (const Card& card : cards)
    if (card->Self().IsActive()) card->ShowPrice();
}

void ChainRewardsRoad::SetTappable(bool to) {
  for (const Card& card : cards) card->SetTappable(to);
}

void ChainRewardsRoad::ShowRails() {
  // A rail joins two cards, so three steps left show two rails. MoveUp calls this again, because
  // the count has changed by then.
  const int left = static_cast<int>(Save::eventStepData.size()) - Save::GetCurrentStepIndex();
  for (int i = 0; i < static_cast<int>(rails.size()); ++i) {
    rails[static_cast<std::size_t>(i)]->Self().SetActive(i < left - 1);
    arrows[static_cast<std::size_t>(i)]->Self().SetActive(i < left - 1);
  }
}

Engine::Task<> ChainRewardsRoad::Collect(Card card) {
  // No other card may be taken until MoveUp has put them all in place. After the last step they
  // stay locked, as the popup closes; the next Show frees them.
  SetTappable(false);
  co_await Seconds(card->PlayCheckMark());
  const auto& rewards = card->Rewards();
  // The same limit of four at which a card shows a chest. Many rewards follow each other faster:
  // four take 4 * 0.3 = 1.2 seconds, three take 3 * 0.5 = 1.5.
  const bool isHeap = rewards.size() >= 4;
  const float delay = isHeap ? 0.3f : 0.5f;
  ShowRewardsFrom(card->Self(), *rewardLayer, rewards, {.delay = delay});
  co_await Seconds(delay * static_cast<float>(rewards.size()));
  ScaleTo(card->Self(), 0, 0.5f).SetOwner(*this);
  co_await Seconds(0.5f);
  if (Save::AreAllStepsCollected())
    AllCollected();
  else
    co_await MoveUp();
}

Engine::Task<> ChainRewardsRoad::MoveUp() {
  constexpr float Moving = 0.25f;
  cards.front()->Self().SetActive(false);
  // The taken card goes to the end and becomes the new spare, while the old spare lands in the
  // last visible place, at slots - 1. From here on the indices match the places the cards move to.
  std::rotate(cards.begin(), cards.begin() + 1, cards.end());
  cards.front()->Self().MoveToFront();
  for (int i = 0; i + 1 < slots; ++i)
    AnchorTo(cards[static_cast<std::size_t>(i)]->Self(), Slot(i), Moving)
        .SetDelay(stagger * static_cast<float>(i))
        .SetOwner(*this);
  ShowRails();
  // The first card has no delay, so it has arrived after this wait and can unlock while the
  // staggered ones still move.
  co_await Seconds(Moving);
  cards.front()->PlayUnlockAnimation();
  co_await Seconds(stagger * static_cast<float>(slots - 1));
  // The save already counts the taken step. With five slots and step 0 just taken, the index is 1
  // and the card entering below shows step 1 + 4 = 5. Near the end of the chain there is none, and
  // the spare stays hidden.
  if (const auto* next = Save::GetStepData(Save::GetCurrentStepIndex() + slots - 1)) {
    const Card& card = cards[static_cast<std::size_t>(slots) - 1];
    card->Self().SetActive(true);
    card->Self().SetAnchoredPosition(Slot(slots - 1));
    // Show kills the card's tweens and sets its scale to 1, so growing from 0 has to start after
    // it.
    card->Show(*next, screenName);
    ScaleTo(card->Self(), 1, Moving).From(0).SetOwner(*this);
    co_await Seconds(Moving);
  }
  // Freed before the arrows play, so that the player need not wait for them.
  SetTappable(true);
  co_await PlayArrows(0);
}

Engine::Task<> ChainRewardsRoad::PlayArrows(int together) {
  constexpr float Blink = 0.225f;
  for (const auto& arrow : arrows) arrow->color.a = 0;
  for (const auto& arrow : arrows) {
    FadeTo(*arrow, 1, Blink / 2);
    co_await Seconds(Blink / 2);
    FadeTo(*arrow, 0, Blink / 2);
    co_await Seconds(Blink / 2);
  }
  for (int i = 0; i < together; ++i) {
    for (const auto& arrow : arrows) FadeTo(*arrow, 0, Blink).From(1);
    co_await Seconds(Blink);
  }
}

// The popup

void ChainRewardsPopup::OnCreate() {
  PopupBase::OnCreate();
  for (const auto& road : {verticalRoad, linkedRoad}) {
    Listen(road->AllCollected, &ChainRewardsPopup::UI_Close);
    Listen(road->OnLockItemClicked,
           [] { Dispatch<Common::RequestInfoDialog>(Engine::Localise("ChainRewards/TakeFirst")); });
  }
  // A chain that starts while the popup is open replaces the one on show.
  Listen<Game::ChainRewardsEventStateChanged>([this] {
    if (IsShown() && Save::state == Game::ChainRewardsEventState::OnGoing) Arrange();
  });
  Listen<Game::ChainRewardIAPUpdated>([this] {
    if (!IsShown()) return;
    verticalRoad->ShowPrices();
    linkedRoad->ShowPrices();
  });
}

void ChainRewardsPopup::OnPropertiesSet() {
  // As long as this is set, the enforcer finds the popup due regardless of its limits. It is saved
  // at once, so the chain doesn't count as new again at the next start.
  Save::NotifyForUnlock = false;
  SDK::SaveManager::SaveField(&Save::NotifyForUnlock);
  triggerSource = Engine::NameOf(GetScreenId());
  if (!Properties().popupTriggerSource.empty()) triggerSource += "_" + Properties().popupTriggerSource;
}

void ChainRewardsPopup::On_UIOpen() {
  if (!IsSeenAgain()) Dispatch<Game::ChainRewardsShown>();
  Arrange();
}

void ChainRewardsPopup::Arrange() {
  const bool isLinked = Save::chainRewardEventType == Game::ChainRewardEventType::Linked;
  titleText->SetTerm(isLinked ? "ChainRewards/TitleTrain" : "ChainRewards/TitleGifts");
  timerWidget->SetWaitUntil(Save::endDate);
  linkedTypeEventVisualGo->SetActive(isLinked);
  verticalTypeEventVisualGo->SetActive(!isLinked);
  linkedRoad->Self().SetActive(isLinked);
  verticalRoad->Self().SetActive(!isLinked);
  ChainRewardsRoad& road = isLinked ? *linkedRoad : *verticalRoad;
  // Fit asks which road is active, so the switch above comes first; Show comes last, as it scales
  // the cards to the road's size.
  Fit();
  road.Show(triggerSource);
}

/// As high as its cards, where the screen has room for that and for the picture on top.
void ChainRewardsPopup::Fit() {
  // With a road of 1148 the body wants 1538. A screen of 1920 allows 1640, so it gets all of it;
  // 0.6 of the 382 left over is 229, raised to 240 to keep the picture's room. On a screen of 1600
  // the body is cut to 1320.
  constexpr float Around = 390, Picture = 240, Below = 40;
  const ChainRewardsRoad& road = linkedRoad->Self().IsActive() ? *linkedRoad : *verticalRoad;
  const float screen = Self().Size().y, height = std::min(road.Height() + Around, screen - Picture - Below);
  const float above = std::clamp((screen - height) * 0.6f, Picture, 385.0f);
  body->SetSize({body->Size().x, height});
  body->SetAnchoredPosition({0, -above - height / 2});
}

}  // namespace UI
