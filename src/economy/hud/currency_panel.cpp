/*
 * Keeps the top bar in step with the screens that need it and turns taps on it into signals or
 * popups. Requests from screens form a stack whose last entry decides parent, visible parts and
 * tappable parts; a reset drops that entry and applies the one below, or the initial info when
 * none is left. Changes to the whole bar go through Apply, while an earned reward or the end of a
 * menu drag refreshes just its own part from Current().
 */
#include "economy/hud/currency_panel.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/player_health_remote_configs.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/hud/menu_collectible_hud.h"
#include "economy/skip_it_remote_config.h"
#include "economy/skip_it_save_data.h"
#include "engine/canvas/layout.h"
#include "engine/core/world.h"
#include "engine/data/register.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CurrencyPanel)

using Engine::Dispatch;
using Game::ConsumableItemType;
using Item = CurrencyPanelItem;

void CurrencyPanel::OnCreate() {
  initialParent = Engine::World::Current().FindByTag("PriorityPanel");
  Listen<UpdateCurrencyPanelVisibility>(&CurrencyPanel::OnRequest);
  Listen<ResetCurrencyPanelVisibility>(&CurrencyPanel::OnReset);
  Listen<Common::MainMenuScrollRectDragBeginByAnyAction>(&CurrencyPanel::DisableInteractivity);
  Listen<Common::MainMenuScrollRectDragEndByAnyAction>(&CurrencyPanel::OnResetCurrencyPanelInteractivity);
  Listen(profileFrameButton->Clicked, &CurrencyPanel::OnProfileClicked);
  Listen(skipItAreaButton->Clicked, &CurrencyPanel::OnSkipItsClicked);
  // The first skip-it earned can make its area known, so its visibility is worked out again
  // without waiting for another request.
  Listen<Common::ConsumableEarnedGiven>([this](const Game::RewardSignalMeta& given) {
    if (given.rewardData.Is(ConsumableItemType::SkipIt)) ShowSkipIts(Current());
  });
  Listen(goldAreaButton->Clicked, [this] { OnCurrencyClicked(ConsumableItemType::Gold, "top_bar_coin"); });
  Listen(healthAreaButton->Clicked, &CurrencyPanel::OnHealthClicked);
  Listen(settingsButton->Clicked, &CurrencyPanel::OnSettingsClicked);
}

// What screens ask for

void CurrencyPanel::OnRequest(const Info& info) {
  // The home panel is the bottom of the stack: its request drops all the others and is not stored
  // itself. From then on Current() gives the initial info, until another screen asks.
  if (info.CalledFrom == ScreenId::HomePanel) {
    requests.clear();
  } else {
    // A screen that asks twice in a row replaces its own entry, so one reset is still enough to
    // take it back. Only the top entry is compared; the same screen further down keeps its older
    // one.
    if (!requests.empty() && requests.back().CalledFrom == info.CalledFrom) requests.pop_back();
    requests.push_back(info);
  }
  Apply(info);
}

void CurrencyPanel::OnReset() {
  if (!requests.empty()) requests.pop_back();
  Apply(Info(Current()));
  // In gameplay the bar is there only while some screen asks for it, so it hides with the last
  // request. In every other case it has to be visible again.
  if (requests.empty() && Game::AppManager::IsInGameplay())
    Hide();
  else if (!IsVisible())
    Show(nullptr);
}

void CurrencyPanel::Apply(const Info& info) {
  // Without a target parent the bar returns to its own place, so a request that moved it leaves no
  // trace after the reset.
  Engine::Object* parent = info.TargetParent ? info.TargetParent.Get() : initialParent.Get();
  if (parent) Self().SetParent(parent, true);
  Self().MoveToFront();
  layout->SetActive(true);
  // Lives need both the remote switch and the request; a screen can't show them while the feature
  // is off.
  healthAreaGo->SetActive(Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled &&
                          Has(info.Visibility, Item::HealthArea));
  SetInteractivity(info.NoninteractiveItems);
  goldAreaGo->SetActive(Has(info.Visibility, Item::GoldArea));
  ShowSkipIts(info);
  settingsGo->SetActive(Has(info.Visibility, Item::Settings));
  profileFrameGo->SetActive(Has(info.Visibility, Item::ProfileFrame));
  // Parts switched on or off change the arrangement, so the layout is rebuilt before others are
  // told of the bar's visibility.
  Engine::RebuildLayout(*layout);
  Dispatch<CurrencyPanelVisibilityUpdated>(Self().IsActiveInTree());
}

