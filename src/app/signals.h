#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/signal.h"
#include "engine/core/task.h"

// What the application announces and asks for. Signals of the level stand in level/core/gameplay_signals.h, those
// of the screens in ui/frame/ui_signals.h, those of the store in economy/store_signals.h, and a feature's own
// beside it.

namespace Engine {
template <class K, class V>
class OrderedMap;
}
namespace UI {
enum class ScreenId;
enum class CustomButtonType;
struct AMainMenuPanelOpeningParameters;
class CustomFloatingButton;
}  // namespace UI

namespace Game {

enum class CollectionElementUnlockType;
class IUnlockable;
struct CollectionElementRewardConfig;
struct DiffEventPayload;
struct DiffedChestData;
struct InterstitialAdRequest;
struct LevelResultDataContainer;
struct PlayOnResumeContext;
struct RewardedAdRequest;
struct SeasonalEventAssetDataBase;

/// Where the player comes from, and what is opened over the menu: names of screens, the first one first.
struct ReturnToMenuData {
  ReturnToMenuState state = ReturnToMenuState::Loading;
  std::vector<std::string> redirectPath;
};

}  // namespace Game

namespace Common {

using Engine::Completion;
using Engine::Ref;
using Engine::Signal;

// The application's life

/// The start-up scene is done.
struct LoadingFinished : Signal<> {};
/// The first menu or level may be seen: the start-up scene goes.
struct AppStartDelayCompleted : Signal<> {};
struct AllManagersInitialized : Signal<> {};
/// Once in a start, when all managers run and nothing holds up the first menu.
struct RemoteConfigFetched : Signal<> {};
/// Values that were fetched again have been taken over, and why.
struct RemoteConfigRefetchedAfterInitialize : Signal<RemoteFetchReason> {};
struct RemoteConfigRefetchApplied : Signal<> {};
/// The old state, the new one.
struct AppStateChanged : Signal<AppState, AppState> {};

struct ReturnToMenu : Signal<ReturnToMenuData> {};
/// Comes just before `DisplayMenu`.
struct GetReadyBeforeReturnToMenu : Signal<> {};
struct DisplayMenu : Signal<ReturnToMenuData> {};

struct ChangeSoundState : Signal<bool /* enabled */, bool /* by its button */> {};
struct ChangeMusicState : Signal<bool, bool> {};
struct ChangeHapticState : Signal<bool> {};
/// Looks again whether anything may be heard at all.
struct RefreshAudio : Signal<> {};

// Clocks

/// The local day has changed.
struct Midnight : Signal<> {};
/// 08:00 UTC has passed.
struct LiveOpsReset : Signal<> {};
/// The device's clock was set back.
struct UserBackToThePast : Signal<> {};

// Features that unlock. The pointers hold for the call only.

struct AddUnlockable : Signal<IUnlockable*> {};
/// Its rule may have changed: it is locked or unlocked accordingly.
struct RequestUpdateUnlockableStatus : Signal<IUnlockable*> {};
struct LockChanged : Signal<IUnlockable*> {};

// A level from outside

/// Nobody can play without a life. Who asked; answered with whether one was obtained.
struct PlayerNoHealth : Signal<std::string, Completion<bool>> {};
struct GameplayFinished : Signal<bool /* success */, GameBaseType> {};
/// The outcome is final: won, or lost and given up.
struct GameplayFinishedCompletely : Signal<LevelResultDataContainer> {};
/// At a start: the last run ended inside a level.
struct GameIsClosedOrCrashedOnGameplay : Signal<> {};
/// The player goes on with a lost level.
struct KeepPlayingTheGame : Signal<PlayOnResumeContext> {};
struct GameFailed : Signal<DiffInfo> {};
struct UpdateWinStreakCountForGift : Signal<bool /* won */, bool /* the gift was earned before */> {};
struct WinStreakCountForTaskUpdated : Signal<> {};

// What the player gets and pays. `ConsumableEarned` does it, and says whether anything was added; whoever asked
// then announces it with `ConsumableEarnedGiven`. `GiveReward` in app/rewards.h does both.

struct ConsumableEarned : Signal<RewardSignalMeta, DiffInfo, Completion<bool>> {};
struct ConsumableEarnedGiven : Signal<RewardSignalMeta, DiffInfo> {};
/// Does nothing when the player has less. The application announces it.
struct ConsumableConsumed : Signal<RewardSignalMeta, DiffInfo> {};
struct ConsumableConsumedGiven : Signal<RewardSignalMeta, DiffInfo> {};
struct NonConsumableEarned : Signal<RewardSignalMeta, DiffInfo, Completion<bool>> {};
struct NonConsumableEarnedGiven : Signal<RewardSignalMeta, DiffInfo> {};
struct NonConsumableRemoved : Signal<RewardData> {};
/// The application adds it and announces it.
struct ProgressEarned : Signal<ProgressSignalMeta, DiffInfo> {};
struct ProgressEarnedGiven : Signal<ProgressSignalMeta, DiffInfo> {};
/// From the debug panel, after `ProgressEarned`.
struct ProgressEarnedFromSR : Signal<ProgressSignalMeta, DiffInfo> {};
/// An amount changed.
struct ItemDiff : Signal<DiffEventPayload> {};

/// Shows what was earned since: at once, or as a step of the menu's queue.
struct InstantRunRewards : Signal<> {};
struct EnqueueRunRewards : Signal<> {};
/// A popup with a title (a term) and the rewards.
struct RewardGiven : Signal<std::string, RewardSignalMetas, DiffInfo> {};

/// A chest is first kept, then opened.
struct GeneratePredefinedChest : Signal<DiffedChestData> {};

// Advertisements

/// Answered in any case, at once when none is due.
struct RequestPotentialInterstitialAd : Signal<InterstitialAdRequest> {};
struct InterstitialAdCompleted : Signal<InterstitialAdRequest> {};
struct RequestRewardedAd : Signal<RewardedAdRequest> {};
struct RequestShowBanner : Signal<> {};
struct RequestHideBanner : Signal<> {};
struct AdsVisibilityChanged : Signal<> {};
struct AudioAdStarted : Signal<> {};
struct AudioAdCompleted : Signal<> {};

// The player

struct ProfileSaved : Signal<> {};
struct ProfileAvatarSavedFromOutside : Signal<> {};
struct ProfileFrameSavedFromOutside : Signal<> {};
struct RequestProfilePopupSort : Signal<> {};
struct RequestLockAvatarProfileItem : Signal<int> {};
struct RequestLockFrameProfileItem : Signal<int> {};
struct SegmentationIgasTypeBeforeChanged : Signal<IgasType /* still */> {};
struct SegmentationIgasTypeChanged : Signal<IgasType /* now */> {};

// Seasons

/// The season of this start, for the offers, before everybody hears of it.
struct PreCastSeasonalOfferChanged : Signal<SeasonType> {};
struct SeasonalEventChanged : Signal<SeasonType, const SeasonalEventAssetDataBase*> {};

// What features tell those above them

/// Tickets that were left when an event ended became something else.
struct TicketToBoosterConversionGiven : Signal<TicketToBoosterConversionGiven> {
  std::string eventName;
  int tickets = 0;
  RewardSignalMeta reward;
  DiffInfo why;
};
struct CollectionElementItemsUnlocked
    : Signal<Engine::OrderedMap<CollectionElementUnlockType, std::vector<CollectionElementRewardConfig>>> {};
struct BrightDataIsDisabledWhenAccepted : Signal<> {};

// The menu

/// A short text over everything, for a moment; with a height in parts of the screen.
struct RequestInfoDialog : Signal<std::string> {};
struct RequestInfoDialogWithOffset : Signal<std::string, float> {};
struct ShowUpEnableNotificationPopup : Signal<> {};
struct ButtonClicked : Signal<UI::CustomButtonType> {};
struct ClickAnalyticsSignal : Signal<UI::ScreenId, std::string /* button */> {};
struct TutorialPopupPointerClick : Signal<Engine::Vec2 /* of the screen */> {};
struct FloatingButtonStatusChanged : Signal<Ref<UI::CustomFloatingButton>, bool> {};

struct MainMenuScrollRectDragBeginByAnyAction : Signal<> {};
struct MainMenuScrollRectDragEndByAnyAction : Signal<> {};
struct NavigateAfterTopPanelClicked : Signal<int, std::shared_ptr<UI::AMainMenuPanelOpeningParameters>> {};

// The debug panel

struct UpdateBotFromCheat : Signal<int, int> {};

}  // namespace Common
