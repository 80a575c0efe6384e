/*
 * Fills in the play and share buttons of a home panel, and registers a debug action that adds the
 * panel to the current home screen or takes it away.
 */
#include "menu/classic/home_panel_old.h"

#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/data/template.h"
#include "engine/shell/debug_options.h"
#include "ui/frame/platform_dialogs.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(HomePanelOld)

void HomePanelOld::OnCreate() {
  Listen(shareButton->Clicked, [] {
    const std::string words =
        Engine::Format("I've just scored {0} points in {1}! Can you beat me?", "100", "Dummy Game");
    Engine::Dispatch<ShareRequested>(nullptr, "", words);
  });
}

void HomePanelOld::OnEnable() {
  // Read on each enabling, so the label follows a level that has changed since.
  playButton->SetTerm("Menu/PlayLevel", {{"LVL", std::to_string(Game::GlobalSaveData::Level.Amount())}});
}

namespace {

const Engine::DebugAction toggle("Menu", "ToggleClassicHomePanel", [] {
  auto* frame = UIFrame::Instance();
  const Screen* home = frame ? frame->GetScreen(ScreenId::HomePanel) : nullptr;
  if (!home) return;
  // The panel itself is the toggle's only state: one found under the home screen is destroyed,
  // otherwise a new one is built there as a child.
  if (auto* shown = home->Self().GetInChildren<HomePanelOld>())
    shown->Self().Destroy();
  else
    Engine::Template::Load("classic/home_panel").Build(&home->Self());
});

}  // namespace
}  // namespace UI
