#include "ui/profile/player_figure.h"

#include <string>

#include "app/avatar_manager.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(PlayerFigure)

void PlayerFigure::OnCreate() {
  Listen<ProfileSaved>(&PlayerFigure::Dress);
  Dress();
}

void PlayerFigure::Dress() {
  constexpr std::string_view Portrait = "avatar_", Person = "char_";
  const Engine::SpriteRef portrait =
      Game::AvatarManager::GetAvatarConfig(Game::ProfileSaveData::playerSpriteId).avatarSprite;
  if (!portrait) return;
  const std::string person = std::string(Person) + portrait->Name().substr(Portrait.size());
  Self().Get<Engine::Image>()->SetSprite(Engine::HasSprite(person) ? Engine::FindSprite(person) : portrait);
}

}  // namespace UI
