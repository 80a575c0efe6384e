#pragma once

#include <memory>
#include <string>

#include "engine/core/signal.h"
#include "engine/core/task.h"

namespace UI {
struct AdventureOfferPopupProperties;
}

namespace Game {

struct AdventureOfferMissionData;
struct IAPProductMeta;

/// Screen and placement; answered with whether the pass was bought.
struct RequestAdventureOfferIAPBuyOperation : Engine::Signal<std::string, std::string, Engine::Completion<bool>> {};
/// The price of the size that is offered.
struct AdventureOfferIAPUpdated : Engine::Signal<std::string, IAPProductMeta> {};
struct AdventureOfferStepCollected : Engine::Signal<AdventureOfferMissionData> {};
struct RequestAdventureOfferPopup : Engine::Signal<std::shared_ptr<UI::AdventureOfferPopupProperties>> {};

}  // namespace Game
