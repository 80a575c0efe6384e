#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "ui/frame/menu_process_queue.h"

namespace UI {

/// What opens screens when the game asks for them by a signal. Each answer stands at namespace scope, beside the
/// screen or in its feature's `_requests.cpp`, and nobody else has to know about it:
///
///   const Opens<ShowProfilePopup> profile(ScreenId::ProfileCreatePopup);
///   const Opens<ShowRacePopup> race(ScreenId::RacePopup, MenuProcessPriority::Race);
///   const Answers<ShowSeriePopup> serie([](const std::string& id) { OpenScreen(ScreenId::SeriePopup, …); });
class ScreenRequests : public Engine::Component {
 public:
  /// Begins to listen, for as long as the game's scene stands.
  using Answer = std::function<void(Engine::Owner&)>;
  static void Add(Answer answer);

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(ScreenRequests, (), (), (), ())
};

/// At once. Says that it comes soon when there is no such screen yet: nobody taps in vain.
void OpenScreen(ScreenId id, std::shared_ptr<WindowProperties> properties = nullptr);

template <class Signal>
struct Answers {
  template <class F>
  explicit Answers(F answer) {
    ScreenRequests::Add([answer](Engine::Owner& owner) { owner.Listen<Signal>(answer); });
  }
};

/// With a priority it opens in its turn on the menu, else at once.
template <class Signal>
struct Opens : Answers<Signal> {
  explicit Opens(ScreenId id) : Answers<Signal>([id] { OpenScreen(id); }) {}
  Opens(ScreenId id, MenuProcessPriority priority)
      : Answers<Signal>([=] { EnqueuePopupToMenuProcessQueue(priority, id); }) {}
};

/// By a button that says what it is.
struct OpensByButton {
  OpensByButton(CustomButtonType type, ScreenId id);
};

/// When a popup that opens by itself has its turn on the menu. One without a turn opens at once.
struct MenuTurn {
  MenuTurn(ScreenId id, MenuProcessPriority priority);
  /// `None` without one.
  static MenuProcessPriority Of(ScreenId id);
};

}  // namespace UI
