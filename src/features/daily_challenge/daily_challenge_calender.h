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

  Engine::Ref<Engine::Text> monthText;
  Engine::Ref<Engine::Object> poolParent, selectedLevelParent;
  Engine::Ref<Engine::GridLayout> gridLayoutGroup;
  Engine::Template day;

  Engine::DateTime shownMonth;
  std::vector<Item> items, parked;
  Item selected;
  BOOST_DESCRIBE_CLASS(DailyChallengeCalender, (), (), (),
                       (monthText, poolParent, selectedLevelParent, gridLayoutGroup, day))
};

}  // namespace UI
