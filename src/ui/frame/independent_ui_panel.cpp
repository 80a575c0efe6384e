/*
 * Shows shared panels inside whichever screen asks for them by name. `IndependentUIPanels` turns
 * the signals into calls on the panel that `Find` returns, which a show request may build and a
 * hide request may not. The panel then moves under the requested parent and fills it.
 */
#include "ui/frame/independent_ui_panel.h"

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/data/template.h"
#include "sdk/core/utils.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(IndependentUIPanels)

using Engine::Log;

void IndependentUIPanel::Show(std::shared_ptr<IIndependentUIProperties> to) {
  if (properties && properties->CheckForAlreadyShown && Self().IsActiveInTree())
    return Log::Error("Ignored show request. " + Self().Name() + " is already shown!");
  // Checked before anything changes, so a refused request leaves the present showing alone.
  // `Accepts` is also what lets `Properties` cast without a check.
  if (!to || !to->Parent || !Accepts(*to))
    return Log::Error(Self().Name() + " can't be shown with these properties");
  properties = std::move(to);
  Self().SetParent(properties->Parent.Get());
  Self().SetAnchors({0, 0}, {1, 1});
  Self().SetSizeDelta({});
  Self().SetAnchoredPosition({});
  Self().SetActive(true);
  OnShown();
}

void IndependentUIPanel::Hide(const std::string& screenName) {
  // With the check on, a panel shown by "A" ignores "B"; if either name is empty, the request goes
  // through.
  if (properties && properties->CheckForAlreadyShown && !properties->ScreenName.empty() && !screenName.empty() &&
      properties->ScreenName != screenName)
    return;
  Self().SetActive(false);
  OnHidden();
}

void IndependentUIPanels::OnCreate() {
  Listen<RequestShowIndependentUI>(
      [this](const std::string& name, const std::shared_ptr<IIndependentUIProperties>& properties) {
        if (auto* panel = Find(name, true))
          panel->Show(properties);
        else
          Log::Error("Invalid independent ui show request. UI name: " + name);
      });
  Listen<RequestHideIndependentUI>([this](const std::string& name, const std::string& screenName) {
    if (auto* panel = Find(name, false))
      panel->Hide(screenName);
    else
      Log::Error("Invalid independent ui hide request. UI name: " + name);
  });
}

IndependentUIPanel* IndependentUIPanels::Find(const std::string& name, bool make) {
  for (const auto& panel : panels)
    if (panel && panel->Self().Name() == name) return panel.Get();
  const auto made = make ? Engine::Template::Load("panels/" + SDK::Utils::ToSnakeCase(name)) : Engine::Template();
  auto* panel = made ? made.Build<IndependentUIPanel>(&UIFrame::Instance()->Self(), false) : nullptr;
  // Named after the request, since the search above compares names; otherwise each show request
  // would build another panel.
  if (panel) panels.emplace_back(panel)->Self().SetName(name);
  return panel;
}

}  // namespace UI
