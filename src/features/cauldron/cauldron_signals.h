#pragma once

#include "engine/core/ref.h"
#include "engine/core/signal.h"

// What the board tells the screen above it.

namespace Game {

/// The guess was made before.
struct CauldronSameOrderAttempted : Engine::Signal<> {};
/// Everything is won: first the words, then the way out. True when it was won before this start of the level.
struct CauldronEventBeforeCloseAnimationPoint : Engine::Signal<> {};
struct CauldronEventCompletedAnimationPoint : Engine::Signal<bool> {};
/// Whether the list of prizes can be opened, and how high its bar stands, as a part of the screen.
struct CauldronRewardButtonChanged : Engine::Signal<bool, float> {};

class CauldronRowItem;
struct CauldronItemTapped : Engine::Signal<Engine::Ref<CauldronRowItem>> {};

}  // namespace Game
