/*
 * Keeps one list of titled lines for testers. Adding a line or changing its text logs it and
 * raises `OnChanged`, while the same text again does nothing.
 */
#include "sdk/core/admin_panel.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/shell/debug_options.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {
auto& All() {
  // Never deleted, so the list can still be used while other statics are destroyed at exit.
  static auto* all = new std::vector<AdminPanel::Line>;
  return *all;
}

std::string TextOf(std::string_view title) {
  for (const AdminPanel::Line& line : All())
    if (line.title == title) return line.text;
  return {};
}
}  // namespace

void AdminPanel::AddAdminPanelItemWithLineItem(std::string_view title, std::string_view text, int position) {
  auto& lines = All();
  const auto old = std::find_if(lines.begin(), lines.end(), [&](const Line& line) { return line.title == title; });
  if (old != lines.end()) {
    if (old->text == text) return;
    old->text = text;
  } else {
    const bool inside = position >= 0 && position < static_cast<int>(lines.size());
    lines.insert(inside ? lines.begin() + position : lines.end(), {std::string(title), std::string(text)});
    // The callback owns a copy of the title, as the view may not outlive this call, and looks the
    // text up anew to show later changes.
    const Engine::DebugValue shown("0-Admin Panel", title, [name = std::string(title)] { return TextOf(name); });
  }
  SDKLog::Debug(Engine::Format("{0}: {1}", title, text), "AdminPanel");
  OnChanged();
}

const std::vector<AdminPanel::Line>& AdminPanel::Lines() { return All(); }

}  // namespace SDK
