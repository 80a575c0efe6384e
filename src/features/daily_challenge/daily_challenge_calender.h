#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "engine/data/template.h"

namespace Engine {
class GridLayout;
class Text;
}  // namespace Engine

namespace UI {

class DailyChallengeUILevel;

/// A month, day by day. The player chooses one that can be played.
class DailyChallengeCalender : public Engine::Component {
 public:
  /// This month, with its last playable day chosen.
  void ResetCalender();
  /// None when no day can be played.
  DailyChallengeUILevel* SelectedLevel() const { return selected.Get(); }

 protected:
  void OnCreate() override;

 private:
  using Item = Engine::Ref<DailyChallengeUILevel>;

  void Fill(Engine::DateTime month, Engine::DateTime dayToSelect);
  DailyChallengeUILevel& TakeItem();
  void OnSelected(const Item& item);
  void ShowTitle();
  void ShowWeekdays();
  /// Empty places before the first day, and as high as its weeks need.
  void FitWeeks(int daysBefore, int days);

  Engine::Ref<Engine::Text> monthText;
  Engine::Ref<Engine::Object> weekdays, poolParent, selectedLevelParent;
  Engine::Ref<Engine::GridLayout> gridLayoutGroup;
  Engine::Template day, weekday;

  Engine::DateTime shownMonth;
  std::vector<Item> items, parked;
  std::vector<Engine::Ref<Engine::Object>> blanks;
  Item selected;
  BOOST_DESCRIBE_CLASS(DailyChallengeCalender, (), (), (),
                       (monthText, weekdays, poolParent, selectedLevelParent, gridLayoutGroup, day, weekday))
};

}  // namespace UI
