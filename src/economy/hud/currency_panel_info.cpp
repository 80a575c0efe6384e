#include "economy/hud/currency_panel_info.h"

#include <algorithm>
#include <vector>

#include "ui/frame/ui_signals.h"

namespace UI {

namespace {

/// The last one is on top. None in the place of a request that was taken back while another one lay above it: the
/// bar hears of it once that one goes, too.
std::vector<const CurrencyPanelRequest*> standing;

bool DropTakenBack() {
  if (standing.empty() || standing.back()) return false;
  standing.pop_back();
  return true;
}

}  // namespace

CurrencyPanelRequest::~CurrencyPanelRequest() {
  std::replace(standing.begin(), standing.end(), this, static_cast<CurrencyPanelRequest*>(nullptr));
  while (DropTakenBack()) continue;
}

void CurrencyPanelRequest::Show(const UpdateCurrencyPanelInfo& info) {
  if (std::find(standing.begin(), standing.end(), this) == standing.end()) standing.push_back(this);
  // A screen asks anew when those above it go. They may still fade, and have nothing left to take back then.
  while (standing.back() != this) standing.back()->Reset();
  Engine::Dispatch<UpdateCurrencyPanelVisibility>(info);
}

void CurrencyPanelRequest::Reset() const {
  const auto own = std::find(standing.begin(), standing.end(), this);
  if (own == standing.end()) return;
  *own = nullptr;
  while (DropTakenBack()) Engine::Dispatch<ResetCurrencyPanelVisibility>();
}

}  // namespace UI
