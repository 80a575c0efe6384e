#include "app/collection_source.h"
#include "app/game_event_types.h"
#include "app/game_types.h"
#include "engine/shell/debug_options.h"
#include "features/collection/collection_signals.h"

// Lines of the debug panel for the album.

namespace Game {
namespace {

MiniGameType finishedGame = MiniGameType::Quillfen;
const Engine::DebugValue game("Collection", "MiniGameType", finishedGame);
const Engine::DebugAction finish("Collection", "GetCollectionProgress",
                                 [] { Engine::Dispatch<CollectionProgressEarnedFromSR>(finishedGame); });

}  // namespace
}  // namespace Game
