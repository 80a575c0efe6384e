/*
 * Declares the album's signals and what each carries.
 */
#pragma once

#include "app/game_types.h"
#include "engine/core/signal.h"

namespace Game {

enum class CollectionElementUnlockType;
// Only declared, so whoever dispatches or handles CollectionElementProgressUpdated needs its
// definition too. The enum above is usable as it stands.
struct CollectionElementProgress;

struct CollectionTaskUnlocked : Engine::Signal<> {};
struct CollectionElementProgressUpdated : Engine::Signal<CollectionElementUnlockType, CollectionElementProgress> {};
struct CollectionPanelRequested : Engine::Signal<CollectionTabType> {};
struct RequestUpdateCollectionPanel : Engine::Signal<CollectionElementUnlockType> {};
struct CollectionProgressEarnedFromSR : Engine::Signal<MiniGameType> {};

}  // namespace Game
