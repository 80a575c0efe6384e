/*
 * Declares the language popup and the button it builds once for each language on offer. A button
 * knows only its own name and look, and the popup decides which one is selected.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "ui/frame/popup_base.h"

namespace UI {

class CustomButtonWithText;

/// One language, written in itself.
class LanguageButton : public Engine::Component {
 public:
  void SetLanguage(const std::string& name);
  void UpdateButton(bool selected);
  const std::string& Language() const { return language; }

  // Carries the language's name, not its code. The popup finds the code by that name.
  Engine::Event<std::string> LanguageSelected;

 private:
  Engine::Ref<CustomButtonWithText> button;
  Engine::SpriteRef selectedSprite = nullptr, unselectedSprite = nullptr;
  std::string selectedStyle, unselectedStyle, language;
  BOOST_DESCRIBE_CLASS(LanguageButton, (), (), (),
                       (button, selectedSprite, unselectedSprite, selectedStyle, unselectedStyle))
};

class LanguagesPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  void InitLanguages();
  void OnLanguageButtonClicked(const std::string& name);
  void UpdateButtons(const std::string& selected);

  Engine::Template languageButton;
  Engine::Ref<Engine::Object> buttonsRoot;
  // In the order they were built, which may differ from the order on screen. Empty until the
  // remote config is there.
  std::vector<Engine::Ref<LanguageButton>> buttons;
  BOOST_DESCRIBE_CLASS(LanguagesPopup, (PopupScreen), (), (), (languageButton, buttonsRoot))
};

}  // namespace UI
