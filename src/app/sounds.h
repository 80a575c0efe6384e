#pragma once

#include "app/game_types.h"

namespace Game {

/// Everything that sounds. Which file that is, and how loud, stands in assets/data/sounds.json.
NAMED_ENUM(AudioEnum, None = 0, Click = 1, Unclick = 2, CorrectPlacement = 5, WrongPlacement = 6,
           CharacterPicked = 7, LevelWin = 8, LevelFail = 9, StoryBarFilled = 15, StoryGold = 16,
           FeatureUnlock = 17, StoryPopcorn = 18, ChestOpening = 19, WinStreakCharacterJump = 21, WinStreakWin = 22,
           WinStreakPlayerMatchingFound = 23, WinStreakCharacterFailJump = 24, WinStreakCharacterLand = 25,
           ChristmasOfferShow = 26, LeagueStart = 29, LeagueEnd = 30, LockedButton = 33, MeowMeowMeow1 = 37,
           MeowMeowMeow2 = 38, SeatPassPropellerFill = 40, SeatPassNewTargetReward = 41, RewardInstantCollect = 42,
           SeatPassPremium = 43, SeatPassPremiumUnlock = 44, CollectionSingleReward = 45,
           CollectionMultipleReward = 46, ValentinesOfferShow = 48, BalloonRiseFail = 50, BalloonRiseComplete = 52,
           BalloonRiseFailBalloonPop = 53, CauldronPageFlip = 61, CauldronRewardEarned = 62,
           CauldronEventFinished = 63, CauldronEventCleanupRows = 64, CauldronWrongItemReveal = 65,
           CauldronItemSelect = 66, CauldronCorrectRowReveal = 67, CauldronGoToCauldronObject = 68,
           BadgeRaceMultiplierIncrease = 69, WeeklyLeaderboardFinished = 70, CauldronLevelBookAnimSound = 74,
           EasterOfferShow = 75, SummerOfferShow = 79, ClueHuntNotEnoughTickets = 90, ClueHuntClueClick = 91,
           ClueHuntCorrectClueReveal = 92, ClueHuntWrongClueReveal = 93, ClueHuntCharacterClosed = 94,
           ClueHuntCharacterOpened = 95, ClueHuntCorrectCharacterReveal = 96, ClueHuntTextMoveAnim = 97,
           AutumnOfferShow = 98, HalloweenOfferShow = 99, CoinSfx = 100, BoosterReach = 101, BB_EventWin = 109,
           BB_BeforeChestShowUp = 110, BB_WaveAppear = 111, BB_ChestTap = 112, BB_Box_Hit = 115,
           BB_Tangled_Hit = 117, BB_Starfish_Hit = 118, BB_Boot_Hit = 119, BB_Moving_Hit = 120,
           BB_Connected_Hit = 121, BB_Horizontal_Hit = 122, BB_Vertical_Hit = 123, BB_Boss_Hit = 124,
           BB_BossMinion_Hit = 125, BB_ExtraBall_Hit = 126, BB_BackgroundMusic = 127, BB_EnemyDie = 128,
           BB_TntDie = 129, BB_ExtraBall_Die = 130, BB_ThrowBall = 131, BlackFridayOfferShow = 135,
           SRE_HammerHit = 140, SRE_IngredientCollect = 141, SRE_IngredientPlace = 142, SRE_LidClose = 143,
           SRE_PanShake = 144, SRE_SmokeVFX = 145, SRE_FoodCompleteParticle = 146, SRE_ShutterClose = 147,
           SRE_NewStage = 148, SRE_EventWin = 149, SRE_BackgroundMusic = 150, SRE_FoodComplete = 151,
           SRE_FoodCompleteParticleMovement = 152, CC_BackgroundMusic = 160, CC_ScreenChange = 161,
           CC_PressClick = 162, CC_NormalEgg = 164, CC_SpecialEgg = 165, CC_KeyCollect = 166, CC_PiggyBreak = 167,
           CC_EventWin = 168, CC_EggShow = 170, CC_TripleEggShow = 171, CC_CrownJump = 172, CC_NormalEggPull = 173,
           CC_SpecialEggPull = 174, CC_GlassDissolve = 175, JourneyCardSelected = 180, JourneyUnlockPopup = 181,
           JourneyConfetti = 182, JourneyEnvToMenu = 183, JourneyLockIconChange = 184,
           JourneyLockIconChangeAddition = 185)

}  // namespace Game
