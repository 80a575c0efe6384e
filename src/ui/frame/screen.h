#pragma once

#include <functional>
#include <memory>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "ui/frame/screen_properties.h"

namespace UI {

class Transition;

/// The base of every window, popup and panel: one component on the root of its template. Derive from
/// `AWindowController` or `APanelController`.
///
/// Opening: `OnPropertiesSet`, the object is switched on, `On_UIOpen`, and when the transition has ended
/// `On_UIOpenAnimationCompleted`. Without a transition the last two come in the other order. Closing:
/// `WhileHiding`, and at the end `On_UIClose`. A screen that was never opened exists already and hears signals.
///
/// A window is told of its opening again whenever the one above it goes. What may happen only once for each opening
/// asks `IsSeenAgain` first.
class Screen : public Engine::Component {
 public:
  /// False for properties of another class: nothing has happened then. `fromBeneath`: it was opened before, and
  /// what lay above it is gone.
  bool Show(std::shared_ptr<ScreenProperties> properties, bool fromBeneath = false);
  void Hide(bool animate = true);
  /// What still comes is there, what still goes is gone.
  void FinishTransitions();

  UI::ScreenId GetScreenId() const { return screenId; }
  void SetScreenId(UI::ScreenId to) { screenId = to; }
  /// From the end of its coming to the end of its going.
  bool IsVisible() const { return visible; }
  /// Coming, there, or going.
  bool IsShown() const { return Self().IsActive(); }
  virtual bool IsWindow() const = 0;
  virtual bool Accepts(const ScreenProperties& properties) const = 0;
  /// The player presses the phone's back key while this screen is in front.
  virtual void GoBack() {}

  Engine::Event<Engine::Ref<Screen>> InTransitionFinished, OutTransitionFinished, CloseRequest;

 protected:
  /// It was open all the time, beneath another window: what it gave, counted or let the player choose stands.
  bool IsSeenAgain() const { return seenAgain; }
  /// Fills the view.
  virtual void OnPropertiesSet() {}
  virtual void On_UIOpen() {}
  virtual void On_UIOpenAnimationCompleted() {}
  virtual void WhileHiding() {}
  virtual void On_UIClose() {}
  virtual void SetProperties(std::shared_ptr<ScreenProperties> to) = 0;
  /// Nobody waits any longer for it to come or go.
  void OnDestroy() override { OutTransitionFinished(Engine::Ref<Screen>(*this)); }

  Engine::Ref<Transition> animIn, animOut;

 private:
  /// For transitions, which may end after the screen.
  std::function<void()> Later(void (Screen::*finished)());
  void InFinished();
  void OutFinished();

  UI::ScreenId screenId{};
  bool visible = false, seenAgain = false;
  BOOST_DESCRIBE_CLASS(Screen, (), (), (animIn, animOut), ())
};

class WindowScreen : public Screen {
 public:
  bool IsWindow() const override { return true; }
  /// As the window is open now, or as its template has it.
  virtual const WindowProperties& Window() const = 0;
  /// Asks to be closed.
  virtual void UI_Close() { CloseRequest(Engine::Ref<Screen>(*this)); }

 protected:
  WindowProperties window;
  BOOST_DESCRIBE_CLASS(WindowScreen, (Screen), (), (window), ())
};

class PanelScreen : public Screen {
 public:
  bool IsWindow() const override { return false; }
  PanelPriority Priority() const { return panel.priority; }

 protected:
  PanelProperties panel;
  BOOST_DESCRIBE_CLASS(PanelScreen, (Screen), (), (panel), ())
};

/// A window that is opened with a `T`. Between an opening and the next it keeps that one.
template <class T = WindowProperties, class Base = WindowScreen>
class AWindowController : public Base {
 public:
  const WindowProperties& Window() const override { return properties ? *properties : this->window; }
  bool Accepts(const ScreenProperties& given) const override { return dynamic_cast<const T*>(&given) != nullptr; }

 protected:
  const T& Properties() const {
    static const T none{};
    return properties ? *properties : none;
  }
  T* MutableProperties() const { return properties.get(); }
  void SetProperties(std::shared_ptr<ScreenProperties> to) final {
    properties = std::dynamic_pointer_cast<T>(to);
    // The template knows best what kind of window it is.
    if (properties && !properties->suppressTemplateProperties)
      static_cast<WindowProperties&>(*properties) = this->window;
  }

 private:
  std::shared_ptr<T> properties;
};

template <class T = PanelProperties>
class APanelController : public PanelScreen {
 public:
  bool Accepts(const ScreenProperties& given) const override { return dynamic_cast<const T*>(&given) != nullptr; }

 protected:
  const T& Properties() const {
    static const T none{};
    return properties ? *properties : none;
  }
  void SetProperties(std::shared_ptr<ScreenProperties> to) final {
    properties = std::dynamic_pointer_cast<T>(to);
    if (properties && properties->suppressTemplateProperties) panel.priority = properties->priority;
  }

 private:
  std::shared_ptr<T> properties;
};

}  // namespace UI

// What they describe is worked out once, in screen.cpp, and not by everyone who derives from them.
namespace Engine {
class RecordType;
template <class T>
const RecordType& RecordOf();
extern template const RecordType& RecordOf<UI::Screen>();
extern template const RecordType& RecordOf<UI::WindowScreen>();
extern template const RecordType& RecordOf<UI::PanelScreen>();
}  // namespace Engine
