#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <optional>

#include "economy/rv_usage_data.h"
#include "engine/core/component.h"

namespace UI {

class TimerText;

/// The time until an offer can be had for an advertisement again. Shown only while there is one.
class RVCountDownWidget : public Engine::Component {
 public:
  using Usage = std::function<Game::RvUsageData()>;
  Engine::Event<> OnCountDownEnd;

  void SetRvData(Usage to) { usage = std::move(to); }
  /// Whether the player has to wait.
  bool TryShow();
  void Hide();

 protected:
  void OnCreate() override;

 private:
  std::optional<Engine::DateTime> WaitsUntil() const;

  Usage usage;
  Engine::Ref<TimerText> timerWidget;
  BOOST_DESCRIBE_CLASS(RVCountDownWidget, (), (), (), (timerWidget))
};

}  // namespace UI
