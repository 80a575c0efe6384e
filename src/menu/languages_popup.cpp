/*
 * Lets the player choose the language from a list of buttons. The codes come from the remote
 * config and are matched with the languages the engine knows, so the buttons are built only once
 * that config has been fetched. Each button reports its language's name, and the popup turns the
 * name back into a code, switches the language, reports a real change to analytics and marks the
 * chosen button. At opening, the current language is moved to the top.
 */
#include "menu/languages_popup.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/localization_system.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(LanguageButton)
COMPONENT(LanguagesPopup)

namespace {

const OpensByButton button(CustomButtonType::Languages, ScreenId::LanguagesPopup);

}  // namespace

namespace {

/// The codes that may be offered, the device's own in the second place.
std::vector<std::string> OfferedCodes() {
  std::vector<std::string> codes;
  std::string_view rest = Game::RemoteConfig::AllowedLanguageCodes;
  while (true) {
    // Without a further comma, find gives npos and substr takes all that is left, so the last code
    // is added before the loop ends. An empty setting gives one empty code.
    const std::size_t comma = rest.find(',');
    codes.emplace_back(rest.substr(0, comma));
    if (comma == std::string_view::npos) break;
    rest.remove_prefix(comma + 1);
  }
  const std::string device = Engine::SupportedLanguage();
  const auto own = std::find(codes.begin(), codes.end(), device);
  // Moves the device's language to second place and shifts those between by one: en,de,fr,es on a
  // French device becomes en,fr,de,es. Nothing moves if the code is absent, already first, or
  // English.
  if (own > codes.begin() && own != codes.end() && device != "en") std::rotate(codes.begin() + 1, own, own + 1);
  return codes;
}

}  // namespace

void LanguageButton::SetLanguage(const std::string& name) {
  language = name;
  button->SetText(name);
  // The handler reads the stored name when clicked. InitLanguages calls this once for each button
  // it builds, so each has one such listener.
  Listen(button->Clicked, [this] { LanguageSelected(language); });
  UpdateButton(false);
}

void LanguageButton::UpdateButton(bool selected) {
  button->Self().Get<Engine::Image>()->SetSprite(selected ? selectedSprite : unselectedSprite);
  button->Label()->SetStyle(selected ? selectedStyle : unselectedStyle);
}

void LanguagesPopup::OnCreate() {
  PopupBase::OnCreate();
  if (Game::AppManager::IsRemoteConfigFetched())
    InitLanguages();
  else
    Listen<RemoteConfigFetched>(&LanguagesPopup::InitLanguages);
}

void LanguagesPopup::InitLanguages() {
  // Buttons that already exist are kept, so another RemoteConfigFetched doesn't build the list
  // twice.
  if (!buttons.empty()) return;
  for (const std::string& code : OfferedCodes())
    for (const Engine::LanguageInfo& known : Engine::Languages()) {
      // The outer loop sets the order, that of the offered codes. A code the engine doesn't know
      // matches nothing and gets no button.
      if (known.code != code) continue;
      auto* made = languageButton.Build<LanguageButton>(buttonsRoot.Get());
      made->Self().SetName("Language " + known.code);
      made->SetLanguage(known.name);
      Listen(made->LanguageSelected, &LanguagesPopup::OnLanguageButtonClicked);
      buttons.emplace_back(made);
    }
}

void LanguagesPopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  buttonsRoot->SetAnchoredPosition({buttonsRoot->AnchoredPosition().x, 0});
  const std::string current = Engine::Language().name;
  UpdateButtons(current);
  // First puts the buttons back in the order they were built, then lifts the current one to the
  // top. Without the first pass, a language lifted at an earlier opening would stay out of its
  // place. Built as en, fr, de with de current, they show de, en, fr.
  for (int place = 0; const auto& button : buttons) button->Self().SetSiblingIndex(place++);
  for (const auto& button : buttons)
    if (button->Language() == current) button->Self().SetSiblingIndex(0);
}

void LanguagesPopup::UpdateButtons(const std::string& selected) {
  for (const auto& button : buttons) button->UpdateButton(button->Language() == selected);
}

void LanguagesPopup::OnLanguageButtonClicked(const std::string& name) {
  const std::string before = Engine::Language().code;
  // Runs over a copy of the list, so the loop doesn't depend on the engine's list staying
  // unchanged while SetLanguage runs.
  for (const Engine::LanguageInfo& known : std::vector(Engine::Languages()))
    if (known.name == name) Game::LocalizationSystem::SetLanguage(known.code);
  // Choosing the language already in use sends no event. The code was read before the switch for
  // this comparison.
  if (Engine::Language().code != before)
    Game::TallybirdEventHelper::SendLocalizationEvent(
        Engine::Language().code,
        Game::AppManager::CurrentAppState() == AppState::Menu ? "home_settings_popup" : "ingame_settings_popup");
  UpdateButtons(name);
}

}  // namespace UI
