#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace UI {

/// Shows its mark while the player has a new portrait or frame that they haven't looked at.
class ProfileNewMark : public Engine::Component {
 protected:
  void OnStart() override;

 private:
  void Show();

  Engine::Ref<Engine::Object> mark;
  BOOST_DESCRIBE_CLASS(ProfileNewMark, (), (), (), (mark))
};

}  // namespace UI
