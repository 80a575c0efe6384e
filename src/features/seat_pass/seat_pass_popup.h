#pragma once

#include <vector>

#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class ParticleEmitter;
class ScrollRect;
class Text;
}  // namespace Engine

namespace UI {

class BlockPassTrailParticle;
class CustomButton;
class CustomButtonWithText;
class EventTutorialPanel;
class ProfileFrame;
class SeatPassBonusBank;
class SeatPassStage;
class TimerWidget;

/// The season's ladder. Each time it opens it shows what has happened since the player last looked: keys fill the
/// bar, and stages light up one after the other.
class SeatPassPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void Build();
  void RefreshAll();
  void ShowClaimAll();
  void OnClaimAll();
  void ShowKeys(int step, double keys);
  float OffsetOf(int stage) const;
  void PlaceMarker(int stage);
  int LastStage() const;

  Engine::Task<> Play();
  Engine::Task<> PlayPremiumUnlock();
  Engine::Task<> PlayKeys(int fromStep, int fromKeys);
  /// From the keys to the number of that stage.
  Engine::Task<> PlayTrail(int stage);
  Engine::Task<> PlayStages(int from, int to);
  /// From the bank up to where it begins.
  Engine::Task<> ShowWholeLadder();
  void ExplainFirst();
  void ExplainSecond();

  Engine::Template stageTemplate;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  Engine::Ref<Engine::Object> content, stageContainer, marker, keyBar, premiumBadge, rewardsLayer, inputBlocker;
  Engine::Ref<Engine::Image> keyFillImage;
  Engine::Ref<Engine::Text> titleText, stageText, keyText;
  Engine::Ref<Engine::ParticleEmitter> keyParticle;
  Engine::Ref<BlockPassTrailParticle> trail;
  Engine::Ref<SeatPassBonusBank> bonusBank;
  Engine::Ref<EventTutorialPanel> infoPanel;
  Engine::Ref<Engine::Text> goldenRule;
  Engine::Ref<CustomButton> infoButton, progressBarButton;
  Engine::Ref<CustomButtonWithText> claimAllButton, activatePremiumButton;
  Engine::Ref<ProfileFrame> profile;
  Engine::Ref<TimerWidget> timerWidget;
  float stageHeight = 192, bankHeight = 500, claimAllHeight = 160;

  std::vector<Engine::Ref<SeatPassStage>> stages;
  bool explains = false;
  Engine::Vec2 listMargins;
  Engine::Tween scrolling, emphasis;
  BOOST_DESCRIBE_CLASS(SeatPassPopup, (PopupScreen), (), (),
                       (stageTemplate, scrollRect, content, stageContainer, marker, keyBar, premiumBadge,
                        rewardsLayer, inputBlocker, keyFillImage, titleText, stageText, keyText, keyParticle, trail,
                        bonusBank, infoPanel, goldenRule, infoButton, progressBarButton, claimAllButton,
                        activatePremiumButton, profile, timerWidget, stageHeight, bankHeight, claimAllHeight))
};

}  // namespace UI
