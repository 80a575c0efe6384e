#pragma once

#include "features/carnival_catch/carnival_catch_partners.h"

namespace Game {

class CarnivalCatchEventManager;

/// Who may become the player's partner. Nobody is taken while all places are full, nor twice.
class CarnivalCatchBotInviteManager {
 public:
  explicit CarnivalCatchBotInviteManager(CarnivalCatchEventManager& event) : event(event) {}

  /// A new cycle: nobody is left of the last one.
  void ResetOnEventStart();
  /// Those whom the player has invited come, as many as find a place, and new ones may ask.
  void InviteChecks(int freePlaces);

  // What the player decides
  void Invite(const CarnivalCatchBotInviteData& whom);
  void Dismiss(const CarnivalCatchBotInviteData& whom);
  void Accept(const CarnivalCatchBotInviteData& whom);
  void Reject(const CarnivalCatchBotInviteData& whom);
  /// Somebody, at once.
  void InviteRandom();
  /// Five others whom the player may invite.
  void Refresh();

  static CarnivalCatchBotType SelectBotType();
  static CarnivalCatchCoopBotInfo GenerateBotInfo();

 private:
  void CheckInvitedBots(int maxAcceptCount);
  void GenerateInvitingBots();
  void GenerateWaitingBots();

  CarnivalCatchEventManager& event;
};

/// When partners bring their points: some time after the player has, at hours when they are awake.
class CarnivalCatchBotPointManager {
 public:
  explicit CarnivalCatchBotPointManager(CarnivalCatchEventManager& event) : event(event) {}

  /// The player plays that partner's machine. Asked again before the points have come, nothing changes.
  void RequestBotScoreUpdate(int botIndex);
  /// Brings all that is due.
  void CheckScores();

  /// Local.
  static Engine::DateTime CalculateUpdateTimeByBotType(CarnivalCatchBotType type, Engine::DateTime now);

 private:
  CarnivalCatchEventManager& event;
};

}  // namespace Game
