/*
 * Names the events by which the seat pass tells the rest of the game what happened or asks for a
 * popup to be opened. A signal's own type is its topic and the template arguments are what a
 * listener receives, so the structs have no body. The two enums are only declared here, which
 * spares an includer their definitions.
 */
#pragma once

#include <string>

#include "engine/core/signal.h"

namespace Game {

enum class SeatPassSeason;
enum class SeatPassEventStatus;

struct ActivateSeatPassOfferPopup : Engine::Signal<std::string /* placement */, bool /* from a banner */> {};
struct RequestSeatPassOfferPopup : Engine::Signal<> {};
struct RequestSeatPassPopup : Engine::Signal<> {};
struct EmphasizeActivationButton : Engine::Signal<> {};
struct SeatPassPremiumStatusChanged : Engine::Signal<bool> {};
struct SeatPassInitialized : Engine::Signal<> {};
struct SeatPassEnded : Engine::Signal<> {};
struct SeatPassUnlocked : Engine::Signal<> {};
struct SeatPassStatusChanged : Engine::Signal<SeatPassEventStatus, SeatPassEventStatus> {};
struct SeatPassSeasonChanged : Engine::Signal<SeatPassSeason> {};
struct SeatPassTutorialCompleted : Engine::Signal<> {};
struct RequestSeatPassRewardPopup : Engine::Signal<> {};
struct SeatPassPurchaseSuccessOnMenu : Engine::Signal<> {};
struct SeatPassBonusBankCollected : Engine::Signal<> {};
struct SeatPassFreeRewardCollected : Engine::Signal<int /* stage */> {};
struct SeatPassPremiumRewardCollected : Engine::Signal<int /* stage */> {};
struct SeatPassEventRewardDataUpdated : Engine::Signal<> {};

}  // namespace Game
