/*
 * Gives the pass the look of its season. SeatPassTheme picks the theme by the saved season, and
 * both the name and the themed parts draw on it at the moment they are shown. A part dresses when
 * it is enabled and again when the season changes.
 */
#include "features/seat_pass/seat_pass_visuals.h"

#include "app/profile_save_data.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/data_asset.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

RECORD(SeatPassThemeData)
DATA_ASSET(SeatPassVisualSettings)
COMPONENT(SeatPassThemePart)

const SeatPassThemeData& SeatPassTheme() {
  // Static because a reference to it is returned. It serves when the asset is missing, or has
  // neither the current season nor Default.
  static const SeatPassThemeData plain;
  const auto* settings = Engine::FindAsset<SeatPassVisualSettings>("events/seat_pass_themes");
  if (!settings) return plain;
  const auto* theme = settings->seatPassThemeData.Find(Game::SeatPassSaveData::CurrentSeason);
  if (!theme) theme = settings->seatPassThemeData.Find(Game::SeatPassSeason::Default);
  return theme ? *theme : plain;
}

std::string SeatPassName() { return Engine::Localise(SeatPassTheme().themeLocName); }

void ShowPlayerInGold(ProfileFrame& frame, ProfileName& name) {
  frame.UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
  frame.UpdateFrame(Game::SeatPassManager::SeatPassFrameId);
  name.UpdateName(Game::ProfileSaveData::ShownName(), true);
}

void SeatPassThemePart::OnCreate() {
  Listen<Game::SeatPassSeasonChanged>([this] { Wear(); });
}

void SeatPassThemePart::Wear() {
  const SeatPassThemeData& theme = SeatPassTheme();
  auto* image = Self().Get<Engine::Image>();
  const auto* picture = theme.sprites.Find(sprite);
  // A name that the theme doesn't have leaves the picture, and below the colour, as it was.
  if (image && picture) image->SetSprite(*picture);
  const auto* tone = theme.colors.Find(color);
  if (!tone) return;
  // The image goes first: on an object that has both, the text keeps its colour.
  if (image)
    image->color = *tone;
  else if (auto* text = Self().Get<Engine::Text>())
    text->color = *tone;
}

}  // namespace UI