// Nobody is troubled with them before they can mean something.
void CurrencyPanel::ShowSkipIts(const Info& info) {
  // Known means that the video was met or at least one is owned. The remote switch and the request
  // must agree as well.
  const bool isKnown = Game::SkipItSaveData::isVideoKnown || Game::GlobalSaveData::SkipIt.Amount() > 0;
  skipItAreaGo->SetActive(isKnown && Game::SkipItRemoteConfig::SkipItFeatureAvailable &&
                          Has(info.Visibility, Item::SkipItArea));
}

void CurrencyPanel::SetInteractivity(Item noninteractive) {
  const auto can = [&](Item part) { return !Has(noninteractive, part); };
  healthAreaButton->SetInteractable(can(Item::HealthArea));
  goldAreaButton->SetInteractable(can(Item::GoldArea));
  skipItAreaButton->SetInteractable(can(Item::SkipItArea));
  settingsButton->SetInteractable(can(Item::Settings));
  profileFrameButton->SetInteractable(can(Item::ProfileFrame));
  // The plus signs follow the buttons: a part that can't be tapped doesn't offer more. For lives
  // the counter decides itself, as full or unlimited lives hide the sign too.
  goldAreaPlusIcon->SetActive(can(Item::GoldArea));
  skipItAreaPlusIcon->SetActive(can(Item::SkipItArea));
  menuHealthCollectibleHud->SetPlusSignstatus(can(Item::HealthArea));
}

void CurrencyPanel::DisableInteractivity() {
  // The plus signs stay as they are during the drag; only taps are held back.
  for (const auto& button : {healthAreaButton, goldAreaButton, skipItAreaButton}) button->SetInteractable(false);
  for (const auto& button : {settingsButton, profileFrameButton}) button->SetInteractable(true);
}

void CurrencyPanel::OnResetCurrencyPanelInteractivity() {
  // In the store the buttons stay as the drag left them; elsewhere the top request decides again.
  if (UIFrame::Instance()->GetCurrentWindowId() != ScreenId::StorePanel)
    SetInteractivity(Current().NoninteractiveItems);
}

// Taps

void CurrencyPanel::Tell(std::string_view button) const {
  Dispatch<Common::ClickAnalyticsSignal>(UIFrame::Instance()->GetCurrentWindowId(), std::string(button));
}

void CurrencyPanel::OnHealthClicked() {
  Tell("top_bar_health");
  const std::string screen(Engine::NameOf(UIFrame::Instance()->GetCurrentWindowId()));
  // The bar passes an empty completion, as it does nothing with the answer.
  Dispatch<RequestMoreHealthPopup>(screen + "_top_bar_health", Engine::Completion<bool>());
}

void CurrencyPanel::OnSkipItsClicked() {
  // OnCurrencyClicked reports the tap itself, so Tell is called below only on the way to the info
  // popup.
  if (Game::SkipItSaveData::infoPopupShown) return OnCurrencyClicked(ConsumableItemType::SkipIt, "top_bar_skip_it");
  Tell("top_bar_skip_it");
  OpenScreen(ScreenId::SkipItInfoPopup);
}

void CurrencyPanel::OnCurrencyClicked(ConsumableItemType type, const std::string& button) {
  Tell(button);
  Dispatch<TopAreaCurrencyClicked>(type, button);
}

void CurrencyPanel::OnProfileClicked() {
  Tell("top_bar_profile");
  Dispatch<ShowProfilePopup>();
}

void CurrencyPanel::OnSettingsClicked() { OpenScreen(ScreenId::SettingsPopup); }

Engine::Tween CurrencyPanel::Slide() {
  // A slide still running is finished first, as the place read next is the target. Read halfway,
  // it would leave the bar there for good. With a height of 120 and a place at y 0, the bar moves
  // from 120 to 0.
  slide.Complete();
  const Engine::Vec2 place = Self().AnchoredPosition();
  slide = Engine::AnchorTo(Self(), place, 0.5f).From({place.x, Self().Size().y, 0}).SetEase(Engine::Ease::OutCubic);
  return slide;
}

}  // namespace UI
