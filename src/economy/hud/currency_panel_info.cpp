#include "economy/hud/currency_panel_info.h"

#include <algorithm>
#include <vector>

#include "ui/frame/ui_signals.h"

namespace UI {

namespace {

/// The last one is on top.
std::vector<const CurrencyPanelRequest*> standing;

}  // namespace

CurrencyPanelRequest::~CurrencyPanelRequest() { std::erase(standing, this); }

void CurrencyPanelRequest::Show(const UpdateCurrencyPanelInfo& info) {
  if (std::find(standing.begin(), standing.end(), this) == standing.end()) standing.push_back(this);
  // A screen asks anew when those above it go. They may still fade, and have nothing left to take back then.
  while (standing.back() != this) standing.back()->Reset();
  Engine::Dispatch<UpdateCurrencyPanelVisibility>(info);
}

void CurrencyPanelRequest::Reset() const {
  if (std::erase(standing, this)) Engine::Dispatch<ResetCurrencyPanelVisibility>();
}

}  // namespace UI
