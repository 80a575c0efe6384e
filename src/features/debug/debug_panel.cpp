/*
 * Builds the debug panel from the options that features have registered. DebugPanel lists the
 * categories once, then fills the lines anew for each category opened: a button for an option that
 * runs, a DebugValueRow for one that has a value. Rows change their option through Step or Write
 * and raise Changed, upon which the panel refreshes all rows, since one option may affect another.
 * Rows and buttons refer to the registered options directly, so these must stay in place while the
 * lines exist.
 */
#include "features/debug/debug_panel.h"

#include <cctype>

#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/canvas/text_field.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(DebugValueRow)
COMPONENT(DebugPanel)

using Engine::DebugOption;

std::string Spaced(std::string_view name) {
  const auto isUpper = [&](std::size_t i) { return std::isupper(static_cast<unsigned char>(name[i])) != 0; };
  std::string spaced;
  for (std::size_t i = 0; i < name.size(); ++i) {
    // Only the first capital of a run gets a space: "PlayOnRV" becomes "Play On RV". The cast
    // above is needed because isupper is undefined for negative characters.
    if (i > 0 && isUpper(i) && !isUpper(i - 1) && name[i - 1] != ' ') spaced += ' ';
    spaced += name[i];
  }
  return spaced;
}

// DebugValueRow

void DebugValueRow::OnCreate() {
  Listen(less10->Clicked, [this] { Step(-10); });
  Listen(less->Clicked, [this] { Step(-1); });
  Listen(more->Clicked, [this] { Step(1); });
  Listen(more10->Clicked, [this] { Step(10); });
  Listen(field->Submitted, &DebugValueRow::Write);
}

// Has to come before any Refresh, Step or Write, which all use option unchecked.
void DebugValueRow::Show(const DebugOption& value) {
  option = &value;
  Self().SetName(value.name);
  title->SetText(Spaced(value.name));
  editor->SetActive(value.write != nullptr);
  // Single steps suit a range as well as a list of choices; steps of ten are for ranges alone.
  for (const auto& button : {less, more}) button->Self().SetActive(value.range || !value.choices.empty());
  for (const auto& button : {less10, more10}) button->Self().SetActive(value.range.has_value());
  Refresh();
}

void DebugValueRow::Refresh() {
  const std::string now = option->read();
  if (!option->write)
    shown->SetText(now);
  else if (!field->HasFocus())
    field->SetValue(now);
}

void DebugValueRow::Step(int steps) {
  // Focus goes first, because Refresh would otherwise skip the field and leave the old number in
  // it.
  field->Unfocus();
  option->Step(steps);
  Changed();
}

void DebugValueRow::Write(const std::string& text) {
  // Unchanged text isn't written at all. After a refused one Changed is still raised, so that the
  // field can return to the real value.
  if (text != option->read() && !option->write(text))
    Engine::Log::Warning(option->name + " can't be \"" + text + "\"");
  Changed();
}

// DebugPanel

void DebugPanel::OnCreate() {
  Listen(backButton->Clicked, &DebugPanel::ShowCategories);
  for (const std::string& category : Engine::SROptions::Categories()) {
    auto* button = categoryButton.Build<CustomButtonWithText>(categories->Content());
    button->Self().SetName(category);
    button->SetText(category);
    Listen(button->Clicked, [this, category] { ShowCategory(category); });
  }
  ShowCategories();
}

void DebugPanel::ShowCategories() {
  title->SetText("Debug");
  backButton->Self().SetActive(false);
  lines->Self().SetActive(false);
  categories->Self().SetActive(true);
}

void DebugPanel::ShowCategory(const std::string& category) {
  title->SetText(category);
  backButton->Self().SetActive(true);
  categories->Self().SetActive(false);
  // The old lines are destroyed at once, from the back, before the new ones are added, so two
  // categories never mix.
  lines->Self().SetActive(true);
  while (!lines->Content()->Children().empty()) lines->Content()->Children().back()->DestroyNow();
  for (const DebugOption& option : Engine::SROptions::All()) {
    if (option.category != category) continue;
    option.run ? AddButton(option) : AddValue(option);
  }
  lines->SetNormalizedPosition({0, 1});
}

void DebugPanel::AddButton(const DebugOption& option) {
  auto* button = actionRow.Build<CustomButtonWithText>(lines->Content());
  button->Self().SetName(option.name);
  button->SetText(Spaced(option.name));
  // Refreshes after the run, as an action may change values shown in other rows.
  Listen(button->Clicked, [this, &option] {
    option.run();
    Refresh();
  });
}

void DebugPanel::AddValue(const DebugOption& option) {
  auto* row = valueRow.Build<DebugValueRow>(lines->Content());
  row->Show(option);
  Listen(row->Changed, &DebugPanel::Refresh);
}

void DebugPanel::Refresh() {
  for (auto* row : lines->Self().AllInChildren<DebugValueRow>()) row->Refresh();
}

}  // namespace UI
