/*
 * Shows a stage's reward on a panel and animates its award. The visual is borrowed from a pool and
 * kept in `reward` until `ReturnReward` gives it back. `AwardCurrentReward` flies it away while
 * the panel sinks, and `ShowNextReward` fills the panel anew and raises it. Both store their tween
 * in `running` and kill the previous one first, so two never move the same objects.
 */
#include "features/mini_games/mini_game_reward_presenter.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "economy/rewards/reward_item_container.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(MiniGameRewardPresenter)

using Engine::Ease;
using Engine::Vec3;

// The resting place has to be read before anything moves the panel. Later moves are reckoned from
// it and not from the current position, so broken-off animations don't add up.
void MiniGameRewardPresenter::OnCreate() { backgroundPlace = backgroundRoot->AnchoredPosition(); }

void MiniGameRewardPresenter::StartLevel(bool isCurrentEventCompleted) {
  Self().SetActive(true);
  const float down = isCurrentEventCompleted ? moveDownAmount : 0;
  backgroundRoot->SetAnchoredPosition(backgroundPlace - Engine::Vec2{0, down});
}

void MiniGameRewardPresenter::SetCurrentRewardImmediate(const std::vector<Game::RewardData>& rewards,
                                                        int stageNumber) {
  // The old visual goes back first, or it would be lost to the pool when `reward` is overwritten.
  ReturnReward();
  stageNumberText->SetText(std::to_string(stageNumber));
  stageNumberText->Self().SetActive(true);
  auto* pool = RewardContainerPoolManager::Instance();
  // A stage without rewards still shows its number, over an empty panel.
  if (rewards.empty() || !pool) return;
  reward = pool->GetRewardVisualItemFromPool(rewards[0], *staticRewardContainerRoot, true, true);
  if (!reward) return;
  reward->Self().SetLocalScale({rewardContainerScale, rewardContainerScale, 1});
  reward->SetAmountTextColor(rewardAmountTextColor);
}

Engine::Tween MiniGameRewardPresenter::FlyToMiddle(Engine::Object& thing) const {
  const auto* canvas = Engine::Canvas::Of(thing);
  const auto* camera = canvas ? canvas->TouchCamera() : nullptr;
  const Vec3 from = thing.Position();
  // Without a camera the target is the place where the thing already is, so it stays put.
  const Engine::Vec2 to = camera ? camera->WorldRect().Center() : Engine::Vec2(from);
  // A unit aside on half of the way makes it a curve.
  const Engine::Vec2 way = to - from;
  // The way turned by 90 degrees and cut to length 1. For a way of (4, 0) that is (0, 1), so the
  // middle point lies at `from` + (2, 1). A way of no length is left out, as it would divide by
  // zero.
  const Engine::Vec2 aside = way.Length() > 0 ? Engine::Vec2{-way.y, way.x} / way.Length() : Engine::Vec2{};
  const Engine::Vec2 half = Engine::Vec2(from) + way / 2 + aside;
  return Engine::MoveAlong(thing, {Vec3(half, from.z), Vec3(to, from.z)}, 0.5f).SetEase(Ease::InOutSine);
}

Engine::Tween MiniGameRewardPresenter::AwardCurrentReward() {
  running.Kill();
  if (!reward) return {};
  stageNumberText->Self().SetActive(false);
  Engine::Object& thing = reward->Self();
  // Leaves the panel before that sinks, so the flying reward isn't dragged down with it.
  thing.SetParent(rewardContainerRoot.Get(), true);
  rewardParticle->Self().SetParent(&thing);
  rewardParticle->Self().SetSiblingIndex(0);
  rewardParticle->Self().SetLocalPosition({});
  // Flight and growth take the first 0.5 seconds, then particles, sound and haptics go off
  // together. After a wait the reward shrinks from 1.3 to 1.65 seconds. The panel sinks alongside,
  // from 0.2 to 0.65, because `Insert` places it by time and not at the end.
  Engine::Sequence sequence;
  sequence.Append(FlyToMiddle(thing))
      .Join(Engine::ScaleTo(thing, rewardContainerFinalScale, 0.5f).SetEase(Ease::InQuad))
      .Call([this] {
        rewardParticle->Play();
        Game::PlaySound(Game::AudioEnum::CauldronRewardEarned);
        Game::HapticHelper::Play(Game::HapticType::Success);
      })
      .Wait(0.8f)
      .Append(Engine::ScaleTo(thing, 0, 0.35f).SetEase(Ease::InBack));
  sequence.Insert(0.2f, Engine::AnchorTo(*backgroundRoot, backgroundPlace - Engine::Vec2{0, moveDownAmount}, 0.45f)
                            .SetEase(Ease::InBack));
  sequence.SetOwner(*this).OnComplete([this] { ReturnReward(); });
  return running = sequence;
}

Engine::Tween MiniGameRewardPresenter::ShowNextReward(const std::vector<Game::RewardData>& rewards,
                                                      int stageNumber) {
  running.Kill();
  SetCurrentRewardImmediate(rewards, stageNumber);
  // Starts from wherever the panel is now, usually down after an award, and ends at its resting
  // place.
  running = Engine::AnchorTo(*backgroundRoot, backgroundPlace, 0.55f).SetEase(Ease::InQuad);
  return running;
}

void MiniGameRewardPresenter::PutParticleBack() {
  if (rewardParticle) rewardParticle->Self().SetParent(&Self());
}

void MiniGameRewardPresenter::ReturnReward() {
  // The emitter may still hang on the reward, and would go into the pool with it if it weren't
  // taken off first.
  PutParticleBack();
  if (reward)
    if (auto* pool = RewardContainerPoolManager::Instance()) pool->ReturnRewardVisualItemToPool(*reward);
  reward = nullptr;
}

void MiniGameRewardPresenter::Halt() {
  // The tween goes first, since it would otherwise go on moving a visual that is already back in
  // the pool.
  running.Kill();
  ReturnReward();
}

}  // namespace UI
