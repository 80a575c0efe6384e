/*
 * Gives test scenarios a word that taps a character's name in a clue. It looks up the number
 * behind the name, searches the clues for the link with that number and taps the first place
 * found; without a level or such a clue the scenario fails.
 */
#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/shell/scenario.h"
#include "level/core/multiple_level_manager.h"
#include "level/core/question_based_level.h"
#include "level/gameplay/clickable_question_text.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

using Engine::Vec2;

/// Where that link is read, on the screen.
std::optional<Vec2> FindLink(const Engine::Text& text, const std::string& id) {
  const Engine::Rect rect = text.Self().LocalRect();
  constexpr float Step = 8;
  // Feels its way over the text in a grid of 8 units, as LinkAt only answers for single points.
  // Hits from x = 40 to 96 give a middle of 68.
  for (float y = rect.y + Step / 2; y < rect.Max().y; y += Step) {
    float first = 0, last = 0;
    for (float x = rect.x; x < rect.Max().x; x += Step)
      if (text.LinkAt({x, y}) == id) (first == 0 ? first : last) = x;
    const Vec2 middle{(first + last) / 2, y + 2 * Step};
    // The point lies two steps past the first row that hit, so it is tested again; if it misses
    // the name, the next row is tried.
    if (last != 0 && text.LinkAt(middle) == id)
      return Engine::ScreenCanvas::Get().ScreenCamera().WorldToScreen(text.Self().ToWorld().Apply(middle));
  }
  return {};
}

SCENARIO_WORD(name, "NAME", "Touches that name in a clue.") {
  const auto* levels = Engine::World::Current().FindComponent<Game::MultipleLevelManager>();
  const auto* level = levels ? dynamic_cast<const Game::QuestionBasedLevel*>(levels->CurrentLevel()) : nullptr;
  if (!level) throw Engine::ScenarioFailure("no level is played");
  for (const auto& [number, called] : level->Properties().characterNames)
    if (called == line[1])
      for (const auto* clue : UIFrame::Instance()->Self().AllInChildren<ClickableQuestionText>(false))
        if (const auto place = FindLink(clue->QuestionText(), std::to_string(number)))
          return Engine::Scenario::TapAt(*place);
  throw Engine::ScenarioFailure("no clue speaks of " + line[1]);
}

}  // namespace
}  // namespace UI
