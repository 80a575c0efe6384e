/*
 * Gathers answers from objects at namespace scope, then lets the component start listening with
 * all of them when it is created. One added after that stays unheard until a component is created
 * again. The screens' turns on the menu are kept in a table filled the same way.
 */
#include "ui/frame/screen_requests.h"

#include <map>
#include <utility>
#include <vector>

#include "app/signals.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/ui_frame.h"

namespace UI {

COMPONENT(ScreenRequests)

namespace {

// A static inside a function exists from its first use, so answers may be added from any source
// file, whatever order their globals are constructed in.
std::vector<ScreenRequests::Answer>& AllAnswers() {
  static std::vector<ScreenRequests::Answer> answers;
  return answers;
}

std::map<ScreenId, MenuProcessPriority>& Turns() {
  static std::map<ScreenId, MenuProcessPriority> turns;
  return turns;
}

}  // namespace

void ScreenRequests::Add(Answer answer) { AllAnswers().push_back(std::move(answer)); }

void ScreenRequests::OnCreate() {
  for (const Answer& answer : AllAnswers()) answer(*this);
}

void OpenScreen(ScreenId id, std::shared_ptr<WindowProperties> properties) {
  UIFrame* frame = UIFrame::Instance();
  if (!frame) return;  // the game is built anew, and an explanation wants to go on
  if (!properties && frame->IsScreenOpened(id)) return;  // once more would have to be closed twice
  if (UIFrame::HasTemplate(id))
    frame->OpenWindow(id, std::move(properties));
  else
    Engine::Dispatch<Common::RequestInfoDialog>(Engine::Localise("Common/ComingSoon"));
}

OpensByButton::OpensByButton(CustomButtonType type, ScreenId id) {
  // This local may go at once, since its constructor has already stored a copy of the lambda.
  const Answers<Common::ButtonClicked> answer([=](CustomButtonType clicked) {
    if (clicked == type) OpenScreen(id);
  });
}

MenuTurn::MenuTurn(ScreenId id, MenuProcessPriority priority) { Turns()[id] = priority; }

MenuProcessPriority MenuTurn::Of(ScreenId id) {
  // `[]` would add an entry for each id that is merely asked about.
  const auto turn = Turns().find(id);
  return turn == Turns().end() ? MenuProcessPriority::None : turn->second;
}

}  // namespace UI
