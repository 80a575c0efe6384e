#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/reward_data.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "ui/frame/screen.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButton;
class RewardItemContainer;

struct BaseTooltipProperties : WindowProperties {
  /// Can't be pressed while its tooltip is there.
  Engine::Ref<CustomButton> requestingButton;
  /// What the bubble points at, in the world.
  Engine::Vec2 pointerPosition;
  /// The bubble hangs below that point.
  bool isFlipped = false;
  /// Translated.
  std::string explanation;
  std::function<void()> OnOpen, OnClose;
};

struct ExplanationMiniPopupProperties : BaseTooltipProperties {};

struct RewardMiniPopupProperties : BaseTooltipProperties {
  std::vector<Game::RewardData> rewardDatas;
  float itemScale = 1;
};

/// Shows what is in a chest that was tapped, in a bubble that points at it; `below` it when it stands high.
void ShowRewardBubble(CustomButton& chest, const Engine::Object& at, std::vector<Game::RewardData> rewards,
                      bool below = false);

/// A bubble beside the button that asked for it. The next touch anywhere closes it, and means what it means.
class TooltipScreen : public WindowScreen {
 public:
  void GoBack() override { UI_Close(); }

 protected:
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnUpdate() override;

  virtual const BaseTooltipProperties& Tooltip() const = 0;
  virtual void FillBubble() {}

 private:
  void OnPressed(Engine::Vec2 at);
  void Place();
  void End();

  Engine::Ref<Engine::Object> container, body, tip;
  Engine::Ref<Engine::Text> explanationText;

  /// What it is open with; others may be set while it is.
  const BaseTooltipProperties* shown = nullptr;
  Engine::Ref<CustomButton> button;
  std::function<void()> onClose;
  bool isButtonPressed = false;
  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(TooltipScreen, (WindowScreen), (), (), (container, body, tip, explanationText))
};

/// A few words.
class ExplanationMiniPopup : public AWindowController<ExplanationMiniPopupProperties, TooltipScreen> {
 protected:
  const BaseTooltipProperties& Tooltip() const override { return Properties(); }
  BOOST_DESCRIBE_CLASS(ExplanationMiniPopup, (TooltipScreen), (), (), ())
};

/// What is in a chest, or waits at the end of a road.
class RewardMiniPopup : public AWindowController<RewardMiniPopupProperties, TooltipScreen> {
 protected:
  void On_UIClose() override;
  const BaseTooltipProperties& Tooltip() const override { return Properties(); }
  void FillBubble() override;

 private:
  void ReleaseItems();

  /// A reward with the plus before it; its "Place" takes the icon.
  Engine::Template cell;
  Engine::Ref<Engine::Object> items;

  std::vector<Engine::Ref<Engine::Object>> cells;
  std::vector<Engine::Ref<RewardItemContainer>> icons;
  BOOST_DESCRIBE_CLASS(RewardMiniPopup, (TooltipScreen), (), (), (cell, items))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::TooltipScreen>();
}  // namespace Engine
