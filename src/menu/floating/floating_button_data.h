#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"

namespace UI {

enum class FloatingButtonType;  // menu/floating/floating_button_type.h

NAMED_ENUM(FloatingButtonSide, Left = 0, Right = 1)
/// `None` until it was first laid out; `Foreshadow`: locked, and the player is told until when.
NAMED_ENUM(FloatingButtonDisplayState, None = 0, Hidden = 1, Visible = 2, Foreshadow = 3)
NAMED_ENUM(FooterState, Default = 0, Joinable = 1, Claim = 2, Finish = 3, Timer = 4, Hidden = 5, Info = 6)
NAMED_ENUM(NotifierMode, Hidden = 0, Badge = 1, Counter = 2)

struct TimerData {
  Engine::DateTime EndDate;
  bool IsUTC = false;
};

/// The strip under the picture.
struct FooterData {
  FooterState State = FooterState::Default;
  std::optional<TimerData> Timer;

  static FooterData Of(FooterState state) { return {state, {}}; }
  static FooterData WithTimer(Engine::DateTime endDate, bool isUTC) {
    return {FooterState::Timer, {{endDate, isUTC}}};
  }
};

/// The mark in the corner. The strongest one is for gifts: what can be taken for nothing.
struct NotifierData {
  NotifierMode Mode = NotifierMode::Hidden;
  int Count = 0;
  bool IsGift = false;

  static NotifierData Badge() { return {NotifierMode::Badge, 0}; }
  static NotifierData WithCount(int n) { return {n > 0 ? NotifierMode::Counter : NotifierMode::Hidden, n}; }
  static NotifierData Gift() { return {NotifierMode::Badge, 0, true}; }
  static NotifierData Gifts(int n) { return {n > 0 ? NotifierMode::Counter : NotifierMode::Hidden, n, true}; }
};

struct RankData {
  int Value = 0;
  bool IsVisible = true;
};

/// How far the player is, for buttons with a bar.
struct ProgressData {
  int Amount = 0, Total = 1;
  /// Counted from 1; 0 where there is but one.
  int Stage = 0;
  /// What another stage takes, for a bar that runs through several of them.
  std::function<int(int stage)> TotalOf;
  /// In the place of the bar, when nothing is left to fill.
  std::string CompletedTerm;
};

/// Which of its looks a button wears; see `FloatingButtonThemeSO`.
struct ThemeData {
  std::string ThemeKey;
};

/// What only one kind of button shows. Its view finds it with `data.As<BadgeRaceSpecificData>()`.
struct FloatingButtonSpecificData {
  virtual ~FloatingButtonSpecificData() = default;
};

/// All that a button shows; made anew whenever its feature has changed.
struct FloatingButtonData {
  bool IsAvailable = false;
  FooterData Footer;
  NotifierData Notifier;
  std::optional<RankData> Rank;
  std::optional<ThemeData> Theme;
  std::shared_ptr<const FloatingButtonSpecificData> Specific;
  std::optional<ProgressData> Progress;

  template <class T>
  const T* As() const {
    return dynamic_cast<const T*>(Specific.get());
  }
};

struct FloatingButtonsRemoteConfig {
  static inline int LeftMaxVisible = 6, RightMaxVisible = 6;
  /// Which buttons stand on which side, the most important first.
  static inline std::string FloatingButtonPriorityOverrides =
      R"({"Left":["DailyReward","WinStreak","BalloonRise","Race","SecretRecipeEvent","BrickBreakerEvent",)"
      R"("CauldronEvent","ClueHuntEvent","BadgeRace","ExtraLife"],"Right":["SeatPass","MediumPack","SeasonalOffer","AdventureOffer",)"
      R"("MissionsEvent","CarnivalCatchEvent","SeatLeague","ChainRewards","NoAds"]})";
  BOOST_DESCRIBE_CLASS(FloatingButtonsRemoteConfig, (),
                       (LeftMaxVisible, RightMaxVisible, FloatingButtonPriorityOverrides), (), ())
};

/// Features that unlock soon are shown in free places.
struct FloatingButtonForShadowingRemoteConfig {
  static inline bool FloatingForeshadowingActive = true;
  /// From this level on, features that unlock at most so many levels later, and so many of them at once.
  static inline int FloatingForeshadowingActiveLevel = 10, FloatingForeshadowingMaxDifference = 21,
                    FloatingForeshadowingCount = 3;
  BOOST_DESCRIBE_CLASS(FloatingButtonForShadowingRemoteConfig, (),
                       (FloatingForeshadowingActive, FloatingForeshadowingActiveLevel,
                        FloatingForeshadowingMaxDifference, FloatingForeshadowingCount),
                       (), ())
};

}  // namespace UI
