/*
 * Dresses an image as the player's chosen avatar, on creation and after each profile save,
 * preferring the sprite of the whole person to the portrait.
 */
#include "ui/profile/player_figure.h"

#include <string>

#include "app/avatar_manager.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(PlayerFigure)

Engine::SpriteRef FigureOf(int avatarId) {
  constexpr std::string_view Portrait = "avatar_", Person = "char_";
  const Engine::SpriteRef portrait = Game::AvatarManager::GetAvatarConfig(avatarId).avatarSprite;
  if (!portrait) return portrait;
  // A portrait named "avatar_fox" leads to "char_fox"; if there is no such sprite, the portrait
  // itself is used.
  const std::string person = std::string(Person) + portrait->Name().substr(Portrait.size());
  return Engine::HasSprite(person) ? Engine::FindSprite(person) : portrait;
}

void PlayerFigure::OnCreate() {
  Listen<ProfileSaved>(&PlayerFigure::Dress);
  Dress();
}

void PlayerFigure::Dress() {
  // Without a sprite the image keeps what it shows.
  if (const Engine::SpriteRef figure = FigureOf(Game::ProfileSaveData::playerSpriteId))
    Self().Get<Engine::Image>()->SetSprite(figure);
}

}  // namespace UI
