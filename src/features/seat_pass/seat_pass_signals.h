#pragma once

#include <string>

#include "engine/core/signal.h"

namespace Game {

struct ActivateSeatPassOfferPopup : Engine::Signal<std::string /* placement */, bool /* from a banner */> {};
struct RequestSeatPassOfferPopup : Engine::Signal<> {};
struct RequestSeatPassPopup : Engine::Signal<> {};
struct EmphasizeActivationButton : Engine::Signal<> {};

}  // namespace Game
