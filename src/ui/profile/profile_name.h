#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class Text;
}

namespace UI {

/// The name of a player, in gold for some. It is shown as the player wrote it, and cut where it is too long.
class ProfileName : public Engine::Component {
 public:
  void UpdateName(std::string_view name, bool isGolden);
  /// Of who has the golden pass of this season.
  static inline bool IsPlayersGolden = false;
  /// As many whole characters as fit into nine UTF-16 units.
  static std::string Shorten(std::string_view name);

 private:
  Engine::Ref<Engine::Text> nameText;
  Engine::Ref<Engine::Object> shineFx;
  std::string defaultStyle = "Ink", goldenStyle = "Golden";
  BOOST_DESCRIBE_CLASS(ProfileName, (), (), (), (nameText, shineFx, defaultStyle, goldenStyle))
};

}  // namespace UI
