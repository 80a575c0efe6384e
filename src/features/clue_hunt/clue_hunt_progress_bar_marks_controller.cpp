/*
 * Spreads marks evenly along a progress bar, building missing ones and keeping surplus ones hidden
 * for later use.
 */
#include "features/clue_hunt/clue_hunt_progress_bar_marks_controller.h"

#include "engine/data/register.h"

namespace UI {

COMPONENT(ClueHuntProgressBarMarksController)

void ClueHuntProgressBarMarksController::PopulateMarks(int count) {
  while (static_cast<int>(marks.size()) < count) marks.emplace_back(mark.Build(&Self()));
  for (int i = 0; i < static_cast<int>(marks.size()); ++i) {
    Engine::Object& one = *marks[static_cast<std::size_t>(i)];
    one.SetActive(i < count);
    // With 4 marks they stand at 1/5, 2/5, 3/5 and 4/5, leaving both ends free.
    const Engine::Vec2 place{static_cast<float>(i + 1) / static_cast<float>(count + 1), 0.5f};
    one.SetAnchors(place, place);
    one.SetAnchoredPosition({});
  }
}

}  // namespace UI
