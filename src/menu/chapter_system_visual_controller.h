#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// The chapter that the player is in, and how far; after the last level, what comes next.
class ChapterSystemVisualController : public Engine::Component {
 public:
  void SetUpChapterUI();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Object> label, chapter;
  Engine::Ref<Engine::Text> title, chapterProgressText, storyOverText;
  Engine::Ref<Engine::Image> bar;
  BOOST_DESCRIBE_CLASS(ChapterSystemVisualController, (), (), (),
                       (label, chapter, title, chapterProgressText, storyOverText, bar))
};

}  // namespace UI
