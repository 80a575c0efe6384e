/*
 * Shows a description of the prepared booster and takes it away once the booster is disposed of.
 * The panel listens to the booster signals while it is enabled and passes them to the header,
 * which does the sliding. A running tutorial keeps the header closed, since it gives its own
 * instructions.
 */
#include "level/gameplay/booster_execution_panel.h"

#include <stdexcept>

#include "app/app_manager.h"
#include "app/item_sprites.h"
#include "app/localization_helper.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"

namespace UI {

COMPONENT(BoosterDescriptionHeader)
COMPONENT(BoosterExecutionPanel)

using Engine::Same;
using Game::BoosterType;

namespace {
constexpr float SlideSeconds = 0.5f;

/// The tutorial says itself what to do.
bool IsExplained() {
  // Without a manager nothing counts as explained, so the header opens.
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  return Game::BoosterSystemRemoteConfig::InGameBoostersTutorialActive && boosters && boosters->IsInTutorial();
}
}  // namespace

void BoosterDescriptionHeader::OnCreate() {
  // Closed means moved up by its own height: a header 120 high rests at y = 120 and opens to y =
  // 0.
  closeHeaderPosition = Self().Size().y;
  CloseHeader(true);
}

void BoosterDescriptionHeader::OpenHeader(BoosterType type, std::string_view term) {
  if (type != BoosterType::Hint && type != BoosterType::Eraser)
    throw std::invalid_argument("only boosters that wait for a target are described");
  icon->SetSprite(Game::ItemSprite(Game::ToConsumableItemType(type)));
  localize->SetTerm(term);
  // An opening may catch the header still closing; it then turns round from where it is.
  slide.Kill();
  slide = Engine::AnchorTo(Self(), {Same, 0}, SlideSeconds);
  slide.SetEase(Engine::Ease::InSine);
}

void BoosterDescriptionHeader::CloseHeader(bool instantClose) {
  slide.Kill();
  if (instantClose) return Self().SetAnchoredPosition({Self().AnchoredPosition().x, closeHeaderPosition});
  slide = Engine::AnchorTo(Self(), {Same, closeHeaderPosition}, SlideSeconds);
  slide.SetEase(Engine::Ease::InSine);
}

void BoosterExecutionPanel::OnEnable() {
  Listen<Game::OnBoosterPrepared>(&BoosterExecutionPanel::OnPrepared);
  Listen<Game::OnBoosterDisposed>(&BoosterExecutionPanel::OnDisposed);
}

void BoosterExecutionPanel::OnDisable() {
  StopListening();
  // No disposal will be heard from now on, so the header has to close here, without a slide.
  boosterDescriptionHeader->CloseHeader(true);
}

void BoosterExecutionPanel::OnPrepared(BoosterType type) {
  if (!IsExplained())
    boosterDescriptionHeader->OpenHeader(type, Game::LocalizationHelper::GetBoosterDescTerm(type));
}

void BoosterExecutionPanel::OnDisposed() { boosterDescriptionHeader->CloseHeader(IsExplained()); }

}  // namespace UI
