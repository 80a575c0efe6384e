#pragma once

#include <boost/describe/class.hpp>
#include <memory>

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "level/level_popup_properties.h"

namespace UI {

class CustomButtonWithText;
class APaidPlayButtons;

/// The buttons of the popup before a level, and what each of them starts.
class PreLevelPlayButtonsUIController : public Engine::Component {
 public:
  void SetPreLevelPopupProperties(const PreLevelPopupProperties& to) { properties = to; }
  /// Lays them out for what is to be played, and lets them be used again.
  void SetButtonVisibility(const std::string& replayTerm, const std::string& playTerm);
  void SetThemeVisual(Engine::SpriteRef sprite, const std::string& textStyle);
  /// A start ends in a level. When it doesn't, the player may choose anew.
  void LetStart(bool to);
  /// What they would start has gone by.
  Engine::Event<> OnOutdated;

 protected:
  void OnCreate() override;

 private:
  void OnPlayButtonClicked();
  void PlayCard(bool mayShowAd) const;

  Engine::Ref<CustomButtonWithText> playButton;
  Engine::Ref<APaidPlayButtons> paidButtons;
  PreLevelPopupProperties properties;
  BOOST_DESCRIBE_CLASS(PreLevelPlayButtonsUIController, (), (), (), (playButton, paidButtons))
};

}  // namespace UI
