#pragma once

#include "engine/core/event.h"

namespace Engine {

/// One type for each thing that the game announces:
///   struct LevelPrepared : Signal<GameBaseType, Ref<LevelBase>, bool> {};
/// Heard with `Listen<LevelPrepared>(&Window::OnLevelPrepared)`, sent with `Dispatch<LevelPrepared>(…)`.
/// One that tells more than three things names them, and tells itself:
///   struct DragFinished : Signal<DragFinished> { Ref<LevelCharacter> character; Ref<LevelSeat> seat; … };
/// Heard by `OnDragFinished(const DragFinished& drag)`, sent with
/// `Dispatch<DragFinished>({.character = …, .seat = …})`.
template <class... Args>
struct Signal {
  using Told = Event<Args...>;
};

/// What the device tells. The game's scene may come and go; who hears this is never forgotten.
template <class... Args>
struct DeviceSignal : Signal<Args...> {
  static constexpr bool IsLasting = true;
};

/// All signals: one list of listeners for each type.
class SignalHub {
 public:
  template <class S>
  static typename S::Told& Of() {
    constexpr bool isLasting = requires { S::IsLasting; };
    static auto* told = Keep(new typename S::Told(NameOf<S>()), isLasting);
    return *told;
  }
  /// Every signal but the device's forgets its listeners; for the reload of the game scene.
  static void ForgetAll();

 private:
  template <class S>
  static constexpr std::string_view NameOf() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("S = ") + 4);
    return text.substr(0, text.find_first_of(";]"));
  }
  template <class T>
  static T* Keep(T* list, bool isLasting) {
    if (!isLasting) Register(*list);
    return list;
  }
  static void Register(ListenerList& list);
};

/// Tells every listener, at once and in order.
template <class S, class... Args>
void Dispatch(Args&&... args) {
  SignalHub::Of<S>()(std::forward<Args>(args)...);
}
template <class S>
void Dispatch(const S& signal) {
  SignalHub::Of<S>()(signal);
}

}  // namespace Engine
