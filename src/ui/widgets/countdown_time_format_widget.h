#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Engine {
class Text;
}

namespace SDK {
enum class RepeatType;
}

namespace UI {

/// The time left until something repeats, as 01:03:12:05:59. How often it does decides the largest number.
class CountdownTimeFormatWidget : public Engine::Component {
 public:
  Engine::Event<> OnCountdownFinished;

  /// `endTime` is local.
  void StartCountdown(Engine::DateTime endTime, SDK::RepeatType realTimeUnit);
  /// The text stays.
  void PauseCountdown() { isPaused = true; }

  static std::string BuildCountDownString(Engine::TimeSpan left, SDK::RepeatType realTimeUnit);

 private:
  void OnLateUpdate() override;

  Engine::Ref<Engine::Text> countdownText;
  Engine::DateTime endTime;
  SDK::RepeatType realTimeUnit{};
  bool isPaused = true;
  BOOST_DESCRIBE_CLASS(CountdownTimeFormatWidget, (), (), (), (countdownText))
};

}  // namespace UI
