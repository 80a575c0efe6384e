#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class TouchesFor;

/// An episode in the list of its series.
class EpisodeItem : public Engine::Component {
 public:
  /// The order counts from 0.
  void Show(const std::string& serieId, const std::string& episodeId, int order);
  void CheckUnlockStatus();
  /// It can be played, and wasn't won yet.
  bool IsNext() const;
  void PlayOpeningAnimation();
  /// Its buttons rest while the popup comes and goes.
  void SetEnabled(bool to);

 protected:
  void OnCreate() override;
  void OnDisable() override { opening.Kill(); }

 private:
  /// Through the popup before a level, where there is one.
  void Play(bool isReplay);
  void SayWhenItOpens() const;
  /// The number of the episode that it waits for.
  std::string OpensAfter() const;

  Engine::Ref<Engine::Object> textContainer;
  Engine::Ref<Engine::CanvasGroup> textGroup;
  Engine::Ref<Engine::Text> episodeName, episodeNumber, lockedInfoText;
  Engine::Ref<Engine::Object> lockedImage, checkMark;
  Engine::Ref<CustomButton> playButton, replayButton;
  Engine::Ref<TouchesFor> row;

  std::string serieId, episodeId;
  int orderInList = 0;
  Engine::Vec2 restPosition;
  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(EpisodeItem, (), (), (),
                       (textContainer, textGroup, episodeName, episodeNumber, lockedInfoText, lockedImage,
                        checkMark, playButton, replayButton, row))
};

}  // namespace UI
