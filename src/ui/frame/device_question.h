#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/task.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButtonWithText;

/// Stands where the device itself would ask the player something, above all that the game shows.
class DeviceQuestion : public Engine::Component {
 public:
  /// None before the game's scene is there.
  static DeviceQuestion* Instance() { return instance; }
  /// Translated already. The answer is true for the first of the two; there is none when the game ends meanwhile.
  void Ask(std::string_view question, std::string_view yes, std::string_view no,
           Engine::Completion<std::optional<bool>> answer);

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Answer(bool to);

  Engine::Ref<Engine::Object> dialog;
  Engine::Ref<Engine::Text> questionText;
  Engine::Ref<CustomButtonWithText> yesButton, noButton;
  Engine::Completion<std::optional<bool>> owed;
  static inline DeviceQuestion* instance = nullptr;
  BOOST_DESCRIBE_CLASS(DeviceQuestion, (), (), (), (dialog, questionText, yesButton, noButton))
};

}  // namespace UI
