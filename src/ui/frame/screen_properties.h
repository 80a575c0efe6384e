#pragma once

#include <boost/describe/class.hpp>

#include "app/game_types.h"
#include "engine/data/named_enum.h"

namespace UI {

/// `Enqueue`: waits while another window shows.
NAMED_ENUM(WindowPriority, ForceForeground = 0, Enqueue = 1)
/// The layer that a panel lies on.
NAMED_ENUM(PanelPriority, None = 0, Prioritary = 1, Tutorial = 2, Blocker = 3, MainMenuScroll = 4,
           AnimationLayer = 5)

/// What a screen is opened with. Each screen that needs more has its own class of them.
struct ScreenProperties {
  virtual ~ScreenProperties() = default;
  /// These values count in the place of those of the screen's template.
  bool suppressTemplateProperties = false;
};

struct WindowProperties : ScreenProperties {
  /// Gone while a window that is no popup lies over it.
  bool hideOnForegroundLost = true;
  WindowPriority windowQueuePriority = WindowPriority::ForceForeground;
  bool isPopup = false;
  bool isDarkenBackgroundActive = true;
  BOOST_DESCRIBE_CLASS(WindowProperties, (),
                       (hideOnForegroundLost, windowQueuePriority, isPopup, isDarkenBackgroundActive), (), ())
};

struct PanelProperties : ScreenProperties {
  PanelPriority priority = PanelPriority::None;
  BOOST_DESCRIBE_CLASS(PanelProperties, (), (priority), (), ())
};

}  // namespace UI
