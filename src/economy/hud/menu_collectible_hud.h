#pragma once

#include "economy/hud/collectible_hud_base.h"

namespace Engine {
class ParticleEmitter;
}

namespace UI {

/// The counters of the bar on top.
class MenuCollectibleHudBase : public CollectibleHudBase {
 protected:
  void OnDisable() override;
  void OnItemReached() override;
  Engine::Vec2 Scatter(Engine::Vec2 start) const override;
  float ItemDelay(int number) const override;

 private:
  /// How far from the start the icons appear, in world units, and how long after each other.
  Engine::Vec2 spawnPosGaps{2, 2}, spawnTimeGaps{0.1f, 0.1f};
  Engine::Ref<Engine::ParticleEmitter> itemReachedParticle;
  Engine::Tween punch;
  BOOST_DESCRIBE_CLASS(MenuCollectibleHudBase, (CollectibleHudBase), (), (),
                       (spawnPosGaps, spawnTimeGaps, itemReachedParticle))
};

class MenuGoldCollectibleHud : public MenuCollectibleHudBase {
 protected:
  std::string_view ContainerTag() const override { return "GoldAnimContainer"; }
  void OnItemCreated() override;
  void OnItemReached() override;
  BOOST_DESCRIBE_CLASS(MenuGoldCollectibleHud, (MenuCollectibleHudBase), (), (), ())
};

class MenuSkipItCollectibleHud : public MenuCollectibleHudBase {
 protected:
  std::string_view ContainerTag() const override { return "SkipItAnimContainer"; }
  BOOST_DESCRIBE_CLASS(MenuSkipItCollectibleHud, (MenuCollectibleHudBase), (), (), ())
};

/// Lives: how many, how long until the next, or how long they are unlimited. Only unlimited ones fly here.
class MenuHealthCollectibleHud : public MenuCollectibleHudBase {
 public:
  void UpdateHud();
  /// Whether a tap offers more.
  void SetPlusSignstatus(bool enabled);

 protected:
  void OnCreate() override;
  void OnEnable() override;
  std::string_view ContainerTag() const override { return "HealthAnimContainer"; }
  /// The amount is minutes.
  std::string CollectedText(std::int64_t amount) const override;
  Engine::Vec2 Scatter(Engine::Vec2 start) const override;
  void SetAmountWithAnim(std::function<void()> onComplete) override;
  void UpdateCurrentAmount(double) override {}

 private:
  void OnTimerTick(float remaining, float unlimitedRemaining);
  void ShowTime(float seconds);
  /// Without what still waits in a popup.
  static float UnlimitedSeconds();

  Engine::Ref<Engine::Text> timerText, fullText, amountText;
  Engine::Ref<Engine::Object> infinitySign, plus;
  bool plusSignStatus = true, isInfiniteTimer = false;
  BOOST_DESCRIBE_CLASS(MenuHealthCollectibleHud, (MenuCollectibleHudBase), (), (),
                       (timerText, fullText, amountText, infinitySign, plus))
};

}  // namespace UI
