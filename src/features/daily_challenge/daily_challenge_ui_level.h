/*
 * Declares a calendar day that picks its look from configured visuals. The looks are given from
 * outside through the described fields, while date, state and the mark for today are filled in by
 * Initialize and are read by the panel through the getters.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "features/daily_challenge/daily_challenge_save_data.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;

/// How a day looks: its number, or an icon in its place.
struct DayVisualContent {
  // Without an icon the day's number is shown; with one the number is hidden.
  Engine::SpriteRef bg = nullptr, icon = nullptr;
  std::string textStyle;
  BOOST_DESCRIBE_CLASS(DayVisualContent, (), (bg, icon, textStyle), (), ())
};

/// A day in the calendar.
class DailyChallengeUILevel : public Engine::Component {
 public:
  void Initialize(Engine::DateTime date);
  /// As what became of it.
  void ShowState(bool isInitializing = false);
  void ShowSelected();
  Engine::DateTime LevelDate() const { return levelDate; }
  Game::DailyChallengeLevelState State() const { return levelState; }

 protected:
  void OnCreate() override;

 private:
  using Looks = Engine::OrderedMap<Game::DailyChallengeLevelState, DayVisualContent>;
  void Apply(const DayVisualContent& look);
  void Apply(Game::DailyChallengeLevelState look);

  Engine::Ref<CustomButton> button;
  Engine::Ref<Engine::Text> dayText;
  Engine::Ref<Engine::Image> bg, icon;
  Looks levelVisualDictionary;
  // Kept apart from the dictionary because being today is no level state and so has no key there.
  DayVisualContent currentDay;

  Engine::DateTime levelDate;
  // Locked until Initialize runs, so an early tap can't select a day.
  Game::DailyChallengeLevelState levelState = Game::DailyChallengeLevelState::Locked;
  // Worked out in Initialize only, so after midnight the day must be initialised again.
  bool isCurrent = false;
  // Lists just the configured fields; the three set at run time are left out.
  BOOST_DESCRIBE_CLASS(DailyChallengeUILevel, (), (), (),
                       (button, dayText, bg, icon, levelVisualDictionary, currentDay))
};

}  // namespace UI
