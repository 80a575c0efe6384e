/*
 * Plays brick breaker fields without a screen, step by step, and checks what their events and the
 * remaining stage say. Trial runs a field for some seconds and takes its events after each step,
 * so that an event carries the time of the step it happened in. The first tests build small stages
 * for one rule each; the later ones load stages that come with the game and play them with
 * BestAngle, which tries throws on copies of the field.
 */
#include "features/brick_breaker/brick_breaker_field.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "app/nullable_json_parser.h"
#include "features/brick_breaker/brick_breaker_event_data.h"

namespace Game {
namespace {

using Event = BrickBreakerField::Event;
using Type = BrickBreakerEnemyItemType;

/// Things in the sand: column, row, kind, health, and what else the kind has.
BrickBreakerStageData Stage(std::vector<BrickBreakerEnemyItemData> enemies) {
  return {"trial", std::move(enemies)};
}

/// Plays a field and notes when what happened, in hundredths of a second.
struct Trial {
  explicit Trial(const BrickBreakerStageData& stage, int balls = 1) : field(stage, stage, balls) {}

  void Run(float seconds) {
    for (float t = 0; t < seconds; t += BrickBreakerBall::StepSeconds) {
      field.Step();
      // Time is kept in whole hundredths, two for a step, so this has to change together with
      // StepSeconds.
      now += 2;
      for (const auto& [event, id] : field.TakeHappenings()) story.push_back({event, id, now});
    }
  }
  std::vector<int> TimesOf(Event event) const {
    std::vector<int> times;
    for (const auto& one : story)
      if (one.event == event) times.push_back(one.time);
    return times;
  }

