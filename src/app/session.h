#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Game {

/// Counts sessions and the time that is played, and remembers when and how the game was left.
class Session : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(Session, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  void OnUpdate() override;
  void CountSession();
  static void NoteLeaving();

  float untold = 0;  // of a second of play
};

}  // namespace Game
