#pragma once

#include <boost/describe/class.hpp>
#include <functional>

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

}  // namespace UI
