#include "features/seat_pass/seat_pass_visuals.h"

#include "app/profile_save_data.h"
#include "engine/canvas/image.h"
#include "engine/data/data_asset.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

RECORD(SeatPassThemeData)
DATA_ASSET(SeatPassVisualSettings)
COMPONENT(SeatPassThemePart)

const SeatPassThemeData& SeatPassTheme() {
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
  name.UpdateName(Game::ProfileSaveData::playerName, true);
}

void SeatPassThemePart::OnEnable() {
  auto* image = Self().Get<Engine::Image>();
  if (!image) return;
  if (const auto* found = SeatPassTheme().sprites.Find(sprite)) image->SetSprite(*found);
  if (const auto* found = SeatPassTheme().colors.Find(color)) image->color = *found;
}

}  // namespace UI
