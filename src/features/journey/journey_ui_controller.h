#pragma once

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

/// The journey in the menu: the place behind the panels, the feast for a new one, and the way to the list.
class JourneyUIController : public Engine::Component {
 public:
  /// The list of places, unless a new one wants to be seen first.
  void OnJourneyButtonClicked() {
    if (!click.IsRunning()) click = StartTask(HandleJourneyButtonClickAsync());
  }

 protected:
  void OnCreate() override;

 private:
  using Done = Engine::Completion<>;

  Engine::Task<> ShowPrimary();
  void OnItemUnlockedAndCached(const std::string& itemId);
  void PlayUnlock(const std::string& itemId, bool isAtStart, Done done);
  void ShowArrival(const std::string& itemId, Done done);
  void OnArrivalShown(Done done);
  Engine::Task<> HandleJourneyButtonClickAsync();

  Engine::Routine click;
  Engine::Tween finish;
  BOOST_DESCRIBE_CLASS(JourneyUIController, (), (), (), ())
};

}  // namespace UI
