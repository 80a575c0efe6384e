/*
 * Declares the popup of a single series, which is told its series by id and looks up the rest.
 * OnCreate connects buttons and signals once, while On_UIOpen fills the page for the current
 * properties. The episode buttons follow the animations: on when the opening is done, off as soon
 * as hiding begins.
 */
#pragma once

#include <string>
#include <vector>

#include "economy/hud/currency_panel_info.h"
#include "engine/data/template.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class ScrollRect;
class Text;
}  // namespace Engine

namespace UI {

class CustomButtonWithText;
class EpisodeItem;
class FillBar;
class GiftBoxHud;

// An empty id, as the default constructor leaves it, is allowed until the popup is opened for a
// series.
struct SeriePopupProperties : WindowProperties {
  SeriePopupProperties() = default;
  explicit SeriePopupProperties(std::string serieId) : serieId(std::move(serieId)) {}
  std::string serieId;
};

/// One series: what it is, what it costs and brings, and its episodes.
class SeriePopup : public PopupBase<SeriePopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  // Enabling waits for the end of the animation, so that no tap hits an episode while the page
  // still unrolls.
  void On_UIOpenAnimationCompleted() override { SetEnableButtons(true); }
  void WhileHiding() override { SetEnableButtons(false); }
  // Gives up the currency panel that OnPropertiesSet asked for.
  void On_UIClose() override { currencyPanel.Reset(); }

 private:
  // Refers into the properties and follows them when they are replaced; copy it for anything that
  // has to last longer.
  const std::string& SerieId() const { return Properties().serieId; }
  void CreateEpisodes();
  void SetCard();
  void SetEnableButtons(bool to);
  /// Who has too few coins comes to the shop first.
  void PurchaseSerie();

  // The pattern from which CreateEpisodes builds the items inside episodeContainer.
  Engine::Template episodeItem;
  Engine::Ref<Engine::Object> episodeContainer, purchasedContainer, claimedMark;
  Engine::Ref<Engine::ScrollRect> scrollView;
  Engine::Ref<Engine::Image> serieCardStatusCardImage, serieCardHubImage, serieCardBoardImage, infoButtonImage;
  Engine::Ref<Engine::Text> serieNameStr, lockedInfoText;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<CustomButtonWithText> purchaseButton;
  Engine::Ref<FillBar> fillBar;
  Engine::Ref<GiftBoxHud> giftBoxHud;

  // Grows to the longest series shown so far and doesn't shrink, so its size is not the episode
  // count of the current series.
  std::vector<Engine::Ref<EpisodeItem>> episodes;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(SeriePopup, (PopupScreen), (), (),
                       (episodeItem, episodeContainer, purchasedContainer, claimedMark, scrollView,
                        serieCardStatusCardImage, serieCardHubImage, serieCardBoardImage, infoButtonImage,
                        serieNameStr, lockedInfoText, infoButton, purchaseButton, fillBar, giftBoxHud))
};

}  // namespace UI
