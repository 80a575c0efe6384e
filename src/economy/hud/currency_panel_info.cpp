#include "economy/hud/currency_panel_info.h"

#include "ui/frame/ui_signals.h"

namespace UI {

void CurrencyPanelRequest::Show(const UpdateCurrencyPanelInfo& info) {
  Reset();
  shown = true;
  Engine::Dispatch<UpdateCurrencyPanelVisibility>(info);
}

void CurrencyPanelRequest::Reset() {
  if (!std::exchange(shown, false)) return;
  Engine::Dispatch<ResetCurrencyPanelVisibility>();
}

}  // namespace UI
