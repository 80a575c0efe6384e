#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "economy/hud/display_option.h"
#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/data/template.h"
#include "engine/motion/pool.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

class CollectedAmountNotifier;
class CollectibleHudItem;
struct CollectibleHudItemData;

/// A counter on the bar: shows an amount, counts to a new one, and lets icons fly to it that bring it. When it is
/// switched off all that is under way arrives at once, so whoever waits for an end gets it.
class CollectibleHudBase : public Engine::Component {
 public:
  /// How many icons, and how they fly.
  using Items = std::vector<std::pair<int, const CollectibleHudItemData*>>;

  /// With the name that the animation was started with; empty for a count.
  Engine::Event<std::string> OnAnimStart, OnAnimComplete;

  std::int64_t CurrentAmount() const;
  /// When all that is under way has arrived.
  std::int64_t FinalAmount() const;
  /// At once, but without what is under way.
  void SetFinalAmount(std::int64_t to);
  /// Counts to the new amount. Where nothing changes there is no end to be told either.
  void AddWithTextAnim(std::int64_t amount);
  /// The icons start around this place, in parts of the screen, and each brings its share.
  void AddWithItemAnim(const std::string& animId, std::int64_t amount, Engine::Vec2 viewPosition,
                       const Items& items);

 protected:
  void OnCreate() override;
  void OnDisable() override;

  /// The tag of the object below which the icons fly.
  virtual std::string_view ContainerTag() const = 0;
  virtual std::string CollectedText(std::int64_t amount) const { return "+" + std::to_string(amount); }
  virtual void OnItemCreated() {}
  virtual void OnItemReached() {}
  /// Where an icon starts.
  virtual Engine::Vec2 Scatter(Engine::Vec2 start) const { return start; }
  virtual float ItemDelay(int /*number*/) const { return 0; }
  /// Counts from what is shown to the target.
  virtual void SetAmountWithAnim(std::function<void()> onComplete);
  virtual void UpdateCurrentAmount(double amount);

  Engine::Ref<Engine::Text> totalAmountText;
  Engine::Ref<Engine::Object> itemReachAnimTarget;

 private:
  struct AnimationInfo {
    std::string id;
    double amountPerItem = 0;
    /// Those that have not reached the counter, and those that are still seen.
    int underWay = 0, remaining = 0;
    std::vector<Engine::Ref<CollectibleHudItem>> items;
  };
  using Animation = std::shared_ptr<AnimationInfo>;

  double AmountUnderWay() const;
  void CreateItem(const Animation& animation, int number, Engine::Vec2 from, const CollectibleHudItemData& data);
  void OnItemEnded(const Animation& animation, CollectibleHudItem& item);

  Engine::Template itemTemplate;
  Engine::Ref<CollectedAmountNotifier> collectedAmountNotifier;
  int maxPoolSize = 10;
  float increaseAmountTweenDuration = 0.5f;
  DisplayOption displayOption = DisplayOption::Comma;

  double currentAmount = 0, currentAmountTarget = 0;
  std::vector<Animation> animations;
  Engine::Tween increaseAmountTween;
  Engine::Ref<Engine::Object> poolContainer;
  std::unique_ptr<Engine::Pool<CollectibleHudItem>> pool;
  BOOST_DESCRIBE_CLASS(CollectibleHudBase, (), (), (totalAmountText, itemReachAnimTarget),
                       (itemTemplate, collectedAmountNotifier, maxPoolSize, increaseAmountTweenDuration,
                        displayOption))
};

}  // namespace UI

namespace Engine {
class RecordType;
template <class T>
const RecordType& RecordOf();
extern template const RecordType& RecordOf<UI::CollectibleHudBase>();
}  // namespace Engine
