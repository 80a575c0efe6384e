#pragma once

#include "engine/core/component.h"
#include "engine/data/template.h"
#include "events/framework/base_mini_game_event_manager.h"

namespace Game {

/// The root of a game's world. It is made when the game is first played, and kept, switched off, until the cycle
/// ends.
class MiniGameLevel : public Engine::Component {
 public:
  /// Its object is active, and the screen above it stands open.
  virtual void StartLevel() = 0;
  /// Stops whatever runs. All that the next start needs is saved.
  virtual void HaltLevel() = 0;
  BOOST_DESCRIBE_CLASS(MiniGameLevel, (), (), (), ())

 protected:
  /// Its counters follow the tickets that the player earns.
  void OnCreate() override;
  void ShowTickets(bool withAnimation) const;
};

/// Runs a game's level for its manager, which stands above it in the tree, and decides what leaving means. Games
/// derive from it where they have more to say than these defaults.
class MiniGameGameplayController : public Engine::Component, public IMiniGameGameplay {
 public:
  void StartLevel() override;
  void HaltLevel() override;
  void Dispose() override;
  bool IsGameplayActive() const override { return isGameplayActive; }
  /// None before the game was played, and after its cycle.
  MiniGameLevel* ActiveLevel() const { return level.Get(); }
  /// Whether the tickets that are left are of any use.
  bool CanPlayOn() const { return TicketsLeft() >= TicketsToPlayOn(); }

 protected:
  void OnCreate() override;

  /// Of assets/data/sounds.json, while it is played; empty: the menu's goes on.
  virtual std::string Music() const { return music; }
  /// With fewer tickets there is nothing to go on with, and so nothing to lose.
  virtual int TicketsToPlayOn() const { return 1; }
  /// Those that the player would lose.
  virtual int TicketsLeft() const { return Manager().GetVisualTicketCount(); }
  BaseMiniGameEventManager& Manager() const;

 private:
  void OnUIProvided(MiniGameType game);
  void OnExitRequested();

  Engine::Template levelTemplate;
  std::string music;
  Engine::Ref<MiniGameLevel> level;
  /// The screen takes its turn on the menu, which may never come: then the game can be started again.
  bool isWaitingForUI = false;
  bool isGameplayActive = false;
  BOOST_DESCRIBE_CLASS(MiniGameGameplayController, (), (), (), (levelTemplate, music))
};

}  // namespace Game
