#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/object.h"
#include "ui/frame/screen_properties.h"

namespace UI {

/// Something that stays bright and can be touched.
struct TutorialPopupTransformData {
  Engine::Ref<Engine::Object> RectTransform;
  float scaleFactor = 1;
  Engine::Vec2 positionPadding;
};

/// One step of an explanation. The screen darkens but for what is highlighted; touching that ends the step.
///
///   Dispatch<RequestShowTutorial>(TutorialPopupProperties::Create()
///       .WithTransformData(playButton->Self())
///       .WithDescription(Localise("Tutorial/Play"), 200)
///       .WithOnClose([this] { NextStep(); })
///       .Build());
struct TutorialPopupProperties : WindowProperties {
  class Builder;
  static Builder Create();

  std::vector<TutorialPopupTransformData> TutorialPopupTransformDatas;
  /// A touch anywhere ends the step, after so many seconds.
  bool Cancelable = false;
  float CancelableDelay = 0;
  /// Once, when the overlay has gone, also when the game ends before.
  std::function<void()> OnClose;
  /// Translated already.
  std::string Description;
  /// From the middle of the screen.
  std::optional<float> CustomDescriptionYPosition, CustomDescriptionXPosition, CustomDescriptionWidth;
  /// Text and arrow follow what is said here. Else there is only an arrow, which finds its place by itself.
  bool UseCustomValues = false;
  float CustomArrowPositionStartX = -1, CustomArrowPositionEndX = -1;
  float CustomArrowPositionStartY = -1, CustomArrowPositionEndY = -1;
  /// At 0 it points down.
  float CustomArrowAngle = 0;
  /// Seconds; -1 for never.
  float AutoCloseTimer = -1;
  Engine::Ref<Engine::Object> ArrowCustomParent;
  bool ArrowEnabled = false;
  bool DisableOpenAnimation = false;
};

class TutorialPopupProperties::Builder {
 public:
  Builder& WithTransformDatas(std::vector<TutorialPopupTransformData> datas);
  Builder& WithTransformData(Engine::Object& rect, float scaleFactor = 1, Engine::Vec2 padding = {});
  Builder& WithCancelable(bool cancelable, float delay = 0);
  Builder& WithDescription(std::string description, std::optional<float> y = {}, std::optional<float> x = {},
                           std::optional<float> width = {});
  Builder& WithOnClose(std::function<void()> onClose);
  Builder& WithArrow(float angle, float startX, float endX, float startY, float endY,
                     Engine::Object* customParent = nullptr);
  Builder& WithAutoClose(float seconds);
  Builder& WithOpenAnimationDisabled(bool disabled);
  /// The same each time.
  const std::shared_ptr<TutorialPopupProperties>& Build() const { return properties; }

 private:
  std::shared_ptr<TutorialPopupProperties> properties = std::make_shared<TutorialPopupProperties>();
};

inline TutorialPopupProperties::Builder TutorialPopupProperties::Create() { return {}; }

}  // namespace UI
