#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/event.h"
#include "engine/core/owner.h"

namespace Game {

struct ProgressSignalMeta;

/// Knows which levels of one game type the player will need soon.
class ALevelHandler : public Engine::Owner {
 public:
  virtual ~ALevelHandler() = default;
  virtual Game::GameBaseType GameBaseType() const = 0;
  virtual std::vector<std::string> GetLevelIds() const = 0;
  virtual void SubscribeToGameEvents() = 0;

  /// The player's progress asks for more.
  Engine::Event<> LevelDownloadRequested;
};

/// Every kind of level that is fetched says so at namespace scope beside its handler:
///   const LevelHandler<DailyChallengeHandler> handler;
class LevelHandlers {
 public:
  using Make = std::unique_ptr<ALevelHandler> (*)();
  static void Add(Make make);
  static std::vector<std::unique_ptr<ALevelHandler>> MakeAll();
};

template <class T>
struct LevelHandler {
  LevelHandler() {
    LevelHandlers::Add([]() -> std::unique_ptr<ALevelHandler> { return std::make_unique<T>(); });
  }
};

}  // namespace Game
