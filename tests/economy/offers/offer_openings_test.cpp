/*
 * Checks when an offer opens by itself: on the way back from a level, or after a start of the
 * game. Each step enters the menu from one of these two states, sets the counts of levels and
 * sessions, and asks whether an opening is due. An opening is remembered only if it was due, so
 * every step builds on those before it and their order matters.
 */
#include "economy/offers/offer_openings.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/played_game.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "engine/core/clock.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Save = MediumPackOfferSaveData;

/// What the player does, and whether the offer opens then.
TEST(OfferOpenings, OpensAtALevelAndAtSomeStarts) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  auto& app = *AppManager::Instance();
  const auto opensAfter = [&](AppState before, int levels, int session, int startGap) {
    // The state left for the menu tells a finished level from a start.
    app.ChangeCurrentAppState(before);
    app.ChangeCurrentAppState(AppState::Menu);
    GlobalSaveData::TotalPlayedStoryBasedLevelCount = levels;
    GlobalSaveData::AppSessionCount = session;
    const auto openings =
        OfferOpenings::Of<Save>({.firstLevel = 15, .levelStep = 10, .startGap = startGap, .startsADay = 2});
    const bool opens = openings.IsDue();
    EXPECT_EQ(openings.IsDue(), opens);  // asking changes nothing
    if (opens) openings.RememberForced(), openings.RememberOpened();
    return opens;
  };
  Engine::Clock::Set({2026, 3, 2, 12, 0, 0, Engine::DateTime::Kind::Utc});
  Save::LastOpenedLevel = 0;
  constexpr auto Level = AppState::Gameplay, Start = AppState::Loading;
  EXPECT_FALSE(opensAfter(Level, 14, 1, -1));
  EXPECT_TRUE(opensAfter(Level, 15, 1, -1));
  // The last opening was at level 15, so with a step of 10 the next is due at 25.
  EXPECT_FALSE(opensAfter(Level, 24, 2, -1));
  // The level is reached, but a start does not use it up, and a gap of -1 lets no start open the
  // offer.
  EXPECT_FALSE(opensAfter(Start, 25, 2, -1));
  EXPECT_TRUE(opensAfter(Level, 25, 2, -1));
  // More than two starts between two openings, and two of them a day.
  EXPECT_TRUE(opensAfter(Start, 25, 3, 2));
  // Sessions 3 and 5 are only 2 apart; session 6 is 3 away and opens. Session 9 is far enough
  // again but would be the third start that day. The two openings at levels do not count towards
  // that limit.
  EXPECT_FALSE(opensAfter(Start, 25, 5, 2));
  EXPECT_TRUE(opensAfter(Start, 25, 6, 2));
  EXPECT_FALSE(opensAfter(Start, 25, 9, 2));
  Engine::Clock::Set({2026, 3, 3, 12, 0, 0, Engine::DateTime::Kind::Utc});
  EXPECT_TRUE(opensAfter(Start, 25, 9, 2));
  Engine::Clock::UseDeviceTime();
}

}  // namespace
}  // namespace Game
