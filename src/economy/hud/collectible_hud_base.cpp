/*
 * Shows an amount that climbs while icons fly into it. It tracks the number on display, the target
 * that number is moving to, and the shares still carried by flying icons. The final amount is
 * target plus shares, so an arriving icon only moves its share from one to the other. Each batch
 * of icons is shared by their callbacks and reports its end once, after its last icon or when the
 * component is disabled.
 */
#include "economy/hud/collectible_hud_base.h"

#include <algorithm>
#include <cmath>

#include "economy/hud/collected_amount_notifier.h"
#include "economy/hud/collectible_hud_item.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/core/world.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"

namespace UI {

using Engine::Vec2;

namespace {

/// Half to even.
std::int64_t ToWhole(double amount) {
  // Just below the largest 64-bit integer, about 9.22e18, because llrint has no defined result for
  // a value that doesn't fit.
  constexpr double most = 9.2e18;
  return std::llrint(std::clamp(amount, -most, most));
}

}  // namespace

void CollectibleHudBase::OnCreate() {
  // Sets the same amount again so that its text is written anew for the new language.
  Listen<Engine::LocalizationUpdated>([this] { UpdateCurrentAmount(currentAmount); });
  Engine::Object* container = Engine::World::Current().FindByTag(ContainerTag());
  if (!container) container = &Self();
  poolContainer = Engine::Object::Make("PoolContainer", container);
  poolContainer->SetAnchors({0, 0}, {1, 1});
  poolContainer->SetSizeDelta({0, 0});
  pool = std::make_unique<Engine::Pool<CollectibleHudItem>>(
      Engine::Pool<CollectibleHudItem>::Handlers{
          .create = [this]() -> CollectibleHudItem& {
            return *itemTemplate.Build<CollectibleHudItem>(poolContainer.Get(), false);
          },
          .get = [](CollectibleHudItem& item) { item.Self().SetActive(true); },
          .release = [](CollectibleHudItem& item) { item.Self().SetActive(false); },
          .destroy = [](CollectibleHudItem& item) { item.Self().Destroy(); }},
      static_cast<std::size_t>(std::max(0, maxPoolSize)));
  if (collectedAmountNotifier) {
    collectedAmountNotifier->Self().SetParent(container);
    collectedAmountNotifier->Self().SetLocalPosition({});
  }
}

void CollectibleHudBase::OnDisable() {
  increaseAmountTween.Kill();
  // Has to be read before the list is emptied. With a target of 120 and three icons still carrying
  // 10 each, the amount jumps to 150 and nothing is lost.
  currentAmountTarget += AmountUnderWay();
  // Emptied before any callback runs, so that FinalAmount doesn't count the shares twice and a
  // late OnItemEnded can't report the batch again.
  const auto ended = std::exchange(animations, {});
  UpdateCurrentAmount(currentAmountTarget);
  for (const Animation& animation : ended) {
    for (const auto& item : animation->items)
      if (item) pool->Release(*item);
    OnAnimComplete(animation->id);
  }
}

// Amounts

std::int64_t CollectibleHudBase::CurrentAmount() const { return ToWhole(currentAmount); }
std::int64_t CollectibleHudBase::FinalAmount() const { return ToWhole(currentAmountTarget + AmountUnderWay()); }

double CollectibleHudBase::AmountUnderWay() const {
  double amount = 0;
  for (const Animation& animation : animations) amount += animation->amountPerItem * animation->underWay;
  return amount;
}

void CollectibleHudBase::SetFinalAmount(std::int64_t to) {
  increaseAmountTween.Kill();
  // Icons in flight will still add their shares. Setting 200 with 30 under way shows 170 now and
  // reaches 200 as they land.
  currentAmountTarget = static_cast<double>(to) - AmountUnderWay();
  UpdateCurrentAmount(currentAmountTarget);
}

void CollectibleHudBase::AddWithTextAnim(std::int64_t amount) {
  currentAmountTarget += static_cast<double>(amount);
  SetAmountWithAnim([this] { OnAnimComplete(std::string()); });
}

void CollectibleHudBase::SetAmountWithAnim(std::function<void()> onComplete) {
  if (currentAmount == currentAmountTarget) return;
  increaseAmountTween.Kill();
  // Starts from the number on display, so a climb that is interrupted goes on from there without a
  // jump.
  increaseAmountTween = Engine::Animate(*this, currentAmount, currentAmountTarget, increaseAmountTweenDuration,
                                        [this](double amount) { UpdateCurrentAmount(amount); });
  if (onComplete) increaseAmountTween.OnComplete(std::move(onComplete));
}

void CollectibleHudBase::UpdateCurrentAmount(double amount) {
  // Keeps the exact value, fractions and negatives included; only the text is rounded and held at
  // 0 or above.
  currentAmount = amount;
  if (totalAmountText)
    totalAmountText->SetText(ToDifferentDisplayOption(std::max<std::int64_t>(CurrentAmount(), 0), displayOption));
}

// Icons

void CollectibleHudBase::AddWithItemAnim(const std::string& animId, std::int64_t amount, Vec2 viewPosition,
                                         const Items& items) {
  OnAnimStart(animId);
  const Vec2 start = Engine::ScreenCanvas::Get().ViewToWorld(viewPosition);
  const auto animation = std::make_shared<AnimationInfo>();
  animation->id = animId;
  // Counted in full before the first icon is made, so an icon that ends early can't finish the
  // batch while others are still to come. Negative counts add nothing.
  for (const auto& [count, data] : items) animation->remaining += std::max(count, 0);
  animation->underWay = animation->remaining;
  // A fraction is kept on purpose: 10 spread over 3 icons is 3.33 each, and whole shares would
  // lose 1.
  animation->amountPerItem = static_cast<double>(amount) / std::max(animation->remaining, 1);
  animations.push_back(animation);
  // Runs on across the kinds of items, so the delays follow one sequence for the whole batch.
  int number = 0;
  for (const auto& [count, data] : items)
    for (int i = 0; i < count; ++i) CreateItem(animation, ++number, start, *data);
  if (collectedAmountNotifier) collectedAmountNotifier->Notify(CollectedText(amount), start, start + Vec2{0, 1});
}

void CollectibleHudBase::CreateItem(const Animation& animation, int number, Vec2 from,
                                    const CollectibleHudItemData& data) {
  OnItemCreated();
  CollectibleHudItem& item = pool->Get();
  // Lets OnDisable return icons that are still flying to the pool.
  animation->items.emplace_back(item);
  const Engine::Vec3 target = itemReachAnimTarget->Position();
  item.Play(
      data, Scatter(from), {target.x, target.y}, ItemDelay(number),
      [this, animation] {
        // Taken from the flying shares and added to the target in the same step, which leaves
        // FinalAmount unchanged.
        --animation->underWay;
        currentAmountTarget += animation->amountPerItem;
        SetAmountWithAnim(nullptr);
        OnItemReached();
      },
      [this, animation, &item] { OnItemEnded(animation, item); });
}

void CollectibleHudBase::OnItemEnded(const Animation& animation, CollectibleHudItem& item) {
  // Off the list before it goes back to the pool, which may hand it to another batch at once.
  std::erase(animation->items, &item);
  pool->Release(item);
  // Nothing is erased when OnDisable has already taken the batch; it reports the end itself.
  if (--animation->remaining > 0 || std::erase(animations, animation) == 0) return;
  OnAnimComplete(animation->id);
}

}  // namespace UI

namespace Engine {
// An explicit instantiation, so the record of this base is generated here.
template const RecordType& RecordOf<UI::CollectibleHudBase>();
}  // namespace Engine
