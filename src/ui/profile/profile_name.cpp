/*
 * Cuts a player's name to a fixed budget of units and shows it in the plain or the golden style,
 * with a shine for gold.
 */
#include "ui/profile/profile_name.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/text/characters.h"

namespace UI {

COMPONENT(ProfileName)

std::string ProfileName::Shorten(std::string_view name) {
  constexpr std::size_t Most = 9;
  std::size_t units = 0;
  for (std::size_t at = 0; at < name.size();) {
    const std::size_t next = Engine::NextCharacter(name, at);
    units += Engine::CountUnits(name.substr(at, next - at));
    // A character that would cross the limit is left out whole: eight Latin letters and an emoji
    // of two units make ten, so just the letters stay.
    if (units > Most) return std::string(name.substr(0, at));
    at = next;
  }
  return std::string(name);
}

void ProfileName::UpdateName(std::string_view name, bool isGolden) {
  nameText->SetTags(false);
  nameText->SetText(Shorten(name));
  nameText->SetStyle(isGolden ? goldenStyle : defaultStyle);
  if (shineFx) shineFx->SetActive(isGolden);
}

}  // namespace UI
