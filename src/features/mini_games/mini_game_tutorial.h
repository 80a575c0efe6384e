#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
enum class ScreenId;

/// A few words about something, in a box that keeps inside the screen.
class MiniGameTutorialWidget : public Engine::Component {
 public:
  /// A term; the place and the size count in canvas units.
  void Show(std::string_view term, Engine::Vec2 place, Engine::Vec2 size);
  void MoveTo(Engine::Vec2 place);
  void Hide();

 private:
  void KeepOnScreen();

  Engine::Ref<Engine::Text> description;
  Engine::Tween hiding;
  BOOST_DESCRIBE_CLASS(MiniGameTutorialWidget, (), (), (), (description))
};

/// The veil over a mini-game while it is explained, the words, and the tap that goes on. What a `MiniGameScene`
/// lifts shines above it. Begins hidden.
class MiniGameTutorialView : public Engine::Component {
 public:
  /// The one of a game's screen, which has to be there.
  static MiniGameTutorialView& Of(ScreenId gameplayScreen);

  void Darken(bool on);
  bool IsDark() const;
  /// At a point of the view, in fractions of the screen.
  void Describe(std::string_view term, Engine::Vec2 viewPoint, Engine::Vec2 size);
  void HideDescription();
  /// The next tap anywhere tells `MiniGameTapForNextStep`.
  void WaitForTap();
  /// Everything goes at once.
  void HideAll();

 protected:
  void OnCreate() override;
  void OnRectChanged() override { descriptionWidget->MoveTo(PlaceOfWords()); }

 private:
  Engine::Vec2 PlaceOfWords() const;

  Engine::Ref<Engine::Image> darkenBG;
  Engine::Ref<MiniGameTutorialWidget> descriptionWidget;
  Engine::Ref<CustomButton> tutorialTapForNextStepButton;
  float darkenAlpha = 0;
  /// Where the words stand, from the middle of the lower edge, in heights of the screen: so far away is what they
  /// are about in any window.
  Engine::Vec2 described;
  Engine::Tween fading;
  BOOST_DESCRIBE_CLASS(MiniGameTutorialView, (), (), (),
                       (darkenBG, descriptionWidget, tutorialTapForNextStepButton))
};

/// An arrow out in the world that bobs towards something.
class MiniGameTutorialIndicator : public Engine::Component {
 public:
  void Show(Engine::Vec2 world, bool pointsDown);
  /// It shrinks away.
  void Hide();

 private:
  Engine::Tween bobbing;
  BOOST_DESCRIBE_CLASS(MiniGameTutorialIndicator, (), (), (), ())
};

}  // namespace UI
