/*
 * Declares the card that shows one series in the list. InitializeCard must come first, as it sets
 * the id by which the other methods find the config and progress. A celebration is only noted when
 * asked for, and is carried out by the next PlayOpeningAnimation.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/motion/tween.h"
#include "features/series/multiple_series_save_data.h"

namespace Engine {
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class CustomButtonWithText;
class FillBar;

/// A series in the list of all. A tap on it shows its episodes.
class SerieCard : public Engine::Component {
 public:
  void InitializeCard(std::string id);
  const std::string& SerieId() const { return serieId; }
  // Reads the saved status anew; call it after the progress has changed.
  void UpdateCardStatus();
  /// Flies in after those before it.
  void PlayOpeningAnimation(int order);
  /// With its next coming it is seen to be completed.
  void PopParticleWhenCompleteShowAnimation() { isCelebrationDue = true; }
  void OpenEpisodesPopup();

 protected:
  void OnCreate() override;
  // The flight's completion callback uses this card, so the flight is stopped with it.
  void OnDisable() override { opening.Kill(); }

 private:
  // Takes the status as an argument so that the card can show one that differs from the save.
  void Arrange(Game::UnlockableStatus status);
  void OnPlayOrBuy();

  Engine::Ref<Engine::Object> cardAnimationContainer;
  Engine::Ref<CustomButton> cardButtonToOpenPopup;
  Engine::Ref<Engine::Image> serieCardStatusCardImage, serieCardBoardImage;
  Engine::Ref<Engine::Text> serieNameStr, lockedInfoText, episodeCountText;
  Engine::Ref<Engine::Object> newSeriesNotificationMarker, lockedVeil, completedMark;
  Engine::Ref<CustomButtonWithText> purchaseButton, playButton;
  Engine::Ref<FillBar> fillBar;
  Engine::Ref<Engine::ParticleEmitter> completionParticle;

  std::string serieId;
  Engine::Vec2 animationInitialPosition;
  // Set from outside, cleared when a flight has ended.
  bool isCelebrationDue = false;
  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(SerieCard, (), (), (),
                       (cardAnimationContainer, cardButtonToOpenPopup, serieCardStatusCardImage,
                        serieCardBoardImage, serieNameStr, lockedInfoText, episodeCountText,
                        newSeriesNotificationMarker, lockedVeil, completedMark, purchaseButton, playButton, fillBar,
                        completionParticle))
};

}  // namespace UI