  struct Happened {
    Event event;
    int id, time;
  };
  BrickBreakerField field;
  std::vector<Happened> story;
  int now = 0;
};

TEST(BrickBreakerBall, LosesSpeedWhereItBouncesAndNeverFliesTooFast) {
  // Sideways speed falls from 10 to 8.5, and the vertical speed ends 0.5 below its plain mirror
  // image: -10 turns into 10 and then 9.5, and 29.5 turns into -29.5 and then -30.
  const struct {
    Engine::Vec2 velocity, normal, after;
  } cases[] = {
      {{10, -10}, {0, 1}, {8.5f, 9.5f}},
      {{10, -9.5f}, {-1, 0}, {-8.5f, -10}},
      // Between two things that push against each other only the damping is left.
      {{10, -9.5f}, {0, 0}, {8.5f, -10}},
      {{0, 29.5f}, {0, -1}, {0, -30}},
  };
  for (const auto& [velocity, normal, after] : cases) {
    const Engine::Vec2 reflected = BrickBreakerBall::Reflect(velocity, normal);
    EXPECT_NEAR(reflected.x, after.x, 1e-4f);
    EXPECT_NEAR(reflected.y, after.y, 1e-4f);
  }
}

TEST(BrickBreakerField, ACrateOfThirtyFallsAtTheThirdHit) {
  Trial trial(Stage({{2, 0, Type::Box, 30}, {3, 0, Type::Box, 1000}}));
  trial.field.Throw(0);
  trial.Run(10);
  const auto hitsOf = [&](int id) {
    return std::count_if(trial.story.begin(), trial.story.end(), [&](const auto& one) {
      // The hit that destroys a crate is reported as EnemyDied instead of EnemyHit, so both have
      // to be counted to get three hits of 10 for a health of 30.
      return one.id == id && (one.event == Event::EnemyHit || one.event == Event::EnemyDied);
    });
  };
  ASSERT_GT(hitsOf(0) + hitsOf(1), 0);
  EXPECT_EQ(trial.field.EnemyAt(1).data.remainingHealth, 1000 - 10 * hitsOf(1));
  for (int i = 0; i < 40 && trial.field.EnemyAt(0).IsAlive(); ++i) {
    trial.field.Throw(-8);
    trial.Run(10);
  }
  EXPECT_EQ(hitsOf(0), 3);
  // Stage() drops what has been destroyed, while EnemyAt still finds the dead crate under its old
  // number.
  EXPECT_EQ(trial.field.Stage().enemies.size(), 1u);
}

TEST(BrickBreakerField, BallsFollowEachOtherAndCostNothingWhileTheyWait) {
  Trial trial(Stage({{0, 5, Type::Box, 10}}), 3);
  trial.field.Throw(0);
  EXPECT_TRUE(trial.field.IsThrowing());
  trial.Run(0.5f);
  // The first ball leaves in the first step and the others follow about 0.2 seconds apart.
  // IsThrowing holds until the last one has left, and the end is reported once for the throw, not
  // for each ball.
  EXPECT_EQ(trial.TimesOf(Event::BallLaunched), (std::vector<int>{2, 20, 40}));
  EXPECT_FALSE(trial.field.IsThrowing());
  trial.Run(10);
  EXPECT_EQ(trial.TimesOf(Event::AllBallsStopped).size(), 1u);
}

TEST(BrickBreakerField, BarrelsOfOneGroupBurstOneAfterAnother) {
  const auto barrel = [](int x, int group) {
    return BrickBreakerEnemyItemData{x, 0, Type::Connected, 10, 0, 0, 0, group};
  };
  Trial trial(Stage({barrel(1, 1), barrel(2, 1), barrel(3, 1), barrel(4, 1), barrel(5, 2)}));
  trial.field.Throw(-19);
  trial.Run(5);
  const std::vector<int> times = trial.TimesOf(Event::EnemyDied);
  ASSERT_EQ(times.size(), 4u);
  // Four barrels have three gaps between them of about 0.05 seconds each, 15 hundredths together.
  // The fifth stands right beside them but has another group, so it must survive.
  EXPECT_NEAR(times.back() - times.front(), 15, 2);
  EXPECT_TRUE(trial.field.EnemyAt(4).IsAlive());
}

TEST(BrickBreakerField, ACollectedBallIsKeptAtOnceAndFliesAlongAfterItsWay) {
  Trial trial(Stage({{2, 2, Type::ExtraBall, 500}, {3, 2, Type::ExtraBall, 500}}));
  trial.field.Throw(4.5f);
  trial.Run(10);
  const int collected = static_cast<int>(trial.TimesOf(Event::EnemyDied).size());
  ASSERT_GT(collected, 0);
  EXPECT_EQ(trial.field.CannonThrowAmount(), 1 + collected);
  EXPECT_EQ(trial.field.ThrowAmount(), 1 + collected);
  // The news of the larger throw comes 1.5 seconds after the ball was collected.
  EXPECT_EQ(trial.TimesOf(Event::ThrowAmountUpdated).front() - trial.TimesOf(Event::EnemyDied).front(), 150);
}

TEST(BrickBreakerField, TheBossCallsItsCrabsTwiceAndTakesThemAlong) {
  const BrickBreakerStageData stage =
      Stage({{2, 1, Type::Boss, 400}, {0, 5, Type::BossMinion, 20, 40, 60}, {5, 5, Type::BossMinion, 20, 40, 60}});
  Trial trial(stage, 4);
  std::vector<int> strengths;
  for (int i = 0; i < 4000 && !trial.field.IsOver(); ++i) {
    if (!trial.field.IsAnyBallInMotion()) trial.field.Throw(static_cast<float>(i % 5 - 2));
    trial.Run(0.1f);
    // Looks every tenth of a second and notes one strength per call, taken from the last enemy in
    // the list, which a call has just added. The crabs start with 20, then come with 40 and with
    // 60.
    if (trial.TimesOf(Event::BossCalls).size() > strengths.size())
      strengths.push_back(trial.field.Stage().enemies.back().maxHealth);
  }
  EXPECT_EQ(trial.TimesOf(Event::BossCalls).size(), 2u);
  EXPECT_EQ(strengths, (std::vector<int>{40, 60}));
  EXPECT_TRUE(trial.field.IsOver());
}

TEST(BrickBreakerField, HowAThrowEndsIsKnownBefore) {
  const auto stage = BrickBreakerStageData::Load("pier-05");
  ASSERT_TRUE(stage);
  Trial trial(*stage, 8);
  for (const float angle : {-20.0f, 7.5f, 33.0f}) {
    trial.field.Throw(angle);
    trial.Run(1.8f);  // the next one comes while balls still fly
  }
  // Settled works on a copy and leaves the field as it is, with balls still in the air. Playing
  // the same field on for a minute must lead to the same stage, down to its JSON text.
  const BrickBreakerField foreseen = trial.field.Settled();
  trial.Run(60);
  EXPECT_EQ(Engine::ToJsonText(foreseen.Stage()), Engine::ToJsonText(trial.field.Stage()));
  EXPECT_EQ(foreseen.CannonThrowAmount(), trial.field.CannonThrowAmount());
}

TEST(BrickBreakerField, SmallMapsLieInTheMiddle) {
  BrickBreakerStageData small = Stage({{0, 0, Type::Box, 10}});
  const Engine::Vec2 corner = BrickBreakerField(small, small, 1).EnemyAt(0).place;
  small.width = small.height = 4;
  const Engine::Vec2 inside = BrickBreakerField(small, small, 1).EnemyAt(0).place;
  // The same corner crate moves 1.9 to the right and 1.9 down once its map is only 4 by 4.
  EXPECT_NEAR(inside.x - corner.x, 1.9f, 1e-5f);
  EXPECT_NEAR(inside.y - corner.y, -1.9f, 1e-5f);
}

/// Tries some angles and takes the one that does most.
float BestAngle(const BrickBreakerField& field) {
  float best = 0;
  int least = 1 << 30;
  for (float angle = -42; angle <= 42; angle += 7) {
    // Each of the 13 angles is thrown on its own copy and played to its end. What counts is the
    // health left on the field, and among equals the first angle stays.
    BrickBreakerField thrown = field;
    thrown.Throw(angle);
    int left = 0;
    for (const auto& enemy : thrown.Settled().Stage().enemies) left += enemy.remainingHealth;
    if (left < least) least = left, best = angle;
  }
  return best;
}

TEST(BrickBreakerStages, AllCanBeWonWithTheTicketsOfAWeek) {
  for (const char* set : {"beach", "cove", "pier"}) {
    // Neither number starts anew with a stage: the balls collected are taken along to the next
    // one, and 80 throws have to do for the ten stages of a set together.
    int balls = 1, throws = 0;
    for (int number = 1; number <= 10; ++number) {
      const auto stage =
          BrickBreakerStageData::Load(std::string(set) + (number < 10 ? "-0" : "-") + std::to_string(number));
      ASSERT_TRUE(stage) << set << number;
      BrickBreakerField field(*stage, *stage, balls);
      for (; !field.IsCleared() && throws < 80; ++throws) {
        field.Throw(BestAngle(field));
        field = field.Settled();
      }
      ASSERT_TRUE(field.IsCleared()) << set << number;
      balls = field.CannonThrowAmount();
    }
    EXPECT_GT(throws, 15) << set;
  }
}

TEST(BrickBreakerStages, NothingFromOutsideBreaksTheField) {
  for (const char* id : {"", "nobody", "../data/bricks/rewards", "beach-01.json", "beach/01"})
    EXPECT_FALSE(BrickBreakerStageData::Load(id)) << id;
  // The first four entries each have one value that doesn't fit: column 6, row -1, kind 77 and
  // health 0. The last one is left.
  const auto read = NullableJsonParser<BrickBreakerStageData>::Parse(
      R"({"id":"a","w":99,"h":-1,"e":[{"x":6,"y":0,"t":1,"h":10},{"x":0,"y":-1,"t":1,"h":10},{"x":0,"y":0,"t":77,"h":10},
          {"x":0,"y":0,"t":1,"h":0},{"x":1,"y":1,"t":7,"h":10}]})");
  ASSERT_TRUE(read);
  const BrickBreakerStageData clean = read->Cleaned();
  EXPECT_EQ(clean.enemies.size(), 1u);
  EXPECT_EQ(clean.width * 10 + clean.height, 61);
}

}  // namespace
}  // namespace Game
