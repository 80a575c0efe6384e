#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
class LinearLayout;
}  // namespace Engine

namespace UI {

/// A row of a list in a level. It leaves the list by shrinking until its neighbours touch.
class StoryListItem : public Engine::Component {
 public:
  void Initialize(Engine::LinearLayout& inLayout);
  virtual void Show();
  /// `isFromSave`: where an animation leads to, at once.
  virtual void Hide(bool withAnimation, bool isFromSave = false);
  /// As the template has it.
  Engine::Vec2 RealSize() const { return realSize; }

 protected:
  void OnAttach() override;
  virtual void PlayScaleAnimation(bool isInstant);
  /// The size along the list that takes no room at all.
  float CollapsedSize() const;

  Engine::Ref<Engine::CanvasGroup> canvasGroup;
  Engine::Ref<Engine::LinearLayout> layoutGroup;
  Engine::Vec2 realSize;
  Engine::Sequence scaleSequence;
  BOOST_DESCRIBE_CLASS(StoryListItem, (), (canvasGroup), (), ())
};

/// Rows that wait to be shown again, oldest first.
template <class T>
class ListContentPool {
 public:
  /// Makes so many ahead, once.
  void Load(const Engine::Template& from, Engine::Object& parent, int count) {
    if (!idle.empty()) return;
    for (int i = 0; i < count; ++i) Release(Make(from, parent));
  }
  /// A new one when none waits.
  T& Get(const Engine::Template& from, Engine::Object& parent) {
    if (idle.empty()) return Make(from, parent);
    T& first = *idle.front();
    idle.erase(idle.begin());
    return first;
  }
  void Release(T& item) {
    item.Hide(false);
    idle.emplace_back(item);
  }

 private:
  static T& Make(const Engine::Template& from, Engine::Object& parent) { return *from.Build<T>(&parent, false); }

  std::vector<Engine::Ref<T>> idle;
};

}  // namespace UI
