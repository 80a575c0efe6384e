/*
 * Plays the carnival catch event with a fixed seed and clock: piggies filled together with bot
 * partners, prizes at point thresholds, invitations and partners that bring points while time
 * passes. The fixture unlocks the event and begins a cycle; calling Begin again ends that cycle
 * and starts the next, which is where leftovers are settled and new settings take hold. Machine
 * gives the machine for one partner's piggy, so that partner has to be invited before. Save data
 * is static, so tests also set points, tickets and counters directly.
 */
#include "features/carnival_catch/carnival_catch_event_manager.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "app/global_save_data.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "features/carnival_catch/carnival_catch_machine.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/ui_signals.h"

namespace Game {
namespace {

using Bots = CarnivalCatchEventBotManagementSaveData;
using Config = CarnivalCatchEventRemoteConfig;
using Engine::DateTime;
using Save = CarnivalCatchEventSaveData;

struct Funfair : testing::Test {
  RunningGame game;
  // Initialized from game, which therefore has to be declared before it.
  CarnivalCatchEventManager& funfair = *game.Begin<CarnivalCatchEventManager>("carnival_catch");

  Funfair() {
    Engine::Random::Shared().Seed(7);
    Engine::Clock::Set(DateTime(2026, 3, 2, 9, 0, 0, DateTime::Kind::Utc));
    funfair.SetConfigInitializations();
    funfair.Unlock();
    Begin();
  }
  // Tests overwrite the static configuration, and the next one must find the defaults.
  ~Funfair() override { Engine::RecordOf<Config>().ResetStatics(); }
  void Begin() {
    Save::IsTutorialCompleted = true;
    funfair.StartCycleNow(4 * 86400);
    // Comes after the start of the cycle, since tickets left from the old one expire there.
    GlobalSaveData::CarnivalCatchTicket.SetAmount(100000);
  }
  CarnivalCatchMachine Machine(int partner) { return {funfair, partner}; }
  static std::int64_t Gold() { return GlobalSaveData::Gold.Amount(); }
};

TEST_F(Funfair, TenThousandPressesKeepEveryPromise) {
  // Thresholds far out of reach keep prizes away, because won tickets would upset the ticket count
  // checked at the end. They hold only from the next cycle on, hence the second Begin.
  Config::CarnivalCatchPointThresholds = "500000000,600000000,700000000";
  Begin();
  funfair.Invites().InviteRandom();
  const CarnivalCatchMachine machine = Machine(0);
  std::vector<int> counts(8);
  int paidSinceGold = 0, supersSinceSilver = 0;
  ToyTypes last = ToyTypes::High1;
  // Saved at the end only: that takes longer than to play.
  SDK::SaveManager::SaveTogether([&] {
    for (int i = 0; i < 10000; ++i) {
      // Asked before the press, which may change whether the next one is paid.
      const bool wasPaid = machine.Piggy().IsPaid();
      const int ticketsBefore = funfair.GetTicketCount(), pointsBefore = machine.Piggy().playerPoints;
      const CarnivalCatchCatch caught = machine.Press();
      const ToyTypes toy = caught.toys.front();
      ASSERT_EQ(ticketsBefore - funfair.GetTicketCount(), wasPaid ? 1 : 0);
      ASSERT_EQ(machine.Piggy().playerPoints - pointsBefore, caught.points);
      ASSERT_TRUE(i > 0 || toy == ToyTypes::High1);
      if (caught.IsSuper()) {
        ASSERT_GE(toy, ToyTypes::High1);
        // Of two super catches in a row at least one has to be High2. Super catches leave the loop
        // here, so they don't count for the rules on ordinary ones below.
        supersSinceSilver = toy == ToyTypes::High2 ? 0 : supersSinceSilver + 1;
        ASSERT_LT(supersSinceSilver, 2);
        continue;
      }
      // Two low toys never follow each other, even with super catches in between, as those leave
      // last untouched.
      ASSERT_FALSE(IsLow(last) && IsLow(toy));
      last = toy;
      ++counts[static_cast<std::size_t>(toy)];
      if (!wasPaid) continue;
      // At most nine paid presses may pass without High1, so the tenth brings it at the latest.
      // Free presses neither count nor reset this.
      paidSinceGold = toy == ToyTypes::High1 ? 0 : paidSinceGold + 1;
      ASSERT_LT(paidSinceGold, 10);
    }
  });
  EXPECT_EQ(counts[static_cast<std::size_t>(ToyTypes::High2)], 0);
  // As they weigh: 3 to 2, and alike.
  const auto ratio = [&](ToyTypes a, ToyTypes b) {
    return static_cast<double>(counts[static_cast<std::size_t>(a)]) / counts[static_cast<std::size_t>(b)];
  };
  EXPECT_NEAR(ratio(ToyTypes::Low1, ToyTypes::Low2), 1.5, 0.15);
  EXPECT_NEAR(ratio(ToyTypes::Medium1, ToyTypes::Medium2), 1, 0.1);
  EXPECT_EQ(machine.Piggy().singleStageEventData.TotalTokensUsed(), 100000 - funfair.GetTicketCount());
}

TEST_F(Funfair, EachPrizeIsPaidOnceAndFourPiggiesOpenTheChest) {
  const std::int64_t before = Gold();
  for (int partner = 0; partner < 4; ++partner) {
    funfair.Invites().InviteRandom();
    CarnivalCatchSingleStageData& piggy = funfair.Piggy(partner);
    // Ten points short of the second threshold, so one press is enough to cross it.
    piggy.playerPoints = 9990;
    Machine(partner).Press();
    // The second prize, and then the chest, which the partner brings.
    piggy.playerPoints = 19000;
    piggy.botPointsToAdd = 1000;
    EXPECT_FALSE(funfair.IsCurrentEventCompleted());
    EXPECT_EQ(Machine(partner).TakeBotPoints(), 1000);
    EXPECT_EQ(Machine(partner).TakeBotPoints(), 0);
    EXPECT_EQ(piggy.collectedPrizeCount, 3);
  }
  // Each piggy pays 120 gold at 10000 points and 180 at 20000. The first prize is tickets and adds
  // no gold, so four piggies make 1200.
  EXPECT_EQ(Gold() - before, 4 * (120 + 180));
  EXPECT_TRUE(funfair.IsCurrentEventCompleted());
  EXPECT_EQ(ChestSaveData::SavedChests().size(), 1u);

  Begin();
  EXPECT_FALSE(funfair.IsCurrentEventCompleted());
  EXPECT_TRUE(funfair.HasFreePlace());
}

TEST_F(Funfair, WhatAPartnerBringsAfterTheLastVisitIsShown) {
  funfair.Invites().InviteRandom();
  // Enough for the first two prizes at once. They are given when the next cycle begins, and the
  // gold of the second is what has to be shown.
  funfair.Piggy(0).botPointsToAdd = 10000;
  std::string shown;
  Engine::Owner menu;
  menu.Listen<Common::RewardGiven>([&](const std::string&, const RewardSignalMetas& rewards, const DiffInfo&) {
    for (const RewardSignalMeta& reward : rewards) shown += std::to_string(reward.rewardData.amount) + " ";
  });
  // The first prize would be tickets, which are of no use any more: nobody hears that they have expired.
  Save::IsJoinPopupShown = true;
  GlobalSaveData::CarnivalCatchTicket.SetAmount(0);
  menu.Listen<UI::EnqueueMenuProcess>([&](const std::shared_ptr<UI::MenuProcessData>& news, bool) {
    if (news->id == "carnival_catch_tickets") shown += news->id;
  });
  Begin();
  EXPECT_EQ(shown, "120 ");
}

TEST_F(Funfair, WhoPlaysWithoutAnInvitationHearsThatTicketsHaveExpired) {
  Save::IsJoinPopupShown = false;
  // Playing alone has to count as having taken part, though the join popup was never shown.
  funfair.RequestGameplay({});
  bool isTold = false;
  Engine::Owner menu;
  menu.Listen<UI::EnqueueMenuProcess>([&](const std::shared_ptr<UI::MenuProcessData>& news, bool) {
    isTold |= news->id == "carnival_catch_tickets";
  });
  Begin();
  EXPECT_TRUE(isTold);
}

TEST_F(Funfair, NobodyIsTakenTwiceNorAsAFifth) {
  // A copy, because accepting changes the list and its front could be somebody else at the second
  // tap.
  const CarnivalCatchBotInviteData asks = Bots::BotInvitesData.front();
  for (int taps = 0; taps < 2; ++taps) funfair.Invites().Accept(asks);
  EXPECT_EQ(Save::CurrentStageData.MatchCount(), 1);
  // One partner is there already, so these five and the one accepted after them would make seven
  // for four places.
  for (int i = 0; i < 5; ++i) funfair.Invites().InviteRandom();
  funfair.Invites().Accept(Bots::BotInvitesData.front());
  EXPECT_EQ(Save::CurrentStageData.MatchCount(), 4);
  EXPECT_EQ(Bots::BotInvitesData.size(), 4u);
}

TEST_F(Funfair, InvitedOnesComeWhenTheyHaveSaidYes) {
  for (int i = 0; i < 2; ++i) funfair.Invites().Invite(Bots::WaitingBotsData.front());
  EXPECT_EQ(Bots::WaitingBotsData.size(), 3u);
  funfair.Invites().InviteChecks(4);
  // The invited ones haven't answered yet; ten minutes later both have.
  EXPECT_EQ(Save::CurrentStageData.MatchCount(), 0);
  Engine::Clock::Advance(600);
  funfair.Invites().InviteChecks(4);
  EXPECT_EQ(Save::CurrentStageData.MatchCount(), 2);
  EXPECT_TRUE(funfair.Piggy(0).isBotInvited);
}

TEST_F(Funfair, APartnerBringsAsManyPointsOverNight) {
  funfair.Invites().InviteRandom();
  CarnivalCatchSingleStageData& piggy = funfair.Piggy(0);
  int own = 0;
  while (own < 400) own += Machine(0).Press().points;
  // The first check plans the partner's points without giving any. After 30 hours the planned
  // updates are due, and together they come close to the player's own: for 400 points, between 351
  // and 449.
  funfair.Points().CheckScores();
  EXPECT_EQ(piggy.botPointsToAdd, 0);
  Engine::Clock::Advance(30 * 3600);
  funfair.Points().CheckScores();
  EXPECT_NEAR(piggy.botPointsToAdd, own, own * 0.11 + 5);
  EXPECT_TRUE(Bots::BotPointUpdates.empty());
}

TEST_F(Funfair, PartnersSleep) {
  const auto dueAfter = [](CarnivalCatchBotType type, int hour) {
    return CarnivalCatchBotPointManager::CalculateUpdateTimeByBotType(type, DateTime(2026, 3, 2, hour));
  };
  // The delays are drawn at random, so the hours are checked many times over. An update that would
  // fall into a partner's sleep waits for the morning: hour 10 for Ghost, 8 for Grinder. Owl is
  // still awake at 1.
  for (int i = 0; i < 100; ++i) {
    const DateTime ghost = dueAfter(CarnivalCatchBotType::Ghost, 21);  // 3 to 9 at night
    EXPECT_EQ(ghost.Day(), 3);
    EXPECT_EQ(ghost.Hour(), 10);
    const DateTime late = dueAfter(CarnivalCatchBotType::Grinder, 22);
    EXPECT_TRUE(late.Day() == 2 ? late.Hour() == 22 : late.Hour() == 8) << late.Hour();
    EXPECT_EQ(dueAfter(CarnivalCatchBotType::Owl, 1).Day(), 2);
  }
}

TEST_F(Funfair, AListThatDoesntFitCountsAsItsOwn) {
  for (const char* broken : {"", "5000", "5000,x,20000", "9,8,7", "0,1,2"}) {
    // Both the saved and the configured list are broken, so neither can stand in for the other and
    // the built-in one has to serve.
    Save::CarnivalCatchPointThresholds = broken;
    Config::CarnivalCatchPointThresholds = broken;
    EXPECT_EQ(Save::PointThresholds(), (std::vector{5000, 10000, 20000})) << broken;
  }
  // What a cycle began with holds to its end.
  Config::CarnivalCatchMultipliers = "1,2";
  EXPECT_EQ(Save::Multipliers().size(), 5u);
  Begin();
  EXPECT_EQ(Save::Multipliers().size(), 2u);
  EXPECT_EQ(Config::GoldMaxLimit().size(), 5u);
}

TEST_F(Funfair, TheMultiplierIsWhatThePlayerCanPay) {
  funfair.Invites().InviteRandom();
  const CarnivalCatchMachine machine = Machine(0);
  for (int taps = 0; taps < 3; ++taps) EXPECT_TRUE(machine.NextMultiplier());
  EXPECT_EQ(machine.Multiplier(), 20);
  GlobalSaveData::CarnivalCatchTicket.SetAmount(7);
  EXPECT_FALSE(machine.CanPress());
  // Seven tickets can't pay for 20, but they do for 5. With a free press waiting the multiplier
  // can't be raised, and pressing is possible whatever the tickets say.
  machine.ChooseAffordableMultiplier();
  EXPECT_EQ(machine.Multiplier(), 5);
  machine.Piggy().freeAmount = 1;
  EXPECT_FALSE(machine.NextMultiplier());
  EXPECT_TRUE(machine.CanPress());
}

TEST_F(Funfair, AGoldenEggStaysCertainWhenTicketsRunShort) {
  funfair.Invites().InviteRandom();
  const CarnivalCatchMachine machine = Machine(0);
  machine.Press();  // the very first egg is golden
  machine.NextMultiplier();
  machine.Piggy().goldCounter = 10;  // the next would be certain at x5, and the one before it at x1
  GlobalSaveData::CarnivalCatchTicket.SetAmount(4);
  // Four tickets don't pay for x5, so it goes down to x1, where the counter is already past its
  // limit. The promise must hold there too, not just at the exact number.
  machine.ChooseAffordableMultiplier();
  EXPECT_EQ(machine.Multiplier(), 1);
  EXPECT_EQ(machine.Press().toys.front(), ToyTypes::High1);
}

}  // namespace
}  // namespace Game
