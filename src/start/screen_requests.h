#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "app/screen_id.h"

namespace UI {

enum class MenuProcessPriority;

/// Opens the screens that features ask for by their signals: at once, or when their turn on the menu has come. A
/// screen that takes more than the signal brings is opened by its own feature.
class ScreenRequests : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  template <class Signal>
  void Open(ScreenId id);
  template <class Signal>
  void Enqueue(ScreenId id, MenuProcessPriority priority);
  template <class Signal>
  void EnqueuePanel(int index, ScreenId id, MenuProcessPriority priority);

  void ListenToMenu();
  void ListenToEvents();
  void ListenToStore();
  void OnButtonClicked(CustomButtonType type);
  void OnTopAreaCurrencyClicked(Game::ConsumableItemType type, const std::string& button);
  BOOST_DESCRIBE_CLASS(ScreenRequests, (), (), (), ())
};

}  // namespace UI
