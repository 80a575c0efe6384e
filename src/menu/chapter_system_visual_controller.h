#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// The chapter that the player is in, and how far.
class ChapterSystemVisualController : public Engine::Component {
 public:
  void SetUpChapterUI();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Object> label;
  Engine::Ref<Engine::Text> title, chapterProgressText;
  Engine::Ref<Engine::Image> bar;
  BOOST_DESCRIBE_CLASS(ChapterSystemVisualController, (), (), (), (label, title, chapterProgressText, bar))
};

}  // namespace UI
