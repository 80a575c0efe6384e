#include <algorithm>

#include "engine/data/enum_type.h"
#include "engine/shell/scenario.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

/// For screens that a player reaches only after a while.
const Engine::ScenarioWord open("open", "open SCREEN", [](const Engine::ScenarioLine& line) {
  const auto& names = Engine::EnumNames<ScreenId>();
  const auto known = std::find_if(names.begin(), names.end(), [&](const auto& name) { return name.name == line[1]; });
  if (known == names.end()) throw Engine::ScenarioFailure("ScreenId in app/screen_id.h has no " + line[1]);
  const auto id = static_cast<ScreenId>(known->value);
  if (!UIFrame::HasTemplate(id)) throw Engine::ScenarioFailure("assets/ui/screens has no template for " + line[1]);
  if (!UIFrame::Instance() || !UIFrame::Instance()->ShowScreen(id))
    throw Engine::ScenarioFailure(line[1] + " doesn't open; the log says why");
});

}  // namespace
}  // namespace UI
