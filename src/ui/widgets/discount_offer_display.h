#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Engine {
class Text;
}

namespace UI {

/// Puts how much an offer saves, or how much there is of it, into the "{[0]}" of a translated text.
class DiscountOfferDisplay : public Engine::Component {
 public:
  void UpdateVisual(int value);

 private:
  Engine::Ref<Engine::Text> localizationParamsManager;
  BOOST_DESCRIBE_CLASS(DiscountOfferDisplay, (), (), (), (localizationParamsManager))
};

}  // namespace UI
