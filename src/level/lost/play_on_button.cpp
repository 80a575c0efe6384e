/*
 * Shows the continue button with its price and fills the reward area, where one is set, but keeps
 * that area hidden until ShowRewards(true).
 */
#include "level/lost/play_on_button.h"

#include "app/screen_id.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(PlayOnButton)

void PlayOnButton::Show(const Game::PlayOnOfferDisplayData& offer) {
  Self().SetActive(true);
  Label()->SetNumber(offer.Cost);
  if (rewardArea) rewardArea->UpdateWithOffer(offer);
  ShowRewards(false);
}

void PlayOnButton::Hide() { Self().SetActive(false); }

void PlayOnButton::ShowRewards(bool to) {
  if (rewardArea) rewardArea->Self().SetActive(to);
}

}  // namespace UI
