#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Game {

/// Tells `ConnectionLost` once when the game needs a connection and has none, and answers who asks.
class ConnectionWatcher : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(ConnectionWatcher, (), (checkInterval), (), ())
  float checkInterval = 5;

 protected:
  void OnStart() override;

 private:
  Engine::Task<> Watch();
};

}  // namespace Game
