#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButton;

/// The home panel's way to the series.
class StoryButton : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override { Refresh(); }

 private:
  void Refresh();
  void OnStoryClicked();

  Engine::Ref<CustomButton> storyButton;
  Engine::Ref<Engine::Text> caption;
  /// There are coins for a series that the player doesn't know of; and: there is news.
  Engine::Ref<Engine::Object> storyNotificationMarker, newStoryNotificationBadge, lockedMark;
  BOOST_DESCRIBE_CLASS(StoryButton, (), (), (),
                       (storyButton, caption, storyNotificationMarker, newStoryNotificationBadge, lockedMark))
};

}  // namespace UI
