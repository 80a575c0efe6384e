#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/ref.h"
#include "engine/data/named_enum.h"
#include "engine/graphics/sprite.h"

// The movements of a button at the side of the home panel: one at a time, the more important ones first.

namespace UI {

/// What an animation is to show. Whoever asked for it is answered exactly once: when it was shown, or when it never
/// will be.
struct IFloatingAnimData {
  virtual ~IFloatingAnimData() = default;
  Engine::Completion<> OnComplete;
};

/// Something earned flies into the button.
struct FloatingProgressAnimData : IFloatingAnimData {
  int ProgressAmount = 0;
  /// How many pictures fly for it.
  int ProgressParticleAmount = 1;
  /// It may have been multiplied.
  bool HasMultiplier = false;
  Engine::SpriteRef Picture = nullptr;
  /// A card with "x3" slides out afterwards; 0: none.
  int NewMultiplier = 0;
};

/// A part of a button that can draw attention to itself beside an animation.
class IContentAnimatable {
 public:
  virtual bool CanAnimate() const = 0;
  virtual void PlayAnimation() = 0;
  virtual void StopAnimation() = 0;

 protected:
  ~IContentAnimatable() = default;
};

NAMED_ENUM(AnimationTimelinePoint, Start = 0, Delay = 1, End = 2)

/// What moves along, and when.
struct AnimationTimelineData {
  Engine::Ref<IContentAnimatable> animation;
  AnimationTimelinePoint animationTimelinePoint = AnimationTimelinePoint::Start;
  float delay = 0;
  BOOST_DESCRIBE_CLASS(AnimationTimelineData, (), (animation, animationTimelinePoint, delay), (), ())
};

/// One movement of a button. A derived one calls `PlayAnimation` of its base first, and `SendComplete` at its end.
class AFloatingButtonCustomAnimation : public Engine::Component {
 public:
  using Data = std::shared_ptr<const IFloatingAnimData>;

  virtual void PlayAnimation(Data data, std::function<void()> onComplete);
  /// In the middle. Whoever waits for the data is answered, `onComplete` isn't called.
  virtual void Stop();

 protected:
  void SendComplete();
  const IFloatingAnimData* AnimData() const { return animData.get(); }
  void OnDisable() override { Stop(); }

 private:
  void PlayTimeline(AnimationTimelinePoint point);
  static Engine::Task<> PlayLater(Engine::Ref<IContentAnimatable> part, float seconds);

  std::vector<AnimationTimelineData> animationTimelines;
  Data animData;
  std::function<void()> completed;
  std::vector<Engine::Routine> delayed;
  BOOST_DESCRIBE_CLASS(AFloatingButtonCustomAnimation, (), (), (), (animationTimelines))
};

namespace FloatingAnimation {

NAMED_ENUM(AnimationPriority, Idle = 0, Progress = 50, Special = 100)

struct AnimationEntry {
  std::string Type;
  AnimationPriority Priority = AnimationPriority::Idle;
  Engine::Ref<AFloatingButtonCustomAnimation> Animation;
  BOOST_DESCRIBE_CLASS(AnimationEntry, (), (Type, Priority, Animation), (), ())
};

/// Knows what the button can play, by name.
class FloatingAnimationController : public Engine::Component {
 public:
  using Data = AFloatingButtonCustomAnimation::Data;

  Engine::Event<std::string> OnAnimStarted, OnAnimFinished;
  /// One has ended and none waits.
  Engine::Event<> OnQueueEmpty;

  /// Now, unless something is played that is as important.
  bool PlayInstant(std::string_view type, Data data = nullptr);
  /// In its turn.
  void PlayQueued(std::string_view type, Data data);
  /// Now, whatever is played.
  void PlayForced(std::string_view type, Data data);

  /// The next one isn't begun.
  void StopCurrent();
  void StopAll();
  /// Unless it is of this type.
  void StopAllWithType(std::string_view type);

  bool HasType(std::string_view type) const { return Find(type) != nullptr; }
  bool IsPlaying() const { return current != nullptr; }
  int QueueCount() const { return static_cast<int>(queue.size()); }

 protected:
  void OnDisable() override { StopAll(); }

 private:
  struct QueuedAnim {
    const AnimationEntry* entry;
    Data data;
  };
  const AnimationEntry* Find(std::string_view type) const;
  void Start(const AnimationEntry& entry, Data data);
  void OnCompleted(int play);

  std::vector<AnimationEntry> entries;
  const AnimationEntry* current = nullptr;
  std::vector<QueuedAnim> queue;
  /// Counts what was begun, so that an end that comes late means nothing.
  int plays = 0;
  BOOST_DESCRIBE_CLASS(FloatingAnimationController, (), (), (), (entries))
};

}  // namespace FloatingAnimation
}  // namespace UI
