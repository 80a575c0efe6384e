/*
 * Fills a lane with one racer and drives the car up by their share of the target. Show stores the
 * points that Climb uses, so it has to come first; it leaves the car where it is, and Reset puts
 * it back at the start.
 */
#include "features/race/race_lane.h"

#include <algorithm>

#include "engine/data/register.h"
#include "features/race/race_look.h"

namespace UI {

COMPONENT(RaceUILineItem)

void RaceUILineItem::Show(const Game::RaceAttendantInfo& who) {
  Stop();
  points = who.Score();
  ShowRaceAttendant(who, *profileFrame, *nameText);
  carImage->SetSprite(who.isPlayer ? playerCarSprite : enemyCarSprite);
  nameBg->SetSprite(who.isPlayer ? playerNameBg : defaultNameBg);
  pointText->SetNumber(points);
}

void RaceUILineItem::Reset() {
  Stop();
  car->SetAnchoredPosition({0, 0});
}

void RaceUILineItem::Climb() {
  constexpr float SecondsOfWholeWay = 1.5f, SecondsAtLeast = 0.5f;
  Stop();
  const int target = std::max(1, Game::RaceSaveData::targetProgress);
  // Points beyond the target stop at the finish. 5 of 10 points go half the way in 0.5 * 1.5 + 0.5
  // = 1.25 seconds.
  const float share = static_cast<float>(std::clamp(points, 0, target)) / static_cast<float>(target);
  carParticle->Play();
  climb = AnchorTo(*car, {0, way->Size().y * share}, share * SecondsOfWholeWay + SecondsAtLeast)
              .SetEase(Engine::Ease::InOutSine)
              .OnComplete([this] { carParticle->Stop(); })
              .SetOwner(*this);
}

}  // namespace UI
