#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/data/template.h"

namespace Engine {
struct DebugOption;
class ScrollRect;
class Text;
class TextField;
}  // namespace Engine

namespace UI {

class CustomButton;
class CustomButtonWithText;

/// "SetCurrentLevel" as "Set Current Level".
std::string Spaced(std::string_view name);

/// A value on the panel: its name, what it is, and arrows to change it.
class DebugValueRow : public Engine::Component {
 public:
  /// After each change by the player.
  Engine::Event<> Changed;

  void Show(const Engine::DebugOption& value);
  /// What it is by now.
  void Refresh();

 protected:
  void OnCreate() override;

 private:
  void Step(int steps);
  void Write(const std::string& text);

  const Engine::DebugOption* option = nullptr;
  Engine::Ref<Engine::Text> title, shown;
  Engine::Ref<Engine::Object> editor;
  Engine::Ref<Engine::TextField> field;
  Engine::Ref<CustomButton> less10, less, more, more10;
  BOOST_DESCRIBE_CLASS(DebugValueRow, (), (), (), (title, shown, editor, field, less10, less, more, more10))
};

/// All that the features declare for it (`DebugAction`, `DebugValue`): first the categories, then the lines of one.
class DebugPanel : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override { Refresh(); }

 private:
  void ShowCategories();
  void ShowCategory(const std::string& category);
  void AddButton(const Engine::DebugOption& option);
  void AddValue(const Engine::DebugOption& option);
  void Refresh();

  Engine::Ref<Engine::Text> title;
  Engine::Ref<CustomButton> backButton;
  Engine::Ref<Engine::ScrollRect> categories, lines;
  Engine::Template categoryButton, actionRow, valueRow;
  BOOST_DESCRIBE_CLASS(DebugPanel, (), (), (),
                       (title, backButton, categories, lines, categoryButton, actionRow, valueRow))
};

}  // namespace UI
