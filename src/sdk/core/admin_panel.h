#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"

namespace SDK {

/// The lines that the SDK shows to testers.
class AdminPanel {
 public:
  struct Line {
    std::string title, text;
  };

  /// Adds a line, or gives the one of that title another text. `position` counts from the top; -1 is the end.
  static void AddAdminPanelItemWithLineItem(std::string_view title, std::string_view text, int position = -1);
  static const std::vector<Line>& Lines();

  static void ShowPanel() { OnShowRequested(); }
  static inline Engine::Event<> OnShowRequested;
  static inline Engine::Event<> OnChanged;
};

}  // namespace SDK
