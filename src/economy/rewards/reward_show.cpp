/*
 * Builds an icon for each reward on a layer and lets them fly one after another from a thing's
 * place into centred rows. The grid is worked out first from the layer's width, then each icon
 * gets its place, its delay and a timer that destroys it.
 */
#include "economy/rewards/reward_show.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "economy/rewards/reward_item_widget.h"
#include "engine/data/template.h"
#include "engine/motion/delayed_call.h"

namespace UI {

using Engine::Vec2;

namespace {

/// A picture is so large, and keeps so far from the edges.
constexpr float Room = 110, AboveIt = 150, RowHeight = 200;

}  // namespace

float ShowRewardsFrom(const Engine::Object& from, Engine::Object& layer,
                      const std::vector<Game::RewardData>& rewards, const RewardShowLook& look) {
  if (!rewards.empty()) Game::PlaySound(Game::AudioEnum::RewardInstantCollect);
  const Engine::Vec3 world = from.Position();
  const Vec2 start = layer.ToWorld().Inverse().Apply({world.x, world.y});
  // As many stand side by side as there is room for.
  const int count = static_cast<int>(rewards.size());
  // At least one column, however narrow the layer. With a width of 1080 and a gap of 180 it is 1 +
  // 860 / 180, so 5.
  const int columns = 1 + static_cast<int>(std::max(0.0f, layer.Size().x - 2 * Room) / look.gap);
  const int rows = (count + columns - 1) / columns;
  const float half = look.gap * static_cast<float>(std::min(count, columns) - 1) / 2;
  // How far the middle may move sideways: five icons reach 360 to each side, which leaves 540 -
  // 360 - 110 = 70.
  const float most = std::max(0.0f, layer.Size().x / 2 - half - Room);
  const Vec2 middle = look.place.value_or(Vec2{std::clamp(start.x, -most, most), start.y + AboveIt});
  // With the default look three rewards take 0.5 + 0.75 + 1 = 2.25 seconds, and all icons go at
  // that moment.
  const float whole = look.seconds + look.delay * static_cast<float>(count) + look.rest;
  for (int i = 0; i < count; ++i) {
    const Game::RewardData& reward = rewards[static_cast<std::size_t>(i)];
    const bool isWorn = reward.rewardType == Game::RewardType::NonConsumable;
    auto* icon = Engine::Template::Load(isWorn ? "rewards/popup_icon_worn" : "rewards/popup_icon")
                     .Build<RewardItemWidget>(&layer);
    icon->SetData(reward);
    // A row that isn't full is centred by itself: of seven in five columns, the last two stand at
    // -90 and 90.
    const int row = i / columns, beside = std::min(columns, count - row * columns) - 1;
    const Vec2 place{static_cast<float>(2 * (i % columns) - beside) / 2 * look.gap,
                     static_cast<float>(rows - 1 - 2 * row) / 2 * RowHeight};
    icon->PlayAnimation(start, middle + place, look.scale, look.seconds, look.delay * static_cast<float>(i));
    Engine::CallLater(whole, [icon] { icon->Self().Destroy(); }, {.unscaled = true, .owner = icon});
  }
  return whole;
}

}  // namespace UI
