/*
 * Makes screens from templates when they are first asked for, keeps them, and routes showing and
 * hiding by kind. Windows go through the window layer, which also knows the current one; panels
 * are shown directly and lie under the parent for their priority. Requests to open go through
 * `GetScreen`, which makes what it lacks, while those to close use `Find` and so don't create a
 * screen just to hide it. The frame itself is reached through a static pointer set on creation.
 */
#include "ui/frame/ui_frame.h"

#include "app/screen_id.h"
#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "engine/data/template.h"
#include "sdk/core/utils.h"
#include "ui/frame/ui_signals.h"

namespace UI {

RECORD(PanelPriorityLayer)
COMPONENT(UIFrame)

namespace {

std::string TemplateOf(ScreenId id) {
  return "screens/" + SDK::Utils::ToSnakeCase(std::string(Engine::NameOf(id)));
}

}  // namespace

void UIFrame::OnCreate() { instance = this; }
void UIFrame::OnDestroy() {
  // A newer frame may have taken the place already and must keep it.
  if (instance == this) instance = nullptr;
}

// Screens

Screen* UIFrame::Find(ScreenId id) const {
  // An entry whose screen is gone is passed over, so `GetScreen` makes that screen anew.
  for (const auto& screen : screens)
    if (screen && screen->GetScreenId() == id) return screen.Get();
  return nullptr;
}

Screen* UIFrame::GetScreen(ScreenId id) {
  if (id == ScreenId::None) return nullptr;
  Screen* known = Find(id);
  return known ? known : Make(id);
}

bool UIFrame::HasTemplate(ScreenId id) { return Engine::HasAsset("ui/" + TemplateOf(id) + ".json"); }

Screen* UIFrame::Make(ScreenId id) {
  const std::string name(Engine::NameOf(id));
  const auto made = Engine::Template::Load(TemplateOf(id));
  if (!made) {
    Engine::Log::Error("Could not find screen with id " + name);
    return nullptr;
  }
  // It is created now, so that it hears signals before it is first shown.
  Engine::Object& object = made.Build(&Self());
  auto* screen = object.Get<Screen>();
  if (!screen) {
    Engine::Log::Error("[UIConfig] Screen doesn't contain a ScreenController! Skipping " + name);
    // Without this the object just built would stay under the frame with nobody keeping track of
    // it.
    object.Destroy();
    return nullptr;
  }
  screen->SetScreenId(id);
  screens.emplace_back(screen);
  // What is no window must be a `PanelScreen`, since that cast isn't checked.
  if (auto* window = dynamic_cast<WindowScreen*>(screen))
    windows->Adopt(*window);
  else
    object.SetParent(ParentFor(static_cast<PanelScreen*>(screen)->Priority()));
  object.SetActive(false);
  return screen;
}

Engine::Object* UIFrame::ParentFor(PanelPriority priority) const {
  // The first layer of that priority with a parent wins; without one the panel lies directly under
  // the frame.
  for (const PanelPriorityLayer& layer : panelLayers)
    if (layer.priority == priority && layer.parent) return layer.parent.Get();
  return &Self();
}

// Opening and closing

bool UIFrame::OpenWindow(ScreenId id, Properties properties) {
  auto* window = GetScreen<WindowScreen>(id);
  return window && windows->ShowScreen(*window, std::move(properties));
}

bool UIFrame::ShowPanel(ScreenId id, Properties properties) {
  auto* panel = GetScreen<PanelScreen>(id);
  if (!panel) return false;
  const PanelPriority before = panel->Priority();
  const bool shown = panel->Show(std::move(properties));
  // Else it stays where it is: the bar on top may have been lent to a popup.
  if (shown && panel->Priority() != before) panel->Self().SetParent(ParentFor(panel->Priority()));
  return shown;
}

bool UIFrame::ShowScreen(ScreenId id) {
  const Screen* screen = GetScreen(id);
  return screen && (screen->IsWindow() ? OpenWindow(id) : ShowPanel(id));
}

void UIFrame::CloseWindow(ScreenId id, bool animate) {
  if (auto* window = dynamic_cast<WindowScreen*>(Find(id))) windows->HideScreen(*window, animate);
}

void UIFrame::CloseCurrentWindow() {
  if (WindowScreen* window = windows->CurrentWindow()) windows->HideScreen(*window, true);
}

void UIFrame::HidePanel(ScreenId id) {
  if (auto* panel = dynamic_cast<PanelScreen*>(Find(id))) panel->Hide(true);
}

void UIFrame::CloseScreen(ScreenId id, bool animate) {
  const Screen* screen = Find(id);
  if (!screen) return;
  screen->IsWindow() ? CloseWindow(id, animate) : HidePanel(id);
}

void UIFrame::HideAllVisible(ScreenId except, bool animate) {
  windows->HideAllVisible(except, animate);
  // Goes over a copy: hiding may lead to a new screen, and growing `screens` would invalidate the
  // loop.
  for (const auto& screen : std::vector(screens))
    if (screen && !screen->IsWindow() && screen->IsShown() && screen->GetScreenId() != except)
      screen->Hide(animate);
}

// Questions

bool UIFrame::IsScreenOpened(ScreenId id) const {
  const Screen* screen = Find(id);
  return screen && (screen->IsWindow() ? windows->CurrentWindow() == screen : screen->IsVisible());
}

ScreenId UIFrame::GetCurrentWindowId() const {
  const WindowScreen* window = windows->CurrentWindow();
  return window ? window->GetScreenId() : openedPanel;
}

void UIFrame::SetCurrentlyOpenedPanel(ScreenId id) {
  // Stored before the signal goes out, so listeners already find the new panel; the same id again
  // sends nothing.
  if (std::exchange(openedPanel, id) != id) Engine::Dispatch<CurrentPanelChanged>(id);
}

void UIFrame::BlockUserInput(bool block) {
  if (inputBlocker) inputBlocker->SetActive(block);
}

void UIFrame::ShowPanelLayer(PanelPriority priority, bool show) {
  // Without a parent of its own the priority falls back to the frame, and switching that off would
  // hide all screens under it.
  if (Engine::Object* parent = ParentFor(priority); parent != &Self()) parent->SetActive(show);
}

}  // namespace UI
