#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "engine/core/geometry.h"

namespace Engine {
class Text;
}

namespace UI {

/// The time left until a moment, in the text beside it; once it has passed, perhaps another text. Goes by the
/// device's clock and looks at it once a second.
class TimerText : public Engine::Component {
 public:
  /// After every new time that it shows.
  Engine::Event<> OnTick;
  Engine::Event<> OnComplete;

  /// Shows the new time, or completes, before this returns.
  void SetWaitUntil(Engine::DateTime to);
  Engine::DateTime WaitUntil() const { return waitUntil; }
  /// For a moment that doesn't say itself whether it is one of the UTC clock; else it is local.
  void SetIsUTCTimer(bool isUTC) { isUTCTimer = isUTC; }

  /// Below 0 when the moment has passed.
  Engine::TimeSpan RemainingWaitTime() const;
  float RemainingWaitTimeInSeconds() const { return static_cast<float>(RemainingWaitTime().TotalSeconds()); }
  bool IsTimeUp() const { return RemainingWaitTime().ticks <= 0; }

  void ApplyColor(Engine::Color color);

 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  Engine::Task<> Refresh();
  void CheckComplete(bool nowComplete);
  void SetCompleteText();
  void OnLanguageChanged();
  Engine::Text* Label() const;

  /// The completion text follows the language.
  bool useCompleteText = true;
  /// A term; without it the timer stands at zero, also when the device slept through its end.
  std::string timerCompleteText;

  Engine::DateTime waitUntil;
  bool completed = false, isUTCTimer = false;
  BOOST_DESCRIBE_CLASS(TimerText, (), (), (), (useCompleteText, timerCompleteText))
};

/// A timer under shorter names.
class TimerWidget : public Engine::Component {
 public:
  Engine::Event<> OnTimerEnd, OnTimerTick;

  void SetWaitUntil(Engine::DateTime to);
  void UseUTC();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<TimerText> timerText;
  BOOST_DESCRIBE_CLASS(TimerWidget, (), (), (), (timerText))
};

}  // namespace UI
