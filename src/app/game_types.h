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

// Those that grow with the features are only named here. Who needs their members includes the header beside them,
// so that a new one recompiles no more than that.

namespace UI {
enum class CustomButtonType;  // app/screen_id.h
enum class ScreenId;
}  // namespace UI

namespace Game {

using Engine::NameOf;

enum class ChestType;           // app/chest_type.h
enum class ConsumableItemType;  // app/item_types.h
enum class MenuOperationType;
enum class NonConsumableItemType;
enum class ProgressItemType;
enum class DiffReason;  // app/diff_reason.h
enum class DiffReasonAction;
enum class GameEventType;  // app/game_event_types.h
enum class MiniGameType;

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

/// The tabs of the album.
NAMED_ENUM(CollectionTabType, Avatar = 1, Frame = 2)

NAMED_ENUM(RewardType, Consumable = 0, Chest = 1, NonConsumable = 2)

/// Whether an amount is a number of pieces or the minutes of an unlimited time.
NAMED_ENUM(CountType, Amount = 0, Infinite = 1)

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

}  // namespace Game
