#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"

namespace UI {

/// Parts a bar where one stage ends and the next begins.
class ClueHuntProgressBarMarksController : public Engine::Component {
 public:
  void PopulateMarks(int count);

 private:
  Engine::Template mark;
  std::vector<Engine::Ref<Engine::Object>> marks;
  BOOST_DESCRIBE_CLASS(ClueHuntProgressBarMarksController, (), (), (), (mark))
};

}  // namespace UI
