#pragma once

#include <memory>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/signal.h"

namespace UI {
struct RewardPopupProperties;
}

namespace Game {

struct OnBrightDataChoiceChanged : Engine::Signal<bool, std::vector<RewardData>> {};
struct OnAlmediaStatusChanged : Engine::Signal<bool> {};
struct AlmediaLinkStateChanged : Engine::Signal<bool /* linked */, bool /* pending */> {};
struct AlmediaConsumableRewardEligible : Engine::Signal<> {};
struct AlmediaRewardsGiven : Engine::Signal<> {};
struct ShowAlmediaRewardPopup : Engine::Signal<std::shared_ptr<UI::RewardPopupProperties>> {};

}  // namespace Game
