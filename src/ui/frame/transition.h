#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <optional>
#include <string>

#include "app/audio_data.h"
#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
}

namespace UI {

/// How a screen comes or goes.
class Transition : public Engine::Component {
 public:
  /// Tells the end once, however it ends: a run that is stopped or replaced is over at once.
  void Animate(Engine::Object& screen, std::function<void()> finished);
  void Stop();
  bool IsPlaying() const { return pending != nullptr; }

 protected:
  void OnDestroy() override { Stop(); }
  virtual Engine::Tween Play(Engine::Object& screen) = 0;

 private:
  void Finish();
  Engine::Tween running;
  std::function<void()> pending;
};

/// A popup that springs up, or sinks away.
class PopupTransition : public Transition {
 protected:
  Engine::Tween Play(Engine::Object& screen) override;

 private:
  bool out = false;
  Game::AudioData sound;
  /// What grows; the whole screen without it.
  Engine::Ref<Engine::Object> body;
  BOOST_DESCRIBE_CLASS(PopupTransition, (), (), (), (out, sound, body))
};

class FadeTransition : public Transition {
 protected:
  Engine::Tween Play(Engine::Object& screen) override;

 private:
  float fadeDuration = 0.3f;
  bool fadeOut = false;
  BOOST_DESCRIBE_CLASS(FadeTransition, (), (), (), (fadeDuration, fadeOut))
};

/// Falls into its place from above, and on through it when it goes.
class FinishPopupAnimation : public Transition {
 protected:
  Engine::Tween Play(Engine::Object& screen) override;

 private:
  float duration = 0.5f;
  bool fadeOut = false;
  float upOffset = 1000, downOffset = -2000;

  /// Where the screen rests; known from its first movement on.
  std::optional<Engine::Vec3> rest;
  BOOST_DESCRIBE_CLASS(FinishPopupAnimation, (), (), (), (duration, fadeOut, upOffset, downOffset))
};

/// Plays a clip of the screen's own `ClipPlayer`, or plays it backwards.
class LegacyAnimationScreenTransition : public Transition {
 protected:
  Engine::Tween Play(Engine::Object& screen) override;

 private:
  std::string clip;
  bool playReverse = false;
  BOOST_DESCRIBE_CLASS(LegacyAnimationScreenTransition, (), (), (), (clip, playReverse))
};

}  // namespace UI
