#include "engine/data/enum_type.h"
#include "engine/shell/scenario.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

/// For screens that a player reaches only after a while.
const Engine::ScenarioWord open("open", "open SCREEN", [](const Engine::ScenarioLine& line) {
  for (const auto& known : Engine::EnumNames<ScreenId>())
    if (known.name == line[1] && UIFrame::Instance() &&
        UIFrame::Instance()->ShowScreen(static_cast<ScreenId>(known.value)))
      return;
  throw Engine::ScenarioFailure(line[1] + " doesn't open");
});

}  // namespace
}  // namespace UI
