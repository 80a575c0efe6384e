#pragma once

#include <memory>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/graphics/post_process_settings.h"

namespace Engine {

class Camera;
class Painter;

/// On a camera: changes what it sees before others draw on it. Its picture hides what lies below. Only what moved
/// is worked out anew, as with everything that is drawn.
class PostProcessing : public Component {
 public:
  PostProcessing();
  ~PostProcessing() override;

  PostProcessSettings settings;

  /// `part` in pixels of the painter's target, y down. Holds what it drew until the next time.
  void Draw(Painter& painter, const Camera& camera, const Rect& part);

 private:
  struct Work;
  std::unique_ptr<Work> work;
  BOOST_DESCRIBE_CLASS(PostProcessing, (), (settings), (), ())
};

}  // namespace Engine
