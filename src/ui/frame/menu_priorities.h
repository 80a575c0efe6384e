#pragma once

#include "engine/data/named_enum.h"

// Of what opens by itself on the menu.

namespace UI {

/// Who is asked first. When a popup has its turn is another matter, see `MenuProcessPriority`.
NAMED_ENUM(PopupEnforcerPriority, BrightDataOffer = 0, AlmediaOffer = 1, WelcomeBack = 2, DailyReward = 3,
           NotificationPermissionRequest = 4, SeatLeagueFinished = 5, MediumPack = 10, SeasonalEventPack = 11,
           NoAds = 12, ChainRewards = 13, RateUs = 15, ProfileFrame = 25, DailyChainReward = 30, SeatPass = 32,
           RaceJoin = 35, WinStreakJoin = 39, WinStreakSuccess = 40, BalloonRise = 41, ExtraLife = 46,
           CollectionReward = 51, SerieUnlock = 56, DailyChallenge = 60, BadgeRaceJoin = 65, CauldronJoin = 66,
           BadgeRacePopup = 67, ATT = 68, ClueHuntJoin = 69, BrickBreakerJoin = 70, SecretRecipeJoin = 71,
           CarnivalCatchJoin = 72, AdventureOfferPopup = 73, MissionEventJoinPopup = 74, MissionEventPopup = 75)

/// What opens by itself on the menu, the most important first.
NAMED_ENUM(MenuProcessPriority, None = 0, ConnectionLostPopup = 1, JourneyUnlockItem = 2,
           MultiplierBoosterInfoPopup = 9, MenuRewards = 11, SeatLeagueEnd = 12, ChestPopup = 13, EventFinish = 14,
           WelcomeBack = 15, NotificationPermissionRequestPopup = 16, BrightDataOfferPopup = 30, ChapterFinish = 31,
           AlmediaOfferPopup = 32, AlmediaRewardPopup = 33, MediumPackPopup = 40, NoAdsPopup = 41,
           LimitedOfferPopup = 42, ChainRewards = 43, ProfileCreationPopup = 50, DailyRewardPopup = 51, Race = 52,
           WinStreakEvent = 53, WinStreakEventSuccess = 54, BalloonRiseEvent = 55, ExtraLife = 56,
           BadgeRaceEvent = 57, CauldronEvent = 58, ClueHuntEvent = 59, BrickBreakerEvent = 60,
           SecretRecipeEvent = 61, CarnivalCatchEvent = 62, AdventureOfferPopup = 63, MissionEventJoinPopup = 64,
           MissionEventPopup = 65, SeatPass = 70, CollectionReward = 99, Popups = 100, WeeklyLeaderboard = 196,
           MultipleSeriesPopup = 197, DailyChallengePopup = 198, UnblockedPopups = 200, ATTPopup = 210)

/// The rewards of the seat pass come just before itself.
constexpr auto BeforeSeatPass = static_cast<MenuProcessPriority>(69);

}  // namespace UI
