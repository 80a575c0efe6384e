#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "content/content_signals.h"
#include "engine/core/geometry.h"
#include "engine/core/signal.h"
#include "engine/core/task.h"

// What happens in and around a level, and what the live events tell.

namespace Engine {
class Camera;
}
namespace UI {
struct AdsBreakPanelProperties;
}  // namespace UI

namespace Game {

enum class InputReleaseStatus;
enum class LeagueStatus;
class LevelBase;
class LevelCharacter;
class LevelSeat;

NAMED_ENUM(GameplayDataType, Gold = 0, Star = 1, Health = 2, ProgressiveEvent = 3)

using Engine::Completion;
using Engine::Ref;
using Engine::Signal;
using Engine::Vec2;
using Engine::Vec3;

// The way of a level

/// It exists, and nothing is on the board yet.
struct LevelPreprepared : Signal<GameBaseType, Ref<LevelBase>> {};
/// It stands ready on the board; the last value tells whether it was restored.
struct LevelPrepared : Signal<GameBaseType, Ref<LevelBase>, bool> {};
struct LevelStartAnimationsFinished : Signal<> {};
struct LevelResumed : Signal<bool /* from the save */> {};
struct LevelHaltedOrFinished : Signal<> {};
struct LevelFinished : Signal<bool> {};
struct StoryBasedTutorialLevelCompleted : Signal<bool /* won */> {};

struct StagePreprepared : Signal<GameBaseType, Ref<LevelBase>> {};
/// The stage is won; the completion goes on to the next.
struct GetReadyToPassNewStage : Signal<Ref<LevelBase>, Completion<>> {};
struct NewStageCreatedAfterSuccess : Signal<GameBaseType, Ref<LevelBase>> {};
struct NewStagePreparedAfterSuccess : Signal<GameBaseType, Ref<LevelBase>> {};

/// The level stands still while there is any reason; each is taken back by its name.
struct PauseReasonOccur : Signal<std::string> {};
struct UnPause : Signal<std::string> {};
struct CoffeeBreakRequested : Signal<> {};
struct CoffeeBreakEnded : Signal<> {};
struct AdsBreakRequested : Signal<std::shared_ptr<UI::AdsBreakPanelProperties>> {};

/// Of so many coming levels. These questions are answered inside the call, or not at all.
struct RequestNextLevelDifficulties : Signal<int, std::function<void(std::vector<LevelDifficulty>)>> {};
struct RequestPreviousLevelDifficulty : Signal<std::function<void(LevelDifficulty)>> {};
struct RequestLevelCamera : Signal<std::function<void(Ref<Engine::Camera>)>> {};
/// Character, and where its seat is seen.
struct RequestFirstWaitingCharacterForTutorial : Signal<std::function<void(int, Vec2)>> {};

struct MagicLevelUp : Signal<int> {};
struct RequestHomeWindowUpdate : Signal<> {};
struct AddAmountToGameplayData : Signal<GameplayDataType, int> {};

// Dragging and zooming

/// Character, its picture in the list, the picture's middle on the screen in pixels.
struct CharacterPicked : Signal<int, Engine::Rect, Vec3> {};
struct DragSnapChanged : Signal<bool, Ref<LevelCharacter>, Ref<LevelSeat>> {};
struct DragFinished : Signal<DragFinished> {
  Ref<LevelCharacter> character;
  /// Absent: let go of beside all seats.
  Ref<LevelSeat> seat;
  /// Where its picture waits in the list, and how large it is there.
  Vec2 listPlace;
  Vec3 listScale;
  int layer = 0;
  /// The drag was broken off.
  bool isForced = false;
};
struct RequestDragReset : Signal<> {};
struct CharacterReleased : Signal<InputReleaseStatus, int> {};
struct CharacterReleaseAnimCompleted : Signal<InputReleaseStatus, int> {};
struct CharacterSeatedFromSave : Signal<int> {};
struct CharacterRotationsChangedOnSR : Signal<> {};
struct RequestCancelTargetCharacterIdleAnim : Signal<std::string> {};
/// The player does nothing.
struct IdlePlayDetected : Signal<> {};
/// … and could do with a hint.
struct IdlePlayConditionsMet : Signal<> {};
struct IdlePlayCancelled : Signal<> {};

/// Where the screen shows the board, in fractions of it from the lower left.
struct BoardRoomChanged : Signal<Engine::Rect> {};
struct ZoomSliderUpdated : Signal<float, bool /* moves the view too */> {};
struct ZoomAmountUpdated : Signal<float> {};
struct ZoomPinchSliderUpdated : Signal<float> {};
struct ZoomPinchTutorialSkipped : Signal<> {};
/// While something is dragged in a list, a second finger counts for nothing.
struct GameplayScrollDragStatusChanged : Signal<bool> {};

// Characters, questions, boosters

struct HighlightCharacter : Signal<bool /* pinned */, std::string> {};
struct HighlightCharacterWithAnimation : Signal<std::string> {};
struct QuestionListItemLinkClicked : Signal<bool /* pinned */, std::string> {};
struct RequestCharacterIsPinnedInfo : Signal<std::string> {};
struct GiveRequestedIsCharacterPinnedInfo : Signal<std::string, bool> {};
/// Why, and what: the right character comes to the seat, or the character to its right seat.
struct FillTheSeat : Signal<std::string, Ref<LevelSeat>> {};
struct PlaceCharacter : Signal<std::string, Ref<LevelCharacter>> {};
struct BeginAutoSeatAnim : Signal<BeginAutoSeatAnim> {
  std::string characterId;
  Vec3 seatPosition;
  float levelScaleRatio = 1;
  Completion<> onLanded;
};
struct SeatAlmostAllCharactersInLevel : Signal<> {};
/// Why, and the characters that the question seats.
struct QuestionAnswered : Signal<std::string, std::vector<int>> {};
struct QuestionSelectedToErase : Signal<int /* its place in the list */> {};
struct CharacterListItemAnimationCompleted : Signal<> {};
struct CharacterScrollAnimationOfTapTutorialFinished : Signal<> {};
struct BoosterUnlockPopupClosed : Signal<BoosterType> {};

// Live events and offers

struct FloatingButtonLayoutUpdated : Signal<int /* left */, int /* right */> {};

struct ExtraLifeFloatingButtonClicked : Signal<> {};
struct ExtraLifePopupRequested : Signal<bool /* from the pre-level popup */, Completion<>> {};
struct ExtraLifeStreakReset : Signal<> {};
struct ExtraLifeActivationPanelClosed : Signal<> {};

struct SeatLeagueStatusChanged : Signal<LeagueStatus, LeagueStatus> {};
struct SeatLeagueBecomeAvailable : Signal<> {};
struct SeatLeagueStarted : Signal<> {};
struct SeatLeagueEnded : Signal<> {};
struct SeatLeagueNotAvailable : Signal<> {};
struct SeatLeagueUIAnimationCompleted : Signal<> {};
struct SeatLeagueTournamentAttendantScoresUpdated : Signal<> {};
struct SeatLeagueTournamentCompleted : Signal<int /* rank */> {};
struct SeatLeagueCompleted : Signal<> {};
struct RequestJoinLeague : Signal<> {};
struct RequestSeatLeagueInfoPopup : Signal<> {};
struct SeatLeagueInfoButtonClicked : Signal<> {};

}  // namespace Game
