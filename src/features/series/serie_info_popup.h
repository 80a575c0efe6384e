/*
 * Declares the popup and its properties, which carry nothing but the id of the series; the texts
 * and pictures are looked up from it later.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class ScrollRect;
class Text;
}  // namespace Engine

namespace UI {

struct InfoPopupWindowProperties : WindowProperties {
  InfoPopupWindowProperties() = default;
  explicit InfoPopupWindowProperties(std::string serieId) : serieId(std::move(serieId)) {}
  std::string serieId;
};

/// What a series is about.
class SerieInfoPopup : public PopupBase<InfoPopupWindowProperties> {
 protected:
  void OnPropertiesSet() override;
  void On_UIOpen() override;

 private:
  /// Each has its own frame around it.
  std::vector<Engine::Ref<Engine::Text>> tags;
  Engine::Ref<Engine::Text> description, title;
  Engine::Ref<Engine::Image> serieImage;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  // Boost.Describe knows only the members listed here, so a new reference that is to be found by
  // name has to be added as well.
  BOOST_DESCRIBE_CLASS(SerieInfoPopup, (PopupScreen), (), (), (tags, description, title, serieImage, scrollRect))
};

}  // namespace UI
