/*
 * Builds a tower of steps, stands up to thirteen faces on them and animates faces jumping up,
 * falling off and the tower scrolling along. Build has to come first: it fills stages and
 * profileFrames, which the other methods index. Arrange then sets the faces on one step, and Move
 * plays a round from there: jumps first, then falls, then the scroll to the next step. Fallen
 * faces stay hidden and new people stay unseen until Arrange runs again. The tweens that SlideDown
 * and Move wait for are kept in running, so that disabling the tower can kill them.
 */
#include "features/win_streak/win_streak_tower.h"

#include <algorithm>
#include <set>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/localization_helper.h"
#include "app/profile_save_data.h"
#include "engine/canvas/image.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "ui/profile/profile_frame.h"

namespace UI {

COMPONENT(WinStreakEventUIStage)
COMPONENT(WinStreakTower)

using Engine::Ease;
using Engine::Vec2;
using Engine::Vec3;
using Save = Game::WinStreakEventSaveData;
using Game::AudioEnum;

namespace {

/// As many as a step can show.
constexpr int MostClimbers = 13;

void Feel(AudioEnum sound) {
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
  Game::PlaySound(sound);
}

// Width and height are factors on top of the even scale: a face of scale 0.8 squashed by 1.125 and
// 0.875 becomes 0.9 wide and 0.7 high.
Vec3 Stretched(float scale, float width, float height) { return {scale * width, scale * height, 1}; }

}  // namespace

// A step

void WinStreakEventUIStage::Initialize(int number, bool isReached, int prize, bool isTop) {
  constexpr float MiddleScale = 0.75f;
  // Step 0 is the ground: its visuals are hidden, but the stage stays, since climbers still take
  // their places from it.
  stageUIObj->SetActive(number > 0);
  seat->SetActive(number > 0 && prize == 0);
  chest->SetActive(prize > 0);
  chest->SetLocalScale(Stretched(isTop ? 1 : MiddleScale, 1, 1));
  stepNumberText->SetText(std::to_string(number));
  rewardText->SetNumber(prize);
  fillImage->fillAmount = isReached ? 1 : 0;
}

// Starts from the present fill, so a step that is already full shows no change.
void WinStreakEventUIStage::Fill() { Engine::Animate(*fillImage, fillImage->fillAmount, 1, 0.5f); }

void WinStreakEventUIStage::Bounce(float depth) {
  // A bounce may still be running from another climber. It is killed and the platform put back at
  // rest, or two sequences would pull at the same position.
  Engine::KillTweens(*platformRect);
  platformRect->SetAnchoredPosition({0, 0});
  Engine::Sequence bounce;
  bounce.Append(AnchorTo(*platformRect, {0, -depth}, 0.125f).SetEase(Ease::OutSine));
  bounce.Append(AnchorTo(*platformRect, {0, depth * 0.3f}, 0.125f).SetEase(Ease::InOutSine));
  bounce.Append(AnchorTo(*platformRect, {0, 0}, 0.06f).SetEase(Ease::OutBack));
}

Vec2 WinStreakEventUIStage::Place(int climber) const {
  if (playerPlacements.empty()) return {};
  // Climbers beyond the list share places: with 5 placements, climber 7 stands on placement 2.
  // Right-to-left languages mirror x only.
  const Vec2 place = playerPlacements[static_cast<std::size_t>(climber) % playerPlacements.size()];
  return {Game::LocalizationHelper::IsRTL() ? -place.x : place.x, place.y};
}

// The tower

namespace {

/// What is shared on that step.
int PrizeOn(int step, int top) {
  using Config = Game::WinStreakEventRemoteConfigs;
  using Manager = Game::WinStreakEventManager;
  // The top is checked first, so it keeps its own prize even when the middle stage is set to the
  // same step.
  if (step == top) return Manager::OfPhase(Config::WinStreakEventRewardCoinsPerPhase);
  // Without the test for step > 0, a middle stage of 0 would put a prize on the ground.
  const bool isMiddle = step > 0 && step == Manager::OfPhase(Config::MidStagePerPhase);
  return isMiddle ? Manager::OfPhase(Config::WinStreakEventMidRewardCoinsPerPhase) : 0;
}

}  // namespace

void WinStreakTower::Build(int stepCount, int reached) {
  // Index 0 is the ground, so 7 steps need 8 stages. A second Build keeps what fits and only adds
  // or removes the difference.
  while (static_cast<int>(stages.size()) > stepCount + 1) {
    stages.back()->Self().DestroyNow();
    stages.pop_back();
  }
  while (static_cast<int>(stages.size()) < stepCount + 1) {
    auto* stage = stepTemplate.Build<WinStreakEventUIStage>(&Self());
    // The size before the new stage is added is its index, so with the default height step 3
    // stands at 642.
    stage->Self().SetAnchoredPosition({0, stageUnitHeight * static_cast<float>(stages.size())});
    stages.emplace_back(*stage);
  }
  if (!climbers) {
    climbers = Engine::Object::Make("Climbers", &Self());
    climbers->SetAnchors({0.5f, 0}, {0.5f, 0});
    climbers->SetSize({0, 0});
    for (int i = 0; i < MostClimbers; ++i)
      profileFrames.emplace_back(*climberTemplate.Build<ProfileFrame>(climbers.Get()));
  }
  // Steps added by a later Build are newer children of the same parent and would cover the faces.
  climbers->MoveToFront();
  // Kept stages are set up again too, because a former top may now be a middle step.
  for (int i = 0; i <= stepCount; ++i)
    stages[static_cast<std::size_t>(i)]->Initialize(i, i <= reached, PrizeOn(i, stepCount), i == stepCount);
  // OffsetOf reads this height to find how far the tower may scroll. With 7 steps of 214 it is 8 *
  // 214 + 30 = 1742.
  Self().SetSizeDelta({0, stageUnitHeight * static_cast<float>(stepCount + 1) + 30});
}

void WinStreakTower::ShowFace(int climber) {
  ProfileFrame& frame = *profileFrames[static_cast<std::size_t>(climber)];
  const auto& others = Save::otherPlayerInfos;
  if (climber == 0) {
    frame.UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
    frame.UpdateFrame(Game::ProfileSaveData::playerFrameId);
  } else if (climber < static_cast<int>(others.size())) {
    frame.UpdateAvatar(others[static_cast<std::size_t>(climber)].ProfileFrameAvatarIndex);
    frame.UpdateFrame(others[static_cast<std::size_t>(climber)].ProfileFrameFrameIndex);
  }
}

float WinStreakTower::ScaleOf(int climber) const { return climber == 0 ? faceScale * playerScale : faceScale; }

Vec2 WinStreakTower::PlaceOn(int step, int climber) const {
  const int last = static_cast<int>(stages.size()) - 1;
  // A jump from the top step lands on the top step again. There must be at least one stage, or the
  // range of the clamp is empty.
  const int on = std::clamp(step, 0, last);
  return stages[static_cast<std::size_t>(on)]->Place(climber) + Vec2{0, stageUnitHeight * static_cast<float>(on)};
}

// Undoes what Jump and Fall leave behind: hidden faces, turned faces and changed scales and
// positions. Faces from count on are hidden but placed all the same.
void WinStreakTower::Arrange(int step, int count) {
  for (int i = 0; i < MostClimbers; ++i) {
    Engine::Object& face = profileFrames[static_cast<std::size_t>(i)]->Self();
    face.SetActive(i < count);
    face.SetRotation(0);
    face.SetLocalScale(Stretched(ScaleOf(i), 1, 1));
    face.SetAnchoredPosition(PlaceOn(step, i));
    ShowFace(i);
  }
  SortFaces();
}

// Who stands further back is covered; the player never is.
void WinStreakTower::SortFaces() {
  std::vector<Engine::Object*> order;
  for (const auto& frame : profileFrames) order.push_back(&frame->Self());
  // The player at index 0 is left out of the sort. Higher faces come first and are therefore
  // covered by the lower ones moved to the front after them; equal heights keep their index order.
  std::stable_sort(order.begin() + 1, order.end(), [](const Engine::Object* a, const Engine::Object* b) {
    return a->AnchoredPosition().y > b->AnchoredPosition().y;
  });
  for (std::size_t i = 1; i < order.size(); ++i) order[i]->MoveToFront();
  order[0]->MoveToFront();
}

float WinStreakTower::OffsetOf(int step) const {
  const float most = Self().Size().y - scrollRect->Viewport().Size().y;
  // Leaves one step below the given one in view. With a height of 1742 and a viewport of 1000,
  // step 3 gives -428, while step 7 would need -1284 and stops at -742. The inner max keeps the
  // range valid when the tower is shorter than the viewport.
  return -std::clamp(stageUnitHeight * static_cast<float>(step - 1), 0.0f, std::max(0.0f, most));
}

void WinStreakTower::ShowStep(int step) { Self().SetAnchoredPosition({0, OffsetOf(step)}); }

void WinStreakTower::SetScrollable(bool to) {
  scrollRect->StopMovement();
  scrollRect->vertical = to;
}

Engine::Task<> WinStreakTower::SlideDown() {
  const int top = static_cast<int>(stages.size()) - 1;
  ShowStep(top);
  co_await Engine::Seconds(0.3);
  // The time grows with the height: 7 steps take 1.54 seconds.
  running.push_back(AnchorTo(Self(), {0, 0}, 0.22f * static_cast<float>(top)).SetEase(Ease::InOutSine));
  co_await running.back();
}

// Indices below passing jump and the next falling ones fall; index 0 counts in passing even when
// the player falls. With passing 5, falling 3 and a falling player, 1 to 4 jump, 0 falls after
// 0.75 seconds and 5 to 7 after 0.83, 0.91 and 0.99.
Engine::Task<> WinStreakTower::Move(int step, int passing, int falling, bool playerClimbs) {
  // Finished tweens stay in running until the tower is disabled, so this round has to remember
  // where its own begin.
  const std::size_t first = running.size();
  for (int i = playerClimbs ? 0 : 1; i < passing; ++i)
    running.push_back(Jump(i, step, 0.05f * static_cast<float>(i)));
  for (std::size_t i = first; i < running.size(); ++i) {
    // A copy, because OnDisable may clear running during the wait and a reference into it would
    // dangle.
    const Engine::Tween jump = running[i];
    co_await jump;
  }
  SortFaces();
  for (int i = playerClimbs ? 0 : 1; i < passing; ++i)
    profileFrames[static_cast<std::size_t>(i)]->PlayParticle(true);
  const std::size_t firstFall = running.size();
  float delay = 0.75f;
  if (!playerClimbs) running.push_back(Fall(0, step, delay));
  for (int i = passing; i < std::min(passing + falling, MostClimbers); ++i)
    running.push_back(Fall(i, step, delay += 0.08f));
  for (std::size_t i = firstFall; i < running.size(); ++i) {
    const Engine::Tween fall = running[i];
    co_await fall;
  }
  // Other people take the places of those who fell.
  std::set<int> known{Game::ProfileSaveData::playerSpriteId};
  for (const auto& face : Save::otherPlayerInfos) known.insert(face.ProfileFrameAvatarIndex);
  // The player's entry and those who climbed are kept; everybody from passing on is replaced,
  // about 40 in 100 of them by a Rare profile. Only the data changes here, as the frames read it
  // in Arrange.
  for (int i = std::max(1, passing); i < MostClimbers && i < static_cast<int>(Save::otherPlayerInfos.size()); ++i)
    Save::otherPlayerInfos[static_cast<std::size_t>(i)] = Game::WinStreakEventManager::RandomFace(
        Engine::Random::Shared().Range(0, 100) < 40 ? Game::BotProfileType::Rare : Game::BotProfileType::Normal,
        known);
  // The tower scrolls on only for a climbing player who has a step above: with 8 stages, a move
  // from step 7 ends here.
  if (!playerClimbs || step + 1 >= static_cast<int>(stages.size())) co_return;
  stages[static_cast<std::size_t>(step + 1)]->Fill();
  running.push_back(AnchorTo(Self(), {0, OffsetOf(step + 1)}, 0.6f).SetEase(Ease::OutSine).SetDelay(0.3f));
  co_await running.back();
}

// Squash, rise past the target by a fifth of a step, settle, then wobble: 0.85 seconds after the
// delay.
Engine::Tween WinStreakTower::Jump(int climber, int from, float delay) {
  Engine::Object& face = profileFrames[static_cast<std::size_t>(climber)]->Self();
  const float scale = ScaleOf(climber);
  const Vec2 to = PlaceOn(from + 1, climber);
  const auto stage = [this, from](int up) {
    // Limited to the last stage, as PlaceOn is, so a jump from the top bounces the top twice.
    return stages[std::min(static_cast<std::size_t>(from + up), stages.size() - 1)];
  };
  Engine::Sequence jump;
  jump.SetOwner(*this);
  jump.Wait(delay).Append(ScaleTo(face, Stretched(scale, 1.125f, 0.875f), 0.15f));
  jump.Call([stage, climber] {
    Feel(AudioEnum::WinStreakCharacterJump);
    // Each bounce restarts the platform, so only the first two climbers cause one. Climber 1 still
    // does when the player falls instead.
    if (climber < 2) stage(0)->Bounce(3);
  });
  jump.Append(ScaleTo(face, Stretched(scale, 0.875f, 1.125f), 0.25f).SetEase(Ease::OutSine));
  jump.Join(AnchorTo(face, to + Vec2{0, stageUnitHeight * 0.2f}, 0.25f).SetEase(Ease::OutSine));
  jump.Append(ScaleTo(face, Stretched(scale, 1, 1), 0.15f)).Join(AnchorTo(face, to, 0.15f).SetEase(Ease::Linear));
  jump.Call([stage, climber] {
    Feel(AudioEnum::WinStreakCharacterLand);
    if (climber < 2) stage(1)->Bounce(5);
  });
  jump.Append(ScaleTo(face, Stretched(scale, 1.125f, 0.875f), 0.1f));
  jump.Append(ScaleTo(face, Stretched(scale, 0.9375f, 1.0625f), 0.1f));
  jump.Append(ScaleTo(face, Stretched(scale, 1, 1), 0.1f));
  return jump;
}

Engine::Tween WinStreakTower::Fall(int climber, int from, float delay) {
  const Engine::Ref<ProfileFrame> frame = profileFrames[static_cast<std::size_t>(climber)];
  Engine::Object& face = frame->Self();
  Engine::Random& random = Engine::Random::Shared();
  const float scale = ScaleOf(climber), side = random.Range(0, 2) ? 1.0f : -1.0f;
  const float aside = side * random.Range(30.0f, 50.0f), angle = -side * random.Range(15.0f, 45.0f);
  // Read when the tween is made, not when it starts, so the face must already stand still.
  const Vec2 start = face.AnchoredPosition();
  const Vec2 top = start + Vec2{aside, random.Range(0.35f, 0.6f) * stageUnitHeight};
  // With aside 40 and a rise of half a step, the face peaks 40 aside and 107 up, and ends 180
  // aside and about 282 below its start.
  const Vec2 end = top + Vec2{3.5f * aside, -1.82f * stageUnitHeight};
  Engine::Sequence fall;
  fall.SetOwner(*this);
  fall.Wait(delay).Append(ScaleTo(face, Stretched(scale, 1.125f, 0.875f), 0.15f));
  fall.Call([this, climber, from, frame] {
    Feel(AudioEnum::WinStreakCharacterFailJump);
    if (climber == 0) stages[std::min(static_cast<std::size_t>(from), stages.size() - 1)]->Bounce(3);
    if (frame) frame->PlayParticle(false);
  });
  fall.Append(ScaleTo(face, Stretched(scale, 0.925f, 1.075f), 0.4f).SetEase(Ease::OutSine));
  fall.Join(AnchorTo(face, top, 0.4f).SetEase(Ease::OutSine))
      .Join(RotateTo(face, angle, 0.4f).SetEase(Ease::InSine));
  fall.Append(AnchorTo(face, end, 0.6f).SetEase(Ease::InSine)).Join(RotateTo(face, 2.5f * angle, 0.6f));
  fall.Call([frame] {
    // The face stays inactive until Arrange shows it again.
    if (frame) frame->Self().SetActive(false);
  });
  return fall;
}

void WinStreakTower::OnDisable() {
  for (const Engine::Tween& tween : running) tween.Kill();
  running.clear();
}

}  // namespace UI
