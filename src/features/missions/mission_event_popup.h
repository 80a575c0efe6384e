#pragma once

#include <vector>

#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class ClipPlayer;
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class CustomButtonWithText;
class EventTutorialPanel;
class MissionEventChestUIItem;
class MissionEventStepButton;
class MissionEventTaskUIItem;
class TimerWidget;

/// Announces the missions until the player has looked at them once.
class MissionEventJoinPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  Engine::Ref<CustomButtonWithText> joinButton, noThanksButton;
  Engine::Ref<TimerWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(MissionEventJoinPopup, (PopupScreen), (), (), (joinButton, noThanksButton, timerWidget))
};

/// The missions of a day, the bar that their points fill, and its three chests.
class MissionEventPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void Build();
  void ShowPeriod();
  void ShowStep(int step, bool animates, bool unlocks = false);
  void ShowBar(double points);
  void UpdateChests(bool canPlayParticle);
  void OnCollected(int task);
  void OnChestCollected(int chest);
  void OnTooltipRequested(int step);
  void ShowPhase(bool animates);
  /// The points fly to the bar, the bar fills, and after the last mission of a step comes the next one.
  Engine::Task<> PlayCollected(int task, int points, bool isLast);
  Engine::Tween Fly(const Engine::Object& from, float delay);

  Engine::Template taskTemplate, stepTemplate, pointTemplate;
  Engine::Ref<Engine::Object> tasksParent, stepsParent, pointsTarget, pointsLayer, tooltip;
  Engine::Ref<Engine::Text> tooltipText, progressText;
  Engine::Ref<Engine::Image> progressImage, progressIcon;
  Engine::Ref<Engine::ClipPlayer> cat;
  std::vector<Engine::Ref<MissionEventChestUIItem>> chestItems;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<EventTutorialPanel> eventTutorialPanel;
  Engine::Ref<Engine::Object> model0Rule, model1Rule;
  Engine::Ref<TimerWidget> timerWidget;
  std::vector<Engine::SpriteRef> phaseSprites;
  std::vector<std::string> catSkins;

  std::vector<Engine::Ref<MissionEventTaskUIItem>> taskItems;
  std::vector<Engine::Ref<MissionEventStepButton>> stepButtons;
  int selectedStep = 0, shownPhase = -1;
  /// What the bar shows, and what it runs to.
  double shownPoints = 0;
  int arrivedPoints = 0;
  Engine::Tween filling, punching, showingTooltip;
  BOOST_DESCRIBE_CLASS(MissionEventPopup, (PopupScreen), (), (),
                       (taskTemplate, stepTemplate, pointTemplate, tasksParent, stepsParent, pointsTarget,
                        pointsLayer, tooltip, tooltipText, progressText, progressImage, progressIcon, cat,
                        chestItems, infoButton, eventTutorialPanel, model0Rule, model1Rule, timerWidget,
                        phaseSprites, catSkins))
};

}  // namespace UI
