/*
 * Gives scenario scripts a word that tops up the columns of the home panel to the wanted numbers
 * with sample buttons, so that a crowded panel can be shown without running events. Both columns
 * are filled before the layout hears of the numbers.
 */
#include <cstdlib>
#include <span>

#include "app/time_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/data/reference_types.h"
#include "engine/data/template.h"
#include "engine/shell/scenario.h"
#include "menu/floating/floating_button_parts.h"
#include "menu/menu_layout_controller.h"

namespace UI {
namespace {

struct Sample {
  const char* picture;
  double hours;
  int news;
};

/// Adds to a column until it has so many buttons.
void Fill(Engine::Object& column, FloatingButtonSide side, int count, std::span<const Sample> samples) {
  // Counts what is active already, so that samples just make up the difference: with two active
  // and a count of 5, the first three are added.
  int seen = 0;
  for (const auto& child : column.Children()) seen += child->IsActive();
  for (const Sample& sample : samples) {
    // Buttons beyond the count are left alone; a smaller number never removes any. The samples may
    // also run out first, as there are six for a side.
    if (seen++ >= count) return;
    Engine::Object& button = Engine::Template::Load("floating/button").Build(&column);
    button.SetActive(true);
    // The template must have an Icon with an image, a notifier and a footer, for they are used
    // without a check.
    button.Find("Icon")->Get<Engine::Image>()->SetSprite(Engine::Named<Engine::Sprite>::Find(sample.picture));
    auto& notifier = *button.GetInChildren<FloatingButtonNotifier>();
    notifier.SetSide(side);
    notifier.Apply(NotifierData::WithCount(sample.news));
    button.GetInChildren<FloatingButtonFooterController>()->Apply(
        FooterData::WithTimer(Game::TimeManager::GetSystemTime() + Engine::TimeSpan::Hours(sample.hours), false));
  }
}

/// "buttons 6 6": how the home panel looks with so many at its sides. What isn't running is filled in.
const Engine::ScenarioWord buttons("buttons", "buttons LEFT RIGHT", [](const Engine::ScenarioLine& line) {
  static const Sample left[] = {{"icon_race", 1.4, 0},    {"icon_hat_race", 28, 0}, {"icon_balloon_ride", 53, 1},
                                {"icon_mission_1", 80, 2}, {"icon_cauldron", 52, 0}, {"icon_search", 26, 0}};
  static const Sample right[] = {{"icon_pass_default", 294, 3}, {"icon_chain", 102, 0}, {"icon_adventure", 41, 0},
                                 {"icon_no_ads", 6, 0},         {"icon_pack", 6, 0},    {"icon_claw", 30, 0}};
  auto* layout = Engine::ScreenCanvas::Get().Self().GetInChildren<MenuLayoutController>();
  // Fails the scenario instead of passing over the word, so a script has to reach the menu first.
  if (!layout) throw Engine::ScenarioFailure("there is no menu yet");
  // A word that isn't a number becomes 0 through atoi, and Fill then adds nothing on that side.
  const int wanted[] = {std::atoi(line[1].c_str()), std::atoi(line[2].c_str())};
  Fill(*layout->LeftColumn(), FloatingButtonSide::Left, wanted[0], left);
  Fill(*layout->RightColumn(), FloatingButtonSide::Right, wanted[1], right);
  layout->UpdateLayout(wanted[0], wanted[1]);
});

}  // namespace
}  // namespace UI
