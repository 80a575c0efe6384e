/*
 * Shows one level on a seat and moves it in two parts. In the first the seat travels to its
 * neighbour's place with its old content; then it jumps back to its own place with the new
 * content, which looks the same because the seat behind has just arrived there. All first parts
 * take equally long, so the seats change content together. Reset brings back the place and scale
 * remembered in OnCreate.
 */
#include "menu/saga_map_item.h"

#include <cmath>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(SagaMapItem)

using Engine::Ease;
using Engine::Same;
using Engine::Vec2;

void SagaMapItem::OnCreate() { rest = {Self().AnchoredPosition(), Self().LocalScale().x}; }

void SagaMapItem::UpdateSagaMapItem(const SagaMapItemData& data) {
  Reset();
  const bool isHard = data.levelDifficulty != LevelDifficulty::Normal,
             isVeryHard = data.levelDifficulty == LevelDifficulty::VeryHard,
             isActive = data.isActive && !data.isComingSoon;
  const Engine::SpriteRef plain = data.isLeague ? leagueSprite : normalSprite;
  const char* style = isVeryHard ? "ButtonPlum" : "ButtonRed";
  // The seat to play now comes before any difficulty, and difficulty before the look of the
  // league.
  seatImage->SetSprite(isActive ? activeSprite : isVeryHard ? veryHardSprite : isHard ? hardSprite : plain);
  levelText->SetText(std::to_string(data.currentLevelNumber));
  levelText->SetStyle(isHard && !isActive ? style : "Ink");
  // Who sits on the seat to play now covers its number.
  levelText->Self().SetActive(!data.isComingSoon && !isActive);
  comingSoonGo->SetActive(data.isComingSoon && !data.isActive);
  difficultyText->SetTerm(isVeryHard ? "Menu/VeryHard" : "Menu/Hard");
  difficultyText->SetStyle(style);
  difficultyTag->SetSprite(isVeryHard ? veryHardTagSprite : hardTagSprite);
  difficultyTag->Self().SetActive(isHard);
  rewardTagGo->SetActive(data.progressAmount > 0);
  rewardText->SetText(std::to_string(data.progressAmount) + "x");
}

void SagaMapItem::Reset() {
  movement.Kill();
  Self().SetAnchoredPosition(rest.position);
  Self().SetLocalScale({rest.scale, rest.scale, 1});
  seat->SetLocalScale({1, 1, 1});
}

void SagaMapItem::PlayAnim(int index, int animatedCount, const Place& below, const SagaMapItemData& next,
                           std::function<void()> onComplete) {
  movement.Kill();
  // Too far back to move, but the end must still be reported, as the caller counts every seat.
  if (index >= animatedCount) {
    UpdateSagaMapItem(next);
    return onComplete();
  }
  const Engine::Sequence first = FirstPart(index, animatedCount, below);
  first.SetOwner(*this);
  first.OnComplete([this, index, animatedCount, next, onComplete = std::move(onComplete)] {
    // Must come before the second part is stored, because it resets the seat and would kill that
    // movement.
    UpdateSagaMapItem(next);
    movement = SecondPart(index, animatedCount).SetOwner(*this).OnComplete(onComplete);
  });
  movement = first;
}

Engine::Sequence SagaMapItem::FirstPart(int index, int animatedCount, const Place& below) {
  const Engine::Sequence part;
  const float step = 0.1f * moveDownDuration, height = Self().Size().y * rest.scale;
  const int last = animatedCount - 1;
  if (index == 0) {
    const float distance = std::abs(below.position.y - rest.position.y) + 1,
                press = moveDownDuration * height / (height / 2 + distance);
    part.Wait(moveDownDuration + moveUpDuration - press - 0.39f * moveDownDuration);
    part.Append(Engine::ScaleTo(*seat, {impactScale.x, impactScale.y, 1}, press - 0.15f * moveDownDuration)
                    .SetEase(Ease::Linear));
    // The fixed shares cancel out and leave up + down + step * (last - 1), as for the other seats:
    // with four moving seats 0.5 + 0.4 + 0.08 = 0.98 seconds.
    part.Wait(0.54f * moveDownDuration + step * static_cast<float>(last - 1));
    return part;
  }
  const float order = static_cast<float>(index - 1);
  const Vec2 top = rest.position + Vec2{0, height / 2 + height * order * 0.05f};
  part.Append(Engine::AnchorTo(Self(), top, moveUpDuration).SetEase(Ease::OutCirc));
  // Seats further back fall later and longer, by 0.04 seconds each: 0.4, 0.44, 0.48.
  const float down = moveDownDuration + step * order;
  part.Append(Engine::AnchorTo(Self(), below.position, down).SetEase(Ease::OutBack));
  part.Join(Engine::ScaleTo(Self(), below.scale, down));
  // Makes up for the shorter fall of the seats in front, so that they end together with the last
  // one.
  if (index < last) part.Wait(step * static_cast<float>(last - index));
  return part;
}

Engine::Sequence SagaMapItem::SecondPart(int index, int animatedCount) {
  const Engine::Sequence part;
  if (index == 0) {
    // The pressed seat has become the next level's and springs up from 0.7 to full size.
    part.Append(Engine::ScaleTo(*seat, 1, 0.75f * lastPartDuration).From(0.7f).SetEase(Ease::OutBack));
  } else if (index == animatedCount - 1) {
    // No seat has moved into the last place, so a new one drops in from half a screen height
    // above.
    const float above = Engine::ScreenCanvas::Get().Size().y;
    part.Append(Engine::AnchorTo(Self(), rest.position, lastPartDuration)
                    .From({rest.position.x, rest.position.y + above / 2, 0})
                    .SetEase(Ease::OutBack));
  } else {
    // Already in place with the right content; it only waits so that its end is reported with the
    // last seat's.
    part.Wait(lastPartDuration);
  }
  return part;
}

}  // namespace UI
