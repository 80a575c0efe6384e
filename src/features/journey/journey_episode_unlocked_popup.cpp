/*
 * Presents a new place as a card: opening starts a routine that loads the picture, lands the card
 * and then brings up the button, and a tap expands the card and closes the popup. The routine
 * doesn't end by itself, since its local picture keeps the sprite loaded; closing stops it.
 */
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/journey/journey_card_expand_animation.h"
#include "features/journey/journey_manager.h"
#include "features/journey/journey_popups.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(JourneyEpisodeUnlockedPopup)

void JourneyEpisodeUnlockedPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(goButton->Clicked, &JourneyEpisodeUnlockedPopup::OnCloseClicked);
}

void JourneyEpisodeUnlockedPopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  goButton->Self().SetActive(false);
  cardExpandAnimation->Self().SetActive(false);
  landing = StartRoutine(Land());
}

Engine::Task<> JourneyEpisodeUnlockedPopup::Land() {
  const std::string itemId = Properties().unlockedItemId;
  auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
  Game::JourneyPicture picture;
  if (journey && journey->Available()) picture = co_await journey->Content().TryLoadItemSprite(itemId);
  if (!picture) co_return UI_Close();
  Game::PlaySound(Game::AudioEnum::JourneyUnlockPopup);
  episodeTitle->SetTerm(itemId == journey->LeagueItemId() ? "Journey/NewLeague" : "Journey/NewPlace");
  cardExpandAnimation->Self().SetActive(true);
  cardExpandAnimation->Initialize(picture.sprite.get(), "Journey/Episode/" + itemId);
  co_await cardExpandAnimation->PlayLanding();
  for (const auto& particle : landingParticles) particle->Play();
  Game::PlaySound(Game::AudioEnum::JourneyConfetti);
  goButton->Self().SetActive(true);
  // It is held until the menu shows it.
  co_await Engine::Until([] { return false; });
}

void JourneyEpisodeUnlockedPopup::OnCloseClicked() {
  // The active button is the guard: a tap before the landing is over does nothing, and a second
  // tap can't start the expansion again.
  if (!goButton->Self().IsActive()) return;
  goButton->Self().SetActive(false);
  cardExpandAnimation->PlayExpand().OnEnd([this] { UI_Close(); });
}

void JourneyEpisodeUnlockedPopup::On_UIClose() {
  // The callback comes before the stop, so it runs while the routine still holds the picture; the
  // other way round the sprite could be released too early.
  if (const auto done = Properties().onAnimationComplete) done();
  landing.Stop();
}

}  // namespace UI
