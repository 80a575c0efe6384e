/*
 * Fills one player's card and plays each gain on it: a label rises and vanishes, then particles
 * burst and the score text counts up. The true total changes at once while the text catches up
 * later, so a new gain stops both animations and counts on from the total, not from the number on
 * screen.
 */
#include "features/carnival_catch/carnival_catch_ui_player_card.h"

#include <algorithm>

#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

COMPONENT(CarnivalCatchUIPlayerCard)

using Engine::Ease;

void CarnivalCatchUIPlayerCard::OnCreate() { incrementPlace = incrementText->Self().AnchoredPosition().y; }

void CarnivalCatchUIPlayerCard::Initialize(std::string_view name, bool isGolden, int avatar, int frame,
                                           int points) {
  incrementSequence.Kill();
  counting.Kill();
  incrementText->Self().SetActive(false);
  profileName->UpdateName(name, isGolden);
  profileFrame->UpdateAvatar(avatar);
  profileFrame->UpdateFrame(frame);
  currentPoint = points;
  ShowPoints(points);
}

void CarnivalCatchUIPlayerCard::ShowPoints(double points) {
  playerScoreText->SetNumber(Engine::RoundToInt(points));
}

void CarnivalCatchUIPlayerCard::UpdatePlayerScore(int gain) {
  incrementSequence.Kill();
  counting.Kill();
  const int before = std::exchange(currentPoint, currentPoint + gain);
  Engine::Object& label = incrementText->Self();
  incrementText->SetText("+" + Engine::WithThousands(gain));
  label.SetActive(true);
  // The killed sequence may have left the label part way up, so it starts again from the height
  // kept in OnCreate.
  label.SetAnchoredPosition({label.AnchoredPosition().x, incrementPlace});
  Engine::Sequence sequence;
  sequence.Append(Engine::AnchorTo(label, {Engine::Same, incrementPlace + 30}, 0.4f).SetEase(Ease::InBack))
      .Call([this] {
        incrementText->Self().SetActive(false);
        incrementParticleSystem->Play();
      });
  sequence.SetOwner(*this);
  incrementSequence = sequence;
  // A gain of 5000 takes 0.5 s at 10000 a second; 1000 is held at 0.2 s and 20000 at 1.5 s.
  const float seconds = std::clamp(static_cast<float>(gain) / incrementSpeed, 0.2f, 1.5f);
  counting = Engine::Animate(*this, static_cast<double>(before), static_cast<double>(currentPoint), seconds,
                             [this](double points) { ShowPoints(points); });
  // Waits out the label's rise of 0.4 s, so the count starts together with the particles.
  counting.SetEase(Ease::OutCubic).SetDelay(0.4f);
}

}  // namespace UI
