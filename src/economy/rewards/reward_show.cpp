#include "economy/rewards/reward_show.h"

#include <algorithm>

#include "economy/rewards/reward_item_widget.h"
#include "engine/data/template.h"
#include "engine/motion/delayed_call.h"

namespace UI {

using Engine::Vec2;

namespace {

/// A picture is so large, and keeps so far from the edges.
constexpr float Room = 110, AboveIt = 150;

}  // namespace

float ShowRewardsFrom(const Engine::Object& from, Engine::Object& layer,
                      const std::vector<Game::RewardData>& rewards, const RewardShowLook& look) {
  const Engine::Vec3 world = from.Position();
  const Vec2 start = layer.ToWorld().Inverse().Apply({world.x, world.y});
  const float half = look.gap * static_cast<float>(rewards.size() - 1) / 2;
  const float most = std::max(0.0f, layer.Size().x / 2 - half - Room);
  const Vec2 middle = look.place.value_or(Vec2{std::clamp(start.x, -most, most), start.y + AboveIt});
  const float whole = look.seconds + look.delay * static_cast<float>(rewards.size()) + look.rest;
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    const bool isWorn = rewards[i].rewardType == Game::RewardType::NonConsumable;
    auto* icon = Engine::Template::Load(isWorn ? "rewards/popup_icon_worn" : "rewards/popup_icon")
                     .Build<RewardItemWidget>(&layer);
    icon->SetData(rewards[i]);
    const auto number = static_cast<float>(i);
    icon->PlayAnimation(start, {middle.x - half + look.gap * number, middle.y}, look.scale, look.seconds,
                        look.delay * number);
    Engine::CallLater(whole, [icon] { icon->Self().Destroy(); }, {.unscaled = true, .owner = icon});
  }
  return whole;
}

}  // namespace UI
