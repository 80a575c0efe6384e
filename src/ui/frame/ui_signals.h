#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/game_types.h"
#include "engine/core/signal.h"
#include "engine/core/task.h"

// What asks for screens, and what screens tell each other.

namespace Game {
enum class IAPFailureReason;
enum class IAPOfferType;
struct BoosterSpecs;
}  // namespace Game

namespace UI {

enum class MenuProcessQueueState;
enum class RewardManagerState;
class IPopupEnforcer;
class MenuRewardsControllerBase;
struct ExplanationMiniPopupProperties;
struct IIndependentUIProperties;
struct MenuProcessData;
struct RewardMiniPopupProperties;
struct TutorialPopupProperties;
struct UpdateCurrencyPanelInfo;
struct WindowProperties;

using Engine::Completion;
using Engine::Ref;
using Engine::Signal;
/// None is allowed.
using WindowPropertiesPtr = std::shared_ptr<WindowProperties>;
/// Whether the screen may be closed now.
using CanCloseHandler = std::function<bool()>;

// The start, and screens as such

struct AllUIInstancesCreated : Signal<> {};
/// Both mean `OpenScreen`, which the game itself calls.
struct OpenPopup : Signal<ScreenId, WindowPropertiesPtr> {};
struct ShowPopup : Signal<ScreenId, WindowPropertiesPtr> {};
/// Takes its place in the menu's queue, if that screen has one.
struct OpenForcedPopup : Signal<ScreenId, WindowPropertiesPtr> {};
/// `None` when there is no window in front.
struct CurrentWindowChanged : Signal<ScreenId> {};
/// The menu's panel, which is in front where no window is.
struct CurrentPanelChanged : Signal<ScreenId> {};
struct GameplayWindowReady : Signal<> {};
struct RequestShowIndependentUI : Signal<std::string, std::shared_ptr<IIndependentUIProperties>> {};
struct RequestHideIndependentUI : Signal<std::string, std::string /* screen */> {};
struct HomeDarkenOverlayFadeIn : Signal<float> {};
struct HomeDarkenOverlayFadeOut : Signal<float> {};

/// Nothing can be touched while anybody blocks; each takes back its own.
struct BlockUserInput : Signal<std::string, bool> {};
struct ForceResetBlockUserInput : Signal<> {};
struct BlockUserInputStatusChanged : Signal<bool> {};

// The menu's queue, forced popups and rewards

struct AddPopupEnforcer : Signal<IPopupEnforcer*> {};
struct RemovePopupEnforcer : Signal<IPopupEnforcer*> {};
struct EnqueueMenuProcess : Signal<std::shared_ptr<MenuProcessData>, bool /* not beside one of the same id */> {};
struct RemoveMenuProcess : Signal<std::string, bool /* all of them */> {};
struct ReplaceMenuProcess : Signal<std::shared_ptr<MenuProcessData>> {};
struct MenuProcessStateChanged : Signal<MenuProcessQueueState, MenuProcessQueueState> {};
/// Who shows it, why it was given, and what begins it when its turn has come.
struct EnqueueReward : Signal<Ref<MenuRewardsControllerBase>, Game::DiffInfo, std::function<void()>> {};
struct MenuRewardAnimationCompleted : Signal<Ref<MenuRewardsControllerBase>> {};
struct RewardManagerStateChanged : Signal<RewardManagerState, RewardManagerState> {};
struct ChestClaimed : Signal<Game::ChestType, Game::DiffInfo> {};

// Requests for screens

struct StartStoryGameplayFromUI : Signal<StartStoryGameplayFromUI> {
  ScreenId screen{};
  std::string startedFrom, startedFromAfterAd;
  bool isRetry = false;
  std::vector<Game::BoosterType> boosters;
};
struct ShowBuyBoosterPopup : Signal<Game::GameBaseType, Game::BoosterSpecs> {};
struct ShowProfilePopup : Signal<> {};
/// At once, in front of whatever lacks coins.
struct RequestOpenStorePopup : Signal<RequestOpenStorePopup> {
  /// Whether the player has got enough by now, asked after each purchase.
  CanCloseHandler canClose;
  /// Who sends the player there.
  std::string caller;
  std::function<void()> onPurchase;
  bool withoutRewardAnimation = false;
};
/// The same, but on the menu in its turn.
struct RequestOpenStorePopupWithCustomScreenName : Signal<RequestOpenStorePopup> {};
struct RequestOpenOfferPopup : Signal<Game::IAPOfferType, std::string, Completion<bool> /* bought */> {};
struct RequestCloseStoreWaitingForPurchase : Signal<> {};
struct OpenPurchaseCompletedPopup : Signal<Completion<> /* closed */> {};
struct OpenPurchaseCancelledPopup : Signal<Game::IAPFailureReason> {};
struct TopAreaCurrencyClicked : Signal<Game::ConsumableItemType, std::string /* button */> {};
struct RequestMoreHealthPopup : Signal<std::string, Completion<bool> /* lives obtained */> {};
/// Asks again after so many seconds.
struct ConnectionLost : Signal<float> {};
struct CheckConnectionButton : Signal<Completion<bool>> {};
struct RequestShowRewardMiniPopup : Signal<std::shared_ptr<RewardMiniPopupProperties>> {};
struct RequestHideRewardMiniPopup : Signal<> {};
struct RequestShowExplanationMiniPopup : Signal<std::shared_ptr<ExplanationMiniPopupProperties>> {};
struct RequestHideExplanationMiniPopup : Signal<> {};

// The currency panel, the navigation bar, the store

struct UpdateCurrencyPanelVisibility : Signal<UpdateCurrencyPanelInfo> {};
struct ResetCurrencyPanelVisibility : Signal<> {};
struct CurrencyPanelVisibilityUpdated : Signal<bool> {};
struct RequestCloseStorePopup : Signal<> {};
struct StoreOpened : Signal<std::string /* screen */> {};
struct PurchaseCompletedFromBannerOffer : Signal<std::string> {};
struct OfferBannerIsPressed : Signal<> {};
struct CheckNavigationItemNotifications : Signal<> {};
struct NotifyNavigationItem : Signal<int, bool> {};
struct HighlightNavigationItem : Signal<int, bool> {};
struct LockNavigationItem : Signal<int, bool> {};

}  // namespace UI

namespace Game {

struct RequestShowTutorial : Engine::Signal<std::shared_ptr<UI::TutorialPopupProperties>> {};
struct RequestHideTutorial : Engine::Signal<> {};

}  // namespace Game
