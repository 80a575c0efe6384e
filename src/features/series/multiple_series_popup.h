#pragma once

#include <string>
#include <vector>

#include "economy/hud/currency_panel_info.h"
#include "engine/data/template.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class ScrollRect;
}

namespace UI {

class MultiplierBoosterTimerWidget;
class SerieCard;

struct MultipleSeriesPopupProperties : WindowProperties {
  /// Whose episodes are shown at once; empty: nobody's.
  std::string serieId;
};

/// All series: the one that was played last comes first, completed ones come last.
class MultipleSeriesPopup : public PopupBase<MultipleSeriesPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override { currencyPanel.Reset(); }

 private:
  void CreateMissingCards();
  void SortCards();
  void UpdateCards();
  SerieCard* GetSerieCard(const std::string& serieId) const;

  Engine::Template serieCard;
  Engine::Ref<Engine::Object> cardsRoot, comingSoon, introductionText;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  Engine::Ref<MultiplierBoosterTimerWidget> multiplierBoosterWidget;

  std::vector<Engine::Ref<SerieCard>> cards;
  /// Since the popup was last open.
  std::string completedSerieId;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(MultipleSeriesPopup, (PopupScreen), (), (),
                       (serieCard, cardsRoot, comingSoon, introductionText, scrollRect, multiplierBoosterWidget))
};

}  // namespace UI
