#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "ui/widgets/fill_bar.h"

namespace Engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// What a finale may move.
struct UnlockBarAnimationContext {
  Engine::Ref<Engine::Object> AnimatedIcon, FillBarRect;
};

/// Something that the player comes nearer to with every level.
class IUnlockProgressBarSource {
 public:
  virtual ~IUnlockProgressBarSource() = default;
  virtual int Priority() const = 0;
  virtual bool IsActive() const = 0;

  /// The bar has so many steps, and goes from one to the other.
  virtual int TotalSteps() const = 0;
  virtual int FromStep() const = 0;
  virtual int ToStep() const = 0;
  virtual FillBar::ProgressDisplayMode DisplayMode() const = 0;
  virtual Engine::SpriteRef Icon() const = 0;
  /// Seen only beside this source; none is allowed.
  virtual Engine::Object* SpecialContainer() const { return nullptr; }
  /// Empty: no title.
  virtual std::string TitleTermKey() const = 0;
  virtual std::vector<std::pair<std::string, std::string>> TitleParams() const { return {}; }

  virtual void OnSelected() {}
  virtual void OnIconAppeared() {}
  /// The last step is made, and a feast follows: until it has ended, nothing else is offered.
  virtual bool IsJustUnlocked() const { return false; }
  Engine::Event<> OnJustUnlockedFinished;
  /// The bar is filled: whatever follows, and then the completion.
  virtual void PlayCompletionSequence(const UnlockBarAnimationContext& context,
                                      std::function<void()> completion) = 0;
};

/// Shows the next thing to unlock, the most important one of the sources below it, and fills by a step.
class UnlockProgressBar : public Engine::Component {
 public:
  /// Known ones are ignored.
  void RegisterSource(IUnlockProgressBarSource* source);
  IUnlockProgressBarSource* SelectActiveSource() const;
  /// False, and complete at once, when there is nothing to show.
  bool TryShow(std::function<void()> onAllComplete = nullptr);
  void Hide();
  /// Takes no room either.
  void Collapse();
  bool IsVisible() const { return visible; }

 protected:
  void OnCreate() override;
  void OnDisable() override { iconAppear.Kill(); }

 private:
  void SetVisible(bool to);
  void ResetForShow();
  void PopulateUI();
  void StartIconAppear();
  void StartFillAnim();
  void OnFillReached();
  void OnCompletionFinished();

  Engine::Ref<FillBar> fillBar;
  Engine::Ref<Engine::Object> fillBarRect, animatedIconRect;
  Engine::Ref<Engine::Image> animatedIconImage;
  Engine::Ref<Engine::Text> title;
  Engine::Ref<Engine::CanvasGroup> visibilityGroup;
  /// Before the bar begins to fill.
  float fillDuration = 0.2f;

  std::vector<IUnlockProgressBarSource*> sources;
  IUnlockProgressBarSource* active = nullptr;
  std::function<void()> completed;
  Engine::Vec3 iconPlace;
  Engine::Tween iconAppear, fadeOut;
  bool visible = false;
  BOOST_DESCRIBE_CLASS(UnlockProgressBar, (), (), (),
                       (fillBar, fillBarRect, animatedIconRect, animatedIconImage, title, visibilityGroup,
                        fillDuration))
};

}  // namespace UI
