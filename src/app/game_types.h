#pragma once

#include "engine/data/named_enum.h"

// The enumerations that the whole game shares. Their numbers are saved, sent and written in data: they never
// change.

// `Common` holds the signals of the application, `Game` the logic, `UI` the screens. `Game` and `UI` use the names
// of `Common` without saying so, `UI` also those of `Game`.
namespace Game {}
namespace Common {
using namespace ::Game;
}
namespace Game {
using namespace ::Common;
}
namespace UI {
using namespace ::Game;
}

namespace Game {

using Engine::NameOf;

NAMED_ENUM(AppState, None = 0, Loading = 1, Menu = 2, Gameplay = 3)

/// What kind of level is played.
NAMED_ENUM(GameBaseType, StoryBased = 0, StoryBasedTutorial = 1, SeriesBased = 2, SeatLeague = 3,
           DailyChallenge = 4)

NAMED_ENUM(LevelDifficulty, Normal = 0, Hard = 10, VeryHard = 20)

/// How far a level has come, in the words of its events. Some of them say how a continue was paid.
NAMED_ENUM(LevelProgress, experience = 0, start = 1, success = 2, fail = 3, fail_life = 4, fail_time = 5,
           continue_with_ad = 6, continue_with_coin = 7, continue_with_premium_coin = 8, fail_gameplay = 9,
           continue_with_iap = 10, continue_with_skip_it = 11, stage_finish = 12)

NAMED_ENUM(RetryReason, Fail = 0, InGame = 1, InGameSettings = 2)

NAMED_ENUM(ReturnToMenuState, Win = 0, Fail = 1, Settings = 2, Loading = 3, MiniGame = 4, AddressableLoadFail = 5)

NAMED_ENUM(BoosterType, None = 0, Hint = 1, Eraser = 2, BonusLife = 3, AutoSeat = 4)

// What the player owns

NAMED_ENUM(ConsumableItemType, Gold = 0, Health = 1, HintBooster = 2, EraserBooster = 3, SeatPassKey = 4,
           SkipIt = 5, AutoSeatBooster = 6, BonusLifeBooster = 7, CauldronTicket = 11, ClueHuntTicket = 12,
           BrickBreakerTicket = 13, SecretRecipeTicket = 14, MultiplierBooster = 15, CarnivalCatchTicket = 16)

NAMED_ENUM(NonConsumableItemType, Frame = 0, Avatar = 1)
/// The tabs of the album.
NAMED_ENUM(CollectionTabType, Avatar = 1, Frame = 2)

NAMED_ENUM(ProgressItemType, StoryLevel = 0, Star = 1, SerieLevel = 2, SeatLeagueLevel = 3, Crown = 4, Badge = 5,
           WeeklyLeaderboard = 6, BalloonRise = 7, SeatRace = 8)

NAMED_ENUM(RewardType, Consumable = 0, Chest = 1, NonConsumable = 2)

/// Whether an amount is a number of pieces or the minutes of an unlimited time.
NAMED_ENUM(CountType, Amount = 0, Infinite = 1)

NAMED_ENUM(ChestType, PredefinedGiftBox = 1000, GoldMedalGiftBox = 1001, SilverMedalGiftBox = 1002,
           BronzeMedalGiftBox = 1003, Bronze = 2001, Silver = 2002, Gold = 2003, BronzeStroke = 3001,
           SilverStroke = 3002, GoldStroke = 3003, BB_BronzeBrown = 4001, BB_BronzeGreen = 4002,
           BB_SilverBlue = 4003, BB_SilverPurple = 4004, BB_Gold = 4005, SR_1 = 5001, SR_2 = 5002, SR_3 = 5003,
           SR_4 = 5004, SR_5 = 5005, SR_6 = 5006, CC_Small = 6000, CC_Piggy = 6001, Mission_Bronze = 7001,
           Mission_Silver = 7002, Mission_Gold = 7003)

/// Whether a step of a reward track can be taken.
NAMED_ENUM(ProgressState, Progress = 0, Collectable = 1, Collected = 2)

// What changes around the player

NAMED_ENUM(UnlockConditionType, StoryLevel = 0, Star = 1, Day = 2, SerieLevel = 3)

/// Why remote values were fetched once more while the game runs.
NAMED_ENUM(RemoteFetchReason, Refetch = 0, Segment = 1, SaveRestore = 2)

NAMED_ENUM(SeasonType, Default = 0, Christmas = 1, Valentines = 2, Easter = 3, Summer = 4, Autumn = 5,
           Halloween = 6, BlackFriday = 7)

/// How much the player pays and watches.
NAMED_ENUM(IgasType, Igas_Undefined = 0, Igas_Rv_Inf = 1, Igas_Rv_Four = 2, Igas_Rv_One = 3, Igas_Payer = 4)

/// Events as their analytics call them.
NAMED_ENUM(GameEventType, daily_mission = 0, race = 1, win_streak_event = 2, seat_league = 3, extra_life_event = 4,
           seat_pass = 5, daily_challenge = 6, balloon_rise = 7, weekly_leaderboard = 8, hat_race = 9,
           cauldron = 10, clue_hunt = 11, brick_breaker = 12, secret_recipe = 13, carnival_catch = 14)

/// The ticket games, by number in the order in which they came.
NAMED_ENUM(MiniGameType, Quillfen = 0, ClueHunt = 1, DuneRampart = 2, SecretRecipe = 3, CarnivalCatch = 4)

/// How something earned or spent is shown on the menu. Two kinds of tickets share a number.
NAMED_ENUM(MenuOperationType, GoldProcess = 0, UnlimitedHealth = 1, SkipItTicket = 2, LevelEndProgressiveEvent = 10,
           LevelChestProgress = 11, StarChestProgress = 12, ChestProgress = 13, SeatLeagueProgress = 14,
           SeatPassProgress = 15, BadgeRaceProgress = 16, CauldronTicket = 17, BalloonRiseProgress = 18,
           SeatRaceProgress = 19, MultiplierBooster = 20, ClueHuntTicket = 21, BrickBreakerTicket = 22,
           CarnivalCatchTicket = 22, SecretRecipeTicket = 23)

}  // namespace Game
