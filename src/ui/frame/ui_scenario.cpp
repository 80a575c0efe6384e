/*
 * Adds two scenario words, one that shows a screen by its id through the frame and one that
 * presses Escape.
 */
#include "app/screen_id.h"
#include "engine/data/enum_type.h"
#include "engine/input/input.h"
#include "engine/motion/delayed_call.h"
#include "engine/shell/scenario.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

SCENARIO_WORD(open, "SCREEN [SECONDS]",
              "Opens a screen that a player reaches only after a while, now or in so many seconds.") {
  const auto id = Engine::EnumNamed<ScreenId>(line[1]);
  if (!id) throw Engine::ScenarioFailure("ScreenId in app/screen_id.h has no " + line[1]);
  if (!UIFrame::HasTemplate(*id)) throw Engine::ScenarioFailure("assets/ui/screens has no template for " + line[1]);
  if (!UIFrame::Instance()) throw Engine::ScenarioFailure("the game is still loading: `run 5` comes before");
  // The delayed way returns before the screen is asked for, so a refusal there doesn't fail the
  // scenario.
  if (line.size() > 2) {
    Engine::CallLater(std::stof(line[2]), [id = *id] { UIFrame::Instance()->ShowScreen(id); });
    return;
  }
  if (!UIFrame::Instance()->ShowScreen(*id))
    throw Engine::ScenarioFailure(line[1] + " doesn't open; the log says why");
}

SCENARIO_WORD(back, "", "Presses the phone's back key, on a keyboard Escape.") {
  Engine::Input::PressKey(Engine::Key::Escape);
  // Lets the game run on briefly, so that the key can be handled before the next word.
  Engine::Scenario::Run(0.05f);
}

}  // namespace
}  // namespace UI
