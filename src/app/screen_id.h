#pragma once

#include "app/game_types.h"

namespace UI {

/// Every window, panel and popup. The name is that of its template, the number is saved and sent.
NAMED_ENUM(ScreenId, None = 0, GameplayWindow = 1, LevelSuccessStory = 2, FinishFailPopup = 3, SettingsPopup = 4,
           NavigationPanel = 5, CurrencyPanel = 6, WeeklyLeaderboardPanel = 7, HomePanel = 8, ThirdDummyPanel = 9,
           LevelChestPopup = 10, StarChestPopup = 11, CommonFinishFailPopup = 12, DailyRewardPopup = 16,
           PreRatingPopup = 17, ProfileCreatePopup = 18, WaitingForPurchasePopup = 21, StoreNeedGoldPopup = 22,
           StoreOutOfStockPopup = 23, PurchaseCompletedPopup = 25, PurchaseCancelledPopup = 26,
           NotificationPermissionRequestPopup = 27, ProgressiveEventChallengePopup = 28, OpeningChestPopup = 30,
           LanguagesPopup = 31, LimitedOfferPopup = 33, FinishFailRedirectPopup = 34, IAPConnectionLostPopup = 36,
           LevelSuccessSerie = 37, GenericRewardPopup = 38, MoreHealthPopup = 40, RaceJoinablePopup = 41,
           RacePopup = 42, HomeWindow = 43, DailyChallengePanel = 45, BuyBoosterPopup = 46,
           BoosterUnlockedPopup = 47, NoAdsPopup = 48, QuitLevelPopup = 49, SeriePopup = 50,
           LevelSuccessSerieEnd = 51, FinishFailSeriePopup = 52, FinishFailRedirectSeriePopup = 53,
           MultipleSeriesPopup = 54, SerieModeUnlockedPopup = 55, RaceEndFirstPlacePopup = 56,
           RaceEndSecondThirdPlacePopup = 57, RaceEndNoRewardPopup = 58, StorePopup = 59, StoreArea = 60,
           SerieInfoPopup = 61, MediumPackIAPOfferPopup = 62, RaceRewardPopup = 63, ChristmasPackIAPOfferPopup = 64,
           WinStreakPopup = 65, WinStreakMatchingPopup = 66, WinStreakSuccessPopup = 67,
           WinStreakJoinablePopup = 68, SeatLeagueJoinPopup = 69, SeatLeagueProgressPopup = 70,
           SeatLeagueFinishedPopup = 71, SeatLeagueConnectionRequiredPopup = 72, SeatLeagueUpdateRequiredPopup = 73,
           ExtraLifePopup = 74, ContactUsPopup = 75, ConnectionLostPopup = 76, DailyChainRewardPopup = 77,
           RewardMiniPopup = 78, EnableNotificationPopup = 79, ExplanationMiniPopup = 80, CoffeeBreakPopup = 83,
           PoliciesPopup = 85, BrightDataInfoPopup = 86, BrightDataOfferPopup = 87, CopyrightNoticePopup = 88,
           StorePanel = 89, SeatPassIAPOfferPopup = 90, SeatPassJoinPopup = 91, SeatPassRewardPopup = 92,
           TutorialPopup = 93, FinishFailDailyChallengeOutOfTimePopup = 94, DailyChallengeUnlockPopup = 95,
           SeatPassPopup = 96, CollectionPanel = 97, CollectionShareItemPopup = 98, CollectionPreviewPopup = 99,
           CollectionTaskInfoPopup = 100, CollectionRewardPopup = 101, FinishFailDailyChallengePopup = 102,
           LevelSuccessDailyChallenge = 103, BadgeRacePopup = 104, BadgeRaceEndPopup = 105,
           BadgeRaceJoinPopup = 106, BadgeRaceUnlockPopup = 107, BadgeRaceRewardPopup = 108,
           ValentinesPackIAPOfferPopup = 109, ChainRewardsPopup = 110, BalloonRiseJoinPopup = 111,
           BalloonRisePopup = 112, SeatLeagueEventInfoPopup = 113, ChapterRewardPopup = 114,
           EasterPackIAPOfferPopup = 115, SummerPackIAPOfferPopup = 116, AutumnPackIAPOfferPopup = 117,
           HalloweenPackIAPOfferPopup = 118, BlackFridayPackIAPOfferPopup = 119, WeeklyLeaderboardInfoPopup = 120,
           ATTPopup = 121, SkipItInfoPopup = 122, SupportPopup = 126, PreLevelPopup = 127,
           MultiplierBoosterWinStreakGiftInfoPopup = 128, AdsBreakPanel = 129, AddressableNoConnectionPopup = 130,
           AddressableLoadingPopup = 131, AdventureOfferPopup = 132, ConversionRewardPopup = 140,
           ClueHuntGameplayPopup = 150, ClueHuntExitConfirmationPopup = 151, ClueHuntEventIntroductionPopup = 152,
           ClueHuntEventInfoPopup = 153, ClueHuntRewardInfoPopup = 154, MissionEventPopup = 155,
           MissionEventJoinPopup = 156, JourneyPopup = 157, WelcomeBackPopup = 160, UpdateRequiredPopup = 1000,
           CauldronGameplayPopup = 1200, CauldronExitConfirmationPopup = 1201,
           CauldronEventIntroductionPopup = 1202, CauldronEventInfoPopup = 1203, CauldronRewardInfoPopup = 1204,
           BrightDataLoseRewardsPopup = 1205, InfoDialogPanel = 1206, AlmediaOfferPopup = 1210,
           AlmediaRewardPopup = 1211, BrickBreakerGameplayPopup = 1300, BrickBreakerExitConfirmationPopup = 1301,
           BrickBreakerEventIntroductionPopup = 1302, BrickBreakerEventInfoPopup = 1303,
           BrickBreakerRewardInfoPopup = 1304, SecretRecipeGameplayPopup = 1400,
           SecretRecipeExitConfirmationPopup = 1401, SecretRecipeEventIntroductionPopup = 1402,
           SecretRecipeEventInfoPopup = 1403, CarnivalCatchGameplayPopup = 1500,
           CarnivalCatchExitConfirmationPopup = 1501, CarnivalCatchEventIntroductionPopup = 1502,
           CarnivalCatchEventInfoPopup = 1503, CarnivalCatchPlayerInvitePopup = 1504,
           CarnivalCatchRewardInfoPopup = 1505, JourneyEpisodeUnlockedPopup = 1600, SaveTroublePopup = 2000)

/// What a button is, told with every click. Some of them open a screen.
NAMED_ENUM(CustomButtonType, None = 0, Settings = 1, LevelSucceedButton = 2, PlayButton = 4, StarFloatingButton = 5,
           LevelFloatingButton = 8, CreateProfile = 9, Share = 10, DailyReward = 11, NoAdsButton = 12,
           ProgressiveEvent = 14, Continue = 20, Languages = 21, NextLevelButton = 22, NotificationAllow = 23,
           NotificationDeny = 24, RaceFloatingButton = 26, DailyChallengeButton = 27, WinStreakFloatingButton = 28,
           SeatLeagueFloatingButton = 29, ComingSoon = 30, SeatPassIAPButton = 31, BadgeRaceFloatingButton = 32,
           ChainRewardsButton = 33, SkipItInfoButton = 34)

}  // namespace UI
