#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/event.h"

namespace Engine {
class Toggle;
}

namespace UI {

/// A row of stars of which the player lights as many as something is worth.
class StarRatingWidget : public Engine::Component {
 public:
  /// More stars than before are about to be lit.
  Engine::Event<> OnRatingAnimStart;
  /// From 1 on.
  Engine::Event<int> OnRatingChanged;

  /// No rating.
  void Reset();

 protected:
  void OnCreate() override;

 private:
  void OnStarValueChanged(int index);
  void Light(int count);

  std::vector<Engine::Ref<Engine::Toggle>> stars;
  int currentIndex = -1;
  BOOST_DESCRIBE_CLASS(StarRatingWidget, (), (), (), (stars))
};

}  // namespace UI
